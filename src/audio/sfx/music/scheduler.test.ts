/*
 * Drives the menu music's scheduler on a fake audio context whose clock moves only by hand, and
 * reads the notes back from the nodes it creates. The tests share one rig and one `MUS`, so their
 * order counts: the first leaves the bus built, without which a tick schedules nothing, and the
 * second leaves a track in place for the third.
 */
import { expect, test, vi } from 'vitest';
import { go } from '../../../shell/navigation';
import { musLvlSet, setMuted, sfxOut, sfxSetVol } from '../../buses';
import { FakeNode, FakeSource, fake, targetOf } from '../../testing/fakeContext';
import { startRig } from '../../testing/rig';
import { MUS } from '../state';
import { musicLevelTick, musicTick } from './scheduler';
import { MUS_TRACKS } from './tracks';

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
    // A step of 1 s outruns the 0.9 s queue, so late steps must be dropped; 0.019 leaves room for
    // rounding below the scheduler's 0.02.
    expect(Math.min(...tickAfter(i % 7 ? 0.6 : 1))).toBeGreaterThanOrEqual(0.019);
    // A track that followed itself would be counted once, and the total would fall short.
    if (MUS.T?.name !== played.at(-1)) played.push(MUS.T?.name);
  }
  // Some 33 minutes of tracks of about three minutes each.
  expect(played.length).toBeGreaterThanOrEqual(11);
  expect(played.length).toBeLessThanOrEqual(12);
  expect(complaints).not.toHaveBeenCalled();
});

test('every track opens with a chord, also where the first tap has only just started the clock', () => {
  for (const track of MUS_TRACKS) {
    Object.assign(MUS, { T: track, next: 0, step: 0 });
    tickAfter(-ac.currentTime);
    // Three chord notes, two detuned sawtooths each; the other notes of the opening steps stop
    // well before 4 s.
    const lasting = ac.nodes.filter((node) => node instanceof FakeSource && node.stopAt > 4 && node.stopAt < 9);
    expect(lasting, track.name).toHaveLength(6);
  }
});

test('after a race the music takes up at the start of its chord, and after a halt where it was', () => {
  MUS.step = 100;
  tickAfter(300);
  // Step 100 is 4 into its chord, hence 96; from 0.08 s ahead, five steps fill the 0.9 s queue.
  expect(MUS.step).toBe(96 + 5);
  tickAfter(2);
  expect(MUS.step).toBe(96 + 5 + 5);
});

test('it is silent in a race and while muted, never above 0.8, and only its own level switches it off', () => {
  musLvlSet(1);
  const level = () => {
    musicLevelTick();
    return targetOf(MUS.g!.gain);
  };
  // The menu comes last because the checks below need a screen with music.
  const levels = (['garage', 'game', 'intro', 'menu'] as const).map((screen) => {
    go(screen);
    return level();
  });
  expect(levels).toEqual([0.8, 0, 0, 0.8]);
  sfxSetVol(0);
  expect([level(), fake(MUS.g, FakeNode).reaches(sfxOut()!)]).toEqual([0.8, false]);
  setMuted(true);
  expect(level()).toBe(0);
  setMuted(false);
  musLvlSet(0);
  expect([tickAfter(5), localStorage.getItem('zq_music')]).toEqual([[], '0']);
});
