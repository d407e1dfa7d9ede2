/** Where the three figures of the arrest are at each moment, and at which depth among the cars they are drawn. */

import type { Point } from '../../../core/geometry';
import { clamp, clamp01, lerp } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { laneGroundY, laneOwnS } from '../../../render/lanes';
import { onRamp } from '../../../render/world/vehicles';
import { line, standAt } from '../../../shell/draw/shapes';
import { boldFont, setFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { CAR_UNIT, car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { ART_ANCHOR } from '../alignment';
import { MSN } from '../state';
import { msnPedSpr, STRIDE_FRAMES } from './figures';
import { arrestInView, MSN_CINE, msnCineSpot, msnCineT, msnCineU, type Spot } from './script';
import type { DrawnCar } from './types';

/** Design units to a unit of a figure, beside a car in the nearest lane. */
const FIGURE_SCALE = 2;
/** Frames a second. */
const PACE = { run: 11, walk: 7 };
/** The first officer shouts from so long after he has got out, for so long. */
const SHOUT = { after: 0.1, lasts: 0.9 };
const FLASH_SECONDS = 0.35;

const stride = (frames: number): number => Math.floor(frames) % STRIDE_FRAMES;
const runShare = (u: number): number => clamp01((u - MSN_CINE.tDoor) / MSN_CINE.tRun);

/** Notes the transform of camera space, for measuring the own car, which is drawn in a space of its own. */
export function noteCameraSpace(): void {
  if (MSN.cn) MSN.B = shell.ctx.getTransform();
}

/** Measures the standing patrol car, just before it is drawn with its anchor at `x`. */
export function msnOwnPre(x: number): void {
  const { cn, B } = MSN;
  const { msnLoan, art, ox, W, nose = W, doorF = 0.55 } = car();
  if (!cn || !B || !arrestInView() || msnCineU() < 0 || !msnLoan) return;
  const { a, e } = shell.ctx.getTransform();
  const inCameraSpace = (column: number) =>
    (a * (x + ART_ANCHOR + ((column - ox) * CAR_UNIT - ART_ANCHOR) * art) + e - B.e) / B.a;
  cn.own = { dx: inCameraSpace(nose * doorF), nx: inCameraSpace(nose), sc: (a * FIGURE_SCALE * art) / B.a };
}

/** At an even pace: along his own lane as far as `turnX`, across to the thief's, and along that. */
export function msnRunPath(x0: number, y0: number, spot: Spot, share: number, turnX: number): Point {
  const joinX = Math.min(spot.x1, MSN.cs ? MSN.cs.left - MSN_CINE.runPad * spot.k : spot.x1);
  if (joinX <= x0 + 8) return { x: lerp(x0, spot.x1, share), y: lerp(y0, spot.y, share) };
  const leaveX = clamp(turnX, x0, joinX - 4);
  const [along, across] = [leaveX - x0, Math.hypot(joinX - leaveX, spot.y - y0)];
  const run = share * (along + across + spot.x1 - joinX);
  if (run <= along) return { x: x0 + run, y: y0 };
  const crossed = (run - along) / across;
  if (crossed <= 1) return { x: lerp(leaveX, joinX, crossed), y: lerp(y0, spot.y, crossed) };
  return { x: joinX + run - along - across, y: spot.y };
}

interface Officer extends Point {
  scale: number;
  /** He is nearer than the patrol car. */
  front: boolean;
}

/** The officer of the player's car, once he has begun to get out. */
function msnCine1(u: number): Officer | null {
  const { cn } = MSN;
  const spot = msnCineSpot();
  if (!cn?.own || !spot || u < 0) return null;
  const { dx, nx, sc } = cn.own;
  const atDoor = (sc * laneOwnS(cn.wl)) / laneOwnS(S.laneVis);
  const share = runShare(u);
  const at = msnRunPath(dx, laneGroundY(cn.wl) + 1.5 * atDoor, spot, share, nx + (MSN_CINE.walkPad * atDoor) / 2);
  return { ...at, scale: lerp(atDoor, FIGURE_SCALE * spot.k, share), front: at.y > laneGroundY(S.laneVis) + 0.5 };
}

function drawShout({ x, y, scale }: Officer, share: number): void {
  const { ctx } = shell;
  const rise = 6 * Math.sin((Math.min(1, 4 * share) * Math.PI) / 2);
  const [text, middle, baseline] = [_L('DUR!'), x + 3 * scale, y - 37 * scale - rise];
  ctx.save();
  setFont(ctx, boldFont(Math.round(8.5 * scale)));
  ctx.textAlign = 'center';
  ctx.textBaseline = 'alphabetic';
  ctx.lineJoin = 'round';
  ctx.lineWidth = 4;
  ctx.strokeStyle = '#0b0e13';
  ctx.strokeText(text, middle, baseline);
  ctx.fillStyle = '#ffd93b';
  ctx.fillText(text, middle, baseline);
  ctx.restore();
}

function firstOfficerPose(u: number): string {
  const { arrive, click } = msnCineT();
  if (u < MSN_CINE.tDoor || u >= click) return 'pol_i';
  return u < arrive ? `pol_r${stride(PACE.run * u)}` : 'pol_k';
}

function msnCineDraw1(officer: Officer, u: number): void {
  const { x, y, scale } = officer;
  const out = Math.min(1, u / MSN_CINE.tDoor);
  const shouted = (u - MSN_CINE.tDoor - SHOUT.after) / SHOUT.lasts;
  msnPedSpr(firstOfficerPose(u), x, y + 2 * (1 - out) * scale, scale, out);
  if (shouted > 0 && shouted < 1) drawShout(officer, shouted);
}

function drawCuffFlash({ xs, y, k }: Spot, share: number): void {
  const ctx = standAt(xs - 10.8 * FIGURE_SCALE * k, y - 10.6 * FIGURE_SCALE * k);
  const inner = (4 + 10 * share) * k;
  ctx.globalAlpha = 0.9 * (1 - share);
  ctx.lineCap = 'round';
  ctx.rotate(0.3);
  for (let ray = 0; ray < 6; ray++) {
    line('#fff', Math.max(1.5, 2 * k), inner, 0, inner + 7 * k, 0);
    ctx.rotate(Math.PI / 3);
  }
  ctx.restore();
}

function suspectPose(u: number, walked: number): string {
  const { arrive, click } = msnCineT();
  if (walked < 0) return 'sus_i';
  if (walked < 1) return `sus_w${stride(PACE.walk * u)}`;
  if (u < arrive) return 'sus_u';
  return u < click ? 'sus_b0' : 'sus_b1';
}

const easeInOut = (share: number): number => (share < 0.5 ? 2 * share ** 2 : 1 - 2 * (1 - share) ** 2);

/** Right after the thief's car: the suspect, and the first officer unless he is nearer than the patrol car. */
export function msnSusDraw(thief: DrawnCar): void {
  const { tSusAt, tSusOut, tSusWalk } = MSN_CINE;
  const u = msnCineU();
  const spot = msnCineSpot();
  const officer = msnCine1(u);
  if (officer && !officer.front) msnCineDraw1(officer, u);
  if (!spot || u < tSusAt) return;
  const walked = (u - tSusAt - tSusOut) / tSusWalk;
  const x = lerp(thief.gx, spot.xs, easeInOut(clamp01(walked)));
  msnPedSpr(suspectPose(u, walked), x, spot.y, FIGURE_SCALE * spot.k, (u - tSusAt) / tSusOut);
  const flash = (u - msnCineT().click) / FLASH_SECONDS;
  if (flash >= 0 && flash < 1) drawCuffFlash(spot, flash);
}

/** Right after the partner's car: its officer. */
export function msnCine2Draw({ left, right, gy, k }: DrawnCar): void {
  const u = msnCineU();
  const spot = msnCineSpot();
  if (!spot || u < 0) return;
  const door = lerp(left, right, 0.42);
  const share = runShare(u);
  const runs = u >= MSN_CINE.tDoor && share < 1;
  const pose = runs ? `pol_r${stride(PACE.run * u + 3)}` : 'pol_i';
  const [x, y] = [lerp(door, spot.x2, share), lerp(gy + 3 * k, spot.y, share)];
  msnPedSpr(pose, x, y, FIGURE_SCALE * lerp(k, spot.k, share), u / MSN_CINE.tDoor, !runs || spot.x2 < door);
}

function drawInFront(): void {
  const u = msnCineU();
  const officer = arrestInView() ? msnCine1(u) : null;
  if (officer?.front) msnCineDraw1(officer, u);
}

/** After all cars. */
export const msnCineFront = (): void => onRamp(drawInFront);
