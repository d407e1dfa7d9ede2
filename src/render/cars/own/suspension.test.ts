/*
 * Drives the own car's suspension frame by frame over the Bosphorus bridge and checks what it
 * shows. `drive` resets the model, then moves time and distance together, so each test reads a
 * list of frames. The bridge's first joint, at 422 m, is the bump that the moving tests cross.
 */
import '../../../maps/registry';
import { beforeEach, describe, expect, it } from 'vitest';
import { MAPS } from '../../../drive/maps/current';
import { maps } from '../../../drive/maps/state';
import { go } from '../../../shell/navigation';
import { S, vehicle } from '../../../vehicle/state';
import { TSUS } from '../../state';
import { JOINTS, tsusOlay } from './roadProfile';
import { restartSuspension, tsusTick } from './suspension';

const AT_REST = { f: 0, r: 0, b: 0, p: 0, ust: false };

// The screen must be the game, as the tick puts everything at rest on any other; the map is set
// anew because one test changes it.
beforeEach(() => {
  go('game');
  vehicle.CAR = 'hatch';
  maps.CUR_MAP = MAPS.findIndex((map) => map.key === 'bogaz');
});

/** Drives from a distance, and gives what each frame showed. */
function drive(from: number, speed: number, seconds: number, hertz = 60) {
  Object.assign(S, { time: 0, dist: from, speed });
  // The tick after the restart only takes time 0 and `from` as its starting point, so the first
  // frame listed is already a step on.
  restartSuspension();
  tsusTick();
  return Array.from({ length: seconds * hertz }, () => {
    S.time += 1 / hertz;
    S.dist += speed / hertz;
    tsusTick();
    // A copy, since the ticks write into one shared object.
    return { ...TSUS };
  });
}

describe('the suspension', () => {
  it('stands still under a standing car', () => {
    for (const { f, r, b, p } of drive(422, 0, 1))
      expect(Math.abs(f) + Math.abs(r) + Math.abs(b) + Math.abs(p)).toBeCloseTo(0, 6);
  });

  it('takes a joint front wheel first, alike at any frame rate, and settles', () => {
    // The run ends at 460 m, short of the next joint at 472, so the body has time to settle.
    const frames = drive(410, 20, 2.5);
    const lifts = (wheel: 'f' | 'r') => frames.findIndex((frame) => frame[wheel] > 1);
    expect(lifts('f')).toBeGreaterThan(0);
    expect(lifts('r')).toBeGreaterThan(lifts('f') + 5);
    expect(Math.abs(frames[frames.length - 1].b)).toBeLessThan(0.1);
    // Frame 89 at 120 Hz and frame 44 at 60 Hz both show 0.75 s.
    expect(drive(410, 20, 1, 120)[89].b).toBeCloseTo(frames[44].b, 3);
  });

  // Each row breaks one limit: 0.3 s exceeds the longest frame of 0.25 s, though 6 m is within its
  // allowance of 9.5 m; 50 m in 1/60 s far exceeds about 2.4 m; and comparisons with NaN are
  // false.
  it.each([
    ['a long frame', 0.3, 6],
    ['a jump along the road', 1 / 60, 50],
    ['a distance that is no number', 1 / 60, Number.NaN],
  ])('starts afresh after %s', (_, seconds, metres) => {
    expect(drive(410, 20, 0.75).at(-1)).not.toEqual(AT_REST);
    S.time += seconds;
    S.dist += metres;
    tsusTick();
    expect(TSUS).toEqual(AT_REST);
  });

  it('finds the joints of the Bosphorus bridge, but none beside a tower, and none on another map', () => {
    tsusOlay(400);
    expect([JOINTS.ol, JOINTS.kd]).toEqual([[422], [472, 522, 622, 672]]);
    maps.CUR_MAP = MAPS.findIndex((map) => map.key === 'jp');
    tsusOlay(400);
    expect([JOINTS.ol, JOINTS.kd]).toEqual([[], []]);
  });
});
