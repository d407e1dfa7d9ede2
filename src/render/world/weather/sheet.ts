/** Sheets of far snow: one baked tile, repeated over the road band on whole pixels. */

import { mod } from '../../../core/math';
import { ask } from '../../../shell/ask';
import { frameOf, PictureCache } from '../../../shell/pictures';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';

type TilePainter = (c: CanvasRenderingContext2D) => void;
/** The sheet is moved left and down by so many design units. */
type SheetDrawer = (alpha: number, leftBy: number, downBy: number) => void;

const SHEET_TILES = new PictureCache<TilePainter>({ scope: 'drive' });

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
  const newTile = () => ask(() => SHEET_TILES.paint(paint, frameOf({ x: 0, y: 0, w, h }, shell.RSD), paint));
  return (alpha, leftBy, downBy) => {
    const tile = SHEET_TILES.find(paint, shell.RSD) ?? newTile();
    if (tile) repeatOverBand(tile.cv, alpha, leftBy, downBy);
  };
}
