/** The three large dials: height, attitude and speed. */

import { mod } from '../../../../core/math';
import { decimalText } from '../../../../i18n/figures';
import { arc, disc, fillPath, line, strokePath } from '../../../../shell/draw/shapes';
import { fittedFont, label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { shell } from '../../../../shell/state';
import { KMH_PER_MS } from '../../../../vehicle/constants';
import { outlined } from '../../../chase/hud/layout';
import { kuUfukGeo } from '../../camera';
import { DEG, kuVr, kuVs } from '../../flight/aero';
import { KU_CFG as C } from '../../tuning.data';
import type { Plane } from '../../types';
import { KU_RENK as INK } from './layout';
import { COCKPIT, type Dial, scaleAngle } from './places';
import { hand, radial, zone } from './strokes';

/** Metres that the altimeter's hand shows in one turn, and the top of the speed's scale, km/h. */
const TURN = 100;
const TOP_SPEED = 350;
/** The band of speeds in which the nose is raised, km/h. */
const ROTATION_BAND = 15;
const AMBER = '#ff9f43';
const SKY = '#2f6fb0';
const GROUND = '#6b4a2b';

/** Degrees from the top at which the roll scale has a tick; the long ones every 30. */
const ROLL_TICKS = [-60, -45, -30, -20, -10, 0, 10, 20, 30, 45, 60];

function sinkColour(sink: number): string {
  if (sink > C.vySoft) return INK.kirmizi;
  return sink > 0.7 * C.vySoft ? AMBER : INK.yesil;
}

/** The figure over the hand, no wider than the scale's numerals leave room for. */
function readOut(text: string, { x, y, r }: Dial): void {
  outlined(text, x, y + 0.25 * r, fittedFont(text, 0.74 * r, 15, 10), INK.yazi);
}

export function drawAltimeter({ h, vy, gnd }: Plane): void {
  const dial = COCKPIT.altitude;
  const { x, y, r } = dial;
  const height = Math.max(0, h);
  const climb = gnd ? 0 : vy;
  radial(INK.yesil, 3, dial, scaleAngle(C.hSafe / TURN), r - 13, r - 3);
  radial(INK.cam, 3, dial, scaleAngle(mod(C.hZafer, TURN) / TURN), r - 13, r - 3);
  hand(INK.yazi, 3.5, dial, scaleAngle(mod(height, TURN) / TURN), r - 10, 4.5);
  outlined(`${climb >= 0 ? '+' : ''}${decimalText(climb, 1)}`, x, y - 0.3 * r, boldFont(11), sinkColour(-climb));
  readOut(`${Math.round(height)} m`, dial);
}

/** Half the length of a line across the dial at so much from its middle. */
const halfChord = (r: number, offset: number): number => Math.sqrt(Math.max(0, r * r - offset * offset));

function drawLadder(r: number, drop: number): void {
  const perDegree = r / 22;
  for (let degrees = -20; degrees <= 20; degrees += 5) {
    const y = drop - degrees * perDegree;
    const long = degrees % 10 === 0;
    const half = (long ? 0.3 : 0.16) * r;
    if (degrees === 0 || halfChord(r - 8, y) < half + 6) continue;
    line(INK.yazi, 1.2, -half, y, half, y);
    if (long) label(`${Math.abs(degrees)}`, half + 3, y, boldFont(7), INK.yazi, 'left');
  }
}

/** Sky and ground, with the middle of the dial as their origin. */
function drawLandscape(r: number, drop: number): void {
  const { ctx } = shell;
  const offset = Math.max(-r, Math.min(r, drop));
  const low = Math.asin(offset / r);
  disc(SKY, 0, 0, r);
  ctx.beginPath();
  ctx.arc(0, 0, r, low, Math.PI - low);
  fillPath(GROUND);
  const half = halfChord(r, offset);
  line('#fff', 2, -half, offset, half, offset);
  drawLadder(r, drop);
}

function drawRollPointer(r: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(0, 13 - r);
  ctx.lineTo(5, 21 - r);
  ctx.lineTo(-5, 21 - r);
  fillPath(INK.cam);
}

function drawRollScale(dial: Dial): void {
  const { x, y, r } = dial;
  arc('rgba(0,0,0,0.35)', 3, x, y, r - 1.5, 0, 2 * Math.PI);
  arc(INK.yazi, 1.5, x, y, r - 4, -Math.PI / 2 - 1.05, -Math.PI / 2 + 1.05);
  for (const degrees of ROLL_TICKS)
    radial(INK.yazi, 1.5, dial, degrees * DEG - Math.PI / 2, r - 4, r - (degrees % 30 === 0 ? 12 : 9));
}

function drawAircraft({ x, y, r }: Dial): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x - 0.55 * r, y);
  ctx.lineTo(x - 0.15 * r, y);
  ctx.lineTo(x, y + 6);
  ctx.lineTo(x + 0.15 * r, y);
  ctx.lineTo(x + 0.55 * r, y);
  strokePath('rgba(0,0,0,0.5)', 5);
  strokePath(INK.cam, 3);
}

export function drawHorizon({ stall }: Plane): void {
  const { ctx } = shell;
  const dial = COCKPIT.horizon;
  const { x, y, r } = dial;
  const { rot, py } = kuUfukGeo(r);
  ctx.save();
  ctx.translate(x, y);
  ctx.rotate(rot);
  drawLandscape(r, py);
  drawRollPointer(r);
  ctx.restore();
  drawRollScale(dial);
  drawAircraft(dial);
  if (stall) arc(INK.kirmizi, 4, x, y, r + 2, 0, 2 * Math.PI);
}

export function drawAirspeed({ v, vy, flap }: Plane): void {
  const dial = COCKPIT.speed;
  const { x, y, r } = dial;
  const speed = Math.hypot(v, vy) * KMH_PER_MS;
  const stall = kuVs(flap) * KMH_PER_MS;
  const rotation = kuVr(flap) * KMH_PER_MS;
  zone(INK.kirmizi, 5, dial, r - 3, 0, stall / TOP_SPEED);
  zone(INK.yesil, 5, dial, r - 3, rotation / TOP_SPEED, (rotation + ROTATION_BAND) / TOP_SPEED);
  const angle = scaleAngle(rotation / TOP_SPEED);
  label('Vr', x + (r - 35) * Math.cos(angle), y + (r - 35) * Math.sin(angle), boldFont(9), INK.yesil);
  hand(INK.yazi, 3.5, dial, scaleAngle(speed / TOP_SPEED), r - 10, 4.5);
  readOut(`${Math.round(speed)}`, dial);
}
