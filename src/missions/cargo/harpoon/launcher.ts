/** The launcher on the bonnet of the police car that shoots. */

import type { Point } from '../../../core/geometry';
import { clamp, smoothstep, TAU } from '../../../core/math';
import { kuEmpPolis } from '../../../crash3d/hooks';
import { KU_PLS_VERI } from '../../../crash3d/police/pictures.data';
import { KU_PL_CFG } from '../../../crash3d/police/settings.data';
import { arc, box, disc, line, polygon, standAt } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { KU_EMP } from '../police.data';
import { KU } from '../state';
import type { Harpoon } from '../types';
import { kuEmpHedef } from './kit/targets';
import { drawMuzzleEffects } from './muzzle';

/** It stands there in the body's picture, pixels, tilted with the bonnet, and is so many mesh units large. */
const BONNET = { x: 470, y: 76, tilt: 0.13 };
const SIZE = 1.3;
/** The barrel, in the launcher's units: where it turns, its length, its recoil, and its lowest and highest angle. */
const DRUM_UP = 0.065;
const BARREL = { length: 0.285, recoil: 0.03, up: -1.05, down: 0.3 };

const LIGHTS = ['#5fd4ff', '#8fe6ff', '#d9b8ff'];
const COILS = ['rgb(95,212,255)', 'rgb(143,230,255)', 'rgb(217,184,255)'];

export const levelOf = ({ kademe }: Harpoon): 1 | 2 | 3 => kademe || 1;

/** How far the barrel has risen. */
function risen({ st, t, out }: Harpoon): number {
  const up = st === 'yaklas' ? 0 : st === 'tel' ? out : 1;
  if (st === 'kes') return up * (1 - 0.7 * Math.min(1, t / KU_EMP.sonSn));
  return st === 'iska' ? up * (1 - 0.8 * Math.min(1, t / KU_EMP.iskaSn)) : up;
}

function chargeOf({ st, p }: Harpoon): number {
  if (st === 'yaklas') return 0;
  return st === 'tel' ? Math.min(1, p) : 1;
}

const recoilOf = ({ st, u }: Harpoon): number => (st === 'uc' ? Math.max(0, 1 - u / 0.3) : 0);

/** How far the reel has turned. */
function reelTurn({ st, u }: Harpoon): number {
  if (st === 'uc') return 20 * u;
  return st === 'bagli' ? 0.9 * KU.t : 0;
}

function drawMount(emp: Harpoon, charge: number, unit: number): void {
  polygon('#2b323c', [-0.085, 0.012, 0.085, 0.012, 0.06, -0.03, -0.06, -0.03]);
  line('#9aa6b6', 0.006, -0.06, -0.03, 0.06, -0.03);
  const { ctx } = shell;
  ctx.fillStyle = '#47515e';
  ctx.beginPath();
  ctx.arc(0, -0.045, 0.062, Math.PI, TAU);
  ctx.fill();
  arc('#a9b5c5', 0.008, 0, -0.045, 0.056, 1.08 * Math.PI, 1.62 * Math.PI);
  const lit = emp.st === 'yaklas' ? 0 : Math.round(3 * charge);
  const flashes = charge > 0.8 && emp.st === 'tel' && Math.sin(60 * S.time) > 0;
  const colour = flashes ? '#ffffff' : LIGHTS[levelOf(emp) - 1];
  for (let i = 0; i < 3; i++) disc(i < lit ? colour : '#3d5a6c', 0.045 * (i - 1), -0.012, Math.max(0.9 / unit, 0.008));
}

function drawReel(turn: number): void {
  disc('#39424e', 0.012, -0.066, 0.043);
  for (const [share, colour] of [
    [0.74, '#cdd6e2'],
    [0.52, '#7c8797'],
  ] as const)
    arc(colour, 0.006, 0.012, -0.066, 0.043 * share, 0, TAU);
  for (let i = 0; i < 3; i++) {
    const angle = turn + (TAU * i) / 3;
    line('#7c8797', 0.006, 0.012, -0.066, 0.012 + 0.04 * Math.cos(angle), -0.066 + 0.04 * Math.sin(angle));
  }
  disc('#1b2028', 0.012, -0.066, 0.043 * 0.28);
  for (const [width, colour] of [
    [0.014, '#10141a'],
    [0.006, '#a9b6c6'],
  ] as const) {
    line(colour, width, 0.0335, -0.0995, 0.12, -0.052);
    line(colour, width, 0.12, -0.052, 0.27, -0.036);
  }
}

function drawBarrel(emp: Harpoon, charge: number): void {
  polygon('#2a3039', [-0.05, -0.032, 0.2, -0.022, 0.2, 0.022, -0.05, 0.032]);
  line('#97a3b3', 0.007, -0.045, -0.024, 0.195, -0.015);
  const { ctx } = shell;
  const alpha = ctx.globalAlpha;
  ctx.globalAlpha = alpha * (0.4 + 0.6 * charge);
  for (const x of [0.06, 0.105, 0.15]) box(COILS[levelOf(emp) - 1], x, -0.027, 0.017, 0.054);
  ctx.globalAlpha = alpha;
  polygon('#434d5a', [0.2, -0.022, 0.285, -0.042, 0.285, 0.042, 0.2, 0.022]);
  box('#0b0f16', 0.272, -0.03, 0.013, 0.06);
  if (emp.st === 'yaklas' || emp.st === 'tel') {
    polygon('#c9d2de', [0.262, -0.012, 0.286, 0, 0.262, 0.012]);
    disc(LIGHTS[levelOf(emp) - 1], 0.264, 0, 0.006);
  }
  drawReel(reelTurn(emp));
}

function topLight({ st }: Harpoon): string {
  if (st === 'yaklas') return '#3a4a58';
  return Math.sin((st === 'tel' ? 26 : 12) * S.time) > 0 ? '#aee8ff' : '#2c6f93';
}

/** The barrel's angle on the screen: on the bonnet at first, and then at the player's car. */
function aimFrom(drum: Point, emp: Harpoon): number {
  const { x, y } = kuEmpHedef();
  const aim = clamp(Math.atan2(y - drum.y, x - drum.x), BARREL.up, BARREL.down);
  return BONNET.tilt + (aim - BONNET.tilt) * smoothstep(risen(emp));
}

kuEmpPolis.define(function kuEmpPolis(car, middle, ground, kk): void {
  const { emp } = KU;
  if (!emp || emp.c.tr !== car) return;
  const unit = SIZE * kk;
  const { xl, yt, P } = KU_PLS_VERI;
  const base = {
    x: middle + (BONNET.x / P - xl - KU_PL_CFG.X0) * kk,
    y: ground + (BONNET.y / P - yt - KU_PL_CFG.Y0) * kk,
  };
  const up = DRUM_UP * unit;
  const drum = { x: base.x + up * Math.sin(BONNET.tilt), y: base.y - up * Math.cos(BONNET.tilt) };
  const angle = aimFrom(drum, emp);
  const charge = chargeOf(emp);
  const back = BARREL.recoil * recoilOf(emp);
  const length = (BARREL.length - back) * unit;
  emp.muz = { x: drum.x + Math.cos(angle) * length, y: drum.y + Math.sin(angle) * length, a: angle };

  const ctx = standAt(base.x, base.y, unit);
  ctx.rotate(BONNET.tilt);
  drawMount(emp, charge, unit);
  const barrel = standAt(0, -DRUM_UP);
  barrel.rotate(angle - BONNET.tilt);
  barrel.translate(-back, 0);
  drawBarrel(emp, charge);
  barrel.restore();
  disc('#2b323c', 0, -0.065, 0.014);
  disc(topLight(emp), 0, -0.095, 0.012);
  ctx.restore();
  drawMuzzleEffects(emp, emp.muz, drum, unit, charge);
});
