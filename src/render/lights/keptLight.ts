/** A wide, soft light is painted once for each size and copied onto whole pixels: stretching it costs many times more. */

import type { Rect } from '../../core/geometry';
import { frameOf, PictureCache } from '../../shell/pictures';
import { shell } from '../../shell/state';

/** Sizes that share a picture lie within this factor, which the eye cannot tell apart in a glow. */
const SIZE_STEP = Math.log(1.04);
/** On a slope, leans that share a picture lie within this angle (rad); one that leans further turns too fast to keep. */
const LEAN_STEP = 1 / 256;
const MOST_LEAN = 0.15;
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

/** The light's rectangle, as wide and high as it takes when it leans. */
function leaningExtent({ x, y, w, h }: Rect, lean: number): Rect {
  const sin = Math.sin(lean);
  const left = Math.min(-sin * y, -sin * (y + h));
  const top = Math.min(sin * x, sin * (x + w));
  return { x: x + left, y: y + top, w: w + Math.abs(sin) * h, h: h + Math.abs(sin) * w };
}

function keep(light: Light, key: number, scale: number, lean: number) {
  const frame = frameOf(leaningExtent(light.extent(), lean), scale);
  const paint = (surface: CanvasRenderingContext2D) => {
    surface.rotate(lean);
    light.paint();
  };
  return KEPT_LIGHTS.paint(key, frame, paint, lean);
}

/** The angle at which a light is kept. Each has steps of its own: a changing slope makes them anew one by one. */
function leanOf(id: number, angle: number): number {
  if (angle === 0) return 0;
  const offset = (id * 0.618) % 1;
  return (Math.round(angle / LEAN_STEP - offset) + offset) * LEAN_STEP;
}

/** Draws a light that is given about its own origin, with that origin at (x, y) and `k` times as large. */
export function drawKeptLight(light: Light, x: number, y: number, k = 1): void {
  const { ctx } = shell;
  const { a, b, c, d, e, f } = ctx.getTransform();
  if (a <= 0 || Math.abs(b) > MOST_LEAN * a) {
    ctx.transform(k, 0, 0, k, x, y);
    light.paint();
  } else {
    const size = Math.round(Math.log(Math.hypot(a, b) * k) / SIZE_STEP);
    const scale = Math.exp(size * SIZE_STEP);
    const id = light.id();
    const lean = leanOf(id, Math.atan2(b, a));
    const key = SIZES * id + size;
    const kept = KEPT_LIGHTS.find(key, scale, lean) ?? keep(light, key, scale, lean);
    ctx.resetTransform();
    ctx.drawImage(kept.cv, Math.round(e + a * x + c * y - kept.x), Math.round(f + b * x + d * y - kept.y));
  }
  ctx.setTransform(a, b, c, d, e, f);
}
