/*
 * Drives the shared crash bank through `kuKzs` on a faked audio rig, checking which sounds get one
 * of its three voices and what distance does to level and pan. The bank outlives each test, so its
 * voices are stopped and the car is put back first.
 */
import { existsSync } from 'node:fs';
import { beforeEach, expect, test, vi } from 'vitest';
import { startRig } from '../../audio/testing/rig';
import { S } from '../../vehicle/state';
import { KU_KZS, kuKzs, kuKzsMesafe } from './placed';

/** Every clip lasts a second, but the explosion never comes. */
vi.mock('../../audio/recordings', () => ({
  fetchRecording: (_: unknown, file: string, use: (recording: object) => void) =>
    file.includes('patlama') || use({ duration: 1 }),
}));

const { ac } = startRig();
/**
 * Dividing by takla's factor of 0.8 gives back the strength in percent: 0.5 is stored as 0.4, and
 * reads 50.
 */
const levels = () => KU_KZS.aktif.map(({ g }) => Math.round((100 * g) / 0.8));

beforeEach(() => {
  KU_KZS.stop();
  Object.assign(S, { dist: 0, laneVis: 1 });
});

test('every clip is there', () => {
  expect(Object.keys(KU_KZS.kazanc).filter((name) => !existsSync(`public/assets/crash/${name}.ogg`))).toEqual([]);
});

test('a fourth sound takes the place of the quietest, if it is louder', () => {
  // The second 0.3 only equals the quietest, so it is dropped; 0.6 is louder and cuts the first
  // 0.3.
  expect([0.5, 0.3, 0.7, 0.3, 0.6].map((k) => kuKzs('takla', 0, 1, k))).toEqual(['cal', 'cal', 'cal', 'atla', 'cal']);
  expect(levels()).toEqual([50, 70, 60]);
  ac.currentTime += 1.2;
  kuKzs('takla', 0, 1, 0.1);
  expect(levels()).toEqual([10]);
});

test('a missing clip is synthesised, and holds its voice against any other', () => {
  expect([0.1, 0.1, 0.1].map((k) => kuKzs('patlama', 0, 1, k))).toEqual(['sentez', 'sentez', 'sentez']);
  expect(kuKzs('carpma', 0)).toBe('atla');
});

test.each([
  [0, 2, 1, 0],
  [52, 1, 0.5, 0.433],
  [-600, 1, 0.08, -0.6],
])('%i m ahead in lane %i it is heard at %f from %f', (x, lane, gain, pan) => {
  expect(kuKzsMesafe(x, lane)).toEqual([expect.closeTo(gain), expect.closeTo(pan)]);
});
