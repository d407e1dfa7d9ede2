import { hook } from '../core/hook';
import type { BridgeState } from './state';

// What the maps' shared code asks of one map alone.

/** The Bosphorus 3D map's answer to `bridgeAt`. */
export const b3BridgeAt = hook((_dist: number): BridgeState | null => null);
