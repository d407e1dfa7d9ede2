/*
 * Paints the showroom's controls from shared state and keeps none of its own: `ASEC.sx` settles
 * which cards are drawn and where the scroll bar's thumb stands, and `SHOP.sel` which card is
 * raised. The rectangles come from the layout functions that the tap handling tests too, so a
 * control moves for both at once. The strip's panel is a separate call that has to come before the
 * cards, which would otherwise be covered. Drawing the strip also queues pictures for cards just
 * out of sight.
 */
import { saveAndClip } from '../../carart/photoFrame';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { own } from '../../core/json';
import { clamp01 } from '../../core/math';
import { ownsCar } from '../../garage/keys';
import { _L } from '../../i18n/text';
import { framed, slab } from '../../shell/draw/panels';
import { widthOf, write, writeCentred } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { CAR_META } from '../../vehicle/carMeta.data';
import { vehicle } from '../../vehicle/state';
import { CHOSEN_FILL, shopFBos } from '../cars/filterBar';
import { shopFLabel, shopVisKeys } from '../cars/filters';
import { OPTIONS } from '../cars/filters.data';
import { shopYeni, yeni8Rozet } from '../cars/newCars';
import { SCROLL_THUMB } from '../ink';
import { SHOP } from '../state';
import { asKucukKart, asYil, needsRepair, ownedInk } from './cards';
import { AS_KG, AS_KW, asBoyaR, asFGeo, asOk, asSerit, asSxMax, STRIP_PITCH } from './layout';
import { neighbourOf } from './motion';
import { asqIste, NEARBY } from './photoQueue';
import { ASEC } from './state';

// What the showroom draws around its stage: the strip of cards, the tags and the arrows.

/** So many cards beyond each end have their pictures fetched ahead. */
const LOOK_AHEAD = 4;
/** The radius of the strip's corners. */
const ROUNDED = 12;
const TAG_INK = '#aab6c8';

/** The button for all ("tüm") cars. */
export function asTumCiz(): void {
  const { tum } = asFGeo();
  // The same button opens and closes the card view, so it looks pressed while that is open.
  framed(tum, 9, ASEC.kart ? CHOSEN_FILL : 'rgba(18,30,36,0.94)', INK.teal, ASEC.kart ? 2.2 : 1.6);
  writeCentred(_L('TÜM ARAÇLAR'), tum, 12, INK.teal);
}

function drawScrollBar({ x, y, w, h }: Rect): void {
  const most = asSxMax();
  // Nothing to scroll, and the division by `most` below needs it above zero.
  if (most <= 0) return;
  const track = w - 24;
  // The thumb takes the visible share of the track: with w = 1000 and most = 3000 it is 976 * 1000
  // / 4000 = 244 long. The floor of 30 keeps it visible for long lists.
  const length = Math.max(30, (track * w) / (w + most));
  slab(x + 12 + (track - length) * clamp01(ASEC.sx / most), y + h - 4, length, 2.5, 1.2, SCROLL_THUMB);
}

/** What lies under the strip's cards. */
export const drawStripPanel = (): void => framed(asSerit(), ROUNDED, 'rgba(15,19,27,0.92)', '#232b38', 1.5);

/** Only a card at an end needs the clip: its soft corners make every drawing inside it dearer. */
function drawStripCard(car: string, x: number, strip: Rect): void {
  const isCut = x < strip.x + ROUNDED || x + AS_KW > strip.x + strip.w - ROUNDED;
  if (isCut) saveAndClip(strip, ROUNDED);
  asKucukKart(car, x, strip.y + (car === SHOP.sel ? 5 : 7));
  if (isCut) shell.ctx.restore();
}

/** Draws the showroom's strip ("şerit") of cars. */
export function asSeritCiz(): void {
  const strip = asSerit();
  const list = shopVisKeys();
  // Below the first gap the quotient is negative, hence the floor of 0. An empty list makes `last`
  // -1, so the loop draws nothing.
  const first = Math.max(0, Math.floor((ASEC.sx - AS_KG) / STRIP_PITCH));
  const last = Math.min(list.length - 1, Math.ceil((ASEC.sx + strip.w) / STRIP_PITCH));
  shopFBos({ x: strip.x + strip.w / 2 - 170, y: strip.y - 30, w: 340, h: strip.h + 30 });
  for (let i = first; i <= last; i++) {
    drawStripCard(list[i], Math.round(strip.x + AS_KG + STRIP_PITCH * i - ASEC.sx), strip);
  }
  // Nearest cards are asked for first, right before left. With cards 3 to 9 of 11 on the strip,
  // the order is 10, 2, 1, 0.
  for (let ahead = 1; ahead <= LOOK_AHEAD; ahead++) {
    if (last + ahead < list.length) asqIste(list[last + ahead], NEARBY);
    if (first - ahead >= 0) asqIste(list[first - ahead], NEARBY);
  }
  drawScrollBar(strip);
}

/**
 * Order is priority: the row is filled from the left and cut where room runs out, so the last tags
 * are the first to go.
 */
function tagsOf(car: string): [text: string, colour: string][] {
  const meta = own(CAR_META, car);
  const facts = (['era', 'koken', 'govde'] as const).map((group) => shopFLabel(OPTIONS[group], meta?.[group]));
  const tags = [asYil(car), ...facts].filter(Boolean).map((text): [string, string] => [text, TAG_INK]);
  if (ownsCar(car)) tags.push([car === vehicle.CAR ? _L('✓ SEÇİLİ ARAÇ') : _L('● GARAJDA'), ownedInk(car)]);
  if (needsRepair(car)) tags.push([_L('🔧 ARIZALI'), INK.rose]);
  return tags;
}

/** The row of tags ("rozet") under the car's description. */
export function asRozetCiz(car: string, stage: Rect): void {
  const face = boldFont(10);
  const end = asBoyaR().x - 10;
  const y = stage.y + 100;
  let x = stage.x + 14;
  for (const [text, colour] of tagsOf(car)) {
    const w = Math.ceil(widthOf(text, face)) + 16;
    // `x` stays where this tag would have begun, so the narrower badge below may still fit: with
    // end = 400 and x = 350, a tag of 60 is dropped but 350 + 44 passes.
    if (x + w > end) break;
    slab(x, y, w, 20, 7, 'rgba(10,13,19,0.86)', hexA(colour, 0.55), 1.2);
    write(text, x + 8, y + 10.5, face, colour);
    x += w + 6;
  }
  if (x + 44 < end && shopYeni(car)) yeni8Rozet(x, y + 10);
}

function drawArrow(direction: number, glyph: string): void {
  const r = asOk(direction);
  // Without a neighbour the arrow is only dimmed; its rectangle still takes the press.
  const enabled = neighbourOf(direction) !== undefined;
  framed(r, 12, 'rgba(10,13,19,0.55)', enabled ? 'rgba(78,205,196,0.7)' : 'rgba(57,70,92,0.6)', 1.5);
  write(glyph, r.x + r.w / 2, r.y + r.h / 2 - 1, boldFont(36), enabled ? INK.teal : INK.line, 'center');
}

/** Draws the showroom's two arrows ("ok"). */
export function asOkCiz(): void {
  drawArrow(-1, '‹');
  drawArrow(1, '›');
}
