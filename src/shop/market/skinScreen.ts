/*
 * Draws the skin shop and connects it to touch. The selected id and the scroll offset live in SKSH
 * and ownership comes from skinState, so each draw reads them anew and keeps no copy. Panels,
 * texts and the action button go into one kept layer that is repainted when its joined key
 * changes; photos, class marks and the scrolling cards are drawn over it. Taps are passed on to
 * skinShopTap, and a touch on the grid first becomes a drag of the list.
 */
import { gemsText } from '../../account/gems';
import { GEMS } from '../../account/state';
import { meetDraw } from '../../carpark/backdrop';
import type { Rect } from '../../core/geometry';
import { SKIN } from '../../garage/state';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { kfxOf } from '../../render/fx/skins/effects';
import { skinGemPrice } from '../../rules/gems';
import { SKINS } from '../../rules/skins.data';
import { R } from '../../shell/canvas';
import { framed, framedDisc } from '../../shell/draw/panels';
import { asKisa, widthOf, write, writeCut, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { drawPartOf, stillLayer } from '../../shell/keptPicture';
import { INK } from '../../shell/palette';
import { drawPart } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { cardSprites } from '../../shell/uiSprites';
import { setNeon } from '../../shell/widgets/neonButton';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { C_LABEL } from '../../vehicle/cars';
import { noteShopEntry } from '../arrival';
import { drawSkinCls, gemLabel } from '../gemsDrawing';
import { drawScrollThumb, drawShopMessage } from '../ink';
import { SKINSHOP_MSG, SKSH } from '../state';
import { headerLook, mkGeo, mkPanel, PAINT_HEADER } from './frame';
import { drawSkinPhoto, type Photo, skinPhoto } from './skinStudio';
import {
  HEADING_H,
  SKIN_ACTION,
  SKIN_GRID,
  skinCard,
  skinGridHit,
  skinKeys,
  skinMaxScroll,
  skinSel,
  skinShopTap,
  skinState,
} from './skins';

// The skin shop: a grid of cards, and the selected skin large beside it.

/** The panel of the selected skin. */
const SELECTED = R((): Rect => ({ x: mkGeo().P, y: mkGeo().top, w: mkGeo().W, h: mkGeo().h }));
/** The large picture fills the panel's width, and the car its height. */
const PICTURE_H = 236;

/**
 * The first match wins, so a worn skin is violet although it is owned as well. The result also
 * serves as the state's part of a card's key.
 */
function stateInk({ eq, ownSkin, live }: ReturnType<typeof skinState>): string {
  if (eq) return INK.violet;
  if (ownSkin) return INK.teal;
  return live ? INK.green : INK.dim;
}

function drawChosenFrame(r: Rect): void {
  const { ctx } = shell;
  ctx.shadowColor = INK.gold;
  ctx.shadowBlur = 10;
  framed(r, 10, '#2b2112', INK.gold, 2);
  // Ends the glow here, or the photo and the texts of the card would get it too.
  ctx.shadowBlur = 0;
}

function paintCard(id: string, r: Rect, { eq, ...state }: ReturnType<typeof skinState>, photo: Photo): void {
  const selected = id === SKSH.sel;
  if (selected) drawChosenFrame(r);
  else framed(r, 10, INK.plate, eq ? INK.violet : INK.line, 1.2);
  drawSkinPhoto(photo, pictureOn(r));
  // Starting 10 in with a width of r.w - 40, both lines end 30 before the card's edge and stay
  // clear of the disc there.
  writeCut(SKINS[id].label, r.x + 10, r.y + 84, boldFont(11), selected ? INK.gold : INK.white, r.w - 40);
  writeCut(C_LABEL(SKINS[id].car), r.x + 10, r.y + 98, font(9), INK.grey, r.w - 40);
  framedDisc(r.x + r.w - 14, r.y + 91, 4, stateInk({ eq, ...state }));
}

/**
 * The photo ends 72 below the card's top, which leaves the space underneath for the name at 84 and
 * the car at 98.
 */
const pictureOn = ({ x, y, w }: Rect): Rect => ({ x: x + 6, y: y + 6, w: w - 12, h: 66 });
/** The cards in view, and some that have just left it. */
const copyCard = cardSprites(16, 12);

/**
 * The key can do with the ink instead of the whole state, because paintCard uses the state for
 * nothing but the violet frame and the disc. If it comes to show more, the key must grow. The
 * class mark is drawn afterwards, outside the kept copy.
 */
function drawSkinCard(id: string, r: Rect): void {
  const state = skinState(id);
  const photo = skinPhoto(id, pictureOn(r));
  const paint = () => paintCard(id, r, state, photo);
  // Until its photo is there, the card is about to change.
  if (photo) copyCard([id, id === SKSH.sel, stateInk(state)].join('|'), r, paint);
  else paint();
  drawSkinCls(id, r.x + 10, r.y + 10);
}

function paintGridPanel(): void {
  const { x, y, w } = SKIN_GRID;
  mkPanel(SKIN_GRID);
  writeFitted(_L('KAPLAMALAR'), x + 14, y + 18, 13, INK.teal, 'left', 150);
  writeCut(skinKeys().length + _L(' tasarım · sürükle'), x + w - 14, y + 18, font(10), INK.grey, 185, 'right');
}

function drawCardsInView(): void {
  const { y, h } = SKIN_GRID;
  skinKeys().forEach((id, i) => {
    const card = skinCard(i);
    // Cards that are partly in view count. One whose lower edge just touches the heading, or whose
    // top is exactly at the panel's end, is skipped.
    if (card.y + card.h > y + HEADING_H && card.y < y + h) drawSkinCard(id, card);
  });
}

function drawSkinGrid(): void {
  const { x, y, w, h } = SKIN_GRID;
  const top = y + HEADING_H;
  // The strip given for the cards starts 2 above the end of the heading and stops 6 before the
  // panel's lower edge.
  drawPartOf(drawCardsInView, x, top - 2, w, h - HEADING_H - 4);

  // The thumb takes the share of the track that the view takes of the whole list. With a view of
  // 400, a track of 388 and 400 left to scroll it is 388 × 400 / 800 = 194 long, and never shorter
  // than 24.
  const most = skinMaxScroll();
  const view = h - HEADING_H;
  const track = view - 12;
  // A list that fits has no thumb, and the test also keeps the division by most from meeting zero.
  if (most > 0)
    drawScrollThumb(x + w - 6, top + 6, track, Math.max(24, (track * view) / (most + view)), SKSH.scroll / most);
}

function statusOf(id: string): [text: string, colour: string] {
  const { eq, ownSkin, ownCar } = skinState(id);
  if (eq) return [_L('TAKILI ✓ — Aracında bu kaplama var.'), INK.violet];
  if (ownSkin) return [_L('SAHİPSİN — Takmak için dokun.'), INK.teal];
  // The car is there but the skin is not: no status is needed, and the empty text lets
  // paintDescription move the effects up.
  if (ownCar) return ['', INK.grey];
  const car = C_LABEL(SKINS[id].car);
  return [_L('Araç dahil değil. Kullanmak için ') + car + _L(' gerekir. Kaplamayı şimdiden alabilirsin.'), INK.grey];
}

/**
 * Gives an empty text when the skin has no effect or neither part applies, so no lone sparkle is
 * written.
 */
function effectsOf(id: string): string {
  const effect = kfxOf(SKINS[id]);
  const texts = [effect?.m ? _L(effect.m) : '', effect?.kalkis ? _L('Özel efekt: ön kalkış') : ''].filter(Boolean);
  return texts.length > 0 ? `✨ ${texts.join(' · ')}` : '';
}

function drawPrice(price: number, x: number, room: number): void {
  // With a balance of 120 and a price of 300, the line names the 120 and the 180 still needed. An
  // equal balance counts as enough.
  const balance =
    GEMS.bal >= price
      ? gemsText(GEMS.bal, _L(' GEM. Dokun, kaplamayı anında aç.'))
      : `${gemsText(GEMS.bal)} · ${gemsText(price - GEMS.bal, _L(' GEM daha gerekir → 💎 GEM sekmesi'))}`;
  const priceText = fmtMoney(price) + _L(' GEM');
  // The price may use the space up to 10 before the action button; the balance line lies below the
  // button and gets the full room.
  gemLabel(x, SKIN_ACTION.y + SKIN_ACTION.h / 2, priceText, 22, INK.white, 'left', SKIN_ACTION.x - x - 10);
  writeCut(_L('Bakiyen ') + balance, x, SKIN_ACTION.y + SKIN_ACTION.h + 12, font(10), INK.grey, room);
}

/**
 * Wearing and owning are settled before the balance matters. Only the worn skin's button is
 * switched off; the one for too few gems stays lit, and the busy sign appears only when the
 * balance suffices.
 */
function drawAction(id: string): void {
  const { eq, ownSkin } = skinState(id);
  const price = skinGemPrice(id);
  const gems = fmtMoney(price);
  if (eq) setNeon(SKIN_ACTION, _L('TAKILI ✓'), INK.violet, 15, { off: true });
  else if (ownSkin) setNeon(SKIN_ACTION, _L('TAK'), INK.teal, 15);
  else if (GEMS.bal < price) setNeon(SKIN_ACTION, _L('💎 GEM AL · ') + gems + _L(' GEM gerekir'), INK.blue, 13);
  else setNeon(SKIN_ACTION, GEMS.busy ? '⏳ …' : `${_L('SATIN AL · 💎 ')}${gems}${_L(' GEM')}`, INK.gem, 14);
}

/** Where the selected skin's photo and its name stand. */
function previewPlaces(): { photo: Rect; below: number; room: number } {
  const { x, y, w } = SELECTED;
  // Leaves 24 on each side of the panel. The texts begin below y + 16 + 236, that is from y + 252
  // on.
  const room = w - 48;
  return { photo: { x: x + 24, y: y + 16, w: Math.round(room), h: PICTURE_H }, below: y + 16 + PICTURE_H, room };
}

/**
 * The text painted in the kept layer and the mark that drawSelected puts behind it both use this,
 * so the mark follows the shortened name. The 90 held back is the mark's space.
 */
const nameOf = (id: string, room: number): string => asKisa(SKINS[id].label, room - 90, boldFont(20));

function paintDescription(id: string): void {
  const { photo, below, room } = previewPlaces();
  const { car, livery } = SKINS[id];
  const { x } = photo;
  const kind = livery ? _L('premium kaplama · yalnızca görünüm') : _L('komple özel tasarım');
  const [status, statusInk] = statusOf(id);
  write(nameOf(id, room), x, below + 17, boldFont(20), INK.gold);
  writeCut(`${C_LABEL(car)}  ·  ${kind}`, x, below + 36, font(11), '#aab6c8', room);
  writeFitted(status, x, below + 50, 11, statusInk, 'left', room);
  // With a status above, the effects stand at 64; without one they move up to 52 and close the
  // gap.
  writeCut(effectsOf(id), x, below + (status ? 64 : 52), boldFont(10), INK.amber, room);
}

function paintSelected(): void {
  const { x, y, w, h } = SELECTED;
  const selected = skinSel();
  mkPanel(SELECTED);
  if (selected) paintDescription(selected);
  else {
    const advice = _L('Kaplamalar bu sürümde yüklenemedi — uygulamayı güncelle.');
    writeFitted(advice, x + w / 2, y + h / 2, 13, INK.grey, 'center', w - 32);
  }
}

function paintOffer(): void {
  const selected = skinSel();
  const { photo, room } = previewPlaces();
  if (!selected) return;
  // An owned skin needs no price, so only its action is drawn.
  if (!SKIN.own[selected]) drawPrice(skinGemPrice(selected), photo.x, room);
  drawAction(selected);
}

const drawBackdrop = (): void => meetDraw([SKIN_GRID, SELECTED]);
/**
 * The order matters: paintSelected lays down the panel that paintOffer then writes on.
 */
const drawStill = stillLayer(...PAINT_HEADER, paintSelected, paintOffer, paintGridPanel);

function drawPanels(): void {
  const selected = skinSel();
  // Every field of the state goes into the key, so a new one is covered by itself as long as its
  // value changes when printed. With nothing selected the list is empty.
  const state = selected ? Object.values(skinState(selected)) : [];
  drawStill([headerLook(), selected, ...state, GEMS.busy, skinKeys().length].join('|'));
}

function drawSelected(): void {
  const selected = skinSel();
  if (!selected) return;
  const { photo, below, room } = previewPlaces();
  // The photo stays outside the kept layer, so it can appear when it is ready without the panels'
  // key having to know of it.
  drawSkinPhoto(skinPhoto(selected, photo, 'preview'), photo);
  drawSkinCls(selected, photo.x + widthOf(nameOf(selected, room), boldFont(20)) + 12, below + 8, true);
}

/** The skin shop. */
export function drawSkinShop(): void {
  drawPart(drawBackdrop);
  drawPart(drawPanels);
  // The large picture first: it is the first to be composed.
  drawPart(drawSelected);
  drawPart(drawSkinGrid);
  drawShopMessage(SKINSHOP_MSG, shell.DW / 2, shell.DH - 12, 12);
}

/**
 * Dragging writes to SKSH.scroll, with skinMaxScroll as its limit. The list has the same tap
 * handler as the screen, so a tap on a card means the same by either way.
 */
const SKIN_LIST: ScrolledList = {
  type: 'skinscroll',
  ...offsetIn(SKSH, 'scroll', skinMaxScroll),
  tap: skinShopTap,
  tapsOnCancel: true,
};

export const skinShopScreen: Screen = {
  enter: noteShopEntry,
  // Counts the message's remaining time down and stops at zero, so a long step cannot make it
  // negative.
  step: (dt) => (SKINSHOP_MSG.ttl = Math.max(0, SKINSHOP_MSG.ttl - dt)),
  draw: drawSkinShop,
  // Touches outside the grid give a falsy answer and are not grabbed, so they do not scroll the
  // list.
  grab: (at, finger) => skinGridHit(at) && grabList(SKIN_LIST, at, finger),
  tap: skinShopTap,
};
