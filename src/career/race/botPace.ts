/** How fast the bots are: measured by the player's car, or by a recommended rating. */

import { clamp01, lerp, smoothstep } from '../../core/math';
import type { CameraZone, LevelOptions } from '../../drive/types/level';
import { _L } from '../../i18n/text';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { V100 } from '../../vehicle/motion';
import { myZQR } from '../../vehicle/rating';
import { Y2_ZQR_MIN } from '../levels/championships';

/** `a1` is the average acceleration from 0 to 100 km/h, m/s²; `vmax` is in m/s. */
interface BotPerf {
  a1: number;
  vmax: number;
}

/** Championship 150: rating, top speed, acceleration. */
// biome-ignore format: a table
const BOT2_CURVE = [
  [750, 72.15, 3.63], [800, 73.74, 3.78], [850, 75.58, 3.94], [900, 77.65, 4.12],
  [950, 79.96, 4.3], [1000, 82.51, 4.49], [1050, 85.3, 4.7], [1100, 88.33, 4.91],
];
/** Between these ratings the bots of plain races gain up to these shares (sınıf: class). */
const BOT_SINIF_C0 = 700;
const BOT_SINIF_C1 = 1000;
const BOT_SINIF_A = 0.08;
const BOT_SINIF_V = 0.04;
/** Bots brake for a camera at this rate, m/s², and pass it this many km/h under its limit. */
const BOT_RADAR_BR = 6;
const BOT_RADAR_DK = 10;

/** How a bot accelerates and how fast it gets, to match the player's car. */
export function botPerf(): BotPerf {
  const { t100, vmax } = carStats(null);
  return { a1: V100 / Math.max(2.5, t100 || 10), vmax: Math.max(20, (vmax || 150) / KMH_PER_MS) };
}

/** How a bot of a given rating accelerates, and how fast it gets. */
export function botPerfAtZQR(rating: number): BotPerf {
  const above = BOT2_CURVE.findIndex(([row]) => !(rating > row));
  const high = BOT2_CURVE[above < 0 ? BOT2_CURVE.length - 1 : above];
  const low = above > 0 ? BOT2_CURVE[above - 1] : high;
  const share = low === high ? 0 : (rating - low[0]) / (high[0] - low[0]);
  return { vmax: lerp(low[1], high[1], share), a1: lerp(low[2], high[2], share) };
}

/** The share of its acceleration that a bot has left at a speed. */
export function botAccK(v: number, vmax: number): number {
  return v < V100 ? 1 : 0.75 - 0.6 * clamp01((v - V100) / Math.max(1, vmax - V100));
}

/** The factors on acceleration and top speed that the player's rating gives the bots of a plain race. */
export function botSinifK(rating: number): { a: number; v: number } {
  const boost = Number.isFinite(rating)
    ? smoothstep(clamp01((rating - BOT_SINIF_C0) / (BOT_SINIF_C1 - BOT_SINIF_C0)))
    : 0;
  return { a: 1 + BOT_SINIF_A * boost, v: 1 + BOT_SINIF_V * boost };
}

/** A bot's speed inside a camera zone, m/s. */
export const botRadarVl = (limit: number): number => Math.max(limit / 2, limit - BOT_RADAR_DK) / KMH_PER_MS;

/** The highest speed at `d` from which a bot still gets down to a zone's speed in time. */
export function speedForCamera(trap: CameraZone, d: number): number {
  return Math.sqrt(botRadarVl(trap.lim) ** 2 + 2 * BOT_RADAR_BR * Math.max(0, trap.a - d));
}

export const speedsIn = (trap: CameraZone, d: number, v: number): boolean =>
  d >= trap.a && d <= trap.b && v * KMH_PER_MS > trap.lim;

/** The performance card of a race's recommended rating. */
export function y2Stats(level: LevelOptions): { t100: number; vmax: number } {
  const { a1, vmax } = botPerfAtZQR(level.rec ?? Y2_ZQR_MIN);
  return { t100: V100 / a1, vmax: vmax * KMH_PER_MS };
}

/** The player's car is too weak for championship 150. */
export const y2Blocked = (): boolean => !(myZQR() >= Y2_ZQR_MIN);

/** The line that sets a championship race's recommended rating beside the player's. */
export function y2RecText(level: LevelOptions): string {
  return _L('Önerilen ZQR {r} · Senin ZQR {m}').replace('{r}', `${level.rec}`).replace('{m}', `${myZQR()}`);
}

/** A rough top speed for a car's power score, m/s. */
export const speedOfScore = (score: number): number => 38 + 0.115 * score;
