/** How an escape ends, and what the career gets of it. */

import { career, clearLevel, LS } from '../../../drive/level';
import type { Rank } from '../../../drive/types/level';
import { _L } from '../../../i18n/text';
import { S } from '../../../vehicle/state';
import { spSeriSonuc } from '../../series';
import { kuSpCepBirak } from '../demolition/pocket';
import { kuFailText } from '../failText';
import { CARGO_COL, kuMsg } from '../messages';
import { kuBitir } from '../outcome';
import { kuSesKopus } from '../sound/engine/engine';
import { KU } from '../state';
import type { Failure } from '../types';
import { kuSpTaklaBasla } from './rollover';
import { KC_TK } from './tuning.data';
import type { FugitiveRun } from './types';

/** Seconds before the career's card: after an escape on the road, after a flight, and after a loss. */
const CARD_AFTER = { escape: 2.4, flight: 0.4, loss: 1.6 };
/** The pedal's travel with which a car is brought to rest. */
const BRAKES = { won: 0.3, lost: 0.6 };
const BLINKS = 1.4;
/** The most damage for each rank, and the near misses that the best one takes. */
const RANKS = { S: 20, A: 45, B: 75, nearMisses: 5 };
const BY_STARS: readonly Rank[] = ['B', 'B', 'A', 'S'];

/** The career's words for the mission's. */
const CAREER_CODES: Partial<Record<Failure, string>> = { hasar: 'pert', kistirildi: 'kistir' };

export function kuSpBasari(run: FugitiveRun): void {
  if (KU.res) return;
  kuBitir(true);
  kuMsg(_L('İZİ KAYBETTİRDİN!'), CARGO_COL.great, 2.2);
  kuSesKopus();
  run.bekle = CARD_AFTER.escape;
}

export function kuSpRutbe({ ucak, kist }: FugitiveRun): Rank {
  const damage = 100 - (KU.res?.hp ?? KU.hp);
  if (damage > RANKS.B) return 'C';
  if (ucak) return BY_STARS[Math.min(3, KU.res?.yildiz ?? 0)];
  if (damage <= RANKS.S && kist === 0 && KU.nmN >= RANKS.nearMisses) return 'S';
  return damage <= RANKS.A ? 'A' : 'B';
}

function brakeAtLeast(pedal: number): void {
  S.gas = 0;
  S.brake = Math.max(S.brake, pedal);
}

/** Hands the result to the career, once. */
export function kuSpBitir(run: FugitiveRun): void {
  const { res } = KU;
  if (run.bitti || !res) return;
  run.bitti = true;
  kuSpCepBirak(true);
  run.rank = kuSpRutbe(run);
  clearLevel();
  career.LEVEL = { ch: run.ch, idx: run.idx };
  LS.t = KU.t;
  if (res.ok) {
    spSeriSonuc(true, { rank: run.rank });
    return;
  }
  brakeAtLeast(BRAKES.lost);
  const why = res.why ?? undefined;
  spSeriSonuc(false, { reason: kuFailText(why), why: (res.why && CAREER_CODES[res.why]) ?? why });
}

/** A win counts even if the player doesn't wait for the card. */
export function countEarlyWin(run: FugitiveRun): void {
  if (run.bitti || !KU.res?.ok) return;
  kuSpBitir(run);
  clearLevel();
}

function kuSpSonOlay(run: FugitiveRun, won: boolean): void {
  run.resGor = true;
  kuSpCepBirak();
  run.bekle ||= won ? CARD_AFTER.flight : CARD_AFTER.loss;
  run.hasarYav = KU.res?.why === 'hasar';
  if (!run.hasarYav) return;
  S.flashT = Math.max(S.flashT, BLINKS);
  if (KC_TK.on) kuSpTaklaBasla(run);
}

export function stepResult(run: FugitiveRun, dt: number): void {
  const { res, ph } = KU;
  if (!res || ph !== 'sonuc') return;
  if (!run.resGor) kuSpSonOlay(run, res.ok);
  run.sonT += dt;
  if (res.ok && !run.ucak) brakeAtLeast(BRAKES.won);
  else if (run.hasarYav) brakeAtLeast(BRAKES.lost);
  if (run.sonT >= run.bekle && !run.tk?.on) kuSpBitir(run);
}
