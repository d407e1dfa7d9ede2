/*
 * Runs the heist's sirens, container noise and music against a simulated audio context and checks
 * what they asked of it. The tests share one context and the one MSN3, so before each the sounds
 * are stopped, the recorded nodes dropped and the state renewed. A test moves the context's clock
 * by hand, mostly through pass(), which then runs the tick under test.
 */
import { existsSync } from 'node:fs';
import { beforeEach, expect, it, vi } from 'vitest';
import { MUS } from '../../../audio/sfx/state';
import { audio } from '../../../audio/state';
import { FakeSource, targetOf } from '../../../audio/testing/fakeContext';
import { startRig } from '../../../audio/testing/rig';
import { finish } from '../../../core/job';
import { placeTraffic } from '../../../drive/traffic';
import { go } from '../../../shell/navigation';
import { S } from '../../../vehicle/state';
import { msn3CopMake } from '../cars';
import { freshHeist, MSN3 } from '../state';
import type { Convoy } from '../types';
import { silence } from '.';
import { MSN3_SES, MSN3_SESB, msn3SesDusme } from './clips';
import { msn3DragTick } from './drag';
import { makeNotes, notesFor } from './music/buffers';
import { msn3MuzikTick } from './music/director';
import { BAR, STEP } from './music/score.data';
import { msn3SirenTick, msn3SirToggle } from './siren';

vi.mock('../../../shell/assets', async (original) => ({
  ...(await original<object>()),
  loadAsset: (_: string, use: (bytes: ArrayBuffer) => void) => {
    use(new ArrayBuffer(1));
    return { failed: false };
  },
}));

const { ac } = startRig();
const FRAME = 0.05;

function pass(seconds: number, frame: (dt: number) => void): void {
  for (let i = 0; i < Math.round(seconds / FRAME); i++) {
    // The clock moves before the frame runs, so the first tick sees it one FRAME on; the music
    // test's start counts on that.
    ac.currentTime += FRAME;
    frame(FRAME);
  }
}

beforeEach(() => {
  // freshHeist() holds neither the siren voices nor the drag sound, so renewing the state alone
  // would carry them into the next test.
  silence();
  ac.currentTime += 10;
  ac.nodes.length = 0;
  Object.assign(MSN3, freshHeist(), { on: true, ph: 'pull' });
  Object.assign(S, { dist: 1000, muted: false });
  go('game');
});

it('every clip is there', () => {
  expect(Object.values(MSN3_SES).filter((file) => !existsSync(`public/assets/${file}`))).toEqual([]);
});

it('the sirens are those of the two nearest intact police cars; the radio lowers them, and the switch holds', () => {
  const [near, far, farthest] = [10, 30, 70].map((behind) => msn3CopMake(1, S.dist - behind, 0));
  pass(2 * FRAME, msn3SirenTick);
  // Levels are relative to that at 10 m. They fall with the distance plus 10: 20, 40 and 80 give
  // 1, 0.5 and 0.25.
  const levels = () => MSN3.sir.map(({ lvl }) => Number((targetOf(lvl.gain) / 0.09).toFixed(3)));
  expect([MSN3.sir.map(({ cop }) => cop), levels()]).toEqual([
    [near, far],
    [1, 0.5],
  ]);
  // From 10 m to 8 m in one frame of 0.05 s is 40 m/s of approach: 1200 · log2(343 / (343 − 40))
  // is about 215 cents.
  placeTraffic(near.tr, S.dist - 8, 0);
  pass(FRAME, msn3SirenTick);
  expect(targetOf(MSN3.sir[0].car.detune)).toBeCloseTo(215, 0);

  // Both voices change cars here. Each forgets its last distance, so the jump from 8 m to 30 m
  // isn't heard as a change of pitch.
  near.crashed = true;
  MSN3.pm = { t: 0, dur: 9, text: '', label: '', lines: null };
  pass(FRAME, msn3SirenTick);
  expect(MSN3.sir.map(({ cop, car, bus }) => [cop, targetOf(car.detune), targetOf(bus.gain)])).toEqual([
    [far, 0, 0.447],
    [farthest, 0, 0.447],
  ]);
  // One car is left: the first voice takes it at 70 m, and the second fades to 0 but stays built.
  far.crashed = true;
  pass(FRAME, msn3SirenTick);
  expect(levels()).toEqual([0.25, 0]);

  msn3SirToggle();
  // The tick tries to start the sirens in every frame of this phase; sirOff is what keeps the list
  // empty.
  pass(1, msn3SirenTick);
  expect([MSN3.sir, ac.playing('oscillator')]).toEqual([[], []]);
  msn3SirToggle();
  expect(MSN3.sir.map(({ mode }) => mode)).toEqual(['wail', 'yelp']);
});

it('the container is heard by its speed, from noise until its recordings have come, and again after a silence', async () => {
  MSN3.K = { v: 95 / 3.6, latV: 0 } as Convoy;
  pass(FRAME, msn3DragTick);
  expect([MSN3.drag?.file, msn3SesDusme()]).toEqual([0, false]);
  await expect.poll(() => MSN3_SESB.get('dusme')).toBeTruthy();
  silence();
  pass(FRAME, msn3DragTick);
  const { drag } = MSN3;
  if (!drag?.file) throw new Error('no recordings');
  const mix = () => [drag.gD.gain, drag.gY.gain, drag.g.gain].map(targetOf);
  // At 95 km/h the two recordings are mixed evenly at equal power: the squares of their gains, 0.5
  // each, add up to 1.
  expect(mix()).toEqual([expect.closeTo(Math.SQRT1_2), expect.closeTo(Math.SQRT1_2), expect.closeTo(0.237, 3)]);
  expect(msn3SesDusme()).toBe(true);
  pass(FRAME, msn3DragTick);
  expect(mix()[2]).toBeCloseTo(0.237 * 0.631, 3);
  silence();
  ac.currentTime += 1;
  expect(ac.playing('player').filter((source) => Reflect.get(source, 'loop'))).toEqual([]);
});

it('the music follows the heist at every bar, stays tense for two, and ends with it', () => {
  const notes = notesFor(audio.AC!);
  finish(makeNotes(audio.AC!, notes));
  const start = ac.currentTime + FRAME + 0.05;
  const steps = (note: string) =>
    ac.nodes.flatMap((node) =>
      node instanceof FakeSource && Reflect.get(node, 'buffer') === notes.get(note)
        ? [Math.round(((node.startAt ?? 0) - start) / STEP)]
        : [],
    );
  pass(0.3 * BAR, msn3MuzikTick);
  MSN3.catchOn = true;
  pass(BAR, msn3MuzikTick);
  MSN3.catchOn = false;
  pass(2.5 * BAR, msn3MuzikTick);
  // A bar has 16 steps. The alarm comes at about step 5, so the riser fills the rest of bar 0 from
  // step 8, the crash opens bar 1, and the rim plays in bars 1 and 2 only.
  expect([steps('riser'), steps('crash'), steps('rim')]).toEqual([[8], [16], [18, 22, 26, 34, 38, 42]]);

  // The clock goes on while the app is asleep, and the beat keeps its place.
  ac.currentTime += 7.3;
  pass(BAR, msn3MuzikTick);
  expect(steps('kick').filter((step) => step % 4)).toEqual([]);

  Object.assign(MSN3, { winCine: { t: 0, lane: 1 } });
  pass(3.2 * BAR, msn3MuzikTick);
  expect([steps('stab').length, steps('stab')[0] % 16, MSN3.muzBitti, MSN3.muzN]).toEqual([1, 0, true, 1]);
  MSN3.winCine = null;
  // With the scene gone the tick still runs, but muzBitti keeps the music from starting again.
  const before = ac.nodes.length;
  pass(BAR, msn3MuzikTick);
  expect(ac.nodes.length).toBe(before);
});

it('the music waits for the trailer, follows the settings, and begins anew after a pause', () => {
  Object.assign(MSN3, { ph: 'yetis', K: { pos: S.dist + 200, load: false } });
  pass(1, msn3MuzikTick);
  expect(MSN3.muzN).toBe(0);
  Object.assign(MSN3, { K: { pos: S.dist + 60, load: false } });
  pass(1, msn3MuzikTick);
  MUS.on = false;
  pass(1, msn3MuzikTick);
  ac.currentTime += 1;
  expect([MSN3.muzN, ac.playing('player').filter(({ startAt }) => (startAt ?? 0) > ac.currentTime)]).toEqual([1, []]);
  MUS.on = true;
  pass(1, msn3MuzikTick);
  expect([MSN3.muzN, MSN3.muzBitti]).toEqual([2, false]);
});
