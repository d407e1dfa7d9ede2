/*
 * Draws the detail card of the part named by garage.GARAGE_SEL and turns taps on it into fitting,
 * removing, browsing or buying. drawYDetail and detailTap branch alike: 'airk' goes to the air
 * suspension's own pair, a part with `variants` is a body part, and another part is an upgrade
 * with levels. Both sides ask ygRects and ygDetOf afresh, so what is drawn is what is hit, in the
 * tall and the compact card. UPG holds an upgrade's fitted level, UOWN its owned level, and VIEW
 * the variant on show, which need not be the fitted one.
 */
import { equipSound } from '../../audio/sfx/chimes';
import { inRect, middleOf, type Point, type Rect } from '../../core/geometry';
import { airkBuyOk, airkOwned } from '../../garage/air/ownership';
import { airkLvlName } from '../../garage/air/rideHeight';
import { garageFx } from '../../garage/feedback';
import { lvlName, upgCost, upgMax } from '../../garage/levels';
import { bodyAvail, bodyName, bodyStep } from '../../garage/parts';
import { saveUpg } from '../../garage/saves';
import { garage, UOWN, VIEW } from '../../garage/state';
import { partEq, partOwned, partVar } from '../../garage/variants';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { airkPrice } from '../../rules/prices';
import { fading, framed, framedDisc } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { airkBuyAsk } from '../../shop/buy/air';
import { bodyAct, equipUpgrade, removeUpgrade, upgAct } from '../../shop/buy/parts';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import { UPG, vehicle } from '../../vehicle/state';
import type { UpgradePart } from '../../vehicle/upgrades.data';
import { buyButtonTap, ROLE, ygActBtn, ygBuyBtn, ygNavBtn } from './buttons';
import { ygDetOf, ygRects, ygUpgPairLx } from './layout';
import { drawPartIcon } from './partIcons';
import { garPart } from './tabs';

// The card under the grid, where the selected part is bought, fitted and taken off.

const MARGIN = 16;
const LEVEL_BLOCK = 46;
/**
 * A block is 46 wide on a pitch of 52, which leaves a gap of 6. tappedLevel starts each band 3
 * left of its block and makes it one pitch wide, so neighbouring bands meet in the middle of the
 * gap.
 */
const LEVEL_PITCH = 52;
/** The middle of the room between the two arrows. */
const BETWEEN_ARROWS = 144;

/**
 * `titleShare` keeps the title off the status text on the same row. For upgrades the shares are
 * 0.48 and 0.44: on a card 420 wide that is 386.4 of the 388 between the margins.
 */
function drawHead(card: Rect, title: string, titleShare: number, description: string): void {
  const rows = ygDetOf();
  writeFitted(title, card.x + MARGIN, card.y + rows.t, 17, INK.gold, 'left', card.w * titleShare);
  writeFitted(description, card.x + MARGIN, card.y + rows.d, 12, UI.text2, 'left', card.w - 2 * MARGIN, font);
}

function drawStatus(card: Rect, text: string, colour: string, share = 0.44): void {
  writeFitted(text, card.x + card.w - MARGIN, card.y + ygDetOf().t, 12, colour, 'right', card.w * share);
}

/**
 * Levels count from 1: level 1 starts at the margin, level 3 at card.x + 16 + 2 * 52 = card.x +
 * 120.
 */
function levelBlock(card: Rect, level: number): Rect {
  const { pip, pipH } = ygDetOf();
  return { x: card.x + MARGIN + (level - 1) * LEVEL_PITCH, y: card.y + pip, w: LEVEL_BLOCK, h: pipH };
}

/**
 * The fitted level may lie below the owned one. With fitted 1, owned 3 and top 4, block 1 is
 * bright, 2 and 3 are dark teal, 4 is an empty frame, and `act` offers to fit level 2.
 */
function drawUpgrade(part: UpgradePart): void {
  const { card, act, act2 } = ygRects();
  const fitted = UPG[part.key];
  const owned = UOWN[part.key];
  const top = upgMax(part.key);
  drawHead(card, _L(part.name), 0.48, _L(part.desc));
  if (fitted > 0) drawStatus(card, _L('● TAKILI: ') + lvlName(part, fitted), INK.teal);
  else if (owned > 0) drawStatus(card, _L('○ ÇIKARILDI (sahipsin)'), INK.amber);
  else drawStatus(card, `○ ${lvlName(part, 0)}`, INK.grey);

  for (let level = 1; level <= top; level++) {
    if (level > owned) framed(levelBlock(card, level), 4, '#1a212d', INK.line);
    else framed(levelBlock(card, level), 4, level <= fitted ? INK.teal : '#274a44', INK.teal);
  }

  // The second line names the level below the fitted one; at level 1 there is none to name, so it
  // is null.
  if (fitted > 0) ygActBtn(act2, _L('⊖ ÇIKART'), fitted > 1 ? `→ ${lvlName(part, fitted - 1)}` : null, ...ROLE.remove);
  // This test comes before the purchase, so a new level is offered only once the highest owned one
  // is fitted. upgradeTap keeps the same order; change both together, or the button would do
  // something other than it says.
  if (fitted < owned) ygActBtn(act, _L('TAK ▲'), lvlName(part, fitted + 1), ...ROLE.fit);
  else if (owned < top) {
    // Row `nx` is 80 in the tall card, above the button that starts at 96, and 118 in the compact
    // card, below the button that ends at 112.
    write(`→ ${lvlName(part, owned + 1)}`, act.x + act.w, card.y + ygDetOf().nx, boldFont(12), UI.text2, 'right');
    ygBuyBtn(act, _L('YÜKSELT'), upgCost(part), ...ROLE.buy, ygUpgPairLx());
  } else ygActBtn(act, _L('✔ TAM'), null, ...ROLE.passive);
}

/** The level whose block was tapped; the band is taller and wider than the blocks, for a thumb. */
function tappedLevel(g: Point, part: UpgradePart): number | null {
  const { card } = ygRects();
  const { pipT0, pipT1 } = ygDetOf();
  for (let level = 1; level <= upgMax(part.key); level++) {
    // In the tall card the band runs from 46 to 82 around a block 12 high, and in the compact one
    // from 40 to 62 around a block 8 high. Both end above the buttons, which start at 96 and 66.
    if (inRect(g, { x: levelBlock(card, level).x - 3, y: card.y + pipT0, w: LEVEL_PITCH, h: pipT1 - pipT0 }))
      return level;
  }
  return null;
}

/**
 * Moves freely among owned levels, up or down, without touching UOWN: with 3 owned and fitted, a
 * tap on block 1 sets UPG to 1. A level not owned, or already fitted, returns before any save or
 * sound.
 */
function fitLevel(part: UpgradePart, level: number): void {
  if (level > UOWN[part.key] || level === UPG[part.key]) return;
  UPG[part.key] = level;
  // saveUpg takes no argument, so the new level must be in UPG before this call.
  saveUpg();
  equipSound();
  garageFx(0, _L('TAKILDI: ') + lvlName(part, level));
}

function upgradeTap(g: Point, part: UpgradePart): void {
  const { act, act2 } = ygRects();
  const level = tappedLevel(g, part);
  const owned = UOWN[part.key];
  // A tap on a block that is not owned ends here too: fitLevel refuses it and the buttons are not
  // tried.
  if (level !== null) fitLevel(part, level);
  else if (inRect(g, act2)) removeUpgrade(part);
  else if (UPG[part.key] < owned) {
    if (inRect(g, act)) equipUpgrade(part);
  } else if (owned < upgMax(part.key)) buyButtonTap(g, act, upgCost(part), () => upgAct(part), ygUpgPairLx());
}

function drawVariantStrip(part: BodyPart, name: string): void {
  const { card, prev, next } = ygRects();
  // Holds indices into part.variants, not variants, because unavailable ones leave holes in the
  // numbering.
  const offered = [...part.variants.keys()].filter((index) => bodyAvail(part, index));
  const middle = card.x + BETWEEN_ARROWS;
  offered.forEach((index, i) => {
    // Centres the row of dots whatever their number: four dots stand at -24, -8, 8 and 24 from the
    // middle.
    const x = middle + (i - (offered.length - 1) / 2) * 16;
    framedDisc(x, card.y + 74, 3.5, partOwned(part, index) ? INK.teal : INK.faintLine);
    if (index === VIEW[part.key]) framedDisc(x, card.y + 74, 6, '', INK.gold, 1.5);
  });
  ygNavBtn(prev, '‹', true);
  ygNavBtn(next, '›', true);
  // The arrows leave 226 - 16 - 46 = 164 between them; taking off 8 gives the name 156, so it
  // stays clear of both.
  writeFitted(name, middle, prev.y + 15, 13, UI.text, 'center', next.x - prev.x - prev.w - 8);
  // Counts by place among the offered variants, not by index: with 0, 2 and 5 offered and 2 on
  // show it reads "2 / 3".
  write(
    `${offered.indexOf(VIEW[part.key]) + 1} / ${offered.length}`,
    middle,
    prev.y + 33,
    font(10),
    INK.grey,
    'center',
  );
}

/**
 * The state shown is that of the variant in VIEW: fitted, owned or for sale, tested in that order.
 */
function drawBodyPart(part: BodyPart): void {
  const { card, act } = ygRects();
  const index = VIEW[part.key];
  const variant = partVar(part, index);
  if (!variant) return;
  drawHead(card, bodyName(part), 0.6, '');
  drawVariantStrip(part, variant.name);
  if (partEq(part, index)) {
    drawStatus(card, _L('● TAKILI'), INK.teal);
    // Variant 0 cannot be taken off, so when fitted it gets a passive button; a fitted variant of
    // another index offers removal.
    if (index === 0) ygActBtn(act, _L('TAKILI'), null, ...ROLE.passive);
    else ygActBtn(act, _L('ÇIKART'), null, ...ROLE.remove);
  } else if (partOwned(part, index)) {
    drawStatus(card, _L('● SENİN'), INK.grey);
    ygActBtn(act, _L('TAK'), null, ...ROLE.fit);
  } else {
    // The price turns red when the balance is below it; a balance equal to the price still shows
    // gold.
    drawStatus(card, `🪙 ${fmtMoney(variant.price)}`, garage.MONEY >= variant.price ? INK.gold : INK.red);
    ygBuyBtn(act, _L('SATIN AL'), variant.price);
  }
}

/** A tap on the action button of the variant on show. What is owned, or a skin, costs no coins. */
export function variantButtonTap(g: Point, button: Rect, part: BodyPart): void {
  // The button's fit, remove and buy faces all end in bodyAct, which gets just the part; only the
  // price given to buyButtonTap differs. A variant that partVar does not find counts as 0.
  const index = VIEW[part.key];
  const price = partOwned(part, index) ? 0 : (partVar(part, index)?.price ?? 0);
  buyButtonTap(g, button, price, () => bodyAct(part));
}

function bodyPartTap(g: Point, part: BodyPart): void {
  const { prev, next, act } = ygRects();
  // The arrows change only which variant is on show; nothing is fitted, bought or saved here.
  if (inRect(g, prev)) VIEW[part.key] = bodyStep(part, VIEW[part.key], -1);
  else if (inRect(g, next)) VIEW[part.key] = bodyStep(part, VIEW[part.key], 1);
  else variantButtonTap(g, act, part);
}

/** Draws the air suspension's detail card. */
export function airkMechDetail(): void {
  const { card, act } = ygRects();
  const rows = ygDetOf();
  const left = card.x + MARGIN;
  drawHead(card, _L('AIR SÜSPANSİYON'), 0.6, `${_L('Tek aşama')} · ${[0, 1, 2].map(airkLvlName).join(' / ')}`);
  writeFitted(
    _L('sürüşte sol alttaki AIR düğmesi'),
    left,
    card.y + rows.d2,
    12,
    UI.text2,
    'left',
    card.w - 2 * MARGIN,
    font,
  );
  writeFitted(
    _L('Araca bağlı · satışta iade yok'),
    left,
    card.y + rows.tst,
    11,
    UI.muted,
    'left',
    act.x - left - 8,
    font,
  );
  if (airkOwned()) {
    drawStatus(card, _L('● TAKILI'), INK.teal, 0.32);
    ygActBtn(act, _L('TAKILI'), null, ...ROLE.passive);
    return;
  }
  drawStatus(card, `○ ${_L('YOK')}`, INK.grey, 0.32);
  // Price and permission both depend on the current car. Without permission the button keeps its
  // label but is passive and shows no price.
  if (airkBuyOk(vehicle.CAR)) ygBuyBtn(act, _L('SATIN AL'), airkPrice(vehicle.CAR));
  else ygActBtn(act, _L('SATIN AL'), null, ...ROLE.passive);
}

/** True for any tap inside the card. */
export function airkMechTap(g: Point): boolean {
  const { card, act } = ygRects();
  if (airkBuyOk(vehicle.CAR)) buyButtonTap(g, act, airkPrice(vehicle.CAR), airkBuyAsk);
  // The answer depends on the card alone, not on whether the button was hit, so a tap beside the
  // button is still used up.
  return inRect(g, card);
}

function drawInvitation(card: Rect): void {
  const { x, y } = middleOf(card);
  drawPartIcon('motor', x, y - 18, 52, UI.border);
  write(_L('Yukarıdan bir parça seç'), x, y + 30, font(14), UI.text2, 'center');
}

/** Draws the garage's detail card of the chosen part. */
export function drawYDetail(): void {
  const { card } = ygRects();
  const part = garPart(garage.GARAGE_SEL);
  framed(card, 14, fading(card, '#161f2d'), garage.GARAGE_SEL ? INK.line : '#232c3b', 1.5);
  if (garage.GARAGE_SEL === 'airk') airkMechDetail();
  else if (!part) drawInvitation(card);
  else if ('variants' in part) drawBodyPart(part);
  else drawUpgrade(part);
}

/** True for any tap inside the card. */
export function detailTap(g: Point): boolean {
  if (garage.GARAGE_SEL === 'airk') return airkMechTap(g);
  // The air suspension has left by now, since airkMechTap makes its own test against the card.
  if (!inRect(g, ygRects().card)) return false;
  const part = garPart(garage.GARAGE_SEL);
  if (part && 'variants' in part) bodyPartTap(g, part);
  else if (part) upgradeTap(g, part);
  return true;
}
