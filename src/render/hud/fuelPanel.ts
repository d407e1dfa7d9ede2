/** The column under the speedometer: fuel, and tyres and brakes when they run hot. */

import { clamp01 } from '../../core/math';
import { decimalText, percentText, unitSign } from '../../i18n/figures';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { KMH_PER_MPH } from '../../i18n/units';
import { roundRect } from '../../shell/canvas';
import { arc, box, plate, standAt, strokePath } from '../../shell/draw/shapes';
import { caption, label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { tyreGrip } from '../../vehicle/factors';
import { FUEL_RESERVE, fuelRngOn } from '../../vehicle/fuelRange';
import { S } from '../../vehicle/state';
import { fuelHidden } from '../missionFuel';
import { dialAngle, needle } from './dials';
import { bezel, dialFace, dialGlass, glassPanel, keptPanel } from './materials';
import { blink, DANGER, GREEN, LEGEND, ORANGE, PALE, RED, TEAL, TRACK, YELLOW } from './style';

const WIDTH = 144;
const GAP = 6;
const FUEL_H = 48;
const HEAT_H = 26;
/** The consumption dial's end, litres an hour. */
const FULL_SCALE = 60;
/** The longest range that it shows, m: on the engine brake nothing is burnt, and the figure would grow without end. */
const MOST_RANGE = 9_999_000;
const DIAL_R = 15.5;
const LOW_TANK = 0.25;
/** °C from which a box shows, and from which it warns. */
const TYRES = { shown: 108, warm: 120, hot: 128, fadingGrip: 0.94 };
const BRAKES = { shown: 120, hot: 280, fading: 450 };

// Each box is drawn from its own corner.

const FUEL_BOX = { x: 0, y: 0, w: WIDTH, h: FUEL_H };
const HEAT_BOX = { x: 0, y: 0, w: WIDTH, h: HEAT_H };
const drawHeatBox = keptPanel(HEAT_BOX, 8);

const drawFuelFace = keptPicture(FUEL_BOX, () => {
  glassPanel(FUEL_BOX, 8);
  const ctx = standAt(25, 24);
  bezel(18.5, 20.5);
  dialFace(18.5);
  arc(TRACK, 3, 0, 0, DIAL_R, dialAngle(0), dialAngle(1));
  arc('rgba(255,80,80,0.35)', 3, 0, 0, DIAL_R, dialAngle(0.5), dialAngle(1));
  label(_L('L/sa'), 0, 12.5, boldFont(7.5), LEGEND, 'center', 18);
  dialGlass(18.5);
  ctx.restore();
  box(TRACK, 50, 40.5, 84, 3.5);
});

function drawConsumption(): void {
  const litresAnHour = (S.fuelRate * 3600) / (S.fuelLegacy ? 10 : 1);
  const share = clamp01(litresAnHour / FULL_SCALE);
  const ctx = standAt(25, 24);
  arc(share > 0.5 ? DANGER : GREEN, 3, 0, 0, DIAL_R, dialAngle(0), dialAngle(share));
  needle('#fff', share, 14, 1.4);
  ctx.restore();
}

const shownDistance = (metres: number, decimals: number): string =>
  decimalText(metres / 1000 / (i18n.SPD_MPH ? KMH_PER_MPH : 1), decimals);

function rangeText(range: number, toGo: number): string {
  if (!fuelRngOn()) return '—';
  const figures = toGo > 0 ? `${shownDistance(range, 1)} / ${shownDistance(toGo, 1)}` : shownDistance(range, 0);
  return figures + _L(' km');
}

function drawTank(fuel: number): void {
  const share = S.fuelCap > 0 ? clamp01(fuel / S.fuelCap) : 0;
  const reserve = share <= FUEL_RESERVE;
  const litresX = reserve ? 106 : 84;
  const low = share < LOW_TANK;
  caption(reserve ? _L('⛽ REZERV') : _L('DEPO'), 50, 37, boldFont(9), reserve ? RED : LEGEND, 'left', litresX - 53);
  caption(
    `${decimalText(fuel, 2)} ${unitSign('L')}`,
    litresX,
    37,
    boldFont(11),
    low ? RED : PALE,
    'left',
    WIDTH - 4 - litresX,
  );
  if (share > 0.01) box(low ? DANGER : YELLOW, 50, 40.5, 84 * share, 3.5);
}

function drawFuelBox(fuel: number): void {
  const range = S.fuelLpm > 0 ? Math.min(MOST_RANGE, fuel / S.fuelLpm) : 0;
  const toGo = S.fuelGoal > 0 ? Math.max(0, S.fuelGoal - S.dist) : 0;
  const short = fuelRngOn() && range < toGo;
  drawFuelFace();
  if (short && blink(9)) {
    roundRect(0, 0, WIDTH, FUEL_H, 8);
    strokePath(DANGER, 1.5);
  }
  drawConsumption();
  caption(short ? _L('⛽ YETMEZ') : _L('MENZİL'), 50, 12, boldFont(9), short ? RED : LEGEND, 'left', 88);
  caption(
    rangeText(range, toGo),
    50,
    25,
    boldFont(12),
    short ? RED : range < 1.2 * toGo ? YELLOW : '#7ee0a5',
    'left',
    88,
  );
  drawTank(fuel);
}

/** A name and a track that ends at x 104. */
function drawHeatBar(name: string, trackX: number, share: number, colour: string): void {
  const width = 104 - trackX;
  label(name, 8, 13.5, boldFont(9), LEGEND, 'left', trackX - 11);
  plate(TRACK, trackX, 8, width, 10, 3);
  if (share > 0.02) plate(colour, trackX + 1, 9, (width - 2) * Math.min(1, share), 8, 2);
}

function drawTyreBox(): void {
  const grip = tyreGrip();
  const fading = grip < TYRES.fadingGrip;
  const loss = grip < 0.999 ? `−${percentText(Math.round(100 * (1 - grip)))}` : _L('OK');
  drawHeatBox(fading && blink(9) ? DANGER : S.tyreT > TYRES.hot ? ORANGE : undefined);
  drawHeatBar(_L('LASTİK'), 50, (S.tyreT - 22) / 150, fading ? DANGER : S.tyreT > TYRES.warm ? ORANGE : TEAL);
  // One above the other: side by side they would run into the track.
  label(`${Math.round(S.tyreT)}°`, 138, 8.5, boldFont(9), fading ? RED : PALE, 'right');
  label(loss, 138, 18.5, boldFont(9), fading ? RED : PALE, 'right', 31);
}

function drawBrakeBox(): void {
  const hot = S.brakeT > BRAKES.hot;
  const fading = S.brakeT > BRAKES.fading;
  drawHeatBox(fading && blink(10) ? DANGER : hot ? ORANGE : undefined);
  drawHeatBar(_L('FREN'), 42, (S.brakeT - 20) / 580, fading ? DANGER : hot ? ORANGE : '#c9b37e');
  label(`${Math.round(S.brakeT)}°`, 138, 13.5, boldFont(10), fading ? RED : PALE, 'right');
}

export function drawFuelThermo(): void {
  const ctx = standAt(shell.DW - 158, ROAD_Y + 86);
  if (S.fuel !== null && !fuelHidden()) {
    drawFuelBox(S.fuel);
    ctx.translate(0, FUEL_H + GAP);
  }
  if (S.tyreT > TYRES.shown) {
    drawTyreBox();
    ctx.translate(0, HEAT_H + GAP);
  }
  if (S.brakeT > BRAKES.shown) drawBrakeBox();
  ctx.restore();
}
