/*
 * These tests drive the main menu through its real tap handler and then read the shared state: the
 * current screen, the way back, toasts and messages. The game is loaded once for them all, and a
 * reset before each test returns to the menu with no account and no open question. The rest checks
 * the top bar's widths, the league's countdown and the choice of map.
 */
import { beforeEach, expect, test } from 'vitest';
import { CLOUD, GPG } from '../../account/state';
import type { Rect } from '../../core/geometry';
import { maps } from '../../drive/maps/state';
import { ligSeritClock } from '../../league/clock';
import { loadGame } from '../../load';
import { navReset } from '../../shell/navigation';
import { NAV, shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { TOAST } from '../../shell/toast';
import { S } from '../../vehicle/state';
import { leagueSecondsLeft } from './countdown';
import {
  MENU_COUNTDOWN,
  MENU_FREE,
  MENU_GARAGE,
  MENU_INV,
  MENU_MARKET,
  MENU_MULTI,
  MENU_PLAY,
  MENU_SET,
  MENU_SOCQ,
  menuTopGeo,
} from './layout';
import { mapSelectTap } from './mapSelect';
import { menuTap } from './taps';

loadGame();

const tap = ({ x, y, w, h }: Rect) => menuTap({ x: x + w / 2, y: y + h / 2 });

// The flag for the greeting lives inside the taps module and is not reset here, so no earlier test
// may start a free drive.
beforeEach(() => {
  navReset('menu');
  TOAST.note = '';
  GPG.conf = null;
  CLOUD.uid = '';
});

test.each([
  ['levels', MENU_PLAY],
  ['cars', MENU_GARAGE],
  ['settings', MENU_SET],
  ['mplobby', MENU_MULTI],
  ['gemshop', MENU_MARKET],
  ['friends', MENU_SOCQ],
])('a button leads to %s, and back', (screen, button) => {
  tap(button);
  expect([shell.SCREEN, NAV]).toEqual([screen, ['menu']]);
});

test("the league's countdown opens the league", () => {
  tap(MENU_COUNTDOWN);
  expect(shell.SCREEN).toBe('mplb');
});

test('the question about the account locks the cards, but not the invitations', () => {
  // With a question pending, its window swallows the tap on the career card. The invitation stands
  // before that window in the list, so its tap still counts.
  GPG.conf = { code: '', nick: '', money: 0 };
  tap(MENU_PLAY);
  tap(MENU_INV);
  expect([shell.SCREEN, NAV]).toEqual(['invite', ['menu']]);
});

test('only the first free drive is greeted', () => {
  const greeted = [1, 2].map(() => {
    navReset('menu');
    S.msg = '';
    tap(MENU_FREE);
    return S.msg.startsWith('Serbest sürüş!');
  });
  expect([greeted, shell.SCREEN]).toEqual([[true, false], 'game']);
});

test('the money makes room for the gift square', () => {
  // The gift square takes its own 44 and a gap of 12 from the money: 470 - 56 = 414.
  expect(menuTopGeo().money.w).toBe(470);
  CLOUD.uid = 'someone';
  expect(menuTopGeo().money.w).toBe(414);
});

// Times are given at +03:00. The second and third rows both count to midnight at the start of 28
// September, the last one to 12 October.
test.each([
  ['2026-09-21T23:59:59', null],
  ['2026-09-25T20:55:55', '2g 03:04:05'],
  ['2026-09-27T23:59:01', '00:00:59'],
  ['2026-10-05T00:00:01', '6g 23:59:59'],
])("at %s the league's countdown reads %s", (time, text) => {
  const seconds = leagueSecondsLeft(Date.parse(`${time}+03:00`));
  expect(seconds === null ? null : ligSeritClock(seconds)).toBe(text);
});

test('a tapped map is chosen and stored', () => {
  // The point must lie within the second card, whose index is 1.
  mapSelectTap({ x: 480, y: 300 });
  expect([maps.CUR_MAP, lsGet('zq_map')]).toEqual([1, '1']);
});
