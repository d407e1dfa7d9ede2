/** What is drawn about a car of the chase in camera space, right after that car. */

import { guard } from '../../../core/guard';
import { mod } from '../../../core/math';
import type { Traffic } from '../../../drive/types/traffic';
import { groundLine } from '../../../render/fx/exhaust/mouths';
import { nfxAni, nfxN } from '../../../render/fx/exhaust/nitroFlames';
import { laneGroundY, laneOwnS } from '../../../render/lanes';
import { box, line, strokePath, tint } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ART_SCALE, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { type Car, car as ownCar } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { msnNoseX } from '../alignment';
import { msnCine2Draw, msnSusDraw } from '../arrest/cast';
import { msnHandsFig } from '../arrest/figures';
import { arrestInView } from '../arrest/script';
import type { DrawnCar } from '../arrest/types';
import { msnTaklaFx } from '../crash/thief';
import { CHASE_COL, msnKafaFaz, thiefLives } from '../helpers';
import { msnSegBar } from '../hud/segBar';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { drawParticles } from './particles';
import { msnCopFx } from './solid';

const STREAK = '#bfe3ff';
const POCKET_DASH = [10, 6];

function drawLives({ gx, gy, k }: DrawnCar): void {
  const { nudgeMax } = MSN_CFG;
  // Neither size follows the car all the way down, so the lives stay readable on a small, far car.
  // More than five lives get a wider bar.
  const size = Math.max(0.7, k);
  const w = (nudgeMax > 5 ? 96 : 70) * size;
  const h = 8 * Math.max(0.8, k);
  const top = gy - 58 * size;
  box('rgba(6,9,14,0.75)', gx - w / 2 - 2, top - 2, w + 4, h + 4);
  msnSegBar(gx - w / 2, top, w, h, thiefLives(), nudgeMax, MSN.nudges > 0 && S.time - MSN.nudgeT < 0.5);
}

function drawNitro(originX: number, { gy, k }: DrawnCar, car: Car): void {
  const x = originX + car.exhP[0] * k;
  // The exhaust's height is taken relative to the car's ground line, then scaled, so the flame
  // stays at the pipe at each drawing size.
  const y = gy + (car.exhP[1] - groundLine(car)) * k;
  const length = (46 + 14 * Math.sin(43 * S.time)) * Math.max(0.7, k) * (0.8 + 0.2 * Math.sin(70 * S.time));
  nfxAni(x, y, 0.95 * length, 0.5 + 0.5 * nfxN(31 * S.time));
  for (let i = 0; i < 4; i++) {
    // Runs from 0 to 1 about three times a second, shifted by 0.27 for each streak so they do not
    // move as one. A streak drifts left and fades as it nears 1, which hides the jump back.
    const passed = mod(3.2 * S.time + 0.27 * i, 1);
    const from = x - 0.6 * length - 90 * passed * k;
    const height = y - (10 + 7 * i - 14 * (i % 2)) * k;
    shell.ctx.globalAlpha = 0.35 * 0.5 * (1 - passed);
    line(STREAK, 1.5, from, height, from - 28 * k, height);
  }
  // The streaks leave a low opacity behind, which would also dim what is drawn next.
  shell.ctx.globalAlpha = 1;
}

/** From the patrol car's nose to the thief's tail. */
function drawSlipstream(tailX: number): void {
  const scale = laneOwnS(S.laneVis);
  const noseX = msnNoseX(ownCar(), scale) + 6;
  // In a gap of 20 units or less there is no room for streaks; this also covers a nose that is
  // already past the tail.
  if (tailX - noseX <= 20) return;
  for (let i = 0; i < 7; i++) {
    const passed = mod(1.6 * S.time + 0.173 * i, 1);
    // The remainder scatters the heights without random numbers, so they do not flicker from frame
    // to frame: 0, 13, 26, 5, 18, 31 and 10 above the base of 14.
    const y = laneGroundY(S.laneVis) - (14 + ((13 * i) % 34)) * scale;
    // Starts at most 0.67 of the way along (0.55 + 0.12). The end is cut at the tail, so that no
    // streak runs over the thief's car.
    const from = noseX + (tailX - noseX) * (0.55 * passed + 0.06 * (i % 3));
    shell.ctx.globalAlpha = 0.5 * (1 - passed);
    line(STREAK, 1.4 + (i % 2), from, y, Math.min(from + 26 + 8 * (i % 4), tailX), y - 1.5);
  }
  shell.ctx.globalAlpha = 1;
}

/** The zone in which the patrol car must stop, when there is no cut-scene. */
function drawPocket(originX: number): void {
  const { ctx } = shell;
  const { cuffMin, cuffMax } = MSN_CFG;
  const colour = MSN.behind >= cuffMin && MSN.behind <= cuffMax ? CHASE_COL.good : CHASE_COL.caution;
  // Measured backwards from the thief's drawing origin, so the larger distance gives the left
  // edge. With limits of 2 and 7 m the zone starts 7 m behind him and is 5 m long.
  const [left, w] = [originX - cuffMax * PXM, (cuffMax - cuffMin) * PXM];
  const [ground, h] = [laneGroundY(S.laneVis), 12 * laneOwnS(S.laneVis)];
  ctx.beginPath();
  ctx.rect(left, ground - h, w, h);
  tint(colour, 0.25);
  ctx.setLineDash(POCKET_DASH);
  strokePath(colour, 2);
  // Back to solid lines, or the later strokes around this car would be dashed too.
  ctx.setLineDash([]);
  label('P', left + w / 2, ground - h / 2, boldFont(13), colour);
}

/**
 * Later drawings cover earlier ones, so the particles and the rollover lie over the figures. The
 * phase decides which parts appear; the line cap set here is undone by the caller's restore.
 */
function aroundThief(thief: DrawnCar, originX: number, car: Car): void {
  if (msnKafaFaz()) drawLives(thief);
  shell.ctx.lineCap = 'round';
  if (msnKafaFaz() && MSN.tr?.nit && MSN.th && MSN.th.nitOn > 0) drawNitro(originX, thief, car);
  if (MSN.slip) drawSlipstream(originX + car.tailP[0] * thief.k - 4);
  if (MSN.ph === 'cuff') drawPocket(originX);
  if (MSN.ph === 'hands') msnHandsFig(thief.gx, thief.gy, thief.k, MSN.handsT);
  if (arrestInView()) msnSusDraw(thief);
  drawParticles(thief);
  msnTaklaFx(thief.gx, thief.gy, thief.k);
}

/** Notes where a car is drawn, in the record of the last frame if there is one. */
function measure(record: DrawnCar | null, { lane }: Traffic, originX: number, scale: number, car: Car): DrawnCar {
  // The record is reused and changed in place, so whoever holds it sees the new frame's values;
  // copy them to keep the old ones.
  const drawn = record ?? { gx: 0, gy: 0, k: 1, left: 0, right: 0 };
  // `ox` is where the origin lies within the artwork. With `ox` 100, width 300, scale 0.5 and the
  // origin at 400, the car reaches from 350 to 500, and its middle `gx` is 425.
  drawn.left = originX - car.ox * scale;
  drawn.right = drawn.left + car.W * scale;
  drawn.gx = (drawn.left + drawn.right) / 2;
  drawn.gy = laneGroundY(lane);
  // 1 when the car is drawn at the artwork's normal scale; the sizes around the car are multiplied
  // by it.
  drawn.k = scale / ART_SCALE;
  return drawn;
}

export function msnTrfFx(entry: Traffic, x: number, y: number, scale: number, car: Car): void {
  // Cars marked 2 all get their own effects, but only the one in `p2` is measured for the arrest.
  // What passes this branch is recorded as the thief, so other traffic must not be handed in.
  if (entry.msn === 2) {
    guard(msnCopFx, entry, x, y, scale, car);
    if (entry !== MSN.p2?.tr) return;
    MSN.cs2 = measure(MSN.cs2, entry, x, scale, car);
    if (arrestInView()) msnCine2Draw(MSN.cs2);
    return;
  }
  MSN.cs = measure(MSN.cs, entry, x, scale, car);
  // Save and restore enclose the guarded call, so that line caps, opacity and dashes do not reach
  // the next car.
  shell.ctx.save();
  guard(aroundThief, MSN.cs, x, car);
  shell.ctx.restore();
}
