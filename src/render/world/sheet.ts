import { mod } from '../../core/math';
import { shell } from '../../shell/state';
import { ROAD_H, ROAD_Y } from '../layout';

/** Covers the road band with a picture of the device's resolution, moved left and down by so many design units. */
export function drawSheet(picture: HTMLCanvasElement, alpha: number, leftBy: number, downBy: number): void {
  const { ctx, RSD } = shell;
  const { width, height } = picture;
  const left = -mod(Math.round(leftBy * RSD), width);
  const top = Math.round(ROAD_Y * RSD) - mod(Math.round(-downBy * RSD), height);
  ctx.save();
  ctx.resetTransform();
  ctx.globalAlpha = alpha;
  for (let y = top; y < (ROAD_Y + ROAD_H) * RSD; y += height) {
    for (let x = left; x < ctx.canvas.width; x += width) ctx.drawImage(picture, x, y);
  }
  ctx.restore();
}
