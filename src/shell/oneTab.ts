// Tabs share the storage, and each writes whole records from its own memory. So only one may save: the last that was
// loaded. Any other saves nothing more, and loads again when it is touched.

import { attempt } from '../core/guard';
import type { PlainKey } from './storedKeys';

const CLAIM_KEY: PlainKey = 'zq_tab';

/** This tab's claim; null where none could be stored, and so nobody can take over. */
let claim: string | null = null;

/** Whether this is still the tab that saves. It asks the storage each time: a sleeping tab hears events too late. */
export function tabMaySave(): boolean {
  return claim === null || attempt(() => localStorage.getItem(CLAIM_KEY) === claim, true);
}

function reloadIfOutdated(event: Event): void {
  if (tabMaySave()) return;
  event.stopImmediatePropagation();
  location.reload();
}

/** Makes this the tab that saves. Before anything is read, and before any other listener. */
export function claimStorage(): void {
  // All claims are equally long, so that one can replace another in a storage that is full.
  const id = crypto.getRandomValues(new BigUint64Array(1))[0].toString(16).padStart(16, '0');
  claim = attempt(() => {
    localStorage.setItem(CLAIM_KEY, id);
    return id;
  }, null);
  for (const type of ['pointerdown', 'keydown']) addEventListener(type, reloadIfOutdated, { capture: true });
}
