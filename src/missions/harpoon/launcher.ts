/** The harpoon's launcher on the bonnet of a police car. Its lengths are shares of its size, `unit`. */

import type { Point } from '../../core/geometry';
import { clamp, TAU } from '../../core/math';
import { arc, box, disc, line, polygon, standAt } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';

/** It leans with the bonnet, radians. */
export const LAUNCHER_TILT = 0.13;
/** The barrel: the height of its drum, its length, its recoil, and its lowest and highest angle. */
const BARREL = { drumUp: 0.065, length: 0.285, recoil: 0.03, up: -1.05, down: 0.3 };

const LIGHTS = ['#5fd4ff', '#8fe6ff', '#d9b8ff'];
const COILS = ['rgb(95,212,255)', 'rgb(143,230,255)', 'rgb(217,184,255)'];

export interface Launcher {
  /** 1 to 3, which gives its colour. */
  level: number;
  /** 0 to 1; and how many of its three lamps are lit. */
  charge: number;
  lamps: number;
  charging: boolean;
  /** The dart is in the barrel. */
  loaded: boolean;
  recoil: number;
  /** How far the reel has turned, radians. */
  turn: number;
  /** The lamp on top blinks by so many radians a second; 0 when it is off. */
  blink: number;
}

// biome-ignore format: one concern a line
export const newLauncher = (): Launcher => ({
  level: 1, charge: 0, lamps: 0, charging: false,
  loaded: false, recoil: 0, turn: 0, blink: 0,
});

/** Where the barrel turns, on a launcher that stands at `base`. */
export const drumOf = ({ x, y }: Point, unit: number): Point => ({
  x: x + BARREL.drumUp * unit * Math.sin(LAUNCHER_TILT),
  y: y - BARREL.drumUp * unit * Math.cos(LAUNCHER_TILT),
});

/** The barrel's angle on the screen, as far as it turns. */
export const aimAt = (drum: Point, { x, y }: Point): number =>
  clamp(Math.atan2(y - drum.y, x - drum.x), BARREL.up, BARREL.down);

export function muzzleOf(drum: Point, unit: number, angle: number, recoil: number): Point {
  const length = (BARREL.length - BARREL.recoil * recoil) * unit;
  return { x: drum.x + Math.cos(angle) * length, y: drum.y + Math.sin(angle) * length };
}

function drawMount({ level, charge, charging, lamps }: Launcher, unit: number): void {
  polygon('#2b323c', [-0.085, 0.012, 0.085, 0.012, 0.06, -0.03, -0.06, -0.03]);
  line('#9aa6b6', 0.006, -0.06, -0.03, 0.06, -0.03);
  const { ctx } = shell;
  ctx.fillStyle = '#47515e';
  ctx.beginPath();
  ctx.arc(0, -0.045, 0.062, Math.PI, TAU);
  ctx.fill();
  arc('#a9b5c5', 0.008, 0, -0.045, 0.056, 1.08 * Math.PI, 1.62 * Math.PI);
  const flashes = charge > 0.8 && charging && Math.sin(60 * S.time) > 0;
  const colour = flashes ? '#ffffff' : LIGHTS[level - 1];
  const radius = Math.max(0.9 / unit, 0.008);
  for (let i = 0; i < 3; i++) disc(i < lamps ? colour : '#3d5a6c', 0.045 * (i - 1), -0.012, radius);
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

function drawBarrel({ level, charge, loaded, turn }: Launcher): void {
  polygon('#2a3039', [-0.05, -0.032, 0.2, -0.022, 0.2, 0.022, -0.05, 0.032]);
  line('#97a3b3', 0.007, -0.045, -0.024, 0.195, -0.015);
  const { ctx } = shell;
  const alpha = ctx.globalAlpha;
  ctx.globalAlpha = alpha * (0.4 + 0.6 * charge);
  for (const x of [0.06, 0.105, 0.15]) box(COILS[level - 1], x, -0.027, 0.017, 0.054);
  ctx.globalAlpha = alpha;
  polygon('#434d5a', [0.2, -0.022, 0.285, -0.042, 0.285, 0.042, 0.2, 0.022]);
  box('#0b0f16', 0.272, -0.03, 0.013, 0.06);
  if (loaded) {
    polygon('#c9d2de', [0.262, -0.012, 0.286, 0, 0.262, 0.012]);
    disc(LIGHTS[level - 1], 0.264, 0, 0.006);
  }
  drawReel(turn);
}

function topLight(blink: number): string {
  if (!blink) return '#3a4a58';
  return Math.sin(blink * S.time) > 0 ? '#aee8ff' : '#2c6f93';
}

/** Stands at `base`, its barrel at `angle` on the screen. */
export function drawLauncher(look: Launcher, { x, y }: Point, unit: number, angle: number): void {
  const ctx = standAt(x, y, unit);
  ctx.rotate(LAUNCHER_TILT);
  drawMount(look, unit);
  const barrel = standAt(0, -BARREL.drumUp);
  barrel.rotate(angle - LAUNCHER_TILT);
  barrel.translate(-BARREL.recoil * look.recoil, 0);
  drawBarrel(look);
  barrel.restore();
  disc('#2b323c', 0, -0.065, 0.014);
  disc(topLight(look.blink), 0, -0.095, 0.012);
  ctx.restore();
}
