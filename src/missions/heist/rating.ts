/** The faster the player's car, the faster and longer the heist. */

import { guard } from '../../core/guard';
import { drivesLentCar } from '../../garage/loan';
import { KMH_PER_MS } from '../../vehicle/constants';
import { carStats } from '../../vehicle/estimator';
import { myZQR } from '../../vehicle/rating';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { Scaling } from './types';

/** The settings that are speeds, accelerations or distances, and those that are times. */
// biome-ignore format: a list
const MSN3_ZQR_SK = [
  'konvoyAhead', 'polBehind', 'escapeDist', 'copSpawnBehind', 'tirMaxKmh', 'startKmh', 'polAcc', 'polDec',
  'botBand', 'botTautBand', 'botAcc', 'botDec', 'tirAcc', 'polStumbleDv', 'ramUnderMax', 'ramDecel', 'copCrashDec',
  'dorseAcc', 'dorseDec', 'ropeHoldK', 'ramPlayerDv', 'ramCrashDv', 'dorseHitDv', 'civWreckDec', 'trfGoAcc', 'botCatchV',
] as const;
const MSN3_ZQR_ZK = ['catchT', 'frenMaxT', 'copSpawnGap', 'copRespawnT', 'maxT'] as const;

type SpeedKey = (typeof MSN3_ZQR_SK)[number];
type TimeKey = (typeof MSN3_ZQR_ZK)[number];

const SCALED_BY: Partial<Record<string, 's' | 'z'>> = Object.fromEntries([
  ...MSN3_ZQR_SK.map((key) => [key, 's']),
  ...MSN3_ZQR_ZK.map((key) => [key, 'z']),
]);

/** A setting, scaled to the player's rating. */
export function msn3Kv(key: SpeedKey | TimeKey): number {
  const factor = SCALED_BY[key];
  return C[key] * (factor && MSN3.zqrS ? MSN3.zqrS[factor] : 1);
}

export const msn3ZqrValid = (rating: number): boolean => rating >= 100 && rating <= 3000;

/** A column of the table for a rating: 1 speeds and distances, 2 times, 3 pressure. An invalid rating changes nothing. */
export function msn3ZqrInterp(rating: number, column: 1 | 2 | 3): number {
  const rows = C.zqrScale;
  if (rows.length === 0 || !msn3ZqrValid(rating)) return 1;
  const above = rows.findIndex(([from]) => from >= rating);
  if (above === 0) return rows[0][column];
  if (above < 0) return rows[rows.length - 1][column];
  const [low, high] = [rows[above - 1], rows[above]];
  return low[column] + ((high[column] - low[column]) * (rating - low[0])) / (high[0] - low[0]);
}

const neutral = (rating: number): Scaling => ({
  ok: false,
  zqrP: rating,
  zqrB: null,
  zqrT: null,
  ...{ s: 1, z: 1, p: 1, sP: 1, sB: 1, bv: 1, vk: 1 },
});

function crewRating(player: number, partner: number): number {
  if (C.zqrTeam === 'min') return Math.min(player, partner);
  return C.zqrTeam === 'max' ? Math.max(player, partner) : (player + partner) / 2;
}

export function msn3ZqrCalc(rating: number): Scaling {
  if (!C.zqrOn || !msn3ZqrValid(rating)) return neutral(rating);
  const partner = rating * (C.botZqrK > 0 && Number.isFinite(C.botZqrK) ? C.botZqrK : 1);
  const crew = crewRating(rating, partner);
  const [s, sP, sB] = [crew, rating, partner].map((each) => msn3ZqrInterp(each, 1));
  const [z, p] = [msn3ZqrInterp(crew, 2), msn3ZqrInterp(crew, 3)];
  return { ok: true, zqrP: rating, zqrB: partner, zqrT: crew, s, z, p, sP, sB, bv: sB / sP, vk: s / sP };
}

/** For the car that the player drives now; the crew's car is the same for everyone. */
export function msn3ZqrS(): Scaling {
  return msn3ZqrCalc(drivesLentCar() ? Number.NaN : (guard(myZQR) ?? Number.NaN));
}

/** The top speed of the player's car, m/s. */
export function msn3VL(): number {
  const stats = guard(carStats, null);
  return stats ? Math.max(30, (stats.vmax || 190) / KMH_PER_MS) : 55;
}
