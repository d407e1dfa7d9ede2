/** Which pictures show the container at an angle, which is in radians; the pictures' own are degrees. */

import { mod } from '../../../core/math';
import { MSN3_CFG } from '../tuning.data';
import type { Convoy, FrameBlend, FrameRef, YawFrame } from '../types';
import { MSN3_YAW } from './yawSheet';

const DEGREES = 180 / Math.PI;

const named = (set: FrameRef['set'], frames: YawFrame[]): FrameRef[] => frames.map((f, i) => ({ set, i, f }));
const SWING = named('sw', MSN3_YAW.sets.sw.kareler);
const SPIN = named('sp', MSN3_YAW.sets.sp.kareler);
const SWING_END = SWING[SWING.length - 1].f.r;
/** Degrees between the outermost pictures of the swing. */
const SWING_END_STEP = SWING_END - SWING[SWING.length - 2].f.r;

interface YawKey {
  angle: number;
  ref: FrameRef;
}

/** −180 counts as 180. */
const backTurned = (ref: FrameRef): YawKey => ({ ref, angle: ref.f.r > 180 ? ref.f.r - 360 : ref.f.r });

/** One full turn: the swing's pictures, and those of the spin beyond them. */
const MSN3_YAWKEYS: readonly YawKey[] = [
  ...SWING.map(backTurned),
  ...SPIN.map(backTurned).filter(({ angle }) => Math.abs(angle) > SWING_END + 1e-6),
].sort((a, b) => a.angle - b.angle);

/** From −180 up to, but without, 180. */
const inDegrees = (yaw: number): number => mod(yaw * DEGREES + 180, 360) - 180;

/** The last key at or below an angle; −1 if all are above it. */
function keyBelow(angle: number): number {
  let [low, high] = [-1, MSN3_YAWKEYS.length];
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (MSN3_YAWKEYS[middle].angle <= angle) low = middle;
    else high = middle;
  }
  return low;
}

/** The pictures on both sides of an angle, and where it lies between them. */
export function msn3YawBlend(yaw: number): FrameBlend {
  const angle = inDegrees(yaw);
  const last = MSN3_YAWKEYS.length - 1;
  const below = keyBelow(angle);
  const a = MSN3_YAWKEYS[below < 0 ? last : below];
  const b = MSN3_YAWKEYS[below === last ? 0 : below + 1];
  const span = mod(b.angle - a.angle, 360);
  return { a: a.ref, b: b.ref, w: mod(angle - a.angle, 360) / span };
}

/** The swing's picture for an angle; the last one stays while the angle is within its own stretch, or just outside. */
function pickSwing(angle: number, before: FrameRef | null): FrameRef {
  const margin = MSN3_CFG.yawHyst;
  if (before?.set === 'sw') {
    const { i, f } = before;
    const down = i ? f.r - SWING[i - 1].f.r : SWING_END_STEP;
    const up = i < SWING.length - 1 ? SWING[i + 1].f.r - f.r : SWING_END_STEP;
    if (angle >= f.r - down / 2 - margin && angle <= f.r + up / 2 + margin) return before;
  }
  return SWING.reduce((best, ref) => (Math.abs(angle - ref.f.r) < Math.abs(angle - best.f.r) ? ref : best));
}

function pickSpin(angle: number, before: FrameRef | null): FrameRef {
  const { adim } = MSN3_YAW.sets.sp;
  if (before?.set === 'sp') {
    const away = Math.abs(mod(angle - before.f.r + 180, 360) - 180);
    if (away <= adim / 2 + MSN3_CFG.yawHyst) return before;
  }
  return SPIN[Math.round(mod(angle, 360) / adim) % SPIN.length];
}

/** The one picture that shows an angle best; near a boundary it stays the one of `before`. */
export function msn3YawPick(yaw: number, before: FrameRef | null = null): FrameRef {
  const angle = inDegrees(yaw);
  const margin = before?.set === 'sw' ? MSN3_CFG.yawHyst : -MSN3_CFG.yawHyst;
  const swings = Math.abs(angle) <= SWING_END + SWING_END_STEP / 2 + margin;
  return swings ? pickSwing(angle, before) : pickSpin(angle, before);
}

/** Brings the container's pictures up to its angle. */
export function msn3YawSel(K: Convoy): void {
  K.yb = MSN3_CFG.yawInterp ? msn3YawBlend(K.yaw) : null;
  if (K.yb) K.yf = K.yb.w < 0.5 ? K.yb.a : K.yb.b;
  else K.yf = msn3YawPick(K.yaw, K.yf);
}
