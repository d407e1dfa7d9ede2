/** The zones on the road that a level asks the car to stop in. Their paint reflects: it is drawn over the night's veil. */

import { hexA } from '../../../core/color';
import { clamp } from '../../../core/math';
import { curLevel, LS } from '../../../drive/level';
import { vipDropState } from '../../../drive/signals';
import { _L } from '../../../i18n/text';
import { plate, standAt, strokePath } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { HORIZON, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { lighter } from '../../hud/materials';
import { bakedProp } from '../../scenery/props';
import { drawCone, paintBoard, paintPost, SIGN_BLUE, SIGN_WHITE } from './furniture';
import { CAR_MIDDLE, inView, levelX } from './placing';

/** The car's tyres stand inside it. */
const ZONE = { top: HORIZON + 32, height: 46 };
/** The length of a corner's mark along the road and across it. */
const CORNER = { along: 22, across: 13 };
/** A long zone has a cone at every so many units of its far side. */
const CONE_SPACING = 150;
/** Lettering on the road is seen at a slant. */
const FORESHORTENING = 0.7;

const tones = (edge: string) => ({ edge, wash: hexA(edge, 0.2), side: hexA(edge, 0.65), ink: lighter(edge, 0.55) });
const BLUE = tones('#4ea3cd');
const TEAL = tones('#4ecdc4');
const YELLOW = tones('#ffd166');

function traceEnd(x: number, inwards: number): void {
  const { ctx } = shell;
  for (let side = 0; side <= 1; side++) {
    const y = ZONE.top + side * ZONE.height;
    ctx.moveTo(x + inwards * CORNER.along, y);
    ctx.lineTo(x, y);
    ctx.lineTo(x, y + (1 - 2 * side) * CORNER.across);
  }
}

/** Marks a zone on the road; false when it is out of view. */
function drawZone(left: number, right: number, { wash, side, ink }: typeof BLUE): boolean {
  if (!inView(left, right)) return false;
  const width = right - left;
  plate(wash, left, ZONE.top, width, ZONE.height, 0);
  strokePath(side, 1.5);
  shell.ctx.beginPath();
  traceEnd(left, 1);
  traceEnd(right, -1);
  strokePath(ink, 3.5);
  const gaps = Math.max(1, Math.floor(width / CONE_SPACING));
  for (let cone = 0; cone <= gaps; cone++) {
    const x = left + (width * cone) / gaps;
    if (inView(x, x)) drawCone(x, ZONE.top - 3);
  }
  return true;
}

function writeOnRoad(text: string, x: number, size: number, { ink }: typeof BLUE, room: number): void {
  const ctx = standAt(x, ZONE.top + ZONE.height / 2 + 1);
  ctx.scale(1, FORESHORTENING);
  label(text, 0, 0, boldFont(size), ink, 'center', room);
  ctx.restore();
}

function drawDropZone(start: number, end: number): void {
  const left = levelX(CAR_MIDDLE, start) - 50;
  const right = levelX(CAR_MIDDLE, end) + 50;
  // The zone is longer than the screen: its name keeps ahead of the car.
  if (drawZone(left, right, BLUE)) writeOnRoad(_L('İNİŞ NOKTASI'), clamp(390, left + 110, right - 110), 26, BLUE, 200);
}

const drawParkingSign = bakedProp([-15, -66, 16, 6], () => {
  paintPost(0, 2, 44, 2.6);
  paintBoard({ x: -14, y: -65, w: 28, h: 28 }, SIGN_BLUE);
  label('P', 0, -49.5, boldFont(22), SIGN_WHITE);
});

function drawParkingBay({ c, w }: { c: number; w: number }): void {
  const x = levelX(CAR_MIDDLE, c);
  const half = (w * PXM) / 2 + 50;
  if (!drawZone(x - half, x + half, TEAL)) return;
  writeOnRoad('P', x, 48, TEAL, 60);
  drawParkingSign(x, HORIZON);
}

function drawDestination(distance: number): void {
  const x = levelX(CAR_MIDDLE, distance);
  if (drawZone(x - 49, x + 49, YELLOW)) writeOnRoad(_L('HEDEF'), x, 24, YELLOW, 86);
}

export function drawZones(): void {
  const level = curLevel();
  const drop = vipDropState(level, S.dist);
  const fare = level.taxi?.fares[LS.fare];
  if (drop) drawDropZone(drop.start, drop.end);
  if (level.park) drawParkingBay(level.park);
  if (fare && LS.phase !== 'pick') drawDestination(fare.drop);
}
