/*
 * Checks how grip, chain warnings and the climbing limit follow from the level and the car's
 * state. `onLevel` changes the active level, which has to be loaded first, then seats a car and
 * sets its state.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { activeLevel, career } from '../drive/level';
import type { Level } from '../drive/types/level';
import { loadGame } from '../load';
import { S } from '../vehicle/state';
import { limitClimbWithoutChains, roadStep } from './road';
import { step } from './step';
import { seat } from './testKit';

function onLevel(road: Partial<Level>, state: Partial<typeof S>): void {
  // The level object is shared by all tests, so these fields are cleared before the new road is
  // laid over them.
  Object.assign(activeLevel()!, { grip: undefined, ice: undefined, chainOk: false, chainMax: undefined }, road);
  seat('hatch');
  Object.assign(S, state);
}

beforeAll(() => {
  loadGame();
  career.LEVEL = { ch: 0, idx: 0 };
});

afterAll(() => {
  career.LEVEL = null;
});

// Both ends of the ice count as ice. Chains add 0.3: 0.5 becomes 0.8, and 0.32 becomes 0.62.
it.each([
  [50, false, 0.5],
  [50, true, 0.8],
  [100, false, 0.32],
  [200, true, 0.62],
])('grips a snowy road at %i m, chains %s, by %f', (dist, chain, grip) => {
  onLevel({ grip: 0.5, ice: [{ a: 100, b: 200 }] }, { dist, chain });
  roadStep(1 / 60);
  expect(S.grip).toBeCloseTo(grip);
});

it('warns shortly before the speed limit of the chains', () => {
  onLevel({ chainMax: 60 }, { chain: true, speed: 50 / 3.6 });
  roadStep(1 / 60);
  expect(S.msg).toBe('');
  S.speed = 52 / 3.6;
  roadStep(1 / 60);
  expect(S.msg).toMatch(/^Yavaşla!.* 60 /);
});

it.each([
  [false, 726.5],
  [true, 5000],
])('holds a 7 %% ramp, chains %s, with %f N', (chain, traction) => {
  onLevel({ chainOk: true }, { chain, grade: 0.07 });
  step.trac = 5000;
  limitClimbWithoutChains();
  expect(step.trac).toBeCloseTo(traction, 0);
});
