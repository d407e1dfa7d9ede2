import { guard } from '../../core/guard';
import { clamp01 } from '../../core/math';
import { ask } from '../../shell/ask';
import { shell } from '../../shell/state';
import type { Car } from '../../vehicle/cars';
import { S, vehicle } from '../../vehicle/state';
import { punchRim } from '../pixels/rimHoles';
import { kaliperBayt } from '../sprites';
import type { Disc, HoledRim, SpriteSet } from '../state';
import { canvasOf, copiedPixels, drawCentred, type Surface } from '../surfaces';
import { CALIPER, DISC, GLOW, GLOW_LEVELS, kaliperCv, WHOLE } from './baking';
import { type Design, KALIPER, kaliperIdx, kaliperTh, kaliperTip, kaliperYon } from './choice';

/** The part of a wheel that may be punched, as a share of the tyre's radius. */
const RIM_SHARE = 0.7;
const LEAST_GLOW = 0.05;
/** The brakes' heat is 0 at this temperature and 1 that much above it, °C. */
const HEAT = { from: 100, span: 160 };

/** In a drive the plain rim does for a moment. On a menu, where the car stands still, that would be seen. */
const newHoles = (rim: Disc, tyre: number) =>
  ask(
    () => {
      rim.kd = guard(punch, rim, tyre) ?? null;
      if (rim.kd) kaliperBayt(rim);
      return rim.kd;
    },
    shell.SCREEN === 'game' ? null : undefined,
  );

/** A rim's copy with holes ("delik") between the spokes; null for a rim that has none, or not yet. Tried once for each rim. */
export const kaliperDelik = (rim: Disc, tyre: number): HoledRim | null =>
  rim.kd === undefined ? newHoles(rim, tyre) : rim.kd;

function punch({ cv, r }: Disc, tyre: number): HoledRim | null {
  const hr = Math.min(r - 0.5, RIM_SHARE * tyre);
  if (hr <= 2) return null;
  const pixels = copiedPixels(cv);
  const dr = punchRim(pixels, (hr * cv.width) / (2 * r));
  return dr === null ? null : { cv: canvasOf(pixels), hr, dr };
}

/**
 * Draws brake disc, glow and caliper under ("alt") a rim at (x, y), and returns the holed rim that the caller must
 * draw over them in the plain one's place. Null, with nothing drawn, when the rim has no gaps.
 */
export function kaliperAlt(
  g: Surface,
  rim: Disc | null | undefined,
  tyre: number,
  scale: number,
  x: number,
  y: number,
  angle: number,
  colour: number,
  heat: number,
  design: Design,
): HoledRim | null {
  const holed = KALIPER.on && rim ? kaliperDelik(rim, tyre) : null;
  if (!holed) return null;
  const radius = holed.hr * scale;
  const { a, b, c, d, e, f } = g.getTransform();
  g.translate(x, y);
  g.rotate(angle || 0);
  if (heat > LEAST_GLOW) {
    drawBaked(g, DISC, radius, holed, colour, design);
    drawBaked(g, GLOW + Math.min(GLOW_LEVELS, Math.ceil(GLOW_LEVELS * heat)) - 1, radius, holed, colour, design);
    drawBaked(g, CALIPER, radius, holed, colour, design);
  } else {
    drawBaked(g, WHOLE, radius, holed, colour, design);
  }
  g.setTransform(a, b, c, d, e, f);
  return holed;
}

function drawBaked(g: Surface, kind: number, radius: number, { dr }: HoledRim, colour: number, design: Design): void {
  // Baked in the device's pixels: in design units it would be a blur on a fine screen.
  const picture = kaliperCv(radius * shell.RSD, colour, kind, shell.EQN === 0, dr, design);
  if (picture) drawCentred(g, picture, 0, 0, radius);
}

/** Draws the caliper of a wheel ("teker") of the player's car in the race, glowing with the brakes' heat. */
export function kaliperTeker(
  set: SpriteSet,
  wheel: number,
  { rT }: { rT: number },
  scale: number,
  x: number,
  y: number,
  C: Car,
  heat = clamp01((S.brakeT - HEAT.from) / HEAT.span),
): HoledRim | null {
  if (set.kals[wheel]) return null;
  const { CAR } = vehicle;
  const angle = kaliperTh(CAR, wheel, kaliperYon(C));
  return kaliperAlt(shell.ctx, set.rims[wheel], rT, scale, x, y, angle, kaliperIdx(CAR), heat, kaliperTip(CAR));
}

/** Draws the caliper of a standing car and the holed rim over it, around the origin. */
export function drawRestingCaliper(
  car: string,
  C: Car,
  wheel: number,
  rim: Disc | null,
  tyre: number,
  scale: number,
): void {
  const angle = kaliperTh(car, wheel, kaliperYon(C));
  const holed = kaliperAlt(shell.ctx, rim, tyre, scale, 0, 0, angle, kaliperIdx(car), 0, kaliperTip(car));
  if (holed && rim) drawCentred(shell.ctx, holed.cv, 0, 0, rim.r * scale);
}
