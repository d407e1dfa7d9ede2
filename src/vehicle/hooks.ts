import { hook } from '../core/hook';
import type { Gear } from './state';

/** The one way to change gear. A refusal leaves `S.gear` as it is and raises `S.grindFlash`. */
export const trySetGear = hook((_target: Gear): void => {});
