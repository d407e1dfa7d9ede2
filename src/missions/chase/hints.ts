/** The first PIT position, squeeze position and slipstream of an installation are each noted once. */

import { parseRecord } from '../../core/json';
import { _L, _T } from '../../i18n/text';
import { lsGet, lsSet } from '../../shell/storage';
import { msnReady } from './helpers';
import { endHint } from './outcome';
import { MSN } from './state';
import type { HintKey } from './types';

const HINTS: Record<HintKey, { seconds: number; pace: number; text: string }> = {
  pit: {
    seconds: 3.2,
    pace: 0.5,
    text: _T('Yan şeritte burnunu arka tekerine hizala ve bekle → anons, sonra otomatik PIT'),
  },
  sq: { seconds: 3.4, pace: 1, text: _T('Kenar şeritteyken yanına gel, hızını eşitle → 🗜 basılı tut') },
  slip: { seconds: 3.4, pace: 1, text: _T('Arkasında kal: hava akımı seni hızlandırır — fren lambasına dikkat!') },
};

export function loadHints(): void {
  const { pit, sq, slip } = parseRecord(lsGet('zq_msn_tut'));
  // Flags are reduced to 1 or 0, so a missing value counts as a hint not yet given.
  Object.assign(MSN.tut, { pit: pit ? 1 : 0, sq: sq ? 1 : 0, slip: slip ? 1 : 0 });
}

export function msnTutSave(): void {
  // Only the three flags are stored: `tut` also holds `live`, the hint now showing, which must not
  // outlast the session.
  const { pit, sq, slip } = MSN.tut;
  lsSet('zq_msn_tut', JSON.stringify({ pit, sq, slip }));
}

function dueHint(): HintKey | null {
  const { tut, ph } = MSN;
  if (ph === 'go' && !tut.pit && MSN.al?.st === 2 && msnReady() && MSN.safe) return 'pit';
  if (ph === 'go' && !tut.sq && MSN.sqOn) return 'sq';
  return (ph === 'go' || ph === 'follow') && !tut.slip && MSN.slipT > 0.8 ? 'slip' : null;
}

export function msnTutTick(dt: number): void {
  const { tut } = MSN;
  // While a hint shows, no other can start. At a `slowK` of 0.5 a `dt` of 0.01 takes 0.02 off, so
  // 3.2 seconds pass in 1.6 of slowed time.
  if (tut.live) {
    // Its own slow motion must not stretch it.
    tut.live.t -= dt / Math.min(1, MSN.slowK);
    if (tut.live.t <= 0) endHint();
    return;
  }
  const key = dueHint();
  if (!key) return;
  const { seconds, pace, text } = HINTS[key];
  // Marked and saved before it shows, so a chase that ends halfway through the hint does not bring
  // it back.
  tut[key] = 1;
  msnTutSave();
  tut.live = { key, t: seconds, text: _L(text) };
  MSN.slowK = pace;
}
