/** The places that a level asks the car to stop in: zones on the road, and pockets (cep) on its far side. */

import { vipDropState } from '../../../career/run/signals';
import { LS } from '../../../career/state';
import type { Fare, Level } from '../../../career/types/level';
import { hexA } from '../../../core/color';
import { clamp } from '../../../core/math';
import { i18n } from '../../../i18n/state';
import { _L } from '../../../i18n/text';
import { spdN } from '../../../i18n/units';
import { box, line, plate, polygon, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { PXM } from '../../layout';
import { drawPedestrian } from '../../scenery/pedestrian';
import { CAR_MIDDLE, inView, levelX } from './placing';

const DASHED = [6, 5];
const SOLID: number[] = [];
const ZONE = { top: 26, height: 44, middle: 48 };
/** A pocket is 20 m long. Its outline is open towards the road. */
const POCKET_HALF = 220;
const POCKET = [-POCKET_HALF, 10, 52 - POCKET_HALF, -14, POCKET_HALF - 52, -14, POCKET_HALF, 10];
const POLE = '#7b8594';
const NOTE = '#c8d2e0';

const tones = (edge: string) => ({ edge, wash: hexA(edge, 0.16) });
const BLUE = tones('#4ea3cd');
const TEAL = tones('#4ecdc4');
const GREEN = tones('#54c47a');
const YELLOW = tones('#ffd166');

function strokeDashed(colour: string): void {
  shell.ctx.setLineDash(DASHED);
  strokePath(colour, 2);
  shell.ctx.setLineDash(SOLID);
}

/** Marks a zone on the road; false when it is out of view. */
function drawZone(left: number, right: number, horizon: number, { edge, wash }: typeof BLUE): boolean {
  if (!inView(left, right)) return false;
  plate(wash, left, horizon + ZONE.top, right - left, ZONE.height, 0);
  strokeDashed(edge);
  return true;
}

export function drawDropZone(level: Level, horizon: number): void {
  const drop = vipDropState(level, S.dist);
  if (!drop) return;
  const left = levelX(CAR_MIDDLE, drop.start) - 50;
  const right = levelX(CAR_MIDDLE, drop.end) + 50;
  if (!drawZone(left, right, horizon, BLUE)) return;
  // The zone is longer than the screen: its name keeps pace with the car.
  const x = clamp(260 - S.wOff, left + 60, right - 60);
  label(_L('İNİŞ NOKTASI'), x, horizon + ZONE.middle, boldFont(12), '#9ad0ff', 'center', 210);
}

export function drawParkingBay({ c, w }: { c: number; w: number }, horizon: number): void {
  const x = levelX(CAR_MIDDLE, c);
  const half = (w * PXM) / 2 + 50;
  if (drawZone(x - half, x + half, horizon, TEAL)) label('P', x, horizon + ZONE.middle, boldFont(16), TEAL.edge);
}

/** A pocket about the origin, with the spot to stop on in its middle. */
function drawPocket(edge: string, spot: string): void {
  polygon('#343a45', POCKET);
  strokeDashed(edge);
  box(spot, -66, -12, 132, 22);
}

/** The speed at which a pocket may be entered, on a tag beside its furniture so that it reads against any scenery. */
function drawPocketNote(text: string, colour: string): void {
  plate('rgba(10,13,19,0.7)', 36, -28, 116, 13, 4);
  // The limit stands without a unit, so the lookup cannot turn it into miles.
  const note = i18n.SPD_MPH ? text.replace(/\d+/, (kmh) => String(spdN(Number(kmh)))) : text;
  label(note, 94, -21, boldFont(9), colour, 'center', 108);
}

export function drawFuelPocket(distance: number, horizon: number): void {
  const x = levelX(CAR_MIDDLE, distance);
  if (!inView(x - POCKET_HALF, x + POCKET_HALF)) return;
  const ctx = standAt(x, horizon);
  drawPocket(GREEN.edge, GREEN.wash);
  ctx.beginPath();
  ctx.moveTo(8, -40);
  ctx.bezierCurveTo(17, -40, 17, -20, 8, -26);
  strokePath('#14181f', 1.6);
  plate('#d9dfe7', -8, -46, 16, 30, 2);
  box('#d63c32', -8, -28, 16, 4);
  box('#2f9e5b', -5, -43, 10, 10);
  box('#59616e', -11, -17, 22, 3);
  line(POLE, 3, -26, -14, -26, -66);
  plate('#d63c32', -44, -86, 36, 20, 4);
  strokePath('#f4f6f9', 1.2);
  plate('#f4f6f9', -35, -84, 18, 16, 3);
  label('⛽', -26, -75, font(13), '#fff');
  drawPocketNote(_L('CEP — MAKS 25'), NOTE);
  ctx.restore();
}

function drawTaxiStand(distance: number, horizon: number): void {
  const x = levelX(CAR_MIDDLE, distance);
  if (!inView(x - POCKET_HALF, x + POCKET_HALF)) return;
  const ctx = standAt(x, horizon);
  const missed = Math.sin(7 * S.time) > 0 ? 'rgba(255,90,74,0.26)' : 'rgba(255,90,74,0.14)';
  drawPocket(YELLOW.edge, LS.taxiFast ? missed : YELLOW.wash);
  line(POLE, 3, -26, -14, -26, -72);
  plate('#f0b429', -72, -94, 92, 22, 4);
  label(_L('TAKSİ DURAĞI'), -26, -82.5, boldFont(10), '#171c26', 'center', 84);
  if (LS.taxiFast) drawPocketNote(_L('GERİ DÖN — MAKS 35'), '#ff6b6b');
  else drawPocketNote(_L('CEP — MAKS 35'), NOTE);
  drawPedestrian(22, 14, 0, 0.95, LS.fare);
  ctx.restore();
}

/** The stand where the customer waits, then the place where the ride ends. */
export function drawTaxiStop(fare: Fare, horizon: number): void {
  if (LS.phase === 'pick') {
    drawTaxiStand(fare.pick, horizon);
    return;
  }
  const x = levelX(CAR_MIDDLE, fare.drop);
  if (drawZone(x - 49, x + 49, horizon, YELLOW))
    label(_L('HEDEF'), x, horizon + ZONE.middle, boldFont(12), YELLOW.edge, 'center', 90);
}
