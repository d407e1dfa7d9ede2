/** Police cars notice slower civilians ahead, and change lanes or fall in behind them. */

import { clamp } from '../../../core/math';
import { chance } from '../../../core/random';
import { kuEv } from '../../../crash3d/state';
import { LNS } from '../../../drive/lanes';
import { trfPos } from '../../../drive/traffic';
import type { Traffic } from '../../../drive/types/traffic';
import type { FateLock } from '../demolition/types';
import { KU_KACIN as K } from '../police.data';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';
import type { PoliceCar, PoliceTarget } from '../types';
import type { Variant } from '../variant';
import { closeToPlayer, isLane, lockOf, playerLane } from './cars';

type Episode = NonNullable<PoliceCar['kac']>;

/** The nearest civilian ahead in a lane, but for one, and for those who are not seen. */
export function kuSivilOnde(
  lane: number,
  position: number,
  range: number,
  except: Traffic | null = null,
  isUnseen: Variant['overlooked'] = undefined,
): { v: Traffic; d: number } | null {
  let nearest: Traffic | null = null;
  let distance = range;
  for (const entry of LNS.trf) {
    if (entry.ku || entry === except || Math.abs(entry.lane - lane) >= K.tol) continue;
    const ahead = trfPos(entry) - position;
    if (ahead < 0 || ahead > distance || isUnseen?.(entry)) continue;
    nearest = entry;
    distance = ahead;
  }
  return nearest && { v: nearest, d: distance };
}

/** Whether a lane has room for a car at `position` that looks so far ahead, m. */
export function kuSeritBos(lane: number, position: number, ahead: number, except: Traffic | null = null): boolean {
  if (!isLane(lane)) return false;
  for (const entry of LNS.trf) {
    if (entry === except || Math.abs(entry.lane - lane) >= K.tol) continue;
    const distance = trfPos(entry) - position;
    if (distance > -K.arka && distance < ahead * K.onBos) return false;
  }
  return true;
}

/** The civilian is still near enough to matter. */
function stillMatters(civilian: Traffic, position: number, range: number): boolean {
  const ahead = trfPos(civilian) - position;
  return LNS.trf.includes(civilian) && ahead > -1.2 * C.carLen && ahead < 1.3 * range;
}

function holdTo(car: PoliceCar, lane: number, pause: number): void {
  car.tgt = lane;
  car.lcCd = Math.max(car.lcCd, pause);
}

/** The lanes to try: the wanted one if it is a neighbour, then towards the middle of the road. */
function* lanesToTry(lane: number, wanted: number): Generator<number> {
  if (Math.abs(wanted - lane) === 1) yield wanted;
  const inwards = lane >= 2 ? -1 : 1;
  yield lane + inwards;
  yield lane - inwards;
}

function freeLane({ tr }: PoliceCar, position: number, wanted: number, range: number): number | null {
  const barred = closeToPlayer(position) ? playerLane() : null;
  for (const lane of lanesToTry(Math.round(tr.lane), Math.round(wanted)))
    if (lane !== barred && kuSeritBos(lane, position, range, tr)) return lane;
  return null;
}

function count(car: PoliceCar, episode: Episode, how: 'serit' | 'yavas'): void {
  if (episode.say) return;
  episode.say = true;
  KU.st.kacinN++;
  if (how === 'serit') KU.st.kacinSerit++;
  else KU.st.kacinYavas++;
  kuEv(`cop_kacin:${how}:${car.i}`);
}

/** Notices the civilian, or not, and needs a moment to react. */
function reacts(car: PoliceCar, civilian: Traffic, dt: number): Episode | null {
  if (car.kac?.v !== civilian) car.kac = { v: civilian, t: 0, gor: chance(K.dikkat), say: false, hed: null };
  const episode = car.kac;
  episode.t += dt;
  return episode.gor && episode.t >= K.tepki ? episode : null;
}

/** A car that a structure will hit keeps its lane and about its speed, whatever drives before it. */
function keepCourse({ v0, lane }: FateLock, vT: number): Required<PoliceTarget> {
  return { vT: clamp(vT, v0 * (1 - K.kilit), v0 * (1 + K.kilit)), lnT: lane };
}

/** It was steering around a civilian whom it no longer sees. */
function forget(car: PoliceCar, { hed }: Episode): void {
  if (hed !== null) {
    car.tgt = Math.round(car.tr.lane);
    car.lcCd = 0;
  }
  car.kac = null;
}

/** The speed and the lane that the civilians ahead leave of those wanted. */
export function kuKacinma(
  car: PoliceCar,
  position: number,
  vT: number,
  lnT: number,
  dt: number,
): Required<PoliceTarget> {
  const lock = lockOf(car);
  if (lock) return keepCourse(lock, vT);
  const { overlooked } = KU.variant;
  if (car.kac && overlooked?.(car.kac.v)) forget(car, car.kac);
  const unchanged = { vT, lnT };
  if (!K.on || car.fst === 'fren' || car.st === 'kaza') {
    car.kac = null;
    return unchanged;
  }
  const { tr, kac } = car;
  const range = clamp(6 + K.bakK * Math.max(0, tr.v), K.bakMin, K.bakMax);
  const next = kuSivilOnde(Math.round(tr.lane), position, range, tr, overlooked);
  const sameCar = !next || next.v === kac?.v;
  const matters = kac !== null && stillMatters(kac.v, position, range);
  if (kac && kac.hed !== null && sameCar && matters && kuSeritBos(kac.hed, position, range / 2, tr)) {
    holdTo(car, kac.hed, 0.3);
    return { vT, lnT: kac.hed };
  }
  if (!next || tr.v <= next.v.v + 0.5) {
    if (!sameCar || !matters) car.kac = null;
    return unchanged;
  }
  const episode = reacts(car, next.v, dt);
  if (!episode) return unchanged;
  const lane = freeLane(car, position, lnT, range);
  if (lane !== null) {
    count(car, episode, 'serit');
    episode.hed = lane;
    holdTo(car, lane, K.lcCd);
    return { vT, lnT: lane };
  }
  const following = next.v.v + clamp(0.35 * (next.d - K.takip), -2, 6);
  if (following >= vT) return unchanged;
  count(car, episode, 'yavas');
  return { vT: Math.max(0, following), lnT };
}
