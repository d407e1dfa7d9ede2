/*
 * Checks `denoise` on a made-up scene whose true light is known. Two halves with the same guides
 * but separate noise go in, and the result is judged by its relative error against the truth.
 */
import { expect, test } from 'vitest';
import { denoise } from './denoise';
import type { Passes } from './exr';
import { seededRandom } from './plane';

// Larger than one tile both ways, so that seams would show.
const [W, H] = [60, 52];
const truth = (pixel: number) => (pixel % W < 30 ? 0.05 : 0.5);

function half(seed: number): Passes {
  const random = seededRandom(seed);
  const fill = (value: (pixel: number) => number) => Float32Array.from({ length: W * H }, (_, i) => value(i));
  const channels: Passes['channels'] = { 'Depth.Z': fill(() => 5) };
  for (const axis of 'XYZ') channels[`Normal.${axis}`] = fill(() => 0.577);
  for (const colour of 'RGB') {
    channels[`DiffCol.${colour}`] = fill(truth);
    // The factor runs from 0.6 to 1.4 about a mean of 1, so the noise doesn't shift the light.
    channels[`Combined.${colour}`] = fill((i) => truth(i) * (0.6 + 0.8 * random()));
  }
  return { w: W, h: H, channels };
}

test('noise and a stray bright path go, and an edge stays sharp', () => {
  const first = half(12345);
  first.channels['Combined.R'][10 * W + 10] = 400;
  const errors = denoise(first, half(987)).rgb.map((light, i) => Math.abs(light / truth(Math.floor(i / 3)) - 1));
  // The mean of the two halves alone is off by 0.13 on average.
  expect(errors.reduce((sum, error) => sum + error) / errors.length).toBeLessThan(0.04);
  // The worst value has its own limit, since a smeared edge could hide in the mean.
  expect(Math.max(...errors)).toBeLessThan(0.35);
});
