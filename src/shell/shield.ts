// While a mission has lent the player a car, the profile in memory is not the player's own, and is not stored.

import { hook } from '../core/hook';
import type { SignedKey } from './storedKeys';

/** "Mission shield": a mission has lent a car, so the player's own profile must not be stored. */
export const gorevKalkan = hook((): boolean => false);

/** Notes a write that the shield has deferred. */
export const gorevKalkanErtele = hook((_key: SignedKey): void => {});
