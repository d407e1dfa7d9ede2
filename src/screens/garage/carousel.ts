import { GEMS } from '../../account/state';
import { grown, inRect, type Point, type Rect } from '../../core/geometry';
import { bodyPart } from '../../garage/levels';
import { bodyAvail } from '../../garage/parts';
import { garage, VIEW } from '../../garage/state';
import { kitSkinKeys, partEq, partOwned, partVar, type Variant } from '../../garage/variants';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { neonPool } from '../../render/cars/underglow';
import { framed, framedDisc } from '../../shell/draw/panels';
import { fittedFont, widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { gemLabel } from '../../shop/gemsDrawing';
import { skinHero } from '../../shop/skinPreview';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import type { SlotKey } from '../../vehicle/fitted';
import { drawChoice, gemsShortText, ROLE, ygActBtn, ygBuyPair, ygNavBtn } from './buttons';
import { variantButtonTap } from './detail';
import { YC, YG, ygCarRects } from './layout';
import { drawRimThumb, kitThumb } from './thumbnails';

// Leafing through the kits or the rims. Browsing only changes `VIEW`; the car picture shows it as a preview.

const DOTS_Y = 372;
const DOT_PITCH = 20;

/** The cards of a slot in order: for the kit the skins first, as −1, −2, …, then stock and the variants. */
export function garAvail(part: BodyPart): number[] {
  const skins = part.key === 'kit' ? kitSkinKeys().map((_, i) => -i - 1) : [];
  return [...skins, ...[...part.variants.keys()].filter((index) => bodyAvail(part, index))];
}

/** The variant on show. One that is no longer offered gives way to stock. */
export function garView(key: SlotKey, offered: readonly number[]): number {
  if (!offered.includes(VIEW[key])) VIEW[key] = offered.includes(0) ? 0 : (offered[0] ?? 0);
  return VIEW[key];
}

function drawKitPicture(area: Rect, index: number, skin: string | undefined): void {
  const picture = (skin ? skinHero(skin) : kitThumb(index))?.cv;
  if (!picture?.width) {
    write('…', area.x + area.w / 2, area.y + area.h / 2, font(11), UI.muted, 'center');
    return;
  }
  const scale = Math.min(area.w / picture.width, area.h / picture.height);
  const w = picture.width * scale;
  const h = picture.height * scale;
  const { ctx } = shell;
  ctx.save();
  // A light behind it, or a black car would vanish on its card.
  ctx.globalAlpha = 0.42;
  ctx.drawImage(neonPool('#9db4d6'), area.x - 5, area.y, area.w + 10, area.h + 8);
  ctx.globalAlpha = 1;
  ctx.imageSmoothingQuality = 'high';
  ctx.drawImage(picture, area.x + (area.w - w) / 2, area.y + (area.h - h) / 2, w, h);
  ctx.restore();
}

function drawCardState(part: BodyPart, index: number, variant: Variant, x: number, y: number, size: number): void {
  const { price, gem } = variant;
  if (partEq(part, index)) write(_L('✓ TAKILI'), x, y, boldFont(size), UI.primary, 'center');
  else if (partOwned(part, index)) write(_L('SENİN'), x, y, boldFont(size), UI.success, 'center');
  else if (gem) gemLabel(x, y, fmtMoney(gem), size, GEMS.bal >= gem ? INK.gem : UI.danger, 'center');
  else write(`🪙 ${fmtMoney(price)}`, x, y, boldFont(size), garage.MONEY >= price ? UI.gold : UI.danger, 'center');
}

/** Draws the card of a body part's variant. */
export function ygVarCard(r: Rect, part: BodyPart, index: number, selected: boolean): void {
  const variant = partVar(part, index);
  if (!variant) return;
  const area = { x: r.x + 6, y: r.y + 6, w: r.w - 12, h: r.h - 46 };
  const middle = r.x + r.w / 2;
  drawChoice(r, 12, selected);
  if (part.key === 'kit') drawKitPicture(area, index, variant.skin);
  else drawRimThumb(index, middle, area.y + area.h / 2, Math.min(area.w, area.h) / 2 - 3);
  if (variant.skin) {
    const band = _L('KAPLAMA · yalnız 💎');
    framed({ ...area, h: 14 }, 6, 'rgba(14,10,22,0.85)');
    write(
      band,
      middle,
      area.y + 7.5,
      fittedFont(band, area.w - 8, selected ? 9.5 : 8.5, 7),
      '#c86bd8',
      'center',
      area.w,
    );
  }
  writeFitted(
    variant.name,
    middle,
    r.y + r.h - 28,
    selected ? 13 : 11,
    selected ? UI.text : UI.text2,
    'center',
    area.w,
  );
  drawCardState(part, index, variant, middle, r.y + r.h - 12, selected ? 12 : 11);
}

/** The line under the name, and the button: what a tap would do with the variant in the middle. */
function drawOffer(part: BodyPart, index: number, { price, gem }: Variant, button: Rect): void {
  const status = (text: string, colour: string): void =>
    writeFitted(text, YG.px + YG.pw / 2, 335, 12, colour, 'center', 264, font);
  if (partEq(part, index)) {
    status(_L('✓ Takılı'), UI.primary);
    ygActBtn(button, _L('TAKILI'), null, ...ROLE.disabled);
  } else if (partOwned(part, index)) {
    status(_L('Senin — takmak ücretsiz'), UI.success);
    ygActBtn(button, _L('TAK'), null, ...ROLE.primary);
  } else if (gem && GEMS.bal >= gem) {
    status(_L('💎 GEM ile satın al ve tak'), UI.text2);
    ygActBtn(button, _L('💎 SATIN AL'), `💎 ${fmtMoney(gem)}`, ...ROLE.gem);
  } else if (gem) {
    status(_L('Yetersiz 💎 GEM'), UI.danger);
    ygActBtn(button, _L('💎 GEM AL'), gemsShortText(gem), ...ROLE.gemShort);
  } else if (garage.MONEY >= price) {
    status(_L('Satın al ve tak'), UI.text2);
    ygActBtn(button, _L('SATIN AL'), `🪙 ${fmtMoney(price)}`, ...ROLE.primary);
  } else {
    status(_L('Yetersiz bakiye'), UI.danger);
    ygBuyPair(button, price);
  }
}

/** The heading of a panel body, with a note at its right. */
export function drawPanelHeader(title: string, note: string): void {
  write(title, YG.px + 14, YC.hdrY, boldFont(14), UI.text);
  const room = YG.pw - 40 - widthOf(title, boldFont(14));
  writeFitted(note, YG.px + YG.pw - 14, YC.hdrY, 12, UI.muted, 'right', room, font);
}

/** One dot for each variant: the owned ones lit, the one on show ringed. */
function drawDots(part: BodyPart, offered: readonly number[], shown: number): void {
  const pitch = Math.min(DOT_PITCH, (YG.pw - 40) / offered.length);
  for (const [i, index] of offered.entries()) {
    const x = YG.px + YG.pw / 2 + (i - (offered.length - 1) / 2) * pitch;
    framedDisc(x, DOTS_Y, 3.5, partOwned(part, index) ? UI.primary : UI.border);
    if (index === shown) framedDisc(x, DOTS_Y, 7, '', UI.gold, 1.5);
  }
}

/** Draws the three variants on show. Their pictures come one after another, so each is a part of its own. */
export function drawCarouselCards(): void {
  const part = bodyPart(garage.GARAGE_SEL);
  if (!part) return;
  const offered = garAvail(part);
  const at = offered.indexOf(garView(part.key, offered));
  const rects = ygCarRects();
  // The middle card first: it is the first to be composed.
  for (const [side, place] of [
    ['middle', at],
    ['left', at - 1],
    ['right', at + 1],
  ] as const) {
    const r = rects[side];
    const index = offered[place];
    if (index !== undefined) drawSteady(side, grown(r, 2), () => ygVarCard(r, part, index, side === 'middle'));
  }
}

/** Draws the garage's carousel of a body part's variants, but for the cards. */
export function drawYCarousel(): void {
  const part = bodyPart(garage.GARAGE_SEL);
  if (!part) return;
  const offered = garAvail(part);
  const index = garView(part.key, offered);
  const at = offered.indexOf(index);
  const hasNext = at < offered.length - 1;
  const { prev, next, act } = ygCarRects();
  const centre = YG.px + YG.pw / 2;

  drawPanelHeader(part.key === 'kit' ? _L('KİT SEÇİMİ') : _L('JANT SEÇİMİ'), `${at + 1} / ${offered.length}`);
  drawDots(part, offered, index);
  ygNavBtn(prev, '‹', at > 0);
  ygNavBtn(next, '›', hasNext);

  const variant = partVar(part, index);
  if (!variant) return;
  writeFitted(variant.name, centre, 313, 18, UI.text, 'center', 264);
  drawOffer(part, index, variant, act);
  writeFitted(
    _L('‹ › ile gez, yan karta dokun — gezinti aracı değiştirmez'),
    centre,
    486,
    11,
    UI.muted,
    'center',
    act.w,
    font,
  );
}

/** Shows the variant before (−1) or after the one in the middle. */
function stepCarousel(direction: number): void {
  const part = bodyPart(garage.GARAGE_SEL);
  if (!part) return;
  const offered = garAvail(part);
  const index = garView(part.key, offered);
  VIEW[part.key] = offered[offered.indexOf(index) + direction] ?? index;
}

export function carouselTap(g: Point): void {
  const part = bodyPart(garage.GARAGE_SEL);
  if (!part) return;
  const { left, right, prev, next, act } = ygCarRects();
  if (inRect(g, prev) || inRect(g, left)) stepCarousel(-1);
  else if (inRect(g, next) || inRect(g, right)) stepCarousel(1);
  else if (!partEq(part, garView(part.key, garAvail(part)))) variantButtonTap(g, act, part);
}
