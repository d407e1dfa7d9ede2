/** What is seen and heard where a wreck hits the road. */

import { between, spread } from '../../core/random';
import { kuParc } from '../particles';
import { kuKzs } from '../sound/placed';
import { kuEv, type ParticleKind, STAGE } from '../state';
import { fewEffects } from '../view';
import type { Wreck } from './state';

/** Throws particles within `reach` metres of a wreck's middle, between two heights. */
export function scatter(w: Wreck, kind: ParticleKind, count: number, reach: number, low: number, high = low): void {
  for (let i = 0; i < count; i++) kuParc(w.x + spread(reach), between(low, high), kind, w.lane);
}

/** A number of particles, halved with the fewest effects. */
export const thinned = (count: number): number => Math.round(fewEffects() ? count / 2 : count);

export function kuPlSes(w: Wreck, name: string, strength: number): void {
  kuKzs(name, w.x, w.lane, strength);
}

/** Roof and floor, at the even quarter turns, are louder than a side; the roof breaks the glass. */
export function kuPlTemasSes(w: Wreck, quarter: number): void {
  kuPlSes(w, 'takla', quarter % 2 ? 0.6 : 0.9);
  if (quarter !== 2 || w.camSes) return;
  w.camSes = true;
  kuPlSes(w, 'cam', 0.55);
}

export function countCrash({ tip, ci }: Wreck): void {
  if (tip !== 'duz' && tip !== 'spin') kuEv(`cop_${tip}:${ci}`);
  STAGE.st.kazaTip[tip] = (STAGE.st.kazaTip[tip] ?? 0) + 1;
}
