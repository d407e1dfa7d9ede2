// The short, irregular string of pops with which the exhaust answers a downshift.

import { guard } from '../../core/guard';
import { finite } from '../../core/json';
import { clamp01 } from '../../core/math';
import { mulberry32 } from '../../core/random';
import { UPG } from '../../vehicle/state';
import { egzPopFx } from '../hooks';
import { redLine, type SoundProfile } from '../profiles/profile';
import { permitted } from '../samples/pops/gate';
import type { EngineMemory, HeardCar } from '../state';
import { mod4Kademe, popMaks } from './levels';
import { popkIzin } from './protection';
import { pvAt } from './voice';

/** The switch of the downshift pops. */
export const MFD = { on: true };

const mfdR = mulberry32(0x5bd1e995);

/** The patterns (desen): pops at least and at most, the gap between them (s), and the level's fall from one to the next. */
const MFD_DESEN = [
  { name: 'burst', fewest: 2, most: 3, gap: 0.075, decay: 0.85 },
  { name: 'stumble', fewest: 4, most: 5, gap: 0.1, decay: 0.88 },
  { name: 'thinning', fewest: 6, most: 8, gap: 0.08, decay: 0.86 },
  { name: 'afterthought', fewest: 3, most: 3, gap: 0.05, decay: 0.8 },
] as const;

type Pattern = (typeof MFD_DESEN)[number];
type Pops = EngineMemory['dsT'];

/** High speeds and large jumps favour the longer patterns. The last one is never repeated. */
function choosePattern(last: EngineMemory, red: number, rpm: number, speed: number): number {
  const height = clamp01((rpm / red - 0.55) / 0.4);
  const jump = last.dsR0 ? clamp01((rpm - last.dsR0) / (0.25 * red)) : 0;
  const pace = clamp01((Math.abs(speed) - 15) / 25);
  const weights = [1 + 0.8 * (1 - height), 1 + 0.5 * height, 0.4 + 1.6 * height + 0.5 * jump + 0.5 * pace, 0.5 + jump];
  if (last.dsP >= 0) weights[last.dsP] = 0;
  let rest = mfdR() * weights.reduce((sum, weight) => sum + weight);
  let index = 0;
  while (index < weights.length - 1 && rest >= weights[index]) rest -= weights[index++];
  return index;
}

function countPops({ name, fewest, most }: Pattern, tuned: boolean): number {
  const count = fewest + Math.floor(mfdR() * (most - fewest + 1));
  if (name === 'afterthought') return count;
  const luck = mfdR();
  return Math.max(2, count + (luck < 0.2 ? -1 : luck > 0.8 ? 1 : 0) + (tuned ? 1 : 0));
}

function layOut({ name, gap, decay }: Pattern, count: number, start: number, stretch: number): Pops {
  const spaced = (seconds: number) => seconds * stretch * (0.75 + 0.5 * mfdR());
  const late = name === 'stumble' ? 1 + Math.floor(mfdR() * (count - 1)) : -1;
  const pops: Pops = [{ time: start, level: 1, crackle: false }];
  const follow = (wait: number, level = pops[pops.length - 1].level * decay) =>
    pops.push({ time: pops[pops.length - 1].time + spaced(wait), level, crackle: false });

  for (let i = 1; i < count; i++) {
    if (name === 'thinning') follow(Math.min(0.42, gap * 1.2 ** i));
    else if (name === 'afterthought' && i === 2) follow(0.45 + 0.25 * mfdR(), 0.7);
    else follow(i === late ? gap * 2.6 : gap);
  }
  if (name === 'afterthought' && mfdR() < 0.3) follow(0.12, 0.5);
  if (name === 'thinning') {
    const span = pops[count - 1].time - start;
    for (let left = mfdR() < 0.5 ? 2 : 1; left > 0; left--) {
      pops.push({ time: start + span * (0.2 + 0.7 * mfdR()), level: 0.3, crackle: true });
    }
  }
  return pops.sort((a, b) => a.time - b.time);
}

/** Begins (başla) a pattern just after `t`. */
export function mfdBasla(P: SoundProfile, car: HeardCar, last: EngineMemory, rpm: number, t: number): void {
  const [, chancePop] = P.pop;
  if (!(P.lft && P.pv) && chancePop <= 0) return;
  last.dsP = choosePattern(last, redLine(P), rpm, finite(car.speed));
  const pattern = MFD_DESEN[last.dsP];
  const tuned = mod4Kademe(P, UPG) > 0;
  const { cylinders } = P;
  const stretch = (cylinders >= 10 ? 1 : cylinders >= 8 ? 1.15 : cylinders >= 5 ? 1 : 0.85) * (tuned ? 0.85 : 1);
  last.dsT = layOut(pattern, countPops(pattern, tuned), t + 0.03, stretch);
  last.dsI = 0;
  last.dsS = true;
}

/** Plays those pops of the pattern that are due. */
export const mfdTick = permitted(function mfdTick(
  P: SoundProfile,
  car: HeardCar,
  last: EngineMemory,
  rpm: number,
  gas: number,
  clutch: number,
  t: number,
): void {
  const red = redLine(P);
  const [, chancePop] = P.pop;
  if (gas >= 0.15 || clutch >= 0.5 || car.gear === 'N' || rpm < 0.4 * red) last.dsS = false;
  const voiceLevel = P.lft && P.pv ? popMaks(P) : 0;
  const bySpeed = 0.35 + 0.65 * clamp01((rpm - 0.42 * red) / (0.38 * red));
  const pops = last.dsT;
  while (last.dsS && pops[last.dsI].time <= t) {
    const pop = pops[last.dsI++];
    const level = pop.level * bySpeed * (0.85 + 0.15 * mfdR());
    last.dsS = last.dsI < pops.length;
    // After a long frame several are due. Piled onto one moment they would be a bang, so only the last sounds.
    if (last.dsS && pops[last.dsI].time <= t) continue;
    if (voiceLevel > 0) pvAt(P, t, voiceLevel * level, false);
    else if (popkIzin()) last.pop = Math.max(last.pop, chancePop * level);
    if (!pop.crackle) guard(egzPopFx, Math.min(1, (voiceLevel || 1) * level), 'salvo');
  }
});
