/** What road, faults and nitro do to a run, judged by how the car goes. */

import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { enterMadeUp, newCareer } from '../career/testKit';
import { mulberry32 } from '../core/random';
import type { Fault, LevelOptions } from '../drive/types/level';
import { loadGame } from '../load';
import { kmh } from '../vehicle/motion';
import { type Gear, S, vehicle } from '../vehicle/state';
import { changeLane } from './lanes/laneChange';
import { fireNitro } from './nitro';
import { cruise, drive } from './testKit';

/**
 * The start and inputs of one scripted drive. `from` is in km/h, and pedals that are not named
 * keep what entering the level gave them.
 */
interface Run {
  car: string;
  gear: Gear;
  from: number;
  pedals: Partial<Pick<typeof S, 'gas' | 'brake' | 'clutch'>>;
  seconds: number;
}

const PULLING: Run = { car: 'hatch', gear: '3', from: 60, pedals: { gas: 1 }, seconds: 3 };
const HAULING: Run = { ...PULLING, gear: '4', seconds: 12 };
const COASTING: Run = { ...PULLING, pedals: { clutch: 1 } };
const BRAKING: Run = { ...PULLING, from: 90, pedals: { clutch: 1, brake: 0.7 }, seconds: 2 };
const SURGING: Run = { ...PULLING, car: 'm2', from: 70, seconds: 1 };
const FAULTS: Required<Fault> = { clutch: 0.3, brake: 0.5, mis: true, turbo: true, heat: true };
const ICE: LevelOptions = { ice: [{ a: 0, b: 500 }] };

beforeEach(() => {
  loadGame();
  newCareer();
});

afterEach(() => vi.restoreAllMocks());

/** km/h at the end of a run in the drive that has just begun. */
function speedAfter({ gear, from, pedals, seconds }: Run): number {
  // Faults come and go by chance: every run gets the same luck.
  vi.spyOn(Math, 'random').mockImplementation(mulberry32(1));
  // `cruise` puts the rpm in line with speed and gear, so the run starts with the car already
  // rolling and nothing for the clutch to catch up on.
  cruise(gear, from);
  Object.assign(S, { running: true, waterT: 85 }, pedals);
  drive(seconds);
  return kmh();
}

/**
 * The car is chosen before the level is entered, and the run comes last, since it writes speed and
 * pedals over the state of the new drive.
 */
function onRoad(road: LevelOptions, run: Run): number {
  vehicle.CAR = run.car;
  enterMadeUp(road);
  return speedAfter(run);
}

it.each<[string, LevelOptions, Run, 'slower' | 'faster']>([
  ['uphill it pulls less', { grade: 0.08 }, PULLING, 'slower'],
  ['downhill it rolls on', { grade: -0.08 }, COASTING, 'faster'],
  ['on ice the power does not reach the road', ICE, SURGING, 'slower'],
  ['on ice the brakes do less', ICE, BRAKING, 'faster'],
  ['a worn clutch slips', { fault: { clutch: 0.3 } }, HAULING, 'slower'],
  ['worn brakes do less', { fault: { brake: 0.5 } }, BRAKING, 'faster'],
])('%s', (_, road, run, outcome) => {
  // Both runs share car, start, pedals and luck, so the difference in km/h comes from the road
  // alone.
  const gain = onRoad(road, run) - onRoad({}, run);
  // The sign is turned for 'slower': a gain of -5 km/h counts as 5 and passes, while one of -2
  // does not.
  expect(outcome === 'faster' ? gain : -gain).toBeGreaterThan(3);
});

it('spins its wheels on snow where a dry road holds them', () => {
  const spin = [{}, { grip: 0.4 }].map((road) => {
    onRoad(road, { ...PULLING, from: 70, seconds: 0.5 });
    return S.spin > 0;
  });
  expect(spin).toEqual([false, true]);
});

it('gains from nitro also at speeds where power is the limit', () => {
  const flatOut: Run = { car: 'm2', gear: '5', from: 210, pedals: { gas: 1 }, seconds: 4 };
  const plain = onRoad({}, flatOut);
  // `fireNitro` has to come between entering and driving, so `onRoad` cannot be used here. The car
  // is still the one that the plain run chose.
  enterMadeUp({});
  S.nos = 1;
  fireNitro();
  expect(speedAfter(flatOut) - plain).toBeGreaterThan(5);
});

/** Flat out on the limiter with all that can be wrong with a car, one nitro shot, three lanes and no mercy. */
function abuse(): void {
  onRoad({ lanes: 3, winter: 1, grip: 0.4, grade: 0.05, fault: FAULTS, hotOil: 120, hotBrakes: 500 }, PULLING);
  fireNitro();
  Object.assign(S, { waterT: 135, chain: true });
  drive(20, (t) => {
    Object.assign(S, { gas: t % 2 < 1.5 ? 1 : 0, clutch: t % 3 < 0.2 ? 1 : 0, brake: t % 5 < 0.5 ? 1 : 0 });
    // At 60 steps a second this holds for the first two steps of each second. The direction turns
    // every two seconds.
    if (t % 1 < 0.02) changeLane(t % 4 < 2 ? 1 : -1);
  });
}

it('leaves nothing of an abused car to the next drive but its damage', () => {
  const stateAfterRun = () => {
    // The clock is part of the state compared below, so both runs must start from the same time.
    S.time = 0;
    onRoad({}, HAULING);
    // `S` is one live object, so only a copy can be compared after later drives.
    return { ...S };
  };
  const first = stateAfterRun();
  abuse();
  const { dmg, pistonBroken, brokenCyl } = S;
  enterMadeUp({});
  expect(S).toMatchObject({ dmg, pistonBroken: true, brokenCyl });
  expect(pistonBroken).toBe(true);

  // Damage is meant to stay, so it is cleared by hand. `brokenCyl` is not, which is why the
  // expected state takes it over.
  const damage = { dmg: 0, dmgSavedAt: 0, pistonBroken: false, blockCracked: false, dmgWarned: false };
  Object.assign(S, damage);
  expect(stateAfterRun()).toEqual({ ...first, brokenCyl });
});
