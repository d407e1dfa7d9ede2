/*
 * Plays the pedals as a player would, through the shared `S`, `keys` and `pointerMap`, and checks
 * what the pedal code and its guide make of it. A grab puts a handler into `pointerMap`, frames
 * let keys and springs act, and a lift runs the handler's release. The last tests send fingers
 * over a scrolling list through the same map.
 */
import { beforeEach, expect, test } from 'vitest';
import { pedgAyarSet, pedgFrenAcik, pedgMod, pedgStopNeden } from '../../render/controls/pedalGuide';
import { go } from '../../shell/navigation';
import { keys, PEDG, pointerMap } from '../../shell/state';
import { grabList, offsetIn } from '../../shell/widgets/scrolling';
import { S } from '../../vehicle/state';
import { frenModSet, grabPedal, keyboardPedals, springPedals } from './pedals';

function frames(count: number): void {
  for (let n = 0; n < count; n++) {
    keyboardPedals(1 / 60);
    springPedals(1 / 60);
  }
}

/**
 * The release runs while the finger is still in the map, so the brake's release has to leave out
 * its own id when it looks for other holders.
 */
function lift(finger: number, up = true): void {
  pointerMap.get(finger)?.release?.(up);
  pointerMap.delete(finger);
}

beforeEach(() => {
  pointerMap.clear();
  keys.s = false;
  Object.assign(S, { clutch: 0, brake: 0, gas: 0, speed: 0 });
  frenModSet('acik');
  // With no key, finger or brake, one frame makes `springPedals` clear what `PEDG` remembers of
  // the last test's brake.
  frames(1);
});

test.each([
  ['gas', 4],
  ['clutch', 10],
] as const)('the %s follows its finger, stays under two, and springs up in %i frames', (pedal, count) => {
  grabPedal(pedal, 415, 1);
  expect(S[pedal]).toBe(0.5);
  grabPedal(pedal, 500, 2);
  lift(1);
  frames(5);
  expect(S[pedal]).toBe(1);
  lift(2);
  // The gas loses 15.15 / 60 = 0.2525 a frame, so 0.2425 is left after three frames and nothing
  // after four. The clutch loses about 0.103 and needs ten.
  frames(count - 1);
  expect(S[pedal]).toBeGreaterThan(0);
  frames(1);
  expect(S[pedal]).toBe(0);
});

test('a brake left on is marked, but not one that a level has set', () => {
  grabPedal('brake', 415, 1);
  frames(1);
  expect(pedgFrenAcik()).toBe(false);
  lift(1);
  frames(30);
  expect([S.brake, pedgFrenAcik()]).toEqual([0.5, true]);
  // Set without key or finger, the value differs from `PEDG.brkSon`, and so the brake stops
  // counting as the player's.
  S.brake = 0.8;
  frames(1);
  expect(pedgFrenAcik()).toBe(false);
});

test('in the hold mode the brake goes with the last thing that holds it', () => {
  grabPedal('brake', 415, 1);
  lift(1);
  frenModSet('tut');
  expect(S.brake).toBe(0);

  grabPedal('brake', 415, 1);
  keys.s = true;
  frames(1);
  lift(1);
  expect(S.brake).toBeGreaterThan(0.5);
  keys.s = false;
  // `PEDG.kbHeld` still remembers the key from the frame before, which is how letting go of a key
  // releases the brake.
  frames(1);
  expect(S.brake).toBe(0);
});

test('full help ends with the fifteenth launch, unless the player chose it', () => {
  S.running = true;
  const modes = Array.from({ length: 20 }, () => {
    for (const speed of [0, 4]) {
      S.speed = speed;
      frames(1);
    }
    return pedgMod();
  });
  expect([modes.indexOf('sade'), PEDG.kalkis, localStorage.getItem('zq_pedkalkis')]).toEqual([14, 16, '16']);
  pedgAyarSet('tam');
  expect(pedgMod()).toBe('tam');
});

test.each([
  [{ brake: 0.3, hizli: true }, 'frenacik'],
  [{ brake: 0.3, brkHeld: true }, 'frenbasili'],
  [{ gear: '3', hizli: true }, 'yuksekvites'],
  [{ gear: 'R', hizli: true }, 'hizli'],
  [{ kmh: 20, brake: 1 }, 'devir'],
  [{ gas: 0 }, 'gazsiz'],
  [{}, 'genel'],
])('a stall with %j is blamed on %s', (moment, reason) => {
  expect(pedgStopNeden({ brake: 0, brkHeld: false, gear: '1', kmh: 2, gas: 0.3, hizli: false, ...moment })).toBe(
    reason,
  );
});

// Eight pixels of travel still count as a tap, nine do not, even when the finger comes back to
// where it started.
test.each([
  [[92], true, 8, 1],
  [[91, 100], true, 0, 0],
  [[-500], true, 200, 0],
  [[], false, 0, 0],
])('a finger from y 100 over %j (lifted: %s) leaves a list at %i with %i taps', (path, up, offset, taps) => {
  const list = { scroll: 0, taps: 0 };
  grabList({ type: 'list', ...offsetIn(list, 'scroll', () => 200), tap: () => list.taps++ }, { x: 0, y: 100 }, 1);
  for (const y of path) pointerMap.get(1)?.move?.({ x: 0, y });
  lift(1, up);
  expect(list).toEqual({ scroll: offset, taps });
});

test('a finger that lifts on another screen than it came down on taps nothing', () => {
  const list = { scroll: 0, taps: 0 };
  grabList({ type: 'list', ...offsetIn(list, 'scroll', () => 200), tap: () => list.taps++ }, { x: 0, y: 100 }, 1);
  go('mproom');
  lift(1, true);
  expect(list.taps).toBe(0);
});
