import { expect, test, vi } from 'vitest';
import { loadGame } from '../load';
import { go, navBack, navPush } from '../shell/navigation';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { showToast, TOAST, toastWindow } from '../shell/toast';
import { LATER_SCREENS } from './laterScreens';
import { loadScreenCode, shownScreen } from './screens';

loadGame();

test('who is ahead of a screen’s code waits there, can go back, and enters when it comes', async () => {
  go('menu');
  const enter = vi.fn();
  LATER_SCREENS.friends.enter = enter;
  navPush('friends');
  expect(shownScreen().back?.()).toBeFalsy();
  navBack();
  expect(shell.SCREEN).toBe('menu');

  navPush('friends');
  await loadScreenCode();
  expect(enter).toHaveBeenCalledOnce();
  expect(shownScreen()).toBe(LATER_SCREENS.friends);
});

test.each([
  ['news is old after a drive', INK.gold, 1, false],
  ['a warning still holds', INK.red, 1, true],
  ['a gift that came this very moment is unseen', INK.gold, 0, true],
])('a notice that shows when a drive begins: %s', (_, colour, seconds, stays) => {
  go('menu');
  showToast('notice', colour);
  toastWindow.step?.(seconds);
  go('game');
  expect(TOAST.ttl > 0).toBe(stays);
});
