/*
 * These tests step the crew's menu talk by hand, with a fake clock for the days between
 * invitations and `crewTick` for the seconds a speech lasts. The game is loaded once, so finished
 * levels and what the modules remember carry over from one test to the next.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { DONE } from '../../career/state';
import { loadGame } from '../../load';
import { navPush, navReset } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import { CREW } from '../state';
import { crewMenuStep } from './menu';
import { crewDismiss, crewTap, crewTick } from './speech';

loadGame();

const DAY = 86_400_000;

beforeEach(() => {
  vi.useFakeTimers({ now: 1e12 });
  navReset('menu');
  crewDismiss();
  lsSet('zq_onbt', '1');
});

test('after thirty levels the crew invites every three days, and a tap leads to the lobby', () => {
  // Levels 1 to 29 are one short, so the first step must stay silent.
  for (let level = 1; level < 30; level++) DONE.sehir.add(level);
  crewMenuStep(0);
  expect(CREW.on).toBe(false);
  DONE.sehir.add(30);
  crewMenuStep(0);
  expect([CREW.on, CREW.dur, lsGet('zq_crewinv')]).toEqual([true, 18, '1000000000000']);
  // Runs past the 18 seconds of the speech, so that the next one can only come from a new
  // invitation.
  crewTick(18.6);
  // Exactly three days are not enough; one millisecond more is.
  vi.setSystemTime(1e12 + 3 * DAY);
  crewMenuStep(0);
  expect(CREW.on).toBe(false);
  vi.setSystemTime(1e12 + 3 * DAY + 1);
  crewMenuStep(0);
  // Nothing is drawn here, so the area that takes taps is set by hand.
  CREW.bubble = { x: 0, y: 0, w: 100, h: 50 };
  navPush('mplobby');
  expect(crewTap({ x: 50, y: 10 }), 'the invitation has stayed behind on the menu').toBe(false);
  navReset('menu');
  // Evaluated from left to right: the tap at x 200 misses the 100 wide bubble, the next one hits,
  // and only then are the closed speech and new screen read.
  expect([crewTap({ x: 200, y: 10 }), crewTap({ x: 50, y: 10 }), CREW.on, shell.SCREEN]).toEqual([
    false,
    true,
    false,
    'mplobby',
  ]);
});

test('the hook is explained once in a run of the game, until a tap', () => {
  for (const expected of [true, false]) {
    lsSet('zq_kancaip', '{"s":1,"p":1}');
    // The invitation is dated to the present, which keeps it from speaking in place of the hook's
    // explanation.
    lsSet('zq_crewinv', '1000000000000');
    crewMenuStep(0);
    crewTick(600);
    // Storage is the same in both rounds, so the silence of the second comes from memory alone. In
    // the first, even 600 seconds do not end the speech.
    expect(CREW.on).toBe(expected);
    crewDismiss();
  }
  expect(lsGet('zq_kancaip')).toBe('{"s":1,"p":1}');
});
