// What paint looks like under the studio's light. A side picture's grey says what the metal mirrors there: the ground
// where it is darker than the body's mean, then the sky, and the lamps overhead where it is lightest.
import type { Rgb } from '../../core/color';
import { clamp01, lerp } from '../../core/math';

const SKY: Rgb = [232, 241, 255];
/** The share of the sky that the clear coat mirrors, at the mean tone and in equal steps up to the lightest. */
const MIRRORED = [0, 0.012, 0.04, 0.1, 0.18, 0.29, 0.45, 0.72];
/** What a black paint mirrors on top of that, from the darkest ground (tone 0.6) to the horizon (tone 1). */
const MIRRORED_LOW = [0, 0.012, 0.035, 0.045, 0.02];
const DARKEST_TONE = 0.6;

function along(steps: readonly number[], share: number): number {
  const at = clamp01(share) * (steps.length - 1);
  const step = Math.min(Math.floor(at), steps.length - 2);
  return lerp(steps[step], steps[step + 1], at - step);
}

/**
 * One channel of a colour under clear coat. `tone` is the grey as a share of the body's mean, where all but the darkest
 * paints have their own colour; `shine` runs from 0 there to 1 in the highlights.
 */
export function lacquered(colour: Rgb, channel: number, tone: number, shine: number): number {
  const peak = Math.max(colour[0], colour[1], colour[2], 1);
  const own = colour[channel];
  const darkness = clamp01((110 - peak) / 70);
  const paleness = clamp01((Math.min(colour[0], colour[1], colour[2]) - 130) / 100);
  // White has no room above it, so it gives some up to its highlights.
  const level = own * (1 - 0.12 * paleness);
  // Shade deepens a colour instead of greying it: its weaker channels fall faster.
  const falloff = 1.05 + 0.8 * (1 - paleness) * Math.sqrt(1 - own / peak);
  const pigment = tone < 1 ? level * tone ** falloff : Math.min(255, level * (1 + lerp(0.28, 0.2, paleness) * shine));
  const low = along(MIRRORED_LOW, (tone - DARKEST_TONE) / (1 - DARKEST_TONE));
  const mirrored = along(MIRRORED, shine) * lerp(1, 1.1, darkness) + low * darkness;
  return pigment + Math.max(0, SKY[channel] - pigment) * mirrored;
}

/** Red, green and blue of a paint for each whole luma of the body's grey. Only a metallic paint has a `flake` colour. */
export function lacquerTable(colour: Rgb, flake: Rgb | null, mean: number, range: number): Float32Array {
  const table = new Float32Array(256 * 3);
  for (let at = 0; at < table.length; at++) {
    const [value, channel] = [Math.floor(at / 3), at % 3];
    const shine = clamp01((value - mean) / range);
    const tone = value / mean;
    const plain = lacquered(colour, channel, tone, shine);
    // Metallic paint falls off faster into the shade, and shines in a colour of its own.
    if (!flake) table[at] = plain;
    else if (shine === 0) table[at] = plain * (0.7 + 0.3 * tone);
    else table[at] = plain + Math.max(0, flake[channel] - plain) * Math.min(1, shine * 1.3) * 0.55;
  }
  return table;
}

/** From this blue up, a pale sky blue is bare metal. */
const METAL_FROM = 118;

/**
 * Chrome, steel and white are drawn pale blue, since anything greyer would take the paint. Once the paint is on, this
 * gives such a pixel its silver back; stronger blues, darker glass and all other colours stay.
 */
export function silver(data: Uint8ClampedArray, at: number): void {
  const red = data[at];
  const green = data[at + 1];
  const blue = data[at + 2];
  if (blue <= METAL_FROM || red >= blue || green > blue || green < red) return;
  const share = 0.88 * clamp01((blue - METAL_FROM) / 24) * clamp01((red / blue - 0.56) / 0.1);
  data[at] += (blue - red) * share;
  data[at + 1] += (blue - green) * share;
}
