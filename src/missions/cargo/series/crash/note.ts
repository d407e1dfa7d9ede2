/** The log of police crashes, for diagnosis. */

import { roundTo } from '../../../../core/math';
import { LNS } from '../../../../drive/lanes';
import { trfPos } from '../../../../drive/traffic';
import type { Traffic } from '../../../../drive/types/traffic';
import { S } from '../../../../vehicle/state';
import { kuSpKzfNeden } from '../../police/cause';
import { kuEkranda, kuEnkazX } from '../../police/sight';
import { KU } from '../../state';
import { KU_CFG as C } from '../../tuning.data';
import type { PoliceCar } from '../../types';

const MOST_NOTES = 40;
/** What it may have run into: so near across (lanes), and so far ahead (m). */
const REACH = { lanes: 0.8, ahead: 20 };

/**
 * ahead is signed: what lies up to one car length behind still counts, as the two may overlap.
 * Exactly 0.8 lanes to the side no longer does.
 */
const isInReach = (ahead: number, lanes: number): boolean =>
  ahead >= -C.carLen && ahead <= REACH.ahead && Math.abs(lanes) < REACH.lanes;

/** The civilian that a police car has run into. */
export function civilianAhead({ tr }: PoliceCar): Traffic | null {
  const position = trfPos(tr);
  let nearest: Traffic | null = null;
  for (const entry of LNS.trf) {
    if (entry === tr || entry.ku || !isInReach(trfPos(entry) - position, entry.lane - tr.lane)) continue;
    // Nearness ignores the sign: with both in reach, a car 1 m behind wins over one 5 m ahead.
    if (!nearest || Math.abs(trfPos(entry) - position) < Math.abs(trfPos(nearest) - position)) nearest = entry;
  }
  return nearest;
}

function wreckAhead(car: PoliceCar): number | null {
  const position = trfPos(car.tr);
  let nearest: number | null = null;
  for (const other of KU.cops) {
    if (other === car || other.st !== 'kaza' || !other.kazaOk) continue;
    const { x, l } = kuEnkazX(other);
    const ahead = x - position;
    // Until a wreck is found 1e9 serves as the distance, so the first in reach is taken. The
    // result keeps its sign: below 0 is behind.
    if (isInReach(ahead, l - car.tr.lane) && Math.abs(ahead) < Math.abs(nearest ?? 1e9)) nearest = ahead;
  }
  return nearest;
}

/** What a civilian was doing about the police. */
function yieldingOf(civilian: Traffic): string {
  const yielding = KU.sp?.kyv.get(civilian);
  if (!yielding) return 'yok';
  // The order decides where several hold: a car that has slowed and then moves over is logged as
  // 'kayiyor', not 'yavas'.
  if (yielding.st === 1) return 'kayiyor';
  if (yielding.slow) return 'yavas';
  if (yielding.st === 2 || yielding.cd > 0) return 'verdi';
  return yielding.t > 0 ? 'bekliyor' : 'bosta';
}

/**
 * Null passes through, so a missing neighbour isn't logged as a distance of 0.
 */
const tenth = (value: number | null): number | null => value && roundTo(value, 1);

export function kuSpKazaKayit(car: PoliceCar): void {
  const n = kuSpKzfNeden(car);
  const { kazaNeden, kazaLog } = KU.st;
  // Counted before the cap is tested, so kazaNeden goes on growing when kazaLog is full.
  kazaNeden[n] = (kazaNeden[n] ?? 0) + 1;
  if (kazaLog.length >= MOST_NOTES) return;
  const position = trfPos(car.tr);
  const civilian = civilianAhead(car);
  // rel is measured from the player, but npc and enk from the crashed car; with nobody in reach
  // npc, yv and enk are null.
  kazaLog.push({
    ...{ n, t: roundTo(KU.t, 1), rel: roundTo(position - S.dist, 1), ek: kuEkranda(position + C.carLen / 2) },
    ...{ npc: tenth(civilian && trfPos(civilian) - position), yv: civilian && yieldingOf(civilian) },
    ...{ enk: tenth(wreckAhead(car)), v: roundTo(car.tr.v, 1) },
  });
}
