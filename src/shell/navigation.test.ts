/*
 * Walks the back stack through the real `shell` and `NAV`, which carry over from test to test.
 * `daily/leave` is imported for its effect alone.
 */
import { expect, test } from 'vitest';
import '../missions/daily/leave';
import { GOREV } from '../missions/state';
import { go, navBack, navPush, navReset } from './navigation';
import { NAV, PLAY_NET, type ScreenName, shell } from './state';

test('the way back is twelve screens long and ends on the menu', () => {
  // Thirteen pushes are one more than the stack holds. Neighbours differ, since pushing the
  // present screen adds nothing.
  const way = Array.from({ length: 13 }, (_, step): ScreenName => (['garage', 'cars', 'dyno'] as const)[step % 3]);
  way.forEach(navPush);
  const back = way.map(() => {
    navBack();
    return shell.SCREEN;
  });
  // Twelve returns empty the stack; the thirteenth gets the fallback.
  expect(back).toEqual([...way.slice(0, -1).reverse(), 'menu']);
});

test('going to the screen on show only cancels a waiting start', () => {
  navReset('garage');
  PLAY_NET.pending = { run() {}, screen: 'menu', setting: [] };
  navPush('garage');
  expect([NAV, PLAY_NET.pending]).toEqual([[], null]);
});

test.each([
  ['levels', 'gorev'],
  ['garage', 'garage'],
] as const)("a daily mission's race left for %s ends on %s", (target, reached) => {
  go('game');
  GOREV.donus = true;
  navReset(target);
  expect(shell.SCREEN).toBe(reached);
});
