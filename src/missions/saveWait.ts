/** Missions begin only once the profile has been saved. */

import { CLOUD } from '../account/state';
import { gorevBekle } from './daily/doubling';

const WAIT = { steps: 40, stepMs: 500 };

export const isSaving = (): boolean => CLOUD.busy || CLOUD.kUcus > 0;

/** Waits for a save that is on its way, at most 20 s; false if it has not arrived by then. `tell` comes time and again. */
export async function saveArrives(tell?: () => void): Promise<boolean> {
  for (let step = 0; step < WAIT.steps && isSaving(); step++) {
    tell?.();
    await gorevBekle(WAIT.stepMs);
  }
  return !isSaving();
}
