/** Traffic lights and zebra crossings, with the signs that warn of them. */

import { lightState } from '../../../career/run/signals';
import { LS } from '../../../career/state';
import type { Level, Light, LightState } from '../../../career/types/level';
import { box, disc, line, plate, polygon, standAt, strokePath, trace } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { drawPedestrian } from '../../scenery/pedestrian';
import { CAR_NOSE, inView, levelX, SURFACE } from './placing';

/** Metres between a sign and what it warns of. */
const WARNING_LEAD = 65;
const POLE = '#7b8594';
const INK = '#14181f';

export const SIGNAL_COLOURS: Record<LightState, string> = { red: '#ff4d3f', yellow: '#ffd166', green: '#54c47a' };
const LAMPS = [
  { state: 'red', dark: '#3a1a1a', halo: 'rgba(255,77,63,0.22)' },
  { state: 'yellow', dark: '#3a321a', halo: 'rgba(255,209,102,0.22)' },
  { state: 'green', dark: '#16301f', halo: null },
] as const;

const SIGN_TRIANGLE = [0, -66, 12, -43, -12, -43];
const WALKER_LEGS = [-3, -46.5, 0, -52, 3, -46.5];
const WALKER_ARMS = [-3, -52, 0.3, -55.5, 3, -52.5];

function drawLightSign(): void {
  const ctx = standAt(0, -52);
  ctx.rotate(Math.PI / 4);
  plate('#f5c531', -12, -12, 24, 24, 3);
  strokePath(INK, 1.2);
  ctx.restore();
  plate(INK, -4, -63, 8, 22, 3);
  for (let i = 0; i < LAMPS.length; i++) disc(SIGNAL_COLOURS[LAMPS[i].state], 0, -59 + 7 * i, 2.6);
}

function drawCrossingSign(): void {
  plate('#2f6fb0', -14, -68, 28, 28, 3);
  polygon('#f4f6f9', SIGN_TRIANGLE);
  for (let x = -7.5; x < 7; x += 5.5) box(INK, x, -45.8, 4, 1.8);
  disc(INK, 0.5, -58, 1.5);
  line(INK, 1.6, 0.3, -56, 0, -51.5);
  trace(WALKER_LEGS);
  strokePath(INK, 1.2);
  trace(WALKER_ARMS);
  strokePath(INK, 1);
}

/** Moves the origin to a distance on the horizon; false, with nothing to restore, when that is out of view. */
function enter(distance: number, horizon: number): boolean {
  const x = levelX(CAR_NOSE, distance);
  if (!inView(x - 30, x + 30)) return false;
  standAt(x, horizon);
  return true;
}

function drawWarnings(hazards: readonly { d: number }[], horizon: number, drawSign: () => void): void {
  for (const { d } of hazards) {
    if (!enter(d - WARNING_LEAD, horizon)) continue;
    line(POLE, 3, 0, 2, 0, -40);
    drawSign();
    shell.ctx.restore();
  }
}

/** The three lamps in their housing, whose foot stands at `y` on the pole. */
function drawSignalHead(state: LightState, y: number, size: number): void {
  const ctx = standAt(14, y);
  ctx.scale(size, size);
  plate('#10151f', -9, -46, 18, 46, 5);
  strokePath('#39465c', 1);
  for (let i = 0; i < LAMPS.length; i++) {
    const lamp = LAMPS[i];
    const lit = lamp.state === state;
    disc(lit ? SIGNAL_COLOURS[state] : lamp.dark, 0, -38 + 15 * i, 5.5);
    if (lit && lamp.halo) disc(lamp.halo, 0, -38 + 15 * i, 10.5);
  }
  ctx.restore();
}

function drawTrafficLight(light: Light, horizon: number): void {
  if (!enter(light.d, horizon)) return;
  const state = lightState(light);
  box('rgba(244,246,249,0.85)', 0, SURFACE.top, 6, SURFACE.height);
  line('#59616e', 4, 14, 4, 14, -66);
  drawSignalHead(state, -60, 1);
  // A repeater low on the pole: the main head comes into view behind the gauges.
  drawSignalHead(state, -2, 0.64);
  shell.ctx.restore();
}

function drawZebra(distance: number, index: number, horizon: number): void {
  if (!enter(distance, horizon)) return;
  for (let y = 12; y < SURFACE.height; y += 15) box('rgba(255,255,255,0.7)', -20, y, 48, 9);
  const progress = LS.ped[index] ?? 0;
  const feet = SURFACE.top + SURFACE.height * (1 - progress);
  if (progress < 1) drawPedestrian(0, feet, 38 * progress, 1.15 - 0.38 * progress, index);
  shell.ctx.restore();
}

export function drawCrossings({ lights, peds }: Level, horizon: number): void {
  if (lights) drawWarnings(lights, horizon, drawLightSign);
  if (peds) drawWarnings(peds, horizon, drawCrossingSign);
  if (lights) for (const light of lights) drawTrafficLight(light, horizon);
  if (peds) for (let i = 0; i < peds.length; i++) drawZebra(peds[i].d, i, horizon);
}
