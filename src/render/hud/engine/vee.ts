/** A V engine from the front: one cylinder of each bank, and those behind it as outlines. */

import { TAU } from '../../../core/math';
import { box, disc, line, plate, standAt, strokePath } from '../../../shell/draw/shapes';
import { caption } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { engLayout } from '../../../vehicle/engineLayout';
import type { EngineLayout } from '../../../vehicle/engineLayouts.data';
import { S } from '../../../vehicle/state';
import { DIM, GREY, OUTLINE } from '../style';
import type { OilPool } from './block';
import { borePaint, crankcasePaint, drawHead, drawOil, drawSump, EDGE, keptCasting, paintBlock, STEEL } from './block';
import { loadPaint } from './combustion';
import type { PistonShape } from './cylinder';
import { drawBore, drawChamber, drawPiston, drawValves, rodReach } from './cylinder';
import { drawNitroKit } from './nitroBottle';

/** The crank's centre. The banks count from it. */
const HUB = { x: 140, y: 150 };
const BORE = { top: -158, w: 44, h: 96 };
const CRANK = { radius: 20, rod: 64 };
/** Degrees; narrower banks would hide each other. */
const NARROWEST = 45;
/** Flat banks are shrunk to fit the box. */
const FLAT_SCALE = 0.78;
const PISTON: PistonShape = { w: 34, h: 24, groove: 6, crack: [-11, 3, -3, 11, 5, 5, 12, 20], paint: loadPaint(0, 24) };
const POOL: OilPool = { x: HUB.x - 36, w: 72, level: HUB.y + 14, bottom: HUB.y + 36, step: 8, waves: 0.2 };
const SUMP = [HUB.x - 58, HUB.y + 44, HUB.x + 58, HUB.y + 44, HUB.x + 42, HUB.y + 57, HUB.x - 42, HUB.y + 57];

const bankPaint = borePaint(BORE.w);
const casePaint = crankcasePaint(HUB.y - 36, HUB.y + 36);

// The point so far `out` along a bank that is tilted from the vertical, and so far `across` it.
const bankX = (tilt: number, out: number, across: number) => HUB.x + Math.sin(tilt) * out + Math.cos(tilt) * across;
const bankY = (tilt: number, out: number, across: number) => HUB.y - Math.cos(tilt) * out + Math.sin(tilt) * across;

function traceBankEnd(tilt: number, length: number): void {
  shell.ctx.lineTo(bankX(tilt, length, -36), bankY(tilt, length, -36));
  shell.ctx.lineTo(bankX(tilt, length, 36), bankY(tilt, length, 36));
}

function drawBlock(tilt: number, length: number): void {
  const { ctx } = shell;
  const shoulder = Math.max(HUB.y - 10, bankY(tilt, length, 36));
  ctx.beginPath();
  ctx.moveTo(HUB.x - 58, HUB.y + 44);
  ctx.lineTo(HUB.x - 58, shoulder);
  traceBankEnd(-tilt, length);
  ctx.lineTo(HUB.x, HUB.y - 18);
  traceBankEnd(tilt, length);
  ctx.lineTo(HUB.x + 58, shoulder);
  ctx.lineTo(HUB.x + 58, HUB.y + 44);
  ctx.closePath();
  paintBlock();
}

function drawCrankcaseOil(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.beginPath();
  ctx.arc(HUB.x, HUB.y, 35, 0, TAU);
  ctx.clip();
  drawOil(POOL);
  ctx.restore();
}

function drawCylindersBehind(count: number): void {
  const { ctx } = shell;
  ctx.save();
  ctx.strokeStyle = DIM;
  ctx.lineWidth = 1;
  for (let depth = count; depth >= 1; depth--) {
    ctx.globalAlpha = 0.16 + 0.06 * (count - depth);
    ctx.strokeRect(-BORE.w / 2 - 5 * depth, BORE.top - 3 * depth, BORE.w, BORE.h);
  }
  ctx.restore();
}

function drawCooling(kind: 'air' | 'water'): void {
  if (kind === 'water') plate('rgba(78,163,205,0.3)', -30, BORE.top + 6, 60, BORE.h - 12, 5);
  else for (let y = 12; y < BORE.h; y += 12) box(EDGE, -34, BORE.top + y, 68, 3);
}

/** Half the drawn angle between the banks. */
const tiltOf = ({ flat, bank = 90 }: EngineLayout) => ((flat ? 180 : Math.max(bank, NARROWEST)) * Math.PI) / 360;
const scaleOf = ({ flat }: EngineLayout) => (flat ? FLAT_SCALE : 1);

/** Turns the context so that a bank stands upright; the caller restores it. Bank 0 is the left one. */
function alongBank(layout: EngineLayout, index: number): CanvasRenderingContext2D {
  const ctx = standAt(HUB.x, HUB.y, scaleOf(layout));
  ctx.rotate(index === 0 ? -tiltOf(layout) : tiltOf(layout));
  return ctx;
}

function paintBankCasting(layout: EngineLayout, index: number): void {
  const ctx = alongBank(layout, index);
  drawCylindersBehind(Math.min(3, layout.n / 2 - 1));
  if (layout.flat) drawCooling(layout.flat);
  drawBore(bankPaint(), BORE.top, BORE.w, BORE.h);
  drawHead(-32, BORE.top - 16, 64, 20);
  disc(DIM, -24, BORE.top - 6, 3);
  disc(DIM, 24, BORE.top - 6, 3);
  ctx.restore();
}

const drawCasting = keptCasting(() => {
  const layout = engLayout();
  drawBlock(tiltOf(layout), 166 * scaleOf(layout));
  disc(casePaint(), HUB.x, HUB.y, 36);
  strokePath(OUTLINE, 1.5);
  paintBankCasting(layout, 0);
  paintBankCasting(layout, 1);
  drawSump(SUMP);
  caption(`${layout.label} · ${layout.bank ?? 90}°`, 276, 194, boldFont(13), DIM, 'right', 74);
});

function drawBank(layout: EngineLayout, index: number): void {
  const ctx = alongBank(layout, index);
  const tilt = tiltOf(layout);
  drawValves(BORE.top + 4, index * tilt);

  const angle = S.crank + index * 2 * tilt;
  const pinX = Math.sin(angle) * CRANK.radius;
  const pinY = -Math.cos(angle) * CRANK.radius;
  const skirt = pinY - rodReach(CRANK.rod, pinX);
  const broken = S.pistonBroken && S.brokenCyl % 2 === index;
  line(DIM, 5, 0, 0, pinX, pinY);
  line(GREY, 7, 0, skirt - 4, pinX, pinY);
  drawPiston(PISTON, skirt - PISTON.h, index, broken);
  if (!broken) drawChamber(PISTON.w, BORE.top + 4, skirt - PISTON.h, angle, index, index / 2);
  disc(STEEL, pinX, pinY, 6);
  ctx.restore();
}

/** Draws the cutaway of a V engine. */
export function drawVCutaway(layout: EngineLayout): void {
  const tilt = tiltOf(layout);
  const headOut = 162 * scaleOf(layout);
  drawCasting();
  drawCrankcaseOil();
  drawBank(layout, 0);
  drawBank(layout, 1);
  disc(OUTLINE, HUB.x, HUB.y, 9);
  drawNitroKit(bankX(tilt, headOut, 28), bankY(tilt, headOut, 28));
}
