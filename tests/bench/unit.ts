/** Unit tests have a time of their own, which only their timers move: on a busy machine every frame would look full. */
import './node';

performance.now = () => 0;
// What another thread works out comes at any time. Without it, a request is signed at once.
const getRandomValues = crypto.getRandomValues.bind(crypto);
Object.defineProperty(globalThis, 'crypto', { value: { getRandomValues }, configurable: true, writable: true });
