/** A wide, soft light is painted once for each size and copied onto whole pixels: stretching it costs many times more. */

import type { Rect } from '../../core/geometry';
import { frameOf, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';

/** Sizes that share a picture lie within this factor, which the eye cannot tell apart in a glow. */
const SIZE_STEP = Math.log(1.04);
/** A key has room for so many sizes of one light. */
const SIZES = 128;

/** The ids of the lights that have one shape. Those of shadows and beams are made from their measures, and lie above. */
export const LIGHT_IDS = {
  redGlow: 0,
  lampCone: 1,
  dryPool: 2,
  wetPool: 3,
  redStreak: 4,
  policeBeam: 5,
  glare: 6,
  shadows: 16,
};

export interface Light {
  /** Tells it from every other light; it does not depend on the size. */
  id(): number;
  extent(): Rect;
  paint(): void;
}

const KEPT_LIGHTS = new PictureCache<number>({ scope: 'drive', limit: 48 });

const keep = (light: Light, key: number, scale: number) =>
  KEPT_LIGHTS.paint(key, frameOf(light.extent(), scale), () => light.paint());

/** Draws a light that is given about its own origin, with that origin at (x, y) and `k` times as large. */
export function drawKeptLight(light: Light, x: number, y: number, k = 1): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (b !== 0 || a <= 0) {
    ctx.transform(k, 0, 0, k, x, y);
    light.paint();
  } else {
    const size = Math.round(Math.log(a * k) / SIZE_STEP);
    const key = SIZES * light.id() + size;
    const kept = KEPT_LIGHTS.get(key) ?? keep(light, key, Math.exp(size * SIZE_STEP));
    ctx.resetTransform();
    ctx.drawImage(kept.cv, Math.round(e + a * x - kept.x), Math.round(f + d * y - kept.y));
  }
  ctx.setTransform(a, b, c, d, e, f);
}
