/** The sky's colours from the horizon up, mixed as light mixes. */

import { clamp01, lerp } from '../../../core/math';

export type Rgb = readonly [red: number, green: number, blue: number];
/** From the horizon (t = 0) to the zenith (t = 1). */
export type SkyGradient = readonly (readonly [t: number, red: number, green: number, blue: number])[];

const STOPS = [0, 0.05, 0.12, 0.22, 0.38, 0.55, 0.78, 1];
/** The height of the middle colour. */
const MIDDLE = 0.55;
/** From here up the darkening is in full force. */
const DARK_FROM = 0.25;

function toLight(channel: number): number {
  const c = channel / 255;
  return c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
}

function fromLight(light: number): number {
  const c = clamp01(light);
  return 255 * (c <= 0.0031308 ? 12.92 * c : 1.055 * c ** (1 / 2.4) - 0.055);
}

const mixed = (from: Rgb, to: Rgb, weight: number, i: number): number =>
  fromLight(lerp(toLight(from[i]), toLight(to[i]), weight));

/** `darken` dims all but the horizon, as the air gets thinner. */
export function kuAtmGrad(horizon: Rgb, middle: Rgb, zenith: Rgb, darken: number): SkyGradient {
  return STOPS.map((t) => {
    const low = t <= MIDDLE;
    const q = low ? t / MIDDLE : (t - MIDDLE) / (1 - MIDDLE);
    const weight = low ? 1 - (1 - q) ** 1.7 : q * q * (3 - 2 * q);
    const dim = 1 - (1 - darken) * Math.min(1, t / DARK_FROM);
    const channel = (i: number) => Math.round(dim * mixed(low ? horizon : middle, low ? middle : zenith, weight, i));
    return [t, channel(0), channel(1), channel(2)];
  });
}

/** The colour at a height; not rounded. */
export function kuAtmDur(gradient: SkyGradient, t: number): Rgb {
  const above = gradient.findIndex((stop) => stop[0] >= t);
  const [t1, ...to] = gradient[above < 0 ? gradient.length - 1 : Math.max(1, above)];
  if (above < 0) return to;
  const [t0, ...from] = gradient[Math.max(1, above) - 1];
  return mixRgb(from, to, (t - t0) / Math.max(1e-6, t1 - t0));
}

export const mixRgb = (from: Rgb, to: Rgb, share: number): Rgb => [
  lerp(from[0], to[0], share),
  lerp(from[1], to[1], share),
  lerp(from[2], to[2], share),
];

export const kuAtmRgb = (colour: Rgb): string => `rgb(${colour.map(Math.round).join(',')})`;

export const rgba = (colour: Rgb, alpha: number): string => `rgba(${colour.join(',')},${alpha})`;
