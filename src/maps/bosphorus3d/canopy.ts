/** The wave of glass and steel that roofs the road outside each mouth of the tunnel. */

import { LeaningStrip } from '../../render/leaningStrip';
import { box, fillPath, line, strokePath } from '../../shell/draw/shapes';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { dulled } from '../pictures/mode';
import { atNight, bosphorusPictures } from './pictures';

export const B3_KANOPI = 40 * PXM;
const POINTS = 20;

const DAY = { roof: '#9aa4ad', edge: '#e9eef2', glass: '#cfe0ee', clear: 0.32, rib: '#7d8790', post: '#8d969e' };
const NIGHT = { roof: '#3a434d', edge: '#7d8fa3', glass: '#8fb6ff', clear: 0.22, rib: '#5a6672', post: '#4a545e' };

/** The roof line's y, the share `t` of the way out from the mouth. */
const b3KanY = (t: number, horizon: number): number =>
  40 + (horizon - 114) * t ** 1.6 - 10 * Math.sin(2.2 * Math.PI * t) * (1 - t);

/** Adds a line that runs `drop` under the roof line, and `taper` lower still at the mouth. */
function traceRoof(x: number, reach: number, horizon: number, drop: number, taper: number, inward = false): void {
  for (let i = 0; i <= POINTS; i++) {
    const t = inward ? 1 - i / POINTS : i / POINTS;
    shell.ctx.lineTo(x + reach * t, b3KanY(t, horizon) + drop + taper * (1 - t));
  }
}

const RAINY = Object.fromEntries(
  Object.entries(DAY).map(([part, colour]) => [part, typeof colour === 'string' ? dulled(colour) : colour]),
) as typeof DAY;

const coloursNow = () => (atNight() ? NIGHT : bosphorusPictures.mode === 'd' ? RAINY : DAY);

/** Paints it from the mouth at `x` in the direction `outward`, -1 or 1. */
function paintCanopy(x: number, outward: number, horizon: number): void {
  const { ctx } = shell;
  const colours = coloursNow();
  const reach = outward * B3_KANOPI;

  ctx.beginPath();
  traceRoof(x, reach, horizon, 16, 0);
  ctx.lineTo(x + reach, horizon - 30);
  ctx.lineTo(x, horizon - 30);
  ctx.globalAlpha = colours.clear;
  fillPath(colours.glass);
  strokePath(colours.edge, 1);
  ctx.globalAlpha = 1;

  for (let post = 1; post <= 8; post++) {
    const t = (0.97 * post) / 8;
    const top = b3KanY(t, horizon) + 12;
    box(colours.post, x + reach * t - 1.5, top, 3, horizon - 1 - top);
    box('rgba(6,12,22,0.3)', x + reach * t + 0.5, top, 1, horizon - 1 - top);
  }

  ctx.beginPath();
  traceRoof(x, reach, horizon, 0, 0);
  traceRoof(x, reach, horizon, 13, 6, true);
  fillPath(colours.roof);
  ctx.beginPath();
  traceRoof(x, reach, horizon, 11.5, 6);
  strokePath('rgba(6,12,22,0.28)', 3);
  for (let rib = 1; rib < 14; rib++) {
    const y = b3KanY(rib / 14, horizon);
    line(colours.rib, 1.5, x + (reach * rib) / 14, y, x + (reach * rib) / 14, y + 12);
  }
  ctx.beginPath();
  traceRoof(x, reach, horizon, 0, 0);
  strokePath(colours.edge, 2);
  for (let lamp = 1; atNight() && lamp < 8; lamp++) {
    box('#ffd27a', x + (reach * lamp) / 8 - 3, b3KanY(lamp / 8, horizon) + 11, 6, 2);
  }
}

/** A leaning end reaches so far beyond its foot. */
const MARGIN = 10;
const COLUMNS = 9;

const COLUMN_W = (B3_KANOPI + 2 * MARGIN) / COLUMNS;

/** That of the entrance, and that of the exit. */
const CANOPIES = new LeaningStrip({
  columns: COLUMNS,
  limit: COLUMNS,
  columnW: COLUMN_W,
  height: HORIZON - 30,
  source: coloursNow,
  paint(exit) {
    shell.ctx.translate(0, -HORIZON);
    if (exit) paintCanopy(MARGIN, 1, HORIZON);
    else paintCanopy(MARGIN + B3_KANOPI, -1, HORIZON);
  },
});

/** Draws it from the mouth at `x` in the direction `outward`, -1 or 1. */
export function b3Kanopi(x: number, outward: number, horizon: number): void {
  const left = (outward < 0 ? x - B3_KANOPI : x) - MARGIN;
  CANOPIES.draw(outward < 0 ? 0 : 1, left, left, left + COLUMNS * COLUMN_W, horizon);
}

/** The entrance's columns, for the warm-up. */
export const canopySprites = () => Array.from({ length: COLUMNS }, (_, column) => () => CANOPIES.prepare(0, column));
