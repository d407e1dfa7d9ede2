/** The pockets (cep) on the far side of the road: petrol stations and taxi stands. Each is drawn about its middle on the horizon. */

import { hexA } from '../../../core/color';
import { LS } from '../../../drive/level';
import { i18n } from '../../../i18n/state';
import { _L } from '../../../i18n/text';
import { spdN } from '../../../i18n/units';
import type { Ink } from '../../../shell/draw/shapes';
import { box, plate, polygon, standAt, strokePath, trace, verticalGradient } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { darker, down, evenly, fillRounded } from '../../hud/materials';
import { blink, GREEN, RED, YELLOW } from '../../hud/style';
import { giSonra } from '../../lights/lampQueue';
import { bakedProp, dayProp, sideways } from '../../scenery/props';
import { scene } from '../../state';
import {
  paintBoard,
  paintChequers,
  paintFootShadow,
  paintPost,
  paintSoftGlow,
  SIGN_INK,
  SIGN_WHITE,
} from './furniture';
import { drawPasserBy, hailing, PED_JK } from './passersBy';
import { CAR_MIDDLE, inView, levelX } from './placing';

/** A pocket is 20 m long. Its outline is open towards the road. */
const HALF = 220;
const BACK = -14;
/**
 * Flat x, y pairs: (-220, 10), (-168, -14), (168, -14), (220, 10). Both ends slope over 52 units.
 */
const POCKET = [-HALF, 10, 52 - HALF, BACK, HALF - 52, BACK, HALF, 10];
const DASHED = [9, 6];
const SOLID: number[] = [];
/** The board at the way in, which names the speed at which a pocket may be entered. */
const NOTICE = { x: -HALF - 84, y: -50, w: 104, h: 21 };
const NOTICE_X = NOTICE.x + NOTICE.w / 2;
const FUEL_RED = '#d63c32';
const TAXI_YELLOW = '#f0b429';
const LAMPLIGHT = '#ffeec2';
const CANOPY = { x: -96, y: -88, w: 192, h: 13 };
const WALL = { x: -80, y: -71, w: 152, h: 55 };
const SHOP = { x: 72, y: -58, w: 96, h: 43 };
const PYLON = { x: -128, y: -100, w: 28, h: 28 };
const TAXI_SIGN = { x: -52, y: -90, w: 104, h: 20 };
const PUMPS = [-34, 34];
const WASH = { fuel: hexA(GREEN, 0.3), taxi: hexA(YELLOW, 0.3), missed: hexA(RED, 0.45), missedDim: hexA(RED, 0.22) };

const drawApron = dayProp([NOTICE.x, -34, HALF + 8, 11], () => {
  // The rim goes first, 7 units wider on both sides and 3 higher at the back; the asphalt then
  // covers its inside.
  polygon('#aeb2b8', [-HALF - 7, 9, 49 - HALF, BACK - 3, HALF - 49, BACK - 3, HALF + 7, 9]);
  polygon(verticalGradient(BACK, 10, evenly('#59606b', '#474d58')), POCKET);
  for (const x of [NOTICE.x + 16, NOTICE.x + NOTICE.w - 16]) paintPost(x, 1, 34, 2.2);
});

const drawNoticeBoard = bakedProp([NOTICE.x - 1, NOTICE.y - 1, NOTICE.x + NOTICE.w + 2, NOTICE.y + NOTICE.h + 2], () =>
  paintBoard(NOTICE, '#1a2330'),
);

/** The paint and the notice, which shine at night. */
function drawMarkings(edge: string, spot: string, notice: string, ink: string): void {
  const { ctx } = shell;
  trace(POCKET);
  ctx.setLineDash(DASHED);
  strokePath(edge, 1.8);
  // The dash stays set on the context until it is changed, so it is cleared before the spot's
  // outline, which has to be solid.
  ctx.setLineDash(SOLID);
  plate(spot, -66, BACK + 3, 132, 20, 0);
  strokePath(edge, 1.5);
  // The blank board is a baked picture, while its text is written afresh on top, since wording,
  // colour and speed unit can differ from one call to the next.
  drawNoticeBoard(0, 0);
  // The limit stands without a unit, so the lookup cannot turn it into miles.
  const text = i18n.SPD_MPH ? notice.replace(/\d+/, (kmh) => String(spdN(Number(kmh)))) : notice;
  label(text, NOTICE_X, NOTICE.y + NOTICE.h / 2 + 0.7, boldFont(11), ink, 'center', NOTICE.w - 10);
}

/**
 * Works from the pump's foot as origin, 2 units behind the pocket's back edge. The hose comes
 * before the body and the nozzle, which cover its two ends.
 */
function paintPump(x: number): void {
  const ctx = standAt(x, BACK - 2);
  plate('#c9ccd1', -17, -2.5, 34, 3.5, 1.5);
  ctx.beginPath();
  ctx.moveTo(8, -29);
  ctx.bezierCurveTo(18, -28, 17, 2, 9.5, -16);
  strokePath(SIGN_INK, 1.4);
  plate(sideways(-8, 8, evenly('#f4f6f9', '#d9dfe7', '#98a2b0')), -8, -34, 16, 32, 2);
  box(FUEL_RED, -8, -13, 16, 10);
  box(FUEL_RED, -8, -34, 16, 3.5);
  box('#10251a', -5.5, -28, 11, 9);
  for (const y of [-26.2, -22.8]) box('#5ef09a', -4, y, 8, 1.8);
  plate('#2f9e5b', 7, -21, 3.4, 6, 1);
  ctx.restore();
}

/**
 * Painted in cool colours for the day and again in warm ones for the night's light, so both
 * pictures have to share this geometry. The second pane is the door: its 30 units reach the shop's
 * foot at y -15, where the windows stop at -23.
 */
function paintShopWindows(glass: Ink): void {
  for (let pane = 0; pane < 4; pane++) {
    const x = SHOP.x + 5 + 22 * pane;
    const isDoor = pane === 1;
    box(glass, x, SHOP.y + 13, 20, isDoor ? 30 : 22);
    if (isDoor) box('#39414e', x + 9.5, SHOP.y + 13, 1, 30);
    else
      for (let ware = 0; ware < 10; ware++) {
        // Ten wares stand in two rows of five. In the first pane, ware 7 gets column 2 of the
        // lower row: x = 77 + 1.5 + 7.2 = 85.7, y = -28, colour 7 % 3 = 1.
        box(
          hexA(PED_JK[(ware + pane) % PED_JK.length], 0.7),
          x + 1.5 + 3.6 * (ware % 5),
          SHOP.y + (ware < 5 ? 23 : 30),
          2.6,
          3.6,
        );
      }
  }
}

function paintBackWall(top: string, foot: string): void {
  fillRounded(WALL, 0, down(WALL, evenly(top, foot)));
  for (let x = WALL.x; x < WALL.x + WALL.w; x += 20) box('rgba(20,26,36,0.14)', x, WALL.y, 0.7, WALL.h);
  box(darker(FUEL_RED, 0.2), WALL.x, WALL.y + 12, WALL.w, 2.5);
}

/**
 * Kept apart from the wall because the night's light paints the wall anew: unless the posts and
 * pumps followed it there too, the bright wall would cover them.
 */
function paintForecourt(): void {
  for (const x of [-66, 66]) paintPost(x, BACK - 2, 56, 6);
  PUMPS.forEach(paintPump);
}

const drawStation = dayProp([-132, -90, 176, -8], () => {
  paintFootShadow(0, BACK - 1, 110);
  paintBackWall('#7d8490', '#c9ccd1');
  fillRounded(SHOP, 0, down(SHOP, evenly('#9aa1ab', '#e3e0d8', '#c9c6bd')));
  box(FUEL_RED, SHOP.x - 3, SHOP.y, SHOP.w + 6, 7);
  paintShopWindows(down(SHOP, evenly('#9cc4e0', '#46698a', '#22364c')));
  paintPost(PYLON.x + PYLON.w / 2, BACK - 2, 60, 4);
  paintForecourt();
  // The canopy's underside comes last and hides the tops of the posts, which end at y -72.
  // Negating CANOPY.x gives the right edge only while the canopy is centred on 0.
  polygon('#59616e', [CANOPY.x + 2, -76, -CANOPY.x - 2, -76, -CANOPY.x - 12, -70.5, CANOPY.x + 12, -70.5]);
});

const drawStationSigns = bakedProp([-130, -101, 98, -68], () => {
  fillRounded(CANOPY, 2, down(CANOPY, evenly('#f2695c', FUEL_RED, '#a3261f')));
  box(SIGN_WHITE, CANOPY.x, CANOPY.y + 8, CANOPY.w, 2.2);
  for (const x of [-52, 0, 52]) plate(LAMPLIGHT, x - 9, -73.6, 18, 1.8, 0.9);
  paintBoard(PYLON, FUEL_RED);
  plate(SIGN_WHITE, PYLON.x + 4, PYLON.y + 4, 20, 20, 3);
  label('⛽', PYLON.x + PYLON.w / 2, PYLON.y + PYLON.h / 2 + 1, font(15), '#fff');
});

/** Light falling from a roof at `top` onto the pocket. */
function paintDownlight(top: number, halfWidth: number): void {
  const air = verticalGradient(top, 8, evenly(hexA(LAMPLIGHT, 0.36), hexA(LAMPLIGHT, 0.12), hexA(LAMPLIGHT, 0)));
  // The beam widens by 35 percent on its way down: a half width of 78 at the station's roof is
  // 105.3 at y 8.
  polygon(air, [-halfWidth, top, halfWidth, top, 1.35 * halfWidth, 8, -1.35 * halfWidth, 8]);
  paintSoftGlow(LAMPLIGHT, 0.35, 0, -2, 1.5 * halfWidth, 16);
}

const drawStationLight = bakedProp([-120, -72, 170, 15], () => {
  paintShopWindows(down(SHOP, evenly('#fff6dc', '#ffd98a')));
  paintBackWall('#f3e6c6', '#8d8878');
  paintForecourt();
  paintDownlight(-71, 78);
});

function drawStationFront(): void {
  // The light goes under the signs and the markings, so that it does not wash out their colours.
  if (scene.isNight) drawStationLight(0, 0);
  drawStationSigns(0, 0);
  drawMarkings(GREEN, WASH.fuel, _L('CEP — MAKS 25'), SIGN_WHITE);
}

const drawShelter = dayProp([-62, -72, 66, -8], () => {
  paintFootShadow(0, BACK - 1, 54);
  box('rgba(150,200,232,0.4)', -46, -64, 92, 42);
  polygon('rgba(255,255,255,0.2)', [-38, -22, -18, -64, -6, -64, -26, -22]);
  for (const x of [-34, -4]) box('#39414e', x, -28, 2, 12);
  for (const y of [-30, -36, -40]) box('#a67a48', -38, y, 40, 2.6);
  for (const x of [-47, 47]) paintPost(x, BACK - 2, 52, 3);
  plate(verticalGradient(-70, -64, evenly('#8d97a5', '#2a303a')), -56, -70, 112, 6, 2);
});

const drawTaxiSign = bakedProp([-57, -91, 57, -63], () => {
  paintBoard(TAXI_SIGN, TAXI_YELLOW, SIGN_INK);
  paintChequers({ x: -54, y: -69, w: 108, h: 4.5 }, 2, TAXI_YELLOW);
});

const drawShelterLight = bakedProp([-70, -65, 70, 15], () => paintDownlight(-64, 45));

function drawStandFront(): void {
  if (scene.isNight) drawShelterLight(0, 0);
  drawTaxiSign(0, 0);
  label(_L('TAKSİ DURAĞI'), 0, TAXI_SIGN.y + 10.8, boldFont(12), SIGN_INK, 'center', TAXI_SIGN.w - 10);
  if (LS.taxiFast) drawMarkings(YELLOW, blink(7) ? WASH.missed : WASH.missedDim, _L('GERİ DÖN — MAKS 35'), RED);
  else drawMarkings(YELLOW, WASH.taxi, _L('CEP — MAKS 35'), SIGN_WHITE);
  // The pose from hailing is an object shared with walking, so it has to be drawn at once and not
  // kept. The fare's number picks the outfit by remainder: fares 0 and 3 look alike.
  drawPasserBy(24, BACK + 1, 44, LS.fare, hailing(S.time));
}

function drawPocket(distance: number, horizon: number, drawBuilding: typeof drawStation, drawFront: () => void): void {
  const x = levelX(CAR_MIDDLE, distance);
  // The left end is that of the notice, 304 units from the middle; the right end is the pocket's
  // own, 220. With 220 on both sides the board would appear late on the approach, as it leads by
  // 84 units and the view's margin is 60.
  if (!inView(x + NOTICE.x, x + HALF)) return;
  const ctx = standAt(x, horizon);
  drawApron(0, 0);
  drawBuilding(0, 0);
  // The front goes into the lamp queue, which drawNight empties after laying the veil, so signs,
  // light and paint are not dimmed. The apron and the building are drawn at once and do go under
  // it.
  giSonra(drawFront);
  ctx.restore();
}

export const drawFuelPocket = (distance: number, horizon: number): void =>
  drawPocket(distance, horizon, drawStation, drawStationFront);

export const drawTaxiStand = (distance: number, horizon: number): void =>
  drawPocket(distance, horizon, drawShelter, drawStandFront);
