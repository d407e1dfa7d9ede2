/** While the harpoon is attached, the car's instruments show nonsense. */

import { clamp, mod } from '../../../core/math';
import { between, chance, randomBelow, spread } from '../../../core/random';
import type { Instruments } from '../../../drive/picture';
import { line } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { PEDALS } from '../../../vehicle/controlLayout';
import { S } from '../../../vehicle/state';
import { attachedHarpoon } from '../harpoon/cut';
import { CARGO_COL } from '../messages';
import { KU } from '../state';
import type { Harpoon } from '../types';
import { PANEL_Y } from './cockpit/layout';

/** A false reading stays so long, s. */
const LASTS = { speed: 0.09, gauge: 0.11 };
const GAUGES = 7;

function falseSpeed(): number {
  const draw = Math.random();
  if (draw < 0.25) return 0;
  if (draw < 0.5) return S.speed * between(0.1, 0.6);
  return draw < 0.8 ? S.speed * between(1.3, 2.5) : between(60, 340) / 3.6;
}

function kuEmpSahteHiz(emp: Harpoon): number {
  if (KU.t >= emp.gvT) {
    emp.gvT = KU.t + LASTS.speed;
    emp.gv = falseSpeed();
  }
  return emp.gv;
}

function falseReading(emp: Harpoon, x: number, lo: number, hi: number): number {
  const gauge = mod(Math.round(x), GAUGES);
  if (KU.t >= (emp.mt[gauge] ?? 0)) {
    emp.mt[gauge] = KU.t + LASTS.gauge;
    emp.mv[gauge] = between(lo, hi);
  }
  return emp.mv[gauge];
}

/** Draws with a false value in the car's state. */
function pretend(key: 'speed' | 'rpm', value: number, draw: () => void): void {
  const real = S[key];
  S[key] = value;
  try {
    draw();
  } finally {
    S[key] = real;
  }
}

function drawShaken(draw: () => void): void {
  const { ctx } = shell;
  ctx.save();
  ctx.translate(spread(2), spread(1.5));
  ctx.globalAlpha *= between(0.55, 1);
  draw();
  ctx.restore();
}

export const brokenInstruments: Instruments = {
  speedometer(draw) {
    const emp = attachedHarpoon();
    if (emp) pretend('speed', kuEmpSahteHiz(emp), draw);
    else draw();
  },
  tachometer(draw) {
    if (attachedHarpoon()) pretend('rpm', S.rpm * (1 + spread(0.015)), draw);
    else draw();
  },
  column(draw) {
    if (attachedHarpoon()) drawShaken(draw);
    else draw();
  },
  reading(x, value, lo, hi) {
    const emp = attachedHarpoon();
    return emp ? falseReading(emp, x, lo, hi) : value;
  },
};

function drawBlackout(): void {
  if (Math.sin(23 * KU.t) <= 0.82) return;
  const { ctx, DW, DH } = shell;
  ctx.fillStyle = `rgba(8,12,24,${between(0.18, 0.38)})`;
  ctx.fillRect(0, PANEL_Y, DW, DH - PANEL_Y);
}

function drawNoise(): void {
  const { ctx, DW, DH } = shell;
  for (let i = 0; i < 26; i++) {
    ctx.fillStyle = chance(0.5) ? 'rgba(200,230,255,0.4)' : 'rgba(255,255,255,0.22)';
    ctx.fillRect(between(0, DW), between(PANEL_Y, DH), between(1, 4), 1);
  }
}

function drawArc(): void {
  const { DW, DH } = shell;
  const colour = `rgba(${140 + randomBelow(60)},215,255,${between(0.5, 0.9)})`;
  let x = between(0, DW);
  let y = between(PANEL_Y, DH);
  for (let step = 0; step < 7; step++) {
    const [x0, y0] = [x, y];
    x += spread(35);
    y += between(-9.8, 18.2);
    line(colour, 1.6, x0, clamp(y0, PANEL_Y, DH), x, clamp(y, PANEL_Y, DH));
  }
}

/** The electricity over the panel of the controls. */
export function kuEmpHud(): void {
  if (!attachedHarpoon() || shell.SCREEN !== 'game') return;
  const { ctx } = shell;
  ctx.save();
  drawBlackout();
  drawNoise();
  ctx.globalCompositeOperation = 'lighter';
  for (let i = 0; i < 3; i++) drawArc();
  ctx.globalCompositeOperation = 'source-over';
  const colour = Math.sin(14 * KU.t) > 0 ? CARGO_COL.news : CARGO_COL.warn;
  const { x, w } = PEDALS.brake;
  label('⚡ EMP', x + w / 2, PANEL_Y + 14, boldFont(12), colour);
  ctx.restore();
}
