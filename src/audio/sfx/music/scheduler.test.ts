import { expect, test, vi } from 'vitest';
import { go } from '../../../shell/navigation';
import { musLvlSet } from '../../buses';
import { FakeSource, targetOf } from '../../testing/fakeContext';
import { startRig } from '../../testing/rig';
import { MUS } from '../state';
import { musicLevelTick, musicTick } from './scheduler';

vi.useFakeTimers();
const { ac } = startRig();

/** Lets time pass, ticks once with a turn after it, and gives how far ahead each new note lies. */
function tickAfter(seconds: number): number[] {
  ac.nodes.length = 0;
  ac.currentTime += seconds;
  musicTick();
  vi.advanceTimersByTime(50);
  return ac.nodes.flatMap((node) =>
    node instanceof FakeSource && node.startAt ? [node.startAt - ac.currentTime] : [],
  );
}

test('whole tracks follow each other without a repeat, and no note is late', () => {
  const complaints = vi.spyOn(console, 'error');
  const played: (string | undefined)[] = [];
  for (let i = 0; i < 3000; i++) {
    expect(Math.min(...tickAfter(i % 7 ? 0.6 : 1))).toBeGreaterThanOrEqual(0.019);
    if (MUS.T?.name !== played.at(-1)) played.push(MUS.T?.name);
  }
  // Some 33 minutes of tracks of about three minutes each.
  expect(played.length).toBeGreaterThanOrEqual(11);
  expect(played.length).toBeLessThanOrEqual(12);
  expect(complaints).not.toHaveBeenCalled();
});

test('after a race the music goes on where it stopped', () => {
  MUS.step = 100;
  tickAfter(300);
  expect(MUS.step).toBe(105);
});

test('it is silent in a race, never above 0.8, and level 0 switches it off', () => {
  musLvlSet(1);
  const levels = (['garage', 'game', 'intro', 'menu'] as const).map((screen) => {
    go(screen);
    musicLevelTick();
    return targetOf(MUS.g!.gain);
  });
  expect(levels).toEqual([0.8, 0, 0, 0.8]);
  musLvlSet(0);
  expect([tickAfter(5), localStorage.getItem('zq_music')]).toEqual([[], '0']);
});
