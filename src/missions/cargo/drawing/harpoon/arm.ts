/** The passenger's arm, which brings the bolt cutter to the cable. */

import { clamp, lerp } from '../../../../core/math';
import { CABLE_PARTS, type Cable } from '../../../harpoon/cable';
import { FEEDBACK } from '../../harpoon/cut';
import type { Arm } from '../../harpoon/look';
import { KU } from '../../state';
import type { Harpoon } from '../../types';
import type { CarTarget } from './targets';

/** Upper arm, forearm and cutter; the reach that he prefers and his longest, as shares of the arm. */
export const KU_EG_KOL = { ust: 7.5, alt: 7, makas: 29.5, hedef: 0.72, most: 0.97 };
/** The cable is searched so finely, without its first and last part. */
const SAMPLES = 6;

interface Joints {
  ex: number;
  ey: number;
  hx: number;
  hy: number;
  reached: boolean;
}
const joints: Joints = { ex: 0, ey: 0, hx: 0, hy: 0, reached: false };

/** Bends an arm of two bones from the shoulder to a point, elbow down. The next call uses its answer again. */
export function kuEgIK(sx: number, sy: number, tx: number, ty: number, upper: number, fore: number): Joints {
  const distance = Math.max(1e-6, Math.hypot(tx - sx, ty - sy));
  const longest = 0.999 * (upper + fore);
  const d = clamp(distance, Math.abs(upper - fore) + 0.001, longest);
  const [ux, uy] = [(tx - sx) / distance, (ty - sy) / distance];
  const along = (upper * upper - fore * fore + d * d) / (2 * d);
  const aside = Math.sqrt(Math.max(0, upper * upper - along * along));
  const down = ux >= 0 ? 1 : -1;
  joints.ex = sx + ux * along - uy * aside * down;
  joints.ey = sy + uy * along + ux * aside * down;
  joints.hx = sx + ux * d;
  joints.hy = sy + uy * d;
  joints.reached = distance <= longest;
  return joints;
}

/** He rises out of the window with `out`, and leans to the rear. */
export function kuEgSh({ cx, cy, s }: CarTarget, { out, look }: Harpoon): { x: number; y: number } {
  const up = Math.min(1, out);
  return { x: cx - (8 + 3.5 * look.lean) * s, y: cy + (10 + 20 * (1 - up) - 7 * up) * s };
}

/** A release makes him lunge: out, there for a moment, and back. */
function lungeOf({ kesFx }: Harpoon): number {
  if (!kesFx) return 0;
  const run = 1 - Math.abs(kesFx) / FEEDBACK;
  if (run < 0.3) return run / 0.3;
  return run < 0.65 ? 1 : Math.max(0, (1 - run) / 0.35);
}

const cableX = (cable: Cable, at: number): number => {
  const i = Math.min(CABLE_PARTS - 1, Math.floor(at));
  return lerp(cable[2 * i], cable[2 * i + 2], at - i);
};
const cableY = (cable: Cable, at: number): number => {
  const i = Math.min(CABLE_PARTS - 1, Math.floor(at));
  return lerp(cable[2 * i + 1], cable[2 * i + 3], at - i);
};

/** The point of the cable that he reaches best: at the distance `wanted`, or else the nearest. */
function bestPoint(cable: Cable, sx: number, sy: number, wanted: number, longest: number): number {
  let best: number | null = null;
  let least = Number.POSITIVE_INFINITY;
  let nearest = 1;
  let shortest = Number.POSITIVE_INFINITY;
  for (let step = SAMPLES; step < (CABLE_PARTS - 1) * SAMPLES; step++) {
    const at = step / SAMPLES;
    const distance = Math.hypot(cableX(cable, at) - sx, cableY(cable, at) - sy);
    if (distance < shortest) {
      shortest = distance;
      nearest = at;
    }
    if (distance > longest || Math.abs(distance - wanted) >= least) continue;
    least = Math.abs(distance - wanted);
    best = at;
  }
  return best ?? nearest;
}

const newArm = (): Arm => ({ sx: 0, sy: 0, hx: 0, hy: 0, tx: 0, ty: 0, cx: 0, cy: 0, open: 0 });

/** The gap between the cutter's tip and the cable: a good cut closes it, a poor one stops short. */
function gapNow({ kesFx, look }: Harpoon, k: number, lunge: number): number {
  if (kesFx > 0) return look.gap * (1 - lunge);
  return kesFx < 0 ? lerp(look.gap, 2.2 * k, lunge) : look.gap;
}

/** Places arm and cutter on this frame's cable. */
export function kuEgRig(target: CarTarget, emp: Harpoon, cable: Cable): Arm {
  const { look, hold, kesFx } = emp;
  const k = target.s;
  const first = look.t === null;
  const dt = clamp(KU.t - (look.t ?? KU.t), 0, 0.05);
  const follow = (rate: number) => (first ? 1 : 1 - Math.exp(-rate * dt));
  const lunge = lungeOf(emp);
  look.t = KU.t;
  look.lean += ((hold ? 0.65 : 0.45) + 0.3 * lunge - look.lean) * follow(kesFx ? 25 : 10);

  const { x: sx, y: sy } = kuEgSh(target, emp);
  const [upper, fore, cutter] = [KU_EG_KOL.ust * k, KU_EG_KOL.alt * k, KU_EG_KOL.makas * k];
  const arm = upper + fore;
  const found = bestPoint(cable, sx, sy, KU_EG_KOL.hedef * arm + cutter, KU_EG_KOL.most * arm + cutter);
  look.at = clamp((look.at ?? found) + (found - (look.at ?? found)) * follow(10), 1, CABLE_PARTS - 1);
  const [cx, cy] = [cableX(cable, look.at), cableY(cable, look.at)];
  const distance = Math.max(1e-6, Math.hypot(cx - sx, cy - sy));
  const [ux, uy] = [(cx - sx) / distance, (cy - sy) / distance];

  look.gap += ((hold ? 1.5 : 3.5) * k - look.gap) * follow(10);
  look.open += ((hold ? 0.62 : 0.32) - look.open) * follow(14);
  const short = cutter + gapNow(emp, k, lunge);
  const { hx, hy, reached } = kuEgIK(sx, sy, cx - ux * short, cy - uy * short, upper, fore);
  const toCut = Math.max(1e-6, Math.hypot(cx - hx, cy - hy));
  look.arm ??= newArm();
  return Object.assign(look.arm, {
    ...{ sx, sy, hx, hy, cx, cy },
    tx: hx + (reached ? (cx - hx) / toCut : ux) * cutter,
    ty: hy + (reached ? (cy - hy) / toCut : uy) * cutter,
    open: kesFx ? Math.max(0.02, look.open * (1 - Math.min(1, 1.4 * lunge))) : look.open,
  });
}
