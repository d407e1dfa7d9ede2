import { TAU } from '../../core/math';
import { newSurface } from '../../shell/surface';

/** Art pixels cut beyond the tyre, so that no rim of its old place stays. */
const TYRE_MARGIN = 4;

interface Wheel {
  cx: number;
  cy: number;
  rT: number;
}

interface Frame {
  W: number;
  H: number;
}

/** A sprite set's body without its wheels, to be drawn lowered over them. Made once and kept on the set. */
export function airkHoled(
  sprites: { body: HTMLCanvasElement; _airH?: HTMLCanvasElement | null },
  wheels: readonly Wheel[],
  art: Frame,
): HTMLCanvasElement {
  if (sprites._airH) return sprites._airH;
  const { width, height } = sprites.body;
  const surface = newSurface(width, height);
  surface.drawImage(sprites.body, 0, 0);
  surface.globalCompositeOperation = 'destination-out';
  surface.scale(width / art.W, height / art.H);
  for (const { cx, cy, rT } of wheels) {
    surface.beginPath();
    surface.arc(cx, cy, rT + TYRE_MARGIN, TAU / 2, TAU);
    // Scaling has smeared the tyre's edge by a pixel, which would show as an arc on the road.
    surface.ellipse(cx, cy, rT + TYRE_MARGIN, rT + TYRE_MARGIN + (2 * art.H) / height, 0, 0, TAU / 2);
    surface.fill();
  }
  sprites._airH = surface.canvas;
  return surface.canvas;
}

const TYRES = new WeakMap<HTMLCanvasElement, HTMLCanvasElement>();

/** A body's wheels alone, to be drawn where they were while the body leaves them. */
export function tyresAlone(body: HTMLCanvasElement, wheels: readonly Wheel[], art: Frame): HTMLCanvasElement {
  const known = TYRES.get(body);
  if (known) return known;
  const { width, height } = body;
  const surface = newSurface(width, height);
  surface.drawImage(body, 0, 0);
  surface.globalCompositeOperation = 'destination-in';
  surface.scale(width / art.W, height / art.H);
  surface.beginPath();
  for (const { cx, cy, rT } of wheels) {
    surface.moveTo(cx + rT + TYRE_MARGIN, cy);
    surface.arc(cx, cy, rT + TYRE_MARGIN, 0, TAU);
  }
  surface.fill();
  TYRES.set(body, surface.canvas);
  return surface.canvas;
}
