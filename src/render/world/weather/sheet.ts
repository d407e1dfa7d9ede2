/** Sheets of far rain and snow: one baked tile, repeated over the road band on whole pixels. */

import { mod } from '../../../core/math';
import { shell } from '../../../shell/state';
import { bake } from '../../bake';
import { ROAD_H, ROAD_Y } from '../../layout';

type TilePainter = (c: CanvasRenderingContext2D, variant: number) => void;
/** The sheet is moved left and down by so many design units. Another `variant` has its tile painted anew. */
type SheetDrawer = (alpha: number, leftBy: number, downBy: number, variant?: number) => void;

export const SHEET_TILES = new Map<TilePainter, { picture: HTMLCanvasElement; scale: number; variant: number }>();

function repeatOverBand(picture: HTMLCanvasElement, alpha: number, leftBy: number, downBy: number): void {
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

/** Makes the drawer of a sheet whose tile measures `w` × `h` design units. */
export function keptSheet({ w, h }: { w: number; h: number }, paint: TilePainter): SheetDrawer {
  function bakeTile(scale: number, variant: number) {
    const tile = { picture: bake(w * scale, h * scale, scale, (c) => paint(c, variant)), scale, variant };
    SHEET_TILES.set(paint, tile);
    return tile;
  }
  return (alpha, leftBy, downBy, variant = 0) => {
    const kept = SHEET_TILES.get(paint);
    const { picture } = kept?.scale === shell.RSD && kept.variant === variant ? kept : bakeTile(shell.RSD, variant);
    repeatOverBand(picture, alpha, leftBy, downBy);
  };
}
