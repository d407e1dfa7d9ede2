/*
 * Paints the garage back to front and supplies the screen object through which the shell enters,
 * steps, draws and leaves it. The open tab, the selected part and the variants on view live in the
 * shared garage state; the drawing functions here read them and change nothing there. Entering
 * queues a job that gets the photo room and the dynamometer hall ready ahead of time, and leaving
 * drops it. Taps go to garageTapY(), whose order of checks has to agree with what is drawn here.
 */
import { isComposing } from '../../carart/ownCar';
import { drawGarageCar } from '../../carart/vector/garageCar';
import { grown, type Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { type Job, WAITS } from '../../core/job';
import { MP } from '../../drive/racers';
import { airkOwned } from '../../garage/air/ownership';
import { carDamaged } from '../../garage/damageStore';
import { isSlotKey } from '../../garage/keys';
import { lvlName } from '../../garage/levels';
import { bodyName } from '../../garage/parts';
import { garage, VIEW } from '../../garage/state';
import { GARAGE_BACK, garCarousel } from '../../garage/tabs';
import { gearTuned, modCount } from '../../garage/tuning';
import { eqViewIdx, garOnizlemeBekci, partEq, partOwned, partVar } from '../../garage/variants';
import { fmtMoney } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { widthOf, write, writeCentred, writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { navReset } from '../../shell/navigation';
import { INK, UI } from '../../shell/palette';
import { drawPart, rehearse } from '../../shell/rehearse';
import type { Screen } from '../../shell/screen';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { backButton, tabButton } from '../../shell/widgets/buttons';
import { noteShopEntry } from '../../shop/arrival';
import { airTitle } from '../../shop/buy/air';
import { drawMoneyGem } from '../../shop/gemsDrawing';
import { ASQ, asqPompa } from '../../shop/showroom/photoQueue';
import type { BodyPart } from '../../vehicle/bodyParts.data';
import { car } from '../../vehicle/cars';
import { modSoz } from '../../vehicle/modWord';
import { PAINTS } from '../../vehicle/paints.data';
import { myZQR } from '../../vehicle/rating';
import { UPG, vehicle } from '../../vehicle/state';
import { prepareHall } from '../dyno/scene';
import { drawGarageBackground } from './background';
import { drawCarouselCards, drawYCarousel } from './carousel';
import { kfxChipDraw } from './effectsWindow';
import { drawGarageFx } from './feedback';
import { drawGrid } from './grid';
import { airkGarDraw } from './hornPicker';
import { airkGarRect, DYNO_BTN, garLabelY, SIDE_VIEW, TAB_CARS, TUNE_BTN, YG } from './layout';
import { drawYPaint } from './paintTab';
import { drawMechPhoto } from './photo/mechPhoto';
import { drawSidePhoto, preparePhoto, prepareRoom } from './photo/sidePhoto';
import { drawDamageBadge, drawRepairCard } from './repairCard';
import { drawStatCard } from './statCard';
import { drawTabs, garPart } from './tabs';
import { garageTapY } from './taps';

const DASH = '  —  ';

/** The two buttons that lead to the tuning screen and the dynamometer. */
export function drawTuneEntry(): void {
  const tuned = gearTuned();
  framed(TUNE_BTN, 10, tuned ? '#15302e' : INK.plate, tuned ? INK.teal : INK.line, 1.5);
  writeCentred(_L('⚙ İNCE AYAR'), TUNE_BTN, 13, tuned ? INK.teal : UI.text2);
  framed(DYNO_BTN, 10, '#241a10', INK.copper, 1.5);
  writeCentred(_L('📈 GÜÇ TESTİ'), DYNO_BTN, 13, INK.copper);
}

function drawTopBar(): void {
  const right = shell.DW - 16;
  // In a multiplayer session the car cannot be changed: its button is not drawn, topBarTap()
  // ignores the place, and the car's name may run on to the tuning button.
  const firstButton = MP.active ? TUNE_BTN : TAB_CARS;
  const mods = modCount();
  backButton(GARAGE_BACK);
  // The name starts at 74, so subtracting 86 leaves a gap of 12 before the button: with a button
  // at 300 it gets 214 and ends at 288. It gets no less than 60.
  writeFitted(car().label, 74, 29, 18, UI.text, 'left', Math.max(60, firstButton.x - 86));
  drawTuneEntry();
  if (!MP.active) {
    tabButton(TAB_CARS, '', false);
    writeCentred(_L('🚗 ARAÇ DEĞİŞTİR'), TAB_CARS, 13, UI.text2);
  }
  drawMoneyGem(right, 26, 16, '', UI.gold);
  write(`${mods} ${modSoz(mods)}  ·  ⚡ ZQR ${myZQR()}`, right, 42, font(11), UI.text2, 'right');
}

function drawCarView(): void {
  const selected = garage.GARAGE_SEL;
  // The chassis has its own picture. On the other tabs drawSidePhoto() tells whether it drew the
  // car, and the vector drawing steps in when it did not.
  if (garage.GTAB === 'mech') drawMechPhoto(selected);
  else if (!drawSidePhoto(selected)) drawGarageCar(140, 200, 2.5, selected);

  // A preview is a variant on view that differs from the one fitted; browsing back to the fitted
  // one takes the mark away.
  const previewing = garCarousel() && isSlotKey(selected) && VIEW[selected] !== eqViewIdx(selected);
  if (previewing) {
    const mark = _L('ÖNİZLEME');
    framed(
      { x: SIDE_VIEW.x + 10, y: SIDE_VIEW.y + 10, w: widthOf(mark, font(10)) + 16, h: 20 },
      6,
      'rgba(10,13,19,0.8)',
    );
    write(mark, SIDE_VIEW.x + 18, SIDE_VIEW.y + 20, font(10), UI.text2);
  }
  // The preview mark fills y 10 to 30 of the picture, so the badge moves down from 10 to 42 while
  // the mark is there.
  if (carDamaged(vehicle.CAR)) drawDamageBadge(SIDE_VIEW.y + (previewing ? 42 : 10));
}

function variantCaption(part: BodyPart): string {
  const index = VIEW[part.key];
  const variant = partVar(part, index);
  // An index without a variant gives an empty caption, for which drawPartLabel() shows its hint.
  if (!variant) return '';
  const name = (part.key === 'kit' ? _L('KİT') : bodyName(part)) + DASH + variant.name;
  // Fitted is asked before owned, as a fitted variant would otherwise read as merely owned. A
  // price appears only when neither holds, and a gem price, if there is one, goes before the coin
  // price.
  if (partEq(part, index)) return name + _L(' (TAKILI)');
  if (partOwned(part, index)) return name + _L(' (SENİN)');
  return variant.gem ? `${name}  💎${fmtMoney(variant.gem)}` : `${name}  🪙${fmtMoney(variant.price)}`;
}

/** What is selected and what it is now; empty when nothing is. */
function selectionCaption(): string {
  if (garage.GARAGE_SEL === 'airk') return airTitle() + DASH + (airkOwned() ? _L('TAKILI') : _L('YOK'));
  const part = garPart(garage.GARAGE_SEL);
  if (!part) return '';
  // Having variants tells a body part from an upgrade, and narrows the type for the lines below,
  // which deal in levels.
  if ('variants' in part) return variantCaption(part);
  if (part.key === 'paint') return _L('BOYA  —  ') + _L(PAINTS[UPG.paint].name);
  return _L(part.name) + DASH + lvlName(part, UPG[part.key]);
}

function drawPartLabel(): void {
  const caption = selectionCaption();
  const hint =
    garage.GTAB === 'mech' ? _L('Parça seç — şasi üstünde vurgulanır') : _L('Parça seç, ‹ › ile varyant gez');
  const middle = SIDE_VIEW.x + SIDE_VIEW.w / 2;
  writeFitted(caption || hint, middle, garLabelY(), 13, caption ? UI.gold : UI.muted, 'center', SIDE_VIEW.w, font);
}

function drawPanel(): void {
  framed({ x: YG.px - 12, y: 52, w: YG.pw + 24, h: 484 }, 16, 'rgba(10,14,21,0.94)', UI.border);
  drawTabs();
  // The same order of questions as in garageTapY(): carousel, paint, then the grid for what
  // remains. A tab added to one must be added to the other, or taps would reach controls that are
  // not on show.
  if (garCarousel()) drawYCarousel();
  else if (garage.GTAB === 'paint') drawYPaint();
  else drawGrid();
}

function drawCarTexts(): void {
  drawPartLabel();
  drawStatCard(SIDE_VIEW.x, garLabelY() + 15, SIDE_VIEW.w);
}

const TOP_BAR = R((): Rect => ({ x: 0, y: 0, w: shell.DW, h: 60 }));
/**
 * Four units wider on every side than the plate that drawPanel() frames, which leaves room for its
 * border.
 */
const PANEL = R((): Rect => ({ x: YG.px - 16, y: 48, w: YG.pw + 32, h: 492 }));
/**
 * Reaches from 12 above the caption's line to 76 below it. The stat card starts 15 below and is 58
 * high, so it ends at 73, just inside; a taller card needs a larger height here.
 */
const UNDER_CAR = R((): Rect => ({ x: SIDE_VIEW.x - 4, y: garLabelY() - 12, w: SIDE_VIEW.w + 8, h: 88 }));

/**
 * The height is set after the spread, replacing that of the first card, because this area has to
 * hold both.
 */
const CHIPS = R((): Rect => ({ ...grown(airkGarRect(), 2), h: 104 }));

/** The two cards in the corner of the car's picture. */
function drawChips(): void {
  airkGarDraw();
  kfxChipDraw();
}

/** Back to front. */
const PARTS = [
  drawGarageBackground,
  () => drawSteady(drawTopBar, TOP_BAR, drawTopBar),
  drawCarView,
  () => drawSteady(drawCarTexts, UNDER_CAR, drawCarTexts),
  drawRepairCard,
  () => drawSteady(drawPanel, PANEL, drawPanel),
  () => garCarousel() && drawCarouselCards(),
  () => garage.GTAB === 'body' && drawSteady(drawChips, CHIPS, drawChips),
];

/** The garage. */
export function drawGarageY(): void {
  for (const part of PARTS) drawPart(part);
  // Comes after all the parts, so that the effects lie over panel and cards.
  drawGarageFx();
}

const ahead = new Jobs();

/** Photo and dynamometer are a tap away. */
function* prepareRooms(): Job {
  // Set by the rehearsal below, and true only when both rooms report that they are ready. The hall
  // is not asked before the photo room is done, so one round may finish the first and a later
  // round the second.
  let ready = false;
  while (!ready) {
    // The car on show comes first.
    do yield WAITS;
    while (isComposing());
    // The wait above yields at least once a round, so a round that gets nothing done still hands
    // control back before the next try.
    yield* rehearse(() => {
      ready = prepareRoom() && prepareHall();
    });
  }
}

export const garageScreen: Screen = {
  enter() {
    noteShopEntry();
    ahead.add('rooms', prepareRooms());
  },
  // Without the clearing, the unfinished job would go on working for rooms that are no longer a
  // tap away.
  leave() {
    ahead.clear();
    garOnizlemeBekci();
  },
  step() {
    // The showroom's pictures go on loading while the player is here.
    if (ASQ.on && ASQ.uc === 0) guard(asqPompa);
    // Only the chassis tab asks for this at each step; elsewhere the photo room is left to the
    // queued job.
    if (garage.GTAB === 'mech') preparePhoto();
  },
  draw: drawGarageY,
  view: () => garage.GTAB,
  tap: garageTapY,
  keys: { escape: () => navReset('menu') },
};
