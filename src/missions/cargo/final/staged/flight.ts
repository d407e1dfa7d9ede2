/** The plane in the staged take-off: it skims the near ridge, and flies off into the light. */

import { box, strokePath } from '../../../../shell/draw/shapes';
import { PXM } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { rollFor } from '../../flight/final/bank';
import { type Keys, kuSinKey } from '../../flight/final/tracks';
import { kuUcakYeni } from '../../flight/plane';
import { kuUcakCiz } from '../../plane/drawing';
import type { Plane } from '../../types';
import { nearCrestY, stage } from './view';

// biome-ignore format: a table
const TRACKS = {
  size: [[0, 0.6], [2, 0.66], [3.8, 1], [5.3, 0.86], [6.6, 0.36], [8, 0.13]],
  /** Share of the screen's width. */
  x: [[0, 0.3], [2.2, 0.5], [4, 0.48], [5.3, 0.55], [8, 0.76]],
  /** Below the horizon, as a share of the screen's height. */
  y: [[0, 0.19], [2.2, 0.07], [3.8, -0.02], [5.4, -0.1], [8, -0.2]],
  clearance: [[2.2, 70], [3.4, 20], [4.1, 11], [5, 40], [8, 90]],
  bank: [[0, 0], [1.6, 0.06], [3.5, 0.3], [5, 0.14], [8, 0.02]],
  pitch: [[0, 9], [2, 6], [4, 3], [8, 4]],
  gear: [[0, 1], [1.5, 0.9], [2.1, 0]],
} satisfies Record<string, Keys>;

/** While the ridge is under it, s. */
const OVER_RIDGE = { from: 2, to: 5.6 };
const LONGEST_STEP = 0.25;
const USUAL_STEP = 1 / 60;
const FOLLOWS = 17;

/** Where the plane is on the screen, its size, and the crest below it. Its height follows smoothly since the time `tp`. */
export const flight = { x: 0, sy: 0, tp: 0, size: 1, crestY: 0, clearance: 0 };

export function stepFlight(): void {
  const { t, W, H, horizon, zoom } = stage;
  flight.x = W * kuSinKey(TRACKS.x, t);
  flight.size = kuSinKey(TRACKS.size, t);
  flight.crestY = nearCrestY(flight.x);
  flight.clearance = kuSinKey(TRACKS.clearance, t) * zoom;
  const overRidge = t >= OVER_RIDGE.from && t <= OVER_RIDGE.to;
  const wanted = horizon + H * kuSinKey(TRACKS.y, t);
  const target = overRidge ? Math.min(wanted, flight.crestY - flight.clearance) : wanted;

  const passed = t - flight.tp;
  const dt = passed > 0 && passed <= LONGEST_STEP ? passed : USUAL_STEP;
  flight.tp = t;
  flight.sy = t < 0.05 ? target : flight.sy + (target - flight.sy) * (1 - Math.exp(-FOLLOWS * dt));
  if (overRidge) flight.sy = Math.min(flight.sy, flight.crestY - 1);
}

function drawGlow(): void {
  const { t, X0, X1, horizon, pal } = stage;
  if (t < 5.6) return;
  box(`rgba(${pal.hale},${0.18 * Math.min(1, (t - 5.6) / 2.2)})`, X0, horizon - 4, X1 - X0, 8);
}

const SPEED_LINES = 6;

function drawSpeedLines(): void {
  const { t } = stage;
  if (t < 2.4 || t > 6.8) return;
  const { ctx } = shell;
  const { x, sy, size } = flight;
  ctx.globalAlpha = 0.14 + 0.1 * Math.sin(7 * t);
  ctx.beginPath();
  for (let q = 0; q < SPEED_LINES; q++) {
    const from = x - (260 + 60 * q) * size;
    const y = sy - (40 + 11 * q) * size;
    ctx.moveTo(from, y);
    ctx.lineTo(from - 160 * size, y + 3);
  }
  strokePath('rgba(255,255,255,0.55)', 1.2);
  ctx.globalAlpha = 1;
}

const buffet = (t: number): number => (t >= 2.6 && t <= 5.4 ? 0.035 * Math.sin(9.5 * t) : 0);

/** The mission's plane as it is played here. */
const actor = kuUcakYeni(0, 0, 0);

export function drawStagedPlane(plane: Plane): void {
  const { t } = stage;
  const gearPos = kuSinKey(TRACKS.gear, t);
  Object.assign(actor, plane, {
    ...{ h: 999, th: kuSinKey(TRACKS.pitch, t), salTh: 0, roll: rollFor(kuSinKey(TRACKS.bank, t) + buffet(t)) },
    ...{ gearPos, gear: gearPos > 0.5 ? 1 : 0, flap: 1, thr: 1, ramp: 0, kirik: false, pervW: 70, sin: true },
  } satisfies Partial<Plane>);
  drawGlow();
  drawSpeedLines();
  const s = PXM * flight.size;
  kuUcakCiz(flight.x - 15 * s, flight.sy, actor, flight.sy, flight.sy, s);
}
