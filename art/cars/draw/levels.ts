// The game takes a picture's commonest tone for its paint, so the tones of every body are spread to the same pattern.
import { graph, type Point } from './curves';
import type { Sheet } from './sheet';
import { TONE } from './studio';

/** Below this the metal mirrors the ground, above it the sky. */
const HORIZON = 180;
/** Shares of the dark and of the light tones, and the tone that each is moved to. */
const DARK: Point[] = [[0.01, TONE.darkest], [0.22, 128], [0.5, 143], [0.78, 160]];
const LIGHT: Point[] = [[0.16, 208.5], [0.64, 222.5]];

/** A curve for the paint that is on the sheet now. */
export function levels(sheet: Sheet): (tone: number) => number {
  const all: number[] = [];
  for (let i = 0; i < sheet.tone.length; i += 13) if (sheet.ink[i * 5 + 4] > 0.98) all.push(sheet.tone[i]);
  const sorted = Float32Array.from(all).sort();
  const knots = (tones: Float32Array, pattern: Point[]) => pattern.map(([share, tone], i): Point => [tones[Math.floor(share * tones.length)] + i / 100, tone]);
  const curve = graph([
    ...knots(sorted.filter((tone) => tone < HORIZON - 1), DARK),
    [HORIZON, HORIZON + 4],
    ...knots(sorted.filter((tone) => tone > HORIZON && tone < 236), LIGHT),
    [TONE.lightest, TONE.lightest],
  ]);
  const table = Float32Array.from({ length: 8 * 256 }, (_, i) => curve(i / 8));
  return (tone) => table[Math.min(table.length - 1, Math.round(tone * 8))];
}
