/*
 * Pins down the car park's arithmetic and timing by driving its functions with a hand-set clock
 * and screen width, with no drawing involved. The tests share live module state: the setup before
 * each test resets the screen, the light menu and the device verdicts, but S.time, MEET and
 * MDRAG_TH carry over from one test to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { cihazBellekDusuk, DEVICE } from '../shell/device';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { stepRace } from './dragRace';
import { meetCarGeo, meetGeo } from './geometry';
import { menuLiteAtla, menuLiteOn } from './lightMode';
import { chooseFlashers } from './lightScene';
import { msesYer } from './sound';
import { APPROACH, MEET, MLITE, RUN, WAITING } from './state';
import { MDRAG_TH } from './thumbnails';

const FRAME = 1000 / 60;
const PICTURE = { cv: {} as HTMLCanvasElement, hoodImg: false, cached: false };

beforeEach(() => {
  Object.assign(shell, { SCREEN: 'menu', DW: 960, GQN: 2, RES_MODE: '1' });
  Object.assign(MLITE, { force: null, wake: -1e6, next: Infinity, nxt: 0, acc: 0 });
  DEVICE.weak = -1;
  // Null clears the kept memory verdict, so each table row below is judged by its own probe.
  DEVICE.low = null;
});
afterEach(() => vi.unstubAllGlobals());

// At 960 wide the camera travels 2260 - 960 = 1300, all of it by 47.5 s, half a sweep. Car 19 then
// stands at 64 + 242 * 8 - 1300 = 700, and index 99 is clamped to it.
test.each([
  [0, 3, 547.8],
  [0, 14, 790],
  [47.5, 10, 820],
  [47.5, 19, 700],
  [47.5, 99, 700],
])('at %d s car %d stands at %d', (time, car, x) => {
  S.time = time;
  expect(meetCarGeo(car, meetGeo()).x).toBeCloseTo(x, 1);
});

test.each([
  ['the top tier', {}, 2, null, false],
  ['the low tier', {}, 0, null, true],
  ['the middle tier with 4400 MB', { memTot: 4400 }, 1, null, true],
  ['the middle tier with more', { memTot: 4401 }, 1, null, false],
  ['the middle tier with more, but in need', { memTot: 8000, lowMem: true }, 1, null, true],
  ['the top tier with little memory', { memTot: 3000 }, 2, null, false],
  ['the low tier, switched off', {}, 0, '0', false],
  ['the top tier, switched on', {}, 2, '1', true],
])('the light menu on %s', (_, probe, tier, force, light) => {
  vi.stubGlobal('ZQDIAG', { probe: () => JSON.stringify(probe) });
  shell.GQN = tier;
  MLITE.force = force;
  expect(menuLiteOn()).toBe(light);
});

test('the verdict on the memory holds for the launch', () => {
  cihazBellekDusuk();
  vi.stubGlobal('ZQDIAG', { probe: () => '{"memTot":2000}' });
  expect(cihazBellekDusuk()).toBe(false);
});

/** Runs the display from `from` (ms), and gives the time step of each frame that is drawn. */
function drawnSteps(from: number, seconds: number): number[] {
  return Array.from({ length: 60 * seconds }, (_, frame) => {
    // Set afresh for each frame, because a drawn frame's step also carries the time of the skipped
    // ones.
    shell.FDT = 1 / 60;
    return menuLiteAtla(from + frame * FRAME) ? [] : [shell.FDT];
  }).flat();
}

test.each([
  ['usual', -1, 120],
  ['weak', 1, 300],
] as const)('an idle light menu on a %s device skips frames but loses no time', (_, weak, frames) => {
  MLITE.force = '1';
  DEVICE.weak = weak;
  const steps = drawnSteps(5000, 10);
  expect(steps).toHaveLength(frames);
  // Time still waiting in `acc` belongs to the next drawn frame, so it counts towards the ten
  // seconds.
  expect(steps.reduce((sum, step) => sum + step) + MLITE.acc).toBeCloseTo(10);
  expect(drawnSteps(90_000, 1).length, 'no burst after a pause').toBeLessThanOrEqual(frames / 10 + 1);
});

test('a touch gives a second at the full rate', () => {
  Object.assign(MLITE, { force: '1', wake: 5000 });
  expect([drawnSteps(5000, 1).length, drawnSteps(6000, 1).length]).toEqual([60, 12]);
});

test('only cars in full view flash in the light menu', () => {
  const chosen = new Set(Array.from({ length: 200 }, (_, launch) => chooseFlashers(977 * launch)).flat());
  expect([...chosen].sort()).toEqual([4, 5, 6]);
});

test('without the pair two different cars with closed hoods race, launch after 3.2 s and leave', () => {
  // These entries rule the fixed pair out, so the race falls back on parked cars; 11 and 15 have
  // open hoods, which leaves 3 and 14.
  MDRAG_TH.push('impossible', 'impossible');
  for (const car of [3, 11, 14, 15]) MEET.th[car] = PICTURE;
  const D = MEET.drag;
  const secondsUntil = (phase: number) => {
    const began = S.time;
    // The 60 s cap ends a stuck race, whose result then fails the limits below.
    for (; D.ph !== phase && S.time < began + 60; S.time += 1 / 60) stepRace(meetGeo(), 1 / 60);
    return S.time - began;
  };
  for (let race = 0; race < 8; race++) {
    expect(secondsUntil(APPROACH)).toBeLessThan(28.1);
    expect([D.i1, D.i2].sort((a, b) => a - b)).toEqual([3, 14]);
    expect(secondsUntil(RUN)).toBeCloseTo(3.2, 1);
    // The line is at max(0.42 * 960, 470) = 470, and the near car stops 30 behind it.
    expect([D.x1, D.x2]).toEqual([470, 440]);
    expect(secondsUntil(WAITING)).toBeLessThan(2);
  }
  // Eight launches offer 48 puffs, but the cap is 30, and stepRace alone never ages them.
  expect(MEET.parts).toHaveLength(30);
});

test('a car that passes from right to left is heard that way, and falls in pitch', () => {
  const [coming, going, gone] = [800, 160, -420].map((x) => ({ ...msesYer(x, -700, 1) }));
  expect([coming.pan, going.pan]).toEqual([0.5, -0.5]);
  expect([coming.doppler > 1, going.doppler < 1, gone.att]).toEqual([true, true, 0]);
});
