/*
 * Feeds withClatter a plain sine loop: at idle it must fill the phone's band without seam or
 * clipping, at high revs add next to nothing.
 */
import { expect, test } from 'vitest';
import { TAU } from '../../../src/core/math';
import { filtered, loudness, PHONE_SPEAKER, peakOf, RATE, sharpest } from '../measure';
import { engine } from '../simulator/engines.data';
import { joined } from '../waves';
import { withClatter } from './clatter';

/** Two seconds of an engine that only hums. */
function humming(rpm: number) {
  const cycles = Math.round(rpm / 60);
  // A cycle lasts 120 / rpm seconds, and only whole ones close the loop: 850 rpm gives 14, about
  // 1.98 s.
  const samples = Math.round((cycles * 120 * RATE) / rpm);
  const wave = new Float32Array(samples).map((_, i) => 0.2 * Math.sin((TAU * 4 * cycles * i) / samples));
  return { wave, cycles };
}

test.each(['rs6c8', 'hatch', 'polo12'])('a phone plays half of the idling %s, in a loop without a seam', (car) => {
  const { wave, cycles } = humming(850);
  const near = withClatter(wave, engine(car), 850, cycles);
  expect(loudness(filtered(near, ...PHONE_SPEAKER)) - loudness(near)).toBeCloseTo(-3, 0);
  // End followed by start puts the seam in the middle.
  const seam = joined([near.subarray(-200), near.subarray(0, 200)]);
  expect(sharpest(seam)).toBeLessThanOrEqual(sharpest(near));
  expect(peakOf(near)).toBeLessThan(1);
});

test('an engine that revs is left as it is', () => {
  // By 4800 rpm the wanted share has fallen to about -33 dB.
  const { wave, cycles } = humming(4800);
  expect(peakOf(withClatter(wave, engine('hatch'), 4800, cycles).map((x, i) => x - wave[i]))).toBeLessThan(0.01);
});
