// The game takes a picture's commonest tone for its paint, so the tones of every body are spread to the same pattern.
import { graph, type Point } from './curves';
import type { Sheet } from './sheet';
import { TONE } from './studio';

/** Below this the metal mirrors the ground, above it the sky. */
const HORIZON = 180;
/** With a larger share of dark tones, one of those would be the commonest. */
const MOST_DARK = 0.56;
/** Shares of the dark and of the light tones, and the tone that each is moved to. */
const DARK: Point[] = [
  [0.01, TONE.darkest],
  [0.2, 128],
  [0.43, 144],
  [0.66, 160],
  [0.87, 176],
];
const LIGHT: Point[] = [
  [0.03, 196],
  [0.2, 208.5],
  [0.42, 215],
  [0.64, 222.5],
  [0.85, 236],
  [0.975, TONE.lightest],
];

/** A curve for the paint that is on the sheet now. */
export function levels(sheet: Sheet): (tone: number) => number {
  const all: number[] = [];
  for (let i = 0; i < sheet.tone.length; i += 13) if (sheet.ink[i * 5 + 4] > 0.98) all.push(sheet.tone[i]);
  const sorted = Float32Array.from(all).sort();
  const horizon = Math.min(HORIZON, sorted[Math.floor(MOST_DARK * sorted.length)]);
  const knots = (tones: Float32Array, pattern: Point[]) =>
    pattern.map(([share, tone], i): Point => [tones[Math.floor(share * tones.length)] + i / 100, tone]);
  const curve = graph([
    ...knots(
      sorted.filter((tone) => tone < horizon - 1),
      DARK,
    ),
    [horizon, HORIZON + 8],
    ...knots(
      sorted.filter((tone) => tone > horizon),
      LIGHT,
    ),
  ]);
  const table = Float32Array.from({ length: 8 * 256 }, (_, i) => curve(i / 8));
  return (tone) => table[Math.min(table.length - 1, Math.round(tone * 8))];
}
