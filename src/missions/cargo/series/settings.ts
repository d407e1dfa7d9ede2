/** The mission's settings, as a level changes them for its run. */

import { MSN3_CFG } from '../../heist/tuning.data';
import { KU_EMP } from '../police.data';
import { KU_CFG } from '../tuning.data';
import { KC_AYAR, KC_YAK } from './tuning.data';
import type { FugitiveRun } from './types';

/** Changes some settings; the answer puts them back. */
function change<T extends object>(settings: T, changes: Partial<T>): () => void {
  const before = { ...settings };
  Object.assign(settings, changes);
  const restored = Object.fromEntries(Object.entries(before).filter(([key]) => key in changes));
  return () => Object.assign(settings, restored);
}

export function applySettings(run: FugitiveRun): void {
  const { Y, kacisT, tabana, eski } = run;
  const maxT = Math.max(KU_CFG.maxT, KC_AYAR.maxT(kacisT));
  eski.push(change(KU_CFG, { pinV: KC_YAK.v, kacisT, maxT }));
  if (!run.ucak) eski.push(change(KU_CFG, { kacisMinK: KC_AYAR.kacisMinK, radioT: KC_AYAR.radioT }));
  if (run.trafik === 'yogun') {
    const { gapK, cap } = KC_AYAR.yogun;
    const denser = { trfGap: Math.round(MSN3_CFG.trfGap * gapK), trfCap: MSN3_CFG.trfCap + cap };
    eski.push(change(MSN3_CFG, denser));
  }
  // The harpoon's own countdown never runs: the series has one catch rule.
  eski.push(change(KU_EMP, { yakV: 0 }));
  const timing = KU_EMP[tabana];
  const { ilk, ara } = timing;
  eski.push(change(timing, { yak: KC_YAK.t, ilk: Y.empIlk ?? ilk, ara: Y.empAra ?? ara }));
}

export function restoreSettings({ eski }: FugitiveRun): void {
  while (eski.length) eski.pop()?.();
}
