/*
 * Checks the finished profiles through the predicting model instead of rendered audio: their
 * likeness to their own kind of engine, their even loudness and their idle on a small loudspeaker.
 * Filtering down to an empty list makes a failure name the cars.
 */
import { expect, test } from 'vitest';
import { SND_PROF } from '../../../src/audio/profiles/table';
import { IDLE_RPM } from '../../../src/vehicle/constants';
import { fullLoadLoudness } from './fitCar';
import { PHASES, predict } from './model';
import { FITTED_CARS, kindOf, nearestKinds } from './targets';

test('every fitted profile is nearest to its own kind of engine', () => {
  // Takes phases 1, 5 and 9 of the 13, which saves work for every car and kind.
  const phases = PHASES.filter((_, i) => i % 4 === 1);
  const nearest = (car: string) => nearestKinds((rpm, gas) => predict(car, SND_PROF[car], rpm, gas, phases))[0].kind;
  expect(FITTED_CARS.filter((car) => nearest(car) !== kindOf(car))).toEqual([]);
});

test('at full load all cars are within 3 LU', () => {
  const levels = Object.entries(SND_PROF).map(([key, profile]) => fullLoadLoudness(key, profile));
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(3);
});

test("every fitted engine's idle can be heard from a phone", () => {
  expect(FITTED_CARS.filter((car) => predict(car, SND_PROF[car], IDLE_RPM, 0).onPhone < -36)).toEqual([]);
});
