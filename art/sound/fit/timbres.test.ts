import { expect, test } from 'vitest';
import { SND_PROF } from '../../../src/audio/profiles/table';
import { fullLoadLoudness } from './fitCar';
import { predict } from './model';
import { FITTED_CARS, kindOf, nearestKinds } from './targets';

test('every fitted profile is nearest to its own kind of engine', () => {
  const nearest = (car: string) => nearestKinds((rpm, gas) => predict(car, SND_PROF[car], rpm, gas))[0].kind;
  expect(FITTED_CARS.filter((car) => nearest(car) !== kindOf(car))).toEqual([]);
});

test('at full load all cars are within 3 LU', () => {
  const levels = Object.entries(SND_PROF).map(([key, profile]) => fullLoadLoudness(key, profile));
  expect(Math.max(...levels) - Math.min(...levels)).toBeLessThan(3);
});
