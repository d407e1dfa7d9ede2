/** The announcement of the eight new ("yeni") cars, which leads into the car shop. */

import { inRect, type Point } from '../../core/geometry';
import { clamp } from '../../core/math';
import { garage } from '../../garage/state';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { taking, type Window } from '../../shell/screen';
import { shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { shopFSifirla, shopVisKeys } from '../../shop/cars/filters';
import { SHOP_ROW, shopMaxScroll } from '../../shop/cars/layout';
import { yeni8Stamp } from '../../shop/cars/newCars';
import { SHOP } from '../../shop/state';
import { carAvail } from '../../vehicle/availability';
import { yeni8Acik } from '../../vehicle/carGates';
import { vehicle } from '../../vehicle/state';
import { measured } from '../layout';
import { YENI8N } from '../state';
import { YENI_ARAC_DUYURU } from './newCars.data';
import {
  actionButton,
  BODY_INK,
  buttonPair,
  dismissButton,
  drawNoticeBox,
  drawParagraph,
  grownBox,
  noticeLine,
  yeni8nFit,
  yeni8nPara,
} from './style';
import { anyNoticeFirst } from './turns';

/** The build's switch. The shop's badges run without it. */
const YENI_ARAC_DUYURU_ON = false as boolean;
const FIRST_SHOWN_CAR = 'fabiars';

export function loadNewCarsNotice(): void {
  // Anything but '1', a missing entry included, means the notice has not been dismissed.
  YENI8N.done = lsGet('zq_yeni8not') === '1';
}

const yeni8Txt = (field: keyof typeof YENI_ARAC_DUYURU): string => YENI_ARAC_DUYURU[field][i18n.LANG];

/** The title's two lines, of which the second begins with its plus sign. */
function yeni8nSplit(): [string, string] {
  // Finds an ordinary or a full-width plus. "A +B" becomes "A" and "+ B"; a title without a plus
  // stays whole and leaves the second line empty.
  const title = yeni8Txt('baslik');
  const plus = title.search(/[+＋]/);
  return plus < 0 ? [title, ''] : [title.slice(0, plus).trimEnd(), title.slice(plus).replace(/^\+ */, '+ ')];
}

/**
 * Worked out from top to bottom, since the box can only be sized once the height of its paragraphs
 * is known, and the buttons only placed once the box is. Drawing and tapping both use this result,
 * so a button is hit where it is seen.
 */
export const yeni8nGeo = measured(() => {
  // On a screen 500 wide the box is 460 and its text 412 wide; from 640 on it stays at 600.
  const w = Math.min(600, shell.DW - 40);
  const inner = w - 48;
  const [first, second] = yeni8nSplit();
  const titleFaces = [yeni8nFit(first, inner - 30, 20, 11), yeni8nFit(second, inner, 14, 9)];
  // The paragraphs start at 96 below a title of two lines, at 56 below one.
  let down = (second ? 82 : 42) + 14;
  const blocks = [
    { text: yeni8nPara(yeni8Txt('govde'), inner, 12.5, false, 4), colour: BODY_INK, gap: 10 },
    { text: yeni8nPara(yeni8Txt('ses'), inner, 11.5, false, 2), colour: '#9fb3c8', gap: 8 },
    { text: yeni8nPara(yeni8Txt('teaser'), inner, 13, true, 3), colour: INK.orange, gap: 16 },
  ].map((block) => {
    // Each block takes the running height and then moves it on, so the order of the array is the
    // order on screen. A block 30 high at 96 with a gap of 10 puts the next one at 136.
    const top = down;
    down += block.text.h + block.gap;
    return { ...block, top };
  });
  const box = grownBox(w, down + 46 + 16);
  const [tamam, git] = buttonPair(box);
  return { box, first, second, titleFaces, blocks, tamam, git };
});

function drawYeni8n(): void {
  const { box, first, second, titleFaces, blocks, tamam, git } = yeni8nGeo();
  drawNoticeBox(box, INK.gold);
  noticeLine(box, 34, `🚗 ${first}`, titleFaces[0], INK.gold);
  noticeLine(box, 60, second, titleFaces[1], '#ffb347');
  for (const { top, text, colour } of blocks) drawParagraph(box, top, text, colour);
  dismissButton(tamam, _L('TAMAM'));
  actionButton(git, yeni8Txt('dugme'));
}

function yeni8nCheck(): void {
  // Comes before the switch is looked at, so the stamp does not depend on whether the notice is
  // shown.
  yeni8Stamp();
  if (YENI_ARAC_DUYURU_ON && !YENI8N.done && yeni8Acik() && !anyNoticeFirst()) YENI8N.on = true;
}

/**
 * Marks it both in memory and in storage: the first keeps the next step from opening it again, the
 * second the next start.
 */
function yeni8nMark(): void {
  YENI8N.on = false;
  YENI8N.done = true;
  lsSet('zq_yeni8not', '1');
}

function showInShop(): void {
  navPush('cars');
  // Falls back to the car already selected in the shop, and then to the one being driven.
  SHOP.sel = carAvail(FIRST_SHOWN_CAR) ? FIRST_SHOWN_CAR : SHOP.sel || vehicle.CAR;
  garage.GARAGE_SEL = null;
  shopFSifirla();
  // The row is looked up only after shopFSifirla(), because its place depends on which cars the
  // filters let through. A car that is not listed has index -1, and the clamp turns that into the
  // top of the list.
  SHOP.scroll = clamp(shopVisKeys().indexOf(SHOP.sel) * SHOP_ROW, 0, shopMaxScroll());
}

/**
 * A tap anywhere dismisses the notice for good; only the one on the git button also leads to the
 * shop.
 */
function yeni8nTap(g: Point): void {
  yeni8nMark();
  if (inRect(g, yeni8nGeo().git)) showInShop();
}

export const newCarsWindow: Window = {
  over: ['menu'],
  open: () => YENI8N.on,
  step: yeni8nCheck,
  draw: drawYeni8n,
  tap: taking(yeni8nTap),
};
