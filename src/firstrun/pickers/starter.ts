/** The choice of the first car, out of the three humblest. */

import { markUnsaved } from '../../account/unsaved';
import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { setCar } from '../../garage/activeCar';
import { saveCars, saveShop } from '../../garage/saves';
import { CARS_OWN, garage } from '../../garage/state';
import { earnCoins, spendCoins } from '../../garage/wallet';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { drawStandIn } from '../../render/cars/others/standIn';
import { groundRow } from '../../render/cars/parts';
import { DIM, GREEN, GREY, PALE, RED, YELLOW } from '../../render/hud/style';
import { softShadow } from '../../render/shadow';
import type { Sticker } from '../../render/sticker';
import { evenFall, paintGlow, sticker } from '../../render/sticker';
import { CARSHOP_ALL, ZQR_BASE } from '../../rules/carTables';
import { START_MONEY } from '../../rules/money';
import { carPrice } from '../../rules/prices';
import { zqrOf } from '../../rules/rating';
import { R } from '../../shell/canvas';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { label, linesAsSet } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { imgFailed } from '../../shell/images';
import type { Screen } from '../../shell/screen';
import { shell } from '../../shell/state';
import { storeTogether } from '../../shell/storage';
import { TOAST } from '../../shell/toast';
import { menuButton } from '../../shell/widgets/buttons';
import { CARSHOP_DESC } from '../../vehicle/carDescriptions.data';
import { A431_ACIK, CARS_PENDING, F4_ACIK, S2_ACIK, Y7_ACIK } from '../../vehicle/carGates';
import { CARS } from '../../vehicle/cars';
import { gearCountKey } from '../../vehicle/gears';
import { newCarPicture } from '../carPicture';
import { onbFlag, onbSet } from '../flags';
import { firstrun, ONB } from '../state';
import { LENT_CAR } from '../tutorial/lentCar';
import { cardLine, drawPickerBackdrop, drawPickerCard, drawPickerTitle, drawTick } from './card';
import { openShiftSel } from './shiftPattern';

/**
 * `STAGE_LIGHTS` holds one colour per offered car, so a larger number needs more colours there.
 */
const OFFERED = 3;
const GAP = 18;
/** What old profiles were given without choosing. */
const DEFAULT_CAR = 'hatch';
/**
 * A car with a truthy entry in one of these tables is kept off the offer.
 */
const GATED_PACKS = [A431_ACIK, Y7_ACIK, F4_ACIK, S2_ACIK];

/** The button that confirms the choice of the first car. */
export const STARTER_BTN = R(() => ({ x: shell.DW / 2 - 150, y: shell.DH - 58, w: 300, h: 44 }));

/**
 * A car without a base rating counts as 100, both for the order of the offer and for the figure on
 * its card.
 */
const ratingOf = (car: string): number => ZQR_BASE[car] ?? 100;

/** The cars on offer, whether their pictures have come or not: without them there would be no way on. */
export function starterKeys(): string[] {
  // Sorting works on the copy that `filter` returns, so the shop's own list keeps its order. Cars
  // of equal rating stay in that order, and fewer than three may be left.
  return CARSHOP_ALL.filter((car) => car !== LENT_CAR && !GATED_PACKS.some((pack) => pack[car]) && !CARS_PENDING[car])
    .sort((a, b) => ratingOf(a) - ratingOf(b))
    .slice(0, OFFERED);
}

/**
 * Shares out the width between margins of 20. With three cards at a width of 900 each gets (900 -
 * 40 - 36) / 3, about 274.7. Drawing and tapping must pass the same `count`, or the tap areas
 * leave the cards.
 */
export function starterCard(index: number, count: number): Rect {
  const w = (shell.DW - 40 - GAP * (count - 1)) / count;
  return { x: 20 + index * (w + GAP), y: 92, w, h: shell.DH - 162 };
}

/** "Money guarantee": a new player can always afford a first car. */
export function starterParaGaranti(cars = starterKeys()): void {
  // Cars with a price of 0 are left out. If no price remains nothing is paid, since `Math.min` of
  // nothing is Infinity and any purse would look too small.
  const prices = cars.map(carPrice).filter((price) => price > 0);
  if (prices.length === 0 || garage.MONEY >= Math.min(...prices) || onbFlag('zq_onb')) return;
  // Only the difference is credited, so that the purse comes to `START_MONEY` and not to that much
  // more. This runs from the screen's `step`, and the money test ends it once a car can be
  // afforded.
  earnCoins(START_MONEY - garage.MONEY);
  saveShop();
  markUnsaved();
}

/** The colour of the light on each card's stage. */
const STAGE_LIGHTS = ['#ff9a5a', '#ffd98a', '#5ab8ff'];

/** A pool of light on a wall and on a polished floor, in which the car is mirrored. */
function paintStage(car: string, hero: HTMLCanvasElement, card: Rect, ground: number, light: string): void {
  const { ctx } = shell;
  const C = CARS[car];
  const middle = card.x + card.w / 2;
  const width = 0.92 * card.w;
  // Scales the picture to 92% of the card's width; `above` is the height of the part over the
  // wheels' ground line. With a card of 250, a picture 400 by 200 and its ground row at 180, the
  // width is 230, `above` 103.5 and the height 115.
  const [left, above, height] = [middle - width / 2, (groundRow(C) * width) / C.W, (C.H * width) / C.W];
  // The edge between wall and floor, a little higher than the wheels, so that the car stands on
  // the floor and not at its rim.
  const floor = ground - 0.09 * card.w;
  ctx.imageSmoothingQuality = 'high';
  ctx.save();
  // Turns the picture upside down about the ground line and squashes it to 70%, so that the
  // mirrored wheels touch the real ones.
  ctx.transform(1, 0, 0, -0.7, 0, ground);
  ctx.drawImage(hero, left, -above, width, height);
  // Keeps what is already painted only as far as the gradient is opaque: 30% at the wheels,
  // nothing 49 units below them. It would fade everything else in its reach too, so the reflection
  // has to come first.
  ctx.globalCompositeOperation = 'destination-in';
  box(
    verticalGradient(0, -70, [
      [0, 'rgba(0,0,0,0.3)'],
      [1, 'rgba(0,0,0,0)'],
    ]),
    card.x,
    -height,
    card.w,
    2 * height,
  );
  ctx.restore();

  ctx.save();
  // From here each layer goes beneath what is there: the shadow under the reflection, then the
  // light on the floor, then that on the wall.
  ctx.globalCompositeOperation = 'destination-over';
  softShadow(middle, ground - 2, 0.58 * width, 12, 0.95);
  paintGlow(light, middle, ground, 0.49 * card.w, 0.13 * card.w, evenFall(0.5));
  ctx.beginPath();
  ctx.rect(card.x, card.y, card.w, floor - card.y);
  ctx.clip();
  paintGlow(light, middle, floor, 0.5 * card.w, floor - card.y - 40, evenFall(0.42));
  ctx.restore();
  // The car itself comes last, with normal blending restored, and covers the shadow and the light.
  ctx.drawImage(hero, left, ground - above, width, height);
}

/** Each card's stage, with the picture and the width that it was painted for. */
const stages: { hero: HTMLCanvasElement; w: number; draw: Sticker }[] = [];

function drawPlainCar(car: string, card: Rect, ground: number): void {
  const C = CARS[car];
  const scale = (0.8 * card.w) / C.W;
  const middle = card.x + card.w / 2;
  softShadow(middle, ground, 0.46 * card.w, 10, 0.95);
  drawStandIn({ C, x: middle + (C.ox - C.W / 2) * scale, y: ground + (C.oy - groundRow(C)) * scale, scale }, 0);
}

function drawHero(car: string, card: Rect, index: number): void {
  // Measured from the card's top. A card of 250 by 300 gives 174.5; a wide one of 421 by 300 would
  // give 203.6 and is held at 198, clear of the description.
  const ground = Math.min(0.66 * card.h, 0.44 * card.h + 0.17 * card.w);
  const hero = newCarPicture(car);
  if (!hero) {
    if (imgFailed(CARS[car].base)) drawPlainCar(car, card, card.y + ground);
    else label(_L('yükleniyor…'), card.x + card.w / 2, card.y + ground - 40, font(14), GREY);
    return;
  }
  if (stages[index]?.hero !== hero || stages[index].w !== card.w) {
    // The stage is painted for a card at the origin and then drawn at the card's place, so it is
    // repainted only for a new picture or width.
    const area = { ...card, x: 0, y: 0 };
    stages[index] = {
      hero,
      w: card.w,
      draw: sticker(area, () => paintStage(car, hero, area, ground, STAGE_LIGHTS[index])),
    };
  }
  stages[index].draw(card.x, card.y);
}

function drawDescription(car: string, card: Rect): void {
  setFont(shell.ctx, font(13));
  const lines = linesAsSet(_L(CARSHOP_DESC[car] ?? ''), card.w - 40);
  for (const [index, text] of lines.entries()) {
    // Centres the block of lines on 66 above the card's bottom: two lines sit at 74.5 and 57.5,
    // three at 83, 66 and 49.
    cardLine(card, text, card.h - 66 + 17 * (index - (lines.length - 1) / 2), font(13), PALE);
  }
}

function drawCar(car: string, card: Rect, index: number): void {
  const { label: name, drive } = CARS[car];
  const facts = `ZQR ${zqrOf(ratingOf(car))} · ${(drive ?? 'fwd').toUpperCase()} · ${gearCountKey(car)}${_L(' ileri')}`;
  const price = `🪙 ${fmtMoney(carPrice(car))}`;
  // The card's background is painted while this call's arguments are evaluated, so this has to
  // stay the first drawing step.
  cardLine(card, name, 27, boldFont(20), drawPickerCard(card, ONB.sel === car));
  cardLine(card, facts, 52, boldFont(13), GREY);
  drawHero(car, card, index);
  drawDescription(car, card);
  if (garage.MONEY >= carPrice(car)) cardLine(card, price, card.h - 23, boldFont(21), YELLOW);
  else cardLine(card, price + _L('  · yetersiz'), card.h - 23, boldFont(18), RED);
  if (ONB.sel === car) drawTick(card);
}

function drawBuyButton(car: string | null): void {
  // A positive amount means the car is too dear; the button then names the gap, and `buy` refuses
  // by the same comparison.
  const missing = car ? carPrice(car) - garage.MONEY : 0;
  if (!car) menuButton(STARTER_BTN, _L('bir araca dokun'), GREY, 14);
  else if (missing > 0)
    menuButton(STARTER_BTN, `🪙${fmtMoney(missing)}${_L(' eksik — daha ucuz bir araç seç')}`, DIM, 12);
  else menuButton(STARTER_BTN, `${_L('SATIN AL · ')}${CARS[car].label} · 🪙${fmtMoney(carPrice(car))}`, GREEN, 15);
}

/** The choice of the first car. */
export function drawStarter(): void {
  const cars = starterKeys();
  drawPickerBackdrop();
  drawPickerTitle(
    _L('🏁 İLK ARACINI SEÇ'),
    _L('Üçü de giriş sınıfı. Birini satın al — kalan parayla modifiyeye başlarsın.'),
  );
  label(_L('CÜZDANIN: 🪙') + fmtMoney(garage.MONEY), shell.DW / 2, 77, boldFont(15), YELLOW);
  for (let index = 0; index < cars.length; index++) drawCar(cars[index], starterCard(index, cars.length), index);
  drawBuyButton(ONB.sel);
}

function buy(car: string): void {
  const price = carPrice(car);
  // `starterTap` calls this even while the button shows that money is missing, so the refusal has
  // to be here.
  if (garage.MONEY < price) return;
  storeTogether(() => {
    spendCoins('mars', price, { kind: 'car', id: car });
    saveShop();
    // Removed before the new car is entered: if the player picks this very car, the other order
    // would take it away again.
    delete CARS_OWN[DEFAULT_CAR];
    CARS_OWN[car] = 1;
    saveCars();
  });
  setCar(car);
  // With `zq_onb` set, the first opening counts as done and `starterParaGaranti` pays no more.
  onbSet('zq_onb', 'zq_onbt', 'zq_secici');
  markUnsaved();
  // `ilkAcilisDurumu` looks at this before the stored flags, so left true it would go on reporting
  // that a car is to be chosen.
  firstrun.SECICI_OTURUMU = false;
  // "Choose your first car" would cover the next screen's title.
  TOAST.ttl = 0;
  // Lets go of the painted stages and their pictures; `drawHero` would paint them anew.
  stages.length = 0;
  openShiftSel();
}

/** A tap on the choice of the first car. */
export function starterTap(g: Point): void {
  // The same list as in `drawStarter`, so an index means the same card. A first tap only selects;
  // buying takes a second one on the button.
  const cars = starterKeys();
  const tapped = cars.find((_, index) => inRect(g, starterCard(index, cars.length)));
  if (tapped) {
    ONB.sel = tapped;
    upgradeBlip();
  } else if (ONB.sel && inRect(g, STARTER_BTN)) buy(ONB.sel);
}

/**
 * The wrapper keeps whatever `step` is called with out of the `cars` parameter.
 */
export const starterScreen: Screen = { step: () => starterParaGaranti(), draw: drawStarter, tap: starterTap };
