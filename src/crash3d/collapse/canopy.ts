/** The fuel station: its roof drops and slides towards the road, its columns topple, and the shop stays. */

import { type Collapse, type Fall, yk3Rnd } from './fall';
import type { CollapsePart } from './format';
import { type RigidPart, restingPart, setNumbers, yk3MinY, yk3Rot } from './rigid';

/** The roof's way towards the road, m, and its pitch in mid-fall; how far the columns topple; radians. */
const ROOF = { slide: 12.1, pitch: 0.32 };
const TOPPLE = { kolonOn: 1.25, kolonAr: 0.85 };

interface RoofMeasures {
  /** The clearance under the roof, and its middle. */
  h: number;
  pc: readonly [number, number, number];
}
const ROOFS = new Map<readonly CollapsePart[], RoofMeasures>();

export function ykbH(set: readonly CollapsePart[]): RoofMeasures {
  const known = ROOFS.get(set);
  if (known) return known;
  const parts = set.filter(({ tip }) => tip === 'cati').map(restingPart);
  const mean = (axis: number) => parts.reduce((sum, { c }) => sum + c[axis], 0) / parts.length;
  const measures: RoofMeasures = parts.length
    ? { h: Math.max(0, Math.min(...parts.map(yk3MinY))), pc: [mean(0), mean(1), mean(2)] }
    : { h: 0, pc: [0, 6, -6] };
  ROOFS.set(set, measures);
  return measures;
}

const toppleOf = ({ tip }: CollapsePart): number => (tip === 'kolonOn' ? TOPPLE.kolonOn : TOPPLE.kolonAr);

export function ykbPoz(K: Collapse, { c, R, p }: RigidPart, share: number): void {
  R.set(p.R);
  if (p.tip === 'cati') {
    const { h, pc } = ykbH(K.set);
    const pitch = ROOF.pitch * Math.sin(Math.PI * share);
    yk3Rot(R, 1, 0, 0, pitch);
    yk3Rot(setNumbers(c, p.c[0] - pc[0], p.c[1] - pc[1], p.c[2] - pc[2]), 1, 0, 0, pitch);
    setNumbers(c, c[0] + pc[0], c[1] + pc[1] - h * share ** 2, c[2] + pc[2] + ROOF.slide * share);
    return;
  }
  const angle = toppleOf(p) * share ** 2;
  yk3Rot(R, 1, 0, 0, angle);
  yk3Rot(setNumbers(c, 0, p.c[1], 0), 1, 0, 0, angle);
  setNumbers(c, c[0] + p.c[0], c[1], c[2] + p.c[2]);
  // A toppling column's foot slides, and does not sink.
  c[1] -= Math.min(0, yk3MinY({ c, R, p }));
}

function release(K: Collapse, { v, w, p }: RigidPart, duration: number): void {
  const q = yk3Rnd(K);
  if (p.tip === 'cati') {
    const [rise, onward] = [yk3Rnd(K), yk3Rnd(K)];
    setNumbers(v, (q - 0.5) * 3.2, 1.4 + 2.4 * rise, (ROOF.slide / duration) * 0.12 + (onward - 0.3) * 1.5);
    setNumbers(w, (yk3Rnd(K) - 0.5) * 2.6 + 0.8, (yk3Rnd(K) - 0.5) * 1.2, (yk3Rnd(K) - 0.5) * 2.2);
    return;
  }
  setNumbers(v, (q - 0.5) * 1.5, 0.6 + yk3Rnd(K), 1.2 + yk3Rnd(K));
  setNumbers(w, Math.min(6, (0.35 * 2 * toppleOf(p)) / duration), yk3Rnd(K) - 0.5, yk3Rnd(K) - 0.5);
}

/** What never moves. */
export const ykbSabit = ({ tip }: CollapsePart): boolean => tip === 'dukkan' || tip === 'zemin';

export const CANOPY_FALL: Fall = { seed: 17, stays: ykbSabit, pose: ykbPoz, release };
