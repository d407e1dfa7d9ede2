/** Patches of ice: a glazed sheet with ragged ends, streaked with the sky's reflection and cracked. */

import { fillPath, standAt, strokePath } from '../../../shell/draw/shapes';
import { OWN_X } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { hash } from '../../hash';
import { inView, levelX, SURFACE } from './placing';

const GLAZE = 'rgba(135,200,250,0.46)';
const REFLECTION = 'rgba(235,248,255,0.2)';
const FROST = 'rgba(240,250,255,0.75)';
/** An end is made of so many rounded tongues, which reach up to so far into the patch. */
const END = { tongues: 5, depth: 44 };
/** A patch is many screens long, so streaks and cracks come sheet by sheet. */
const SHEET = 150;

function traceEnd(x: number, inwards: number): void {
  const { ctx } = shell;
  const pitch = (-inwards * SURFACE.height) / END.tongues;
  let y = inwards > 0 ? SURFACE.height : 0;
  ctx.lineTo(x + inwards * END.depth, y);
  for (let tongue = 0; tongue < END.tongues; tongue++, y += pitch) {
    const tip = x - inwards * END.depth * 0.2 * hash(tongue + 0.4);
    const next = x + inwards * END.depth * (0.3 + 0.7 * hash(tongue + 3 * inwards));
    ctx.bezierCurveTo(tip, y + 0.1 * pitch, tip, y + 0.9 * pitch, next, y + pitch);
  }
}

function traceStreak(x: number, width: number): void {
  const { ctx } = shell;
  ctx.moveTo(x + 44, 0);
  ctx.lineTo(x + 44 + width, 0);
  ctx.lineTo(x + width, SURFACE.height);
  ctx.lineTo(x, SURFACE.height);
}

/** Four cracks that run out from one point. */
function traceCracks(x: number, seed: number): void {
  const { ctx } = shell;
  const y = SURFACE.height * (0.25 + 0.5 * hash(seed));
  for (let arm = 0; arm < 4; arm++) {
    const angle = 1.57 * arm + 1.2 * hash(seed + arm + 0.3);
    ctx.moveTo(x, y);
    ctx.lineTo(x + 18 * Math.cos(angle), y + 7 * Math.sin(angle));
    ctx.lineTo(x + 42 * Math.cos(angle + 0.35), y + 16 * Math.sin(angle + 0.35));
  }
}

function drawSheet(x: number, seed: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  traceStreak(x + 30 * hash(seed), 10 + 26 * hash(seed + 0.5));
  traceStreak(x + 76, 5);
  fillPath(REFLECTION);
  ctx.beginPath();
  traceCracks(x + 50 + 50 * hash(seed + 0.2), seed);
  strokePath(FROST, 0.7);
}

export function drawIce(from: number, to: number, horizon: number): void {
  const left = levelX(OWN_X, from);
  const right = levelX(OWN_X, to);
  if (!inView(left, right)) return;
  const ctx = standAt(0, horizon + SURFACE.top);
  ctx.beginPath();
  traceEnd(left, 1);
  traceEnd(right, -1);
  ctx.closePath();
  fillPath(GLAZE);
  strokePath(REFLECTION, 3);
  for (let sheet = 0, x = left + END.depth; x + SHEET <= right - END.depth; sheet++, x += SHEET) {
    if (inView(x, x + SHEET)) drawSheet(x, sheet);
  }
  ctx.restore();
}
