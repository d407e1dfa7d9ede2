/** What lies around the level list: the page indicator, the hints at the edges, and the bottom bar. */

import type { ChapterCard } from '../../career/state';
import { clamp } from '../../core/math';
import { CHAPTERS } from '../../drive/level';
import { _L } from '../../i18n/text';
import { keptGradient } from '../../render/bake';
import { disc, plate, standAt, withStops } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { uiSpr } from '../../shell/uiSprites';
import { S } from '../../vehicle/state';
import { screens } from '../state';
import { HUE } from './colours';
import { arrowButton, buttonFace, innerBorder, karHareketAz, karNitro } from './controls';
import { karIkon } from './icons';
import { KG } from './layout';
import { fittedLine } from './textFit';

const INDICATOR_Y = 452;
/**
 * Twelve dots at 22 apart already span 242 units; longer lists get the track, whose width does not
 * grow with the number of pages.
 */
const MOST_DOTS = 12;
const DOT_STEP = 22;
const HINT = { w: 30, top: 128, bottom: 424, middle: 274 };

/**
 * The gradient runs from -30 to 0, so it fits only a context whose origin lies on the screen's
 * edge, as drawEdgeHint sets it up.
 */
const hintGlow = keptGradient('lvshint', () =>
  withStops(shell.ctx.createLinearGradient(-HINT.w, 0, 0, 0), [
    [0, 'rgba(78,205,196,0)'],
    [1, 'rgba(78,205,196,0.20)'],
  ]),
);

/**
 * `page` may be a fraction while the pages slide. With five pages and DW at 960 the first dot is
 * at 480 - 44 = 436, and page 1.5 puts the marker's centre at 469, midway between two dots.
 */
function drawDots(pages: number, page: number): void {
  const first = shell.DW / 2 - (DOT_STEP * (pages - 1)) / 2;
  for (let i = 0; i < pages; i++) disc(HUE.dim, first + i * DOT_STEP, INDICATOR_Y, 4.5);
  plate(HUE.teal, first + page * DOT_STEP - 11, INDICATOR_Y - 5, 22, 10, 5);
}

/**
 * The thumb is one page's share of the track, so it ends flush on the last page: 20 pages on 360
 * units give 18 each. The floor of 10 keeps it visible in very long lists.
 */
function drawTrack(pages: number, page: number): void {
  const w = Math.min(360, 0.4 * shell.DW);
  const left = (shell.DW - w) / 2;
  plate(HUE.dim, left, INDICATOR_Y - 3, w, 6, 3);
  plate(HUE.teal, left + (page * w) / pages, INDICATOR_Y - 4, Math.max(10, w / pages), 8, 4);
}

/** A glow and a nodding chevron at the right (1) or left (-1) edge. */
function drawEdgeHint(side: 1 | -1): void {
  const sway = karHareketAz() ? 0 : Math.sin(4 * S.time);
  const ctx = standAt(side > 0 ? shell.DW : 0, 0);
  // Both hints are drawn as for the right edge, with negative x pointing into the screen; a scale
  // of -1 mirrors glow and chevron for the left.
  ctx.scale(side, 1);
  // As a path: the main context copies plain rectangles of kept gradients, which a mirrored one must not be.
  plate(hintGlow(), -HINT.w, HINT.top, HINT.w, HINT.bottom - HINT.top, 0);
  // Set after the glow is painted, so that only the chevron pulses, between 0.55 and 0.95.
  ctx.globalAlpha = karHareketAz() ? 0.9 : 0.75 + 0.2 * sway;
  karIkon('sag', -13 + 3 * sway, HINT.middle, 18, HUE.teal);
  ctx.restore();
}

/** The "hints" that there are more pages. */
export function lvsIpucuCiz(pages: number, offset: number, step: number): void {
  if (pages <= 1) return;
  // A positive offset means the rows sit to the right, towards the previous page: page 2 with an
  // offset of 400 and a step of 800 gives 1.5. The clamp holds the marker in place when a finger
  // pulls beyond either end.
  const page = clamp(screens.LV_PAGE - offset / step, 0, pages - 1);
  if (pages <= MOST_DOTS) drawDots(pages, page);
  else drawTrack(pages, page);
  // The edge hints wait until the pages have all but come to rest.
  if (Math.abs(offset) >= 2) return;
  if (screens.LV_PAGE > 0) drawEdgeHint(-1);
  if (screens.LV_PAGE < pages - 1) drawEdgeHint(1);
}

function paintNextButton(level: string): void {
  const { x, y, w, h } = KG.next;
  buttonFace(KG.next, HUE.green, true);
  karIkon('ucgen', x + 20, y + h / 2, 18, HUE.night);
  fittedLine(_L('SIRADAKİ GÖREV'), x + 38, y + 14, { px: 11, min: 9, room: w - 52, colour: HUE.night });
  fittedLine(level, x + 38, y + 31, { px: 15, min: 11, room: w - 52, colour: HUE.night });
}

function paintInertButton(text: string): void {
  const { x, y, w, h } = KG.next;
  plate(HUE.button, x, y, w, h, 10);
  innerBorder(KG.next, 10, HUE.dim);
  fittedLine(text, x + w / 2, y + h / 2 + 1, { px: 15, min: 11, room: w - 24, colour: HUE.grey, align: 'center' });
}

/** The "bottom" bar of chapter `d`'s list, whose `next` level is -1 when there is none. */
export function karAlt(d: ChapterCard, next: number, page: number, pages: number): void {
  if (next >= 0) {
    const level = `${next + 1}. ${CHAPTERS[d.i].levels[next].t}`;
    // The text doubles as the sprite's key, so whatever the button shows has to be in it. The
    // inert button shares the name 'kn' and is told apart by its text alone.
    uiSpr('kn', KG.next, level, () => paintNextButton(level));
  } else {
    const text = d.acik ? _L('HEPSİ TAMAM') : _L('KİLİTLİ');
    uiSpr('kn', KG.next, text, () => paintInertButton(text));
  }
  if (pages > 1) {
    const { plbl } = KG;
    const text = `${page + 1} / ${pages}`;
    arrowButton(KG.pprev, 'sol', page > 0);
    arrowButton(KG.pnext, 'sag', page < pages - 1);
    uiSpr('kp', plbl, text, () => label(text, plbl.x + plbl.w / 2, plbl.y + 23, boldFont(16), HUE.white));
  }
  karNitro();
}
