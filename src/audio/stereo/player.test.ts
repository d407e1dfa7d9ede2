/*
 * Runs the stereo's buttons and its screen tick against a phone that is only a record: the bridge
 * tells it as JSON, and pause and resume write to it. Before each test the record and the bridge
 * are set anew and the last reading is marked stale, so that the next question reaches the phone.
 * The rest of the shared `TAPE` and `S` carries over from test to test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { bridges } from '../../host/bridges';
import { go } from '../../shell/navigation';
import { S } from '../../vehicle/state';
import { musScreenTick, musSkip, musSt, musVol } from './player';
import { STALE, TAPE } from './state';

const phone = { n: 10, i: -1, p: 0, v: 0.4, name: '' };
const play = vi.fn();

beforeEach(() => {
  Object.assign(phone, { n: 10, i: -1, p: 0 });
  TAPE.t = STALE;
  bridges.ZQMUS = {
    state: () => JSON.stringify(phone),
    play,
    pause: () => (phone.p = 0),
    resume: () => (phone.p = 1),
  };
});

function visit(screen: 'game' | 'menu'): number {
  go(screen);
  musScreenTick();
  return phone.p;
}

it.each([
  [3, 1, 4],
  [3, -1, 2],
  [9, 1, 0],
  [-1, 1, 1],
  [-1, -1, 9],
] as const)('paused at song %d, a skip by %d plays song %d', (i, dir, song) => {
  phone.i = i;
  musSkip(dir);
  expect(play).toHaveBeenLastCalledWith(song);
});

it('asks for a folder when there is none', () => {
  phone.n = 0;
  musSkip(1);
  expect([S.msg, TAPE.warnT - S.time]).toEqual([expect.stringContaining('klasörü seç'), 3]);
});

it('resumes in the next race only what the game itself has paused', () => {
  visit('game');
  phone.p = 1;
  expect([visit('menu'), visit('game')]).toEqual([0, 1]);
  phone.p = 0;
  expect([visit('menu'), visit('game')]).toEqual([0, 0]);
});

it('shuts the deck outside a race, also when the phone cannot pause', () => {
  bridges.ZQMUS = { state: () => '{}' };
  TAPE.ui = true;
  visit('menu');
  expect(TAPE.ui).toBe(false);
});

it("shows the phone's volume from the start, and keeps the last state through nonsense", () => {
  expect(musVol()).toBe(0.4);
  bridges.ZQMUS = { state: () => 'null}' };
  // A second is longer than the 0.8 s for which a reading is believed; without this step the
  // nonsense would not be read at all.
  S.time += 1;
  expect(musSt().n).toBe(10);
});
