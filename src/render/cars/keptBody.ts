import { shell } from '../../shell/state';
import { keepsLean } from '../lean';
import { StandingPictures } from '../standing';
import { type BodyArea, drawBodyPicture } from './parts';

const UPRIGHT = new StandingPictures();
const MIRRORED = new StandingPictures();

/**
 * Draws another car's body with the car's origin at (0, `drop`), on whole pixels. It must not be painted on after its first
 * use. `place` is the context's transform, where that is known.
 */
export function drawKeptBody(
  body: HTMLCanvasElement,
  C: BodyArea,
  scale: number,
  drop = 0,
  place = shell.ctx.getTransform(),
): void {
  const { a, b, c, d, e, f } = place;
  if (!keepsLean(a, b)) {
    drawBodyPicture(body, C, scale, drop);
    return;
  }
  const w = Math.round(Math.hypot(a, b) * C.W * scale);
  const h = Math.round(Math.hypot(c, d) * C.H * scale) * Math.sign(d);
  const x = (C.W / 2 - C.ox) * scale;
  const y = (C.H / 2 - C.oy) * scale + drop;
  const pictures = d < 0 ? MIRRORED : UPRIGHT;
  const copied = pictures.copy(body, w, h, e + a * x + c * y, f + b * x + d * y, a, b);
  shell.ctx.setTransform(a, b, c, d, e, f);
  if (!copied) drawBodyPicture(body, C, scale, drop);
}
