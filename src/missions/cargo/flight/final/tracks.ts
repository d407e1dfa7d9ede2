/** The key tracks of the flight's last seconds: for the cinematics, the race camera and the engines' roar. */

import { clamp, clamp01, smoothstep } from '../../../../core/math';
import { KU } from '../../state';
import { KU_CFG } from '../../tuning.data';

export type Keys = readonly (readonly [time: number, value: number])[];

/** The take-off cinematic: its length, when it may be skipped, and the place of the staged one's highest peak. */
export const KU_SIN = { T: 8, skip: 2, zirve: 2600 };

/** The staged camera: slow at first, a fast sweep, over the peak. */
// biome-ignore format: a table
export const KU_SIN_KAM: Keys = [[0, 0], [1.9, 380], [3.1, 1280], [3.9, 1830], [5.4, 2600], [8, 3950]];
// biome-ignore format: a table
const ROAR: Keys = [[0, 0.55], [2.2, 0.8], [3.6, 1], [4.6, 0.9], [6.2, 0.4], [8, 0.12]];
const ROAR_LEAST = 0.12;

const SHORTEST = 1e-6;

/** The segment in which a time lies, by its end; 0 before the track, and its length after it. */
function segmentAt(keys: Keys, t: number): number {
  if (t <= keys[0][0]) return 0;
  const end = keys.findIndex(([time]) => time >= t);
  return end < 0 ? keys.length : end;
}

/** A track's value, at rest at every key. */
export function kuSinKey(keys: Keys, t: number): number {
  const i = segmentAt(keys, t);
  if (i === 0) return keys[0][1];
  if (i === keys.length) return keys[i - 1][1];
  const [[t0, v0], [t1, v1]] = [keys[i - 1], keys[i]];
  return v0 + (v1 - v0) * smoothstep((t - t0) / Math.max(SHORTEST, t1 - t0));
}

/** The slope at a key; the ends of a track are level. */
function slopeAt(keys: Keys, i: number): number {
  if (i <= 0 || i >= keys.length - 1) return 0;
  return (keys[i + 1][1] - keys[i - 1][1]) / Math.max(SHORTEST, keys[i + 1][0] - keys[i - 1][0]);
}

/** A track's value that passes smoothly through every key. */
export function kuSinKeyC(keys: Keys, t: number): number {
  const i = segmentAt(keys, t);
  if (i === 0) return keys[0][1];
  if (i === keys.length) return keys[i - 1][1];
  const [[t0, v0], [t1, v1]] = [keys[i - 1], keys[i]];
  const h = Math.max(SHORTEST, t1 - t0);
  const u = (t - t0) / h;
  const [u2, u3] = [u * u, u * u * u];
  return (
    (2 * u3 - 3 * u2 + 1) * v0 +
    (u3 - 2 * u2 + u) * h * slopeAt(keys, i - 1) +
    (-2 * u3 + 3 * u2) * v1 +
    (u3 - u2) * h * slopeAt(keys, i)
  );
}

/** Seconds into the cinematic. */
export const kuSinT = (): number => clamp(KU_CFG.zaferT - KU.zT, 0, KU_SIN.T);

export const kuSinSes = (): number => Math.max(ROAR_LEAST, kuSinKey(ROAR, kuSinT()));

/** Skips the cinematic, once that is allowed. */
export function kuSinAtla(): boolean {
  if (KU.ph !== 'zafer' || kuSinT() < KU_SIN.skip) return false;
  KU.zT = Math.min(KU.zT, 0.001);
  return true;
}

/** The final camera has the picture. */
export const kuZcOn = (): boolean => KU.zc !== null && (KU.ph === 'zafer' || KU.ph === 'sonuc');

// biome-ignore format: a table
const FINAL = {
  zoom: [[1.6, 0.5], [4, 0.55], [6, 0.48], [8, 0.3]] as Keys,
  dx: [[0, 0], [2, -60], [4.6, -110], [6.6, -40], [8, 40]] as Keys,
  dy: [[0, 0], [2, 20], [3.8, 34], [5.6, 30], [8, 14]] as Keys,
};

const finalTime = (): number => Math.min(KU.zc?.t ?? 0, KU_SIN.T);

/** The final camera's zoom, which goes on widening under the result card. */
export function kuZcZ(): number {
  const { t, z0 } = KU.zc ?? { t: 0, z0: 1 };
  if (t > KU_SIN.T) return 0.3 * Math.max(0.5, 1 - 0.04 * (t - KU_SIN.T));
  return kuSinKeyC([[0, z0], ...FINAL.zoom], t);
}

export const kuZcDX = (): number => (kuZcOn() ? kuSinKeyC(FINAL.dx, finalTime()) : 0);
export const kuZcDY = (): number => (kuZcOn() ? kuSinKeyC(FINAL.dy, finalTime()) : 0);

/** How much of the far ridge shows: it fades as the final camera begins. */
export const kuRidgeUzakA = (): number => (kuZcOn() ? clamp01(1 - (KU.zc?.t ?? 0) / 0.6) : 1);
