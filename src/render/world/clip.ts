import { shell } from '../../shell/state';

/** Clips to the columns of pixels between two. An edge between pixels would make all drawing inside it dearer. */
export function clipToColumns(left: number, right: number): void {
  const { ctx } = shell;
  const transform = ctx.getTransform();
  ctx.resetTransform();
  ctx.beginPath();
  ctx.rect(left, 0, right - left, ctx.canvas.height);
  ctx.clip();
  ctx.setTransform(transform);
}
