/*
 * Feeds hand-made situations and scripted chance to msnThiefDecide and checks the speeds, signals,
 * lane changes and nitro that come out. A situation stays the same for a whole run: his decisions
 * do not move him, so only the brain's timers and the draws carry over from frame to frame. The
 * times are therefore those of his reactions, not of a simulated drive. Whether a lane is open is
 * also asked of `free` directly.
 */
import { afterEach, describe, expect, it } from 'vitest';
import { mulberry32 } from '../../../core/random';
import { msnSevGeriAl, msnSpOver } from '../difficulty';
import type { Brain } from '../types';
import { msnThiefDecide } from './decide';
import { type Civilian, type Decision, type Draw, msnThiefNew, type Situation } from './mind';
import { free } from './road';

/**
 * A frame's index, or a count of frames, times this gives seconds.
 */
const DT = 1 / 60;

/** In the middle lane at 55 m/s on an empty road, the player 30 m behind him in lane 0. */
// biome-ignore format: one concern a line
const seeing = (change: Partial<Situation> = {}): Situation => ({
  dt: DT, t: 0, ph: 'go', avg: 55, vP: 55, vL: 70, vT: 55, gap: 30,
  lane: 1, laneF: 1, tgt: null, pLane: 0, pTgt: 0, lanes: 3, civ: [],
  aligned: 0, sqBar: 0, cut: false, pBlock: false, lives: 8, arm: false, vCap: null,
  ...change,
});

/** One who has no whims. */
const calm = (change: Partial<Brain> = {}): Brain => ({ ...msnThiefNew(), lcT: 1e9, burstT: 1e9, ...change });

/**
 * Once the list is used up each draw is 0.99, which turns down choices that need a low number. The
 * calls eat the list, so every run needs its own.
 */
const draws = (...values: number[]): Draw => {
  return () => values.shift() ?? 0.99;
};

/**
 * No Decision is passed in, so each frame yields its own object and the whole run can be searched
 * afterwards.
 */
const think = (th: Brain, s: Situation, seconds: number, random = draws()): Decision[] =>
  Array.from({ length: Math.round(seconds / DT) }, () => msnThiefDecide(th, s, random));

const slow = (lane: number, rel: number): Civilian => ({ lane, rel, v: 20 });

// The settings are shared by the module, so what msnSpOver changes must not reach the next test.
afterEach(msnSevGeriAl);

// Two rows traced: the ceiling is 0.98 of vL, 70, hence 68.6. For the civilian, keepBehind adds a
// root of 14 to his 20 m/s, hence 34, and 8.4 is 1.2 times a braking of 7.
it.each<[string, Partial<Situation>, Partial<Decision>]>([
  ['lets the player close in', { gap: 16 }, { v: 0.96 * 55, acc: 7, dec: 6 }],
  ['pulls ahead of one who has passed', { gap: -19, pLane: 2, pTgt: 2 }, { v: 1.06 * 55 }],
  ['does not wait for a slow one', { vP: 20 }, { v: 49 }],
  ['waits far ahead', { gap: 121 }, { v: 0.75 * 0.915 * 55 }],
  ['only coasts when the power is cut', { cut: true }, { dec: 1 }],
  ['is slower while the player catches up', { ph: 'chase', avg: 40 }, { v: 36, acc: 4, dec: 2 }],
  ['keeps under his ceiling', { vP: 80 }, { v: 68.6 }],
  ['brakes in time for a civilian, whatever the player does', { cut: true, civ: [slow(1, 25)] }, { v: 34, dec: 8.4 }],
])('he %s', (_name, situation, expected) => {
  const near = Object.entries(expected).map(([key, value]) => [key, expect.closeTo(Number(value), 6)]);
  expect(msnThiefDecide(calm(), seeing(situation), draws())).toMatchObject(Object.fromEntries(near));
});

// Distances run tail to tail: with a car 7 m long, a tail at -11.5 puts the nose 4.5 m behind.
// That gap is enough for a slow car but not for one as fast as he is.
it.each<[string, Partial<Situation>, boolean]>([
  ['a slow car 53 m ahead', { civ: [slow(2, 53)] }, false],
  ['a slow car 55 m ahead', { civ: [slow(2, 55)] }, true],
  ['a slow car whose nose is 4.5 m behind', { civ: [slow(2, -11.5)] }, true],
  ['an equally fast one there', { civ: [{ lane: 2, rel: -11.5, v: 55 }] }, false],
  ['the player alongside', { pLane: 2, gap: -5 }, false],
  ['the player heading there, 14 m behind', { pLane: 1, pTgt: 2, gap: 14 }, false],
  ['the player 15 m behind', { pLane: 2, gap: 15 }, true],
])('a lane with %s', (_name, situation, open) => {
  expect(free(seeing(situation), 2)).toBe(open);
});

describe('lane changes', () => {
  it('leaves a slow car for the lane that is open for longer, after a signal of 0.35 s', () => {
    const decisions = think(calm(), seeing({ civ: [slow(1, 65), slow(0, 90)] }), 0.4);
    const started = decisions.findIndex(({ start }) => start !== 0);
    // The precision of 1 digit accepts 0.05 s either way, three frames.
    expect([decisions[started].start, started * DT]).toEqual([1, expect.closeTo(0.35, 1)]);
  });

  // The signal is already running when the run begins, with a car beside him in the target lane.
  // The cooldown must be set as well, or he could signal again at once.
  it('drops a change whose lane fills before the drift', () => {
    const th = calm({ sig: 0.35, sigDir: 1 });
    const decisions = think(th, seeing({ civ: [slow(2, 3)] }), 0.5);
    expect([decisions.some(({ start, early }) => start || early), th.lcCool > 1]).toEqual([false, true]);
  });

  it('may follow a feint by a change to the other side', () => {
    const th = calm({ sig: 0.8, sigDir: -1, sigFake: true });
    const starts = think(th, seeing(), 2.6, draws(0.1)).filter(({ start }) => start);
    expect(starts.map(({ start }) => start)).toEqual([1]);
  });

  it('breaks out from behind the player, but not while a strip is being set up', () => {
    // A negative gap puts the player ahead, here by 22 m and slower than he wants to go. The draw
    // of 0.1 becomes the roll that breakOut compares with C.blkSwP; with `arm` it returns before
    // it signals.
    const blocked = { gap: -22, pLane: 1, pTgt: 1, vP: 30, vT: 30 };
    const escapes = (arm: boolean) => think(calm({ lcCool: 9 }), seeing({ ...blocked, arm }), 1, draws(0.1));
    expect([false, true].map((arm) => escapes(arm).filter(({ esc }) => esc).length)).toEqual([1, 0]);
  });
});

describe('his answers', () => {
  it('to a PIT alignment is a kick to the far lane, once; without a free lane a sprint and then a burst', () => {
    const aligned = { aligned: 0.7, gap: -1 };
    const kicks = think(calm(), seeing(aligned), 1, () => 0.1).filter(({ start }) => start);
    expect(kicks.map(({ start }) => start)).toEqual([1]);

    // A car beside him closes lane 2, and the player holds lane 0. Frame 60, one second in, shows
    // the sprint; the burst is read from the brain at the end.
    const th = calm();
    const boxedIn = think(th, seeing({ ...aligned, civ: [slow(2, 3)] }), 2.2, draws(0.1, 0.1));
    expect([boxedIn[60].v / 55, th.burstOn > 3]).toEqual([expect.closeTo(1.09 * 0.9883, 3), true]);
  });

  it('to the squeeze comes once at each level, and again after the bar has emptied', () => {
    const th = calm();
    // All levels go through one brain, in order. Only the first frame of each is read, and the
    // rest of the 1.5 s lets the answer run out.
    const resists = (sqBar: number) => think(th, seeing({ sqBar }), 1.5, draws(0.1))[0].lamp;
    expect([20, 31, 50, 66, 99, 4, 31].map(resists)).toEqual([false, true, false, true, false, false, true]);
  });

  it('to a contact is a swerve, or else the brake until the player has gained a car', () => {
    // The player does 55 against his 48 and so gains 7 m, a car's length, in the one second
    // expected. A swerve lights the lamp for a single frame.
    const braking = (civ: Civilian[]) =>
      think(calm({ dodgeReq: 1 }), seeing({ gap: -3, vT: 48, civ }), 3).filter(({ lamp }) => lamp).length * DT;
    expect([braking([]), braking([slow(2, -3)])]).toEqual([DT, expect.closeTo(1, 1)]);
  });

  it.each([
    [3, 0],
    [2, 2],
    [1, 1],
    [0, 0],
  ])('with %i lives he fires his nitro %i times, never within a second', (lives, shots) => {
    // Each row starts the same seeded sequence anew, so only the lives differ. With no shots
    // `every` is true of the empty list.
    const fired = think(calm(), seeing({ lives }), 80, mulberry32(1)).flatMap((d, i) => (d.nitroStart ? [i * DT] : []));
    expect([fired.length, fired.every((t) => t > 0.95)]).toEqual([shots, true]);
  });
});

// With aggrOn off keepClear is skipped, so `limited` stays false even 30 m behind a slow car.
it('without aggression he signals for 1.2 s and nothing limits him', () => {
  msnSpOver({ aggrOn: false });
  const decisions = think(calm(), seeing({ civ: [slow(1, 30)] }), 1.25);
  const started = decisions.findIndex(({ start }) => start !== 0);
  expect([started * DT, decisions.some(({ limited }) => limited)]).toEqual([expect.closeTo(1.2, 1), false]);
});
