/*
 * Drives the race camera frame by frame at held speeds and checks the zoom and shift it gives,
 * then the blur of the lane dashes. The camera's state lives on between calls, so the order of the
 * drives within a test matters: each goes on from where the last one left off.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { setModes } from '../drive/mode';
import { heist } from '../missions/heist/mode';
import { MSN3 } from '../missions/heist/state';
import { go } from '../shell/navigation';
import { S } from '../vehicle/state';
import { fovDX, fovInvX, fovInvY, fovSet, fovTarget, fovTick, fovX, fovY, fovZ, loadCameraSetting } from './camera';
import { laneBlur, serHizDikme } from './speedBlur';
import { FOV } from './state';

const FRAME = 1 / 60;

/** Holds a speed for some seconds and gives the camera of every frame. */
function drive(speed: number, seconds: number): { z: number; dx: number }[] {
  S.speed = speed;
  return Array.from({ length: Math.round(seconds / FRAME) }, () => {
    fovTick(FRAME);
    return { z: fovZ(), dx: fovDX() };
  });
}

/**
 * Dropping the first frame shifts the index by one, so `frames[i]` is the frame before `z`.
 */
const fastestZoom = (frames: { z: number }[]) =>
  Math.max(...frames.slice(1).map(({ z }, i) => Math.abs(z - frames[i].z) / FRAME));

beforeEach(() => {
  go('game');
  MSN3.on = false;
  FOV.on = true;
  // An inactive camera is placed at its target by the next tick, instead of easing there from the
  // last test's position.
  FOV.act = false;
});

// At 12 m/s the speed is halfway from 2 to 22, so the zoom is halfway from 1.13 to 1.
describe('the race camera', () => {
  it.each([
    [0, 1.13],
    [12, 1.065],
    [-22, 1],
    [39, 0.96],
    [60, 0.92],
    [76, 0.8923],
    [90, 0.86],
  ])('aims at %d m/s for a zoom of %d', (speed, zoom) => {
    expect(fovTarget(speed)).toBeCloseTo(zoom, 3);
  });

  it('starts seated, springs away with a small overshoot and creeps back without one', () => {
    expect(drive(0, FRAME)[0]).toEqual({ z: 1.13, dx: expect.closeTo(203) });
    const away = drive(28, 8);
    // 0.068 is the overshoot of a spring with a damping ratio of 0.65, as a share of the 203
    // travelled.
    expect(Math.min(...away.map(({ dx }) => dx)) / -203).toBeCloseTo(0.068, 2);
    expect(fastestZoom(away)).toBeCloseTo(0.1, 5);

    const back = drive(0, 15);
    expect(Math.max(...back.map(({ dx }) => dx))).toBeLessThanOrEqual(203);
    expect(fovDX()).toBeCloseTo(203, 0);
    expect(fastestZoom(back)).toBeCloseTo(0.05, 5);
  });

  it('is not pumped by a gear change, nor thrown by a long frame or a broken speed', () => {
    drive(22, 1);
    // At 20 the followed speed stays 22, being below 20 + 2.5, so the zoom does not move.
    expect(drive(20, 2).at(-1)?.z).toBe(1);
    S.speed = Number.NaN;
    fovTick(30);
    expect(Math.abs(fovDX())).toBeLessThan(203);
  });

  it('maps points there and back', () => {
    drive(0, 1);
    // 190 is the zoom's fixed point, so only the shift of 203 moves it.
    expect(fovX(190)).toBeCloseTo(393);
    expect(fovInvX(fovX(700))).toBeCloseTo(700);
    expect(fovInvY(fovY(60))).toBeCloseTo(60);
  });

  it('stays plain in the heist, and once switched off, also after a restart', () => {
    setModes([heist]);
    MSN3.on = true;
    expect(drive(0, 1).at(-1)).toEqual({ z: 1, dx: 0 });
    MSN3.on = false;
    fovSet(false);
    // Set back on in memory, so that only the stored setting can switch it off.
    FOV.on = true;
    loadCameraSetting();
    expect(drive(0, 1).at(-1)).toEqual({ z: 1, dx: 0 });
    expect(fovX(333)).toBe(333);
  });
});

it('smears dashes with speed, and closes their gaps only at the very top', () => {
  const blurAt = (kmh: number) => laneBlur(29, 64, kmh / 3.6);
  expect(blurAt(60)).toBe(0);
  expect(blurAt(200)).toBeGreaterThan(10);
  expect(blurAt(200)).toBeLessThan(35);
  // 35 is what 29 leaves of 64, so the gap is just closed.
  expect(blurAt(230)).toBeCloseTo(35);
  expect(serHizDikme(199 / 3.6)).toBe(0);
  expect(serHizDikme(230 / 3.6)).toBeCloseTo(103);
});
