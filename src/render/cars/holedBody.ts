import { TAU } from '../../core/math';
import { newSurface } from '../../shell/surface';

/** Art pixels cut beyond the tyre, so that no rim of its old place stays. */
const TYRE_MARGIN = 4;

/** A sprite set's body without its wheels, to be drawn lowered over them. Made once and kept on the set. */
export function airkHoled(
  sprites: { body: HTMLCanvasElement; _airH?: HTMLCanvasElement | null },
  wheels: readonly { cx: number; cy: number; rT: number }[],
  art: { W: number; H: number },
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
