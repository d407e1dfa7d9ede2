import { shell } from '../../shell/state';

/** Clips to the whole pixels nearest to a rectangle, as long as it does not lean: a soft edge makes all drawing inside it dearer. */
export function clipToPixels(x: number, y: number, w: number, h: number): void {
  const { ctx } = shell;
  const transform = ctx.getTransform();
  const { a, b, c, d, e, f } = transform;
  ctx.beginPath();
  if (b !== 0 || c !== 0) ctx.rect(x, y, w, h);
  else {
    const left = Math.round(a * x + e);
    const top = Math.round(d * y + f);
    ctx.resetTransform();
    ctx.rect(left, top, Math.round(a * (x + w) + e) - left, Math.round(d * (y + h) + f) - top);
  }
  ctx.clip();
  ctx.setTransform(transform);
}
