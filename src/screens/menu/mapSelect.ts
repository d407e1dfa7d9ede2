/** The choice of map: one card for each, with a painted preview. No button leads here at present. */

import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { REGIONS } from '../../drive/maps/baseMaps.data';
import { MAPS } from '../../drive/maps/current';
import type { MapEntry } from '../../drive/maps/state';
import { maps } from '../../drive/maps/state';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import { hash } from '../../render/hash';
import { drawFuji } from '../../render/scenery/japan';
import { drawLandmark } from '../../render/scenery/landmarks';
import { drawForestBand, drawHills, drawRange } from '../../render/scenery/terrain';
import { drawTree } from '../../render/scenery/trees';
import { roundRect } from '../../shell/canvas';
import { box, disc, plate, radialGradient, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { navBack } from '../../shell/navigation';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { lsSet } from '../../shell/storage';
import { backButton, screenBg } from '../../shell/widgets/buttons';

/**
 * The grid leaves 64 at the top for the back button and the headings. Cards take the rest of the
 * screen, less the margins and the gaps between them.
 */
const GRID = { margin: 18, top: 64, bottom: 24, gap: 14, columns: 3 };
/** The countryside lends its colours to the Karma route, which has none of its own. */
const COUNTRYSIDE = REGIONS[1];
/**
 * One position for each sky colour, by index. A sky may hold at most four colours, as a fifth
 * would have no position in the gradient.
 */
const SKY_STOPS = [0, 0.5, 0.68, 1];
const DAY_WATER = '#a8d4ec';

/**
 * Drawing and tapping both take their rectangles from here, so a card is hit exactly where it is
 * seen. Columns are filled before rows: with three columns, card 4 has column 4 % 3 = 1 and row
 * floor(4 / 3) = 1. With fewer than three maps the columns shrink to their number, so the cards
 * still fill the width.
 */
export function mapCardRect(i: number): Rect {
  const { margin, top, bottom, gap } = GRID;
  const columns = Math.min(GRID.columns, MAPS.length);
  const rows = Math.ceil(MAPS.length / columns);
  const w = (shell.DW - 2 * margin - gap * (columns - 1)) / columns;
  const h = (shell.DH - top - bottom - gap * (rows - 1)) / rows;
  return { x: margin + (i % columns) * (w + gap), y: top + Math.floor(i / columns) * (h + gap), w, h };
}

/**
 * A map without a sky of its own gets the countryside's. The gradient spans the whole thumbnail,
 * though the ground later covers the part below the horizon.
 */
function drawSky({ sky = COUNTRYSIDE.sky, day }: MapEntry, { x, y, w, h }: Rect): void {
  const stops = sky.map((colour, i) => [SKY_STOPS[i], colour] as const);
  box(verticalGradient(y, y + h, stops), x, y, w, h);
  // Night ends here with a plain moon. By day the halo goes down before the sun's disc, which
  // would otherwise be veiled by it.
  if (!day) {
    disc('#e8ecf4', x + w - 28, y + 22, 8);
    return;
  }
  const halo = radialGradient(x + w - 30, y + 24, 3, 34, [
    [0, 'rgba(255,250,222,0.6)'],
    [1, 'rgba(255,250,222,0)'],
  ]);
  disc(halo, x + w - 30, y + 24, 34);
  disc('#fff6d8', x + w - 30, y + 24, 10);
}

/**
 * Painted from far to near: mountains, landmark, the two rows of hills, then water and trees. The
 * factor s scales heights only, while x positions follow the card's width.
 */
function drawLand(M: MapEntry, x: number, w: number, horizon: number, s: number): void {
  const { ctx } = shell;
  const { day, hill = COUNTRYSIDE.hill } = M;
  if (M.bigMountain) drawRange(60, horizon, 64 * s, day ? '#93a3b8' : '#3a465e', true);
  else drawRange(60, horizon, 34 * s, day ? 'rgba(150,168,192,0.45)' : 'rgba(46,58,82,0.5)', false);
  if (M.mountain === 'fuji') drawFuji(x + 0.64 * w, horizon, 0.9 * s);
  if (M.land) drawLandmark(M.land, x + 0.4 * w, horizon, 0.92 * s, day);

  ctx.fillStyle = hill[0];
  drawHills(120, horizon, 30 * s, 200);
  if (M.forest || M.karma) drawForestBand(90, horizon + 2, '#2f5a3a');
  ctx.fillStyle = hill[1];
  drawHills(520, horizon, 20 * s, 120);

  // The Karma route adds three blocks, 26, 34 and 42 high, which all stand on the horizon. Its
  // water starts at 0.62 of the width and is 0.4 wide, so it ends at 1.02 and the thumbnail's clip
  // cuts the rest.
  if (M.karma) {
    for (let i = 0; i < 3; i++) box('rgba(150,168,192,0.55)', x + 16 + 30 * i, horizon - 26 - 8 * i, 22, 26 + 8 * i);
    box(DAY_WATER, x + 0.62 * w, horizon - 7 * s, 0.4 * w, 7 * s + 2);
  }
  if (M.water) box(day ? DAY_WATER : '#26364e', x, horizon - 9 * s, w, 9 * s + 2);
  for (let i = 0; i < 3; i++) {
    // The number given to the hash depends only on the tree's index and the first letter of the
    // map's key, so it is the same in each frame.
    drawTree(x + 22 + i * 0.4 * w, horizon + 2, 0.6 * s, hash(i + M.key.charCodeAt(0)), M.karma ? 'pine' : M.tree);
  }
}

/**
 * The ranges and hills are not told where the card ends, so the clip to the rounded rectangle
 * keeps them inside. The scale stops growing at a height of 175: a thumbnail 140 high is drawn at
 * 0.8.
 */
export function drawMapThumb(M: MapEntry, x: number, y: number, w: number, h: number): void {
  const { ctx } = shell;
  const horizon = y + 0.74 * h;
  ctx.save();
  roundRect(x, y, w, h, 9);
  ctx.clip();
  drawSky(M, { x, y, w, h });
  drawLand(M, x, w, horizon, Math.min(1, h / 175));
  // The ground comes last and starts exactly at the horizon, hiding the 2 pixels by which the
  // water and the trees reach below it.
  box(M.day ? '#3a4150' : '#22262f', x, horizon, w, y + h - horizon);
  ctx.restore();
}

function drawMapCard(M: MapEntry, { x, y, w, h }: Rect, selected: boolean): void {
  plate(selected ? 'rgba(30,58,53,0.6)' : 'rgba(15,19,27,0.9)', x, y, w, h, 12);
  // The border follows the path that the plate has just left, so nothing may start another path in
  // between.
  strokePath(selected ? '#4ecdc4' : '#2a3342', selected ? 2.5 : 1.5);
  drawMapThumb(M, x + 6, y + 6, w - 12, h - 40);
  const line = y + h - 18;
  // The name may reach from x + 10 to the card's middle and the note from the right edge back to 6
  // pixels past the middle, so the two cannot meet.
  label(`${M.flag} ${M.name}`, x + 10, line, boldFont(13), '#e8eef7', 'left', 0.5 * w - 10);
  const note = selected ? _L('SEÇİLİ ✓') : M.city;
  label(note, x + w - 10, line, boldFont(10), selected ? '#4ecdc4' : '#7c8aa0', 'right', 0.5 * w - 16);
}

/** The choice of map. */
export function drawMapSelect(): void {
  screenBg();
  backButton(MPB_BACK, _L('← MENÜ'));
  label(_L('🗺 HARİTA SEÇ'), 150, 28, boldFont(20), '#4ecdc4', 'left');
  label(_L('Sürüş ortamı — ülkeye özel gökyüzü + ikonik yapı'), 150, 48, font(10), '#5c6b80', 'left');
  for (const [i, M] of MAPS.entries()) drawMapCard(M, mapCardRect(i), i === maps.CUR_MAP);
}

/** A tap on the choice of map. */
export function mapSelectTap(g: Point): void {
  // A tap between the cards gives -1 and changes nothing.
  const tapped = MAPS.findIndex((_, i) => inRect(g, mapCardRect(i)));
  if (inRect(g, MPB_BACK)) navBack();
  else if (tapped >= 0) {
    maps.CUR_MAP = tapped;
    // The choice is stored as an index into MAPS, so another order of the maps would change what a
    // stored number refers to.
    lsSet('zq_map', String(tapped));
  }
}

export const mapChoiceScreen: Screen = { draw: drawMapSelect, tap: mapSelectTap };
