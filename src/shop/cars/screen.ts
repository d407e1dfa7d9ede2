/*
 * Runs the car shop as a screen: it steps, draws and takes touches for both the showroom and the
 * list layout. While the cover is up, each step works on a job that prepares the shop's pictures,
 * and the normal updates wait. Afterwards a frame is painted from back to front: the still parts,
 * the cars, the stage and its buttons, or an open card in place of these last three. `GYK` holds
 * the cover's state, `ASEC.kart` tells whether a card is open, and `shownCar` names the car that
 * the stage and buttons are about.
 */
import { GEMS } from '../../account/state';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { type Job, WAITS } from '../../core/job';
import { MP } from '../../drive/racers';
import { carDamaged } from '../../garage/damageStore';
import { favVar } from '../../garage/favourites';
import { CARSHOP_MSG } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { GARAGE_BACK, TAB_MECH } from '../../garage/tabs';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { drawConfetti } from '../../render/fx/celebration';
import { carPrice } from '../../rules/prices';
import { WHOLE_SCREEN } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { writeCentred } from '../../shell/draw/text';
import { INK } from '../../shell/palette';
import { drawPart, rehearse } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { coverFrames, workInFrame } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { backButton, menuButton, screenBg, tabButton } from '../../shell/widgets/buttons';
import { grabList, offsetIn, type ScrolledList } from '../../shell/widgets/scrolling';
import { vehicle } from '../../vehicle/state';
import { noteShopEntry } from '../arrival';
import { gemNeedFor } from '../buy/price';
import { drawMoneyGem } from '../gemsDrawing';
import { drawShopMessage } from '../ink';
import { carSellable } from '../selling/sale';
import { priceText } from '../showroom/cards';
import { asKartCiz } from '../showroom/cardView';
import { asDown } from '../showroom/gestures';
import { asKartAcik, asKartKapat, asTick } from '../showroom/motion';
import { ASEC, asOn, asR } from '../showroom/state';
import { asOkCiz, asSeritCiz, asTumCiz, drawStripPanel } from '../showroom/strip';
import { SHOP, shop } from '../state';
import { shopParaYetmez, shownCar } from './catalogue';
import { closeForsakenPanel, shopFCiz } from './filterBar';
import { shopFPanelCiz } from './filterPanels';
import { SKINSHOP_BTN, shopBtn, shopGemBtn, shopMaxScroll, shopRow, shopSellBtn, shopTuneBtn, shopVit } from './layout';
import { drawCarList, shopListHit, shopSelectAt } from './list';
import { drawEmptyStage, drawStage } from './stage';
import { GYK, SHOPF } from './state';
import { carShopTap } from './taps';
import { gyKatCiz, gyOn, isMissing } from './warmUp';

// The car shop's frame.

/** The tab of this screen, next to the garage's. */
const OWN_TAB: Rect = { ...TAB_MECH, x: TAB_MECH.x + TAB_MECH.w + 8 };

/**
 * The tabs are left out while `MP.active` is set; the back button and the balance stay.
 */
function drawHeader(): void {
  backButton(GARAGE_BACK);
  if (!MP.active) {
    tabButton(TAB_MECH, _L('GARAJ'), false);
    tabButton(OWN_TAB, _L('ARAÇLAR'), true, asR('sekme', INK.gold));
  }
  drawMoneyGem(shell.DW - 16, 29, 16);
}

/** The fill ("dolgu") that marks a button as the main action. */
function asDolgu(r: Rect, colour: string): void {
  // The corner radius follows the height up to 16: a button 48 high gets 15.36, one 38 high gets
  // 12.16.
  if (asOn()) framed(r, Math.min(16, 0.32 * r.h), hexA(colour, 0.16));
}

/**
 * The tint comes after the button and lies over it, so it has to stay translucent for the label to
 * show.
 */
function mainButton(r: Rect, label: string, colour: string, size: number): void {
  menuButton(r, label, colour, size);
  asDolgu(r, colour);
}

function drawOwnerButtons(car: string): void {
  const { fav, sec, main } = shopRow();
  if (car === vehicle.CAR) menuButton(sec, _L('✓ SEÇİLİ'), INK.green, 15);
  else menuButton(sec, _L('🏁 ARAÇ SEÇ'), INK.gold, 15);
  mainButton(main, _L('🔧 GARAJA GİT'), asR('garaj', INK.teal), 15);
  if (favVar(car)) mainButton(fav, _L('⭐ FAVORİ'), asR('fav', INK.gold), 11);
  else menuButton(fav, _L('☆ FAVORİ YAP'), asR('favYok', INK.grey), 11);
  // A car that `carSellable` refuses still gets its button, in the dim colour, wherever
  // `shopSellBtn` gives a place for it.
  menuButton(shopSellBtn(), _L('💸 SAT'), carSellable(car) === 'ok' ? INK.red : INK.dim, 12);
  if (!carDamaged(car)) return;
  // The warning sits above the main button with a gap of 3: it starts 20 higher and is 17 high.
  const warning = { x: main.x + 8, y: main.y - 20, w: main.w - 16, h: 17 };
  framed(warning, 8, 'rgba(10,13,19,0.85)');
  writeCentred(_L('🔧 Motor arızalı — garajda tamir ettir'), warning, 11, INK.rose);
}

/**
 * With enough coins there is one wide button in the middle. Otherwise the gem button takes the
 * select button's place and the coin price moves to the main slot. `shopBtn` and `shopGemBtn` ask
 * `shopParaYetmez` too, so the places fit the case chosen here.
 */
function drawBuyerButtons(car: string): void {
  const { ctx } = shell;
  const button = shopBtn();
  if (!shopParaYetmez(car)) {
    mainButton(button, _L('🪙 SATIN AL · ') + fmtMoney(carPrice(car)), asR('al', INK.gold), 16);
    return;
  }
  const { need } = gemNeedFor(carPrice(car));
  menuButton(shopGemBtn(), `💎 ${fmtMoney(need)}`, GEMS.bal >= need ? INK.gem : INK.blue, 16);
  // The label is empty because the price is written over it separately, with a red glow.
  menuButton(button, '', asR('alYok', INK.dim));
  ctx.shadowColor = '#ff3b3b';
  ctx.shadowBlur = 10;
  writeCentred(priceText(car), button, 17, INK.red);
  // The blur is canvas state and would otherwise give whatever is drawn next the same glow.
  ctx.shadowBlur = 0;
}

const drawCars = (): void => (asOn() ? asSeritCiz() : drawCarList());

function drawButtons(): void {
  const car = shownCar();
  const stage = shopVit();
  if (ownsCar(car)) drawOwnerButtons(car);
  else drawBuyerButtons(car);
  menuButton(shopTuneBtn(), _L('⚙ TEKNİK AYAR'), INK.blue, 11);
  // The message is placed 20 above the top of the button row, which starts 58 above the stage's
  // foot.
  drawShopMessage(CARSHOP_MSG, stage.x + stage.w / 2, stage.y + stage.h - 78, 15);
  if (asOn()) asOkCiz();
}

/** What stands still behind cars and cards. */
function drawFrame(): void {
  screenBg();
  drawHeader();
  shopFCiz();
  if (asOn() && !ASEC.kart) drawStripPanel();
  if (asOn()) asTumCiz();
  if (asOn() && ASEC.kart) return;
  // With a card open the function has already returned, since `drawShop` then paints the card
  // instead of the stage.
  drawEmptyStage();
  menuButton(SKINSHOP_BTN(), _L('🎨 KAPLAMA'), INK.violet, 12);
}

const drawSteadyFrame = (): void => drawSteady(WHOLE_SCREEN, WHOLE_SCREEN, drawFrame);

/**
 * The area begins 90 below the stage's top, just above the sell button at 102, and ends 16 below
 * its foot, as 90 - 74 = 16. A button moved higher needs a larger area.
 */
function drawSteadyButtons(): void {
  const stage = shopVit();
  // They glow a little beyond the stage.
  drawSteady(drawButtons, { ...stage, y: stage.y + 90, h: stage.h - 74 }, drawButtons);
}

/**
 * The order is the stacking: buttons lie on the stage, and confetti and the filter panel come last
 * so that they also cover an open card.
 */
function drawShop(): void {
  drawPart(drawSteadyFrame);
  if (asOn() && ASEC.kart) asKartCiz();
  else {
    drawPart(drawCars);
    drawStage();
    drawPart(drawSteadyButtons);
  }
  drawConfetti();
  shopFPanelCiz();
}

/** The car shop. */
export const drawCarShop = (): void => (GYK.kat ? gyKatCiz() : drawShop());

/** The cover counts as the opened screen. The shop's own pictures are painted behind it, or its first frame would be long. */
let behindCover: Job | null = null;

/**
 * The stage is rehearsed a second time because the first pass may have run before the car's
 * picture was there. The wait asks for `shownCar` anew each time, so it follows a changed
 * selection. `GYK.hazir` is set last, and a job dropped halfway never sets it.
 */
function* prepareShop(): Job {
  yield* rehearse(drawShop);
  while (isMissing(shownCar())) yield WAITS;
  yield* rehearse(drawStage);
  GYK.hazir = true;
}

/**
 * Can be called at any time: without a job it leaves `coverFrames` alone, so each switch to true
 * is undone once.
 */
function endCover(): void {
  if (behindCover) coverFrames(false);
  behindCover = null;
}

function stepCarShop(dt: number): void {
  shop.CARSHOP_BUSY = false;
  // Read before `gyOn` is called. If the cover was not up by then, a new job starts even where an
  // old one is left over.
  const wasCovered = GYK.kat;
  if (gyOn()) {
    if (!wasCovered || !behindCover) {
      behindCover = prepareShop();
      coverFrames(true);
    }
    // Under the cover the step ends here, so the selection, the showroom's motion and the
    // message's remaining time all stand still.
    workInFrame(behindCover);
    return;
  }
  endCover();
  // Writes the car on show back as the selection, so that the list's gold arrow marks the car on
  // the stage.
  SHOP.sel = shownCar();
  if (asOn()) asTick();
  closeForsakenPanel();
  // The message's time does not run while a card is open, as the card is drawn in place of the
  // buttons and their message.
  if (!asKartAcik() && CARSHOP_MSG.ttl > 0) CARSHOP_MSG.ttl -= dt;
}

/**
 * The limit is handed over as a function because it depends on how many cars `SHOPF.c` holds at
 * the moment.
 */
const CAR_LIST: ScrolledList = {
  type: 'shopscroll',
  ...offsetIn(SHOP, 'scroll', shopMaxScroll),
  tap: shopSelectAt,
  tapsOnCancel: true,
};

export const carShopScreen: Screen = {
  enter() {
    GYK.geldi = true;
    noteShopEntry();
  },
  // No further step of this screen would end the cover, so leaving has to do it, or `coverFrames`
  // would stay switched on.
  leave() {
    endCover();
    shop.CARSHOP_BUSY = false;
  },
  step: stepCarShop,
  draw: drawCarShop,
  // The showroom's gestures are asked first. `shopListHit` is false in that layout, so the list
  // can be grabbed only when the strip is off.
  grab: (at, finger) => asDown(finger, at) || (shopListHit(at) && grabList(CAR_LIST, at, finger)),
  tap: carShopTap,
  // Closes one layer at a time, the filter panel before the card, and gives false when neither was
  // open.
  back() {
    if (SHOPF.panel) SHOPF.panel = '';
    else if (asKartAcik()) asKartKapat();
    else return false;
    return true;
  },
};
