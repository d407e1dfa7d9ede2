/** A boxer engine: the moving parts, drawn into a picture of the empty casting. Lengths are its pixels. */

import type { Rect } from '../../../core/geometry';
import { roundRect } from '../../../shell/canvas';
import {
  box,
  disc,
  fillPath,
  line,
  oval,
  radialGradient,
  standAt,
  strokePath,
  tint,
  verticalGradient,
} from '../../../shell/draw/shapes';
import { img, imgOk } from '../../../shell/images';
import { shell } from '../../../shell/state';
import type { EngineShell } from '../../../vehicle/engineLayouts.data';
import { ENG_SHELL } from '../../../vehicle/engineLayouts.data';
import { S, vehicle } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { OUTLINE } from '../style';
import type { OilPool } from './block';
import { CUTAWAY, drawBlockCrack, drawOil, EXHAUST, heatGlow, INTAKE } from './block';
import { rodReach, valveOpening } from './cylinder';
import { drawNitroKit } from './nitroBottle';

const METAL = '#8fa3bc';
/**
 * Shares of the bore. With the crank on its axis, the piston's centre travels from 0.15 to 0.85 of
 * the bore's length, so a piston 0.28 long stops 0.01 short of either end.
 */
const PISTON_SHARE = { length: 0.28, height: 0.86 };

/** The shell of the active car, once its picture is there. */
export function engShell(): EngineShell | null {
  const casting = ENG_SHELL[vehicle.CAR];
  return casting && imgOk(casting.f) ? casting : null;
}

/** The stroke leaves 15 % of the bore free at either end. */
const crankRadius = ({ boreL }: EngineShell): number => 0.35 * boreL.w;
/**
 * Reaching from the crank to the middle of the left bore, the rod centres the stroke there. The
 * right bank uses the same length, so its bore has to mirror the left one.
 */
const rodLength = ({ boreL, crank }: EngineShell): number => crank.x - boreL.x - boreL.w / 2;
/**
 * The pins stand half a turn apart, so both pistons move out and in together. At S.crank 0 the
 * left pin points right, the right pin left, and both pistons are innermost.
 */
const bankAngle = (side: number): number => S.crank + (side > 0 ? Math.PI : 0);

/** Metal lit from above, from y -1 to 1. */
const metalPaint = keptGradient('eng:boxer', () =>
  verticalGradient(-1, 1, [
    [0, '#a9bcd4'],
    [0.43, METAL],
    [1, '#55647a'],
  ]),
);

/** Fills the current path with metal that reaches `half` above and below the origin. */
function fillMetal(half: number): void {
  // The path is already laid when the scale changes, so only the unit gradient stretches, and one
  // gradient serves every height. Restoring before the caller strokes keeps the outline's width
  // even.
  const { ctx } = shell;
  ctx.save();
  ctx.scale(1, half);
  fillPath(metalPaint());
  ctx.restore();
}

const pool: OilPool = { x: 0, w: 0, level: 0, bottom: 0, step: 6, waves: 0.09 };

function drawSumpOil({ x, y, w, h }: Rect): void {
  pool.x = x;
  pool.w = w;
  pool.level = y + 0.42 * h;
  pool.bottom = y + h;
  drawOil(pool, 'rgba(150,116,42,0.55)', 0.8 * S.crank, 0.6 + Math.min(2.6, S.rpm / 2600));
  box('rgba(214,176,88,0.35)', x, pool.level - 0.8, w, 1.2);
}

function drawWeb(casting: EngineShell, side: number): void {
  const { crank } = casting;
  const ctx = standAt(crank.x, crank.y);
  ctx.rotate(bankAngle(side));
  ctx.beginPath();
  ctx.moveTo(0, 0);
  // The pin lies on the turned x axis, and this sector is the counterweight opposite it. The cap
  // of 0.92 keeps it on the dark disc, which reaches 0.96 of crank.r.
  ctx.arc(0, 0, Math.min(1.22 * crankRadius(casting), 0.92 * crank.r), 0.64 * Math.PI, 1.36 * Math.PI);
  ctx.closePath();
  fillPath('#5f7089');
  strokePath(OUTLINE, 2);
  line('#6e8099', 9, 0, 0, crankRadius(casting), 0);
  ctx.restore();
}

function drawFlatValve(bore: Rect, side: number, exhaust: boolean): void {
  const reach = 0.1 * bore.w;
  const seat = side < 0 ? bore.x - 2 : bore.x + bore.w + 2;
  // An opening valve moves from its seat towards the crank. The right bank's cam phase of π equals
  // a full turn of the crank, so its valves open one turn apart from the left bank's.
  const x = seat - side * reach * valveOpening(side > 0 ? Math.PI : 0, exhaust);
  const y = bore.y + bore.h * (exhaust ? 0.76 : 0.24);
  line('#7d8ea6', 3, x, y, x + side * reach, y);
  oval(exhaust ? EXHAUST : INTAKE, x, y, 2.6, 0.15 * bore.h);
}

function drawRod(pinX: number, pinY: number, endX: number, endY: number): void {
  const ctx = standAt(pinX, pinY);
  const length = Math.hypot(endX - pinX, endY - pinY);
  ctx.rotate(Math.atan2(endY - pinY, endX - pinX));
  // A rod to the left is rotated by about half a turn, which would light it from below; the flip
  // puts the light back on top. The outline is symmetric and stays the same.
  if (endX < pinX) ctx.scale(1, -1);
  ctx.beginPath();
  ctx.moveTo(0, -6.5);
  ctx.lineTo(length, -3.6);
  ctx.lineTo(length, 3.6);
  ctx.lineTo(0, 6.5);
  fillMetal(6.5);
  strokePath(OUTLINE, 1.4);
  disc(METAL, 0, 0, 7.5);
  strokePath(OUTLINE, 1.8);
  ctx.restore();
}

/** Centred on the origin, with the crown to the right. */
function drawFlatPiston(length: number, height: number): void {
  roundRect(-length / 2, -height / 2, length, height, 3.5);
  fillMetal(height / 2);
  strokePath('#2b3545', 1.6);
  box('rgba(210,228,246,0.5)', length / 2 - 6.4, 2 - height / 2, 2.4, height - 4);
  for (let ring = 0; ring < 3; ring++) box('rgba(12,16,23,0.9)', length / 2 - 7.9 - 5 * ring, -height / 2, 1.8, height);
}

const firePaint = keptGradient('eng:boxerFire', () =>
  radialGradient(0, 0, 0, 1, [
    [0, 'rgb(255,205,120)'],
    [0.45, 'rgba(255,140,50,0.5)'],
    [1, 'rgba(255,110,40,0)'],
  ]),
);

/** `side` is -1 for the left bank and 1 for the right. */
function drawBank(casting: EngineShell, side: number): void {
  const bore = side < 0 ? casting.boreL : casting.boreR;
  const angle = bankAngle(side);
  const axis = bore.y + bore.h / 2;
  const pinX = casting.crank.x + Math.cos(angle) * crankRadius(casting);
  const pinY = casting.crank.y + Math.sin(angle) * crankRadius(casting);
  const x = pinX + side * rodReach(rodLength(casting), pinY - axis);
  const length = PISTON_SHARE.length * casting.boreL.w;
  drawFlatValve(bore, side, false);
  drawFlatValve(bore, side, true);
  drawRod(pinX, pinY, x, axis);

  const ctx = standAt(x, axis);
  ctx.scale(side, 1);
  drawFlatPiston(length, PISTON_SHARE.height * bore.h);
  // Above 0 only within about 26° of the outer dead centre, where the cosine exceeds 0.9; the peak
  // is (1 - 0.9) * 5 = 0.5.
  const fire = (side * Math.cos(angle) - 0.9) * 5;
  if (S.running && fire > 0) {
    // The unit glow grows to a radius of 0.6 bore heights, centred 8 beyond the crown. The box
    // cuts it at 0.6 / 1.2 = 0.5 bore heights, level with the bore's walls.
    ctx.transform(0.6 * bore.h, 0, 0, 0.6 * bore.h, length / 2 + 8, 0);
    ctx.globalAlpha = fire;
    box(firePaint(), -1, -1 / 1.2, 2, 2 / 1.2);
  }
  ctx.restore();
}

export function drawBoxerCutaway(casting: EngineShell): void {
  const { crank, boreR } = casting;
  const scale = CUTAWAY.w / casting.w;
  const ctx = standAt(0, 0, scale);
  ctx.drawImage(img(casting.f), 0, 0, casting.w, casting.h);
  drawSumpOil(casting.sump);
  disc('rgba(10,14,20,0.93)', crank.x, crank.y, 0.96 * crank.r);
  tint('rgb(150,115,45)', 0.05 + Math.min(0.13, S.rpm / 60000));
  drawWeb(casting, -1);
  drawWeb(casting, 1);
  drawBank(casting, -1);
  drawBank(casting, 1);
  disc('#9fb3cc', crank.x, crank.y, 9);
  strokePath(OUTLINE, 2);
  ctx.restore();

  // Back in the cutaway's units, in which the crack's points are fixed. The glow needs a path,
  // here the picture's scaled outline; the nitro kit's place is measured in the picture, hence its
  // scale.
  roundRect(0, 0, CUTAWAY.w, casting.h * scale, 10);
  heatGlow();
  drawBlockCrack();
  drawNitroKit((boreR.x + boreR.w + 6) * scale, (boreR.y + 0.35 * boreR.h) * scale);
}
