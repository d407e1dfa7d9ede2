/** The little of a browser that the game's rules need in Node: a storage, and the native shell's stand-ins. */
import { mulberry32 } from '../../src/core/random';
import { startHost } from '../../src/host';
import { MemoryStorage } from './memoryStorage';

Object.defineProperty(globalThis, 'localStorage', { value: new MemoryStorage(), configurable: true, writable: true });
if (!globalThis.navigator) Object.assign(globalThis, { navigator: { language: 'tr' } });
// A test that passes once passes always.
Math.random = mulberry32(1);
startHost();
