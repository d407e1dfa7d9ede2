import { wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { hook } from '../core/hook';
import type { Screen } from './screen';
import { NAV, PLAY_NET, type ScreenName, shell } from './state';

const DEEPEST = 12;

let screens: Partial<Record<ScreenName, Screen>> = {};

/** Hands over the table of screens, so that each is told when it is entered and left. It may still grow. */
export function setScreens(table: Partial<Record<ScreenName, Screen>>): void {
  screens = table;
}

/** The one way to change the screen. The back stack stays as it is. */
export function go(screen: ScreenName): void {
  const left = shell.SCREEN;
  if (screen === left) return;
  Object.assign(shell, { SCREEN: screen });
  // Nothing may keep the player from leaving, least of all a race that is abandoned for its errors.
  guard(() => screens[left]?.leave?.());
  guard(() => screens[screen]?.enter?.());
}

// Every move by the back stack also cancels a race start that still waits for the network.

/** Opens a screen, and remembers the present one for the way back. */
export function navPush(screen: ScreenName): void {
  PLAY_NET.pending = null;
  if (shell.SCREEN === screen) return;
  if (NAV.push(shell.SCREEN) > DEEPEST) NAV.shift();
  go(screen);
}

/** Returns to the screen before. */
export function navBack(fallback: ScreenName = 'menu'): void {
  PLAY_NET.pending = null;
  go(NAV.pop() ?? fallback);
}

/** Where `navReset` really leads: all ways out of a race end there, and a daily mission's returns to the missions. */
export const resetTarget = hook((wanted: ScreenName): ScreenName => wanted);

/** Goes to a screen and forgets the way there. */
export function navReset(screen: ScreenName = 'menu'): void {
  PLAY_NET.pending = null;
  NAV.length = 0;
  shell.BACK_ONAY_T = 0;
  go(resetTarget(screen));
}

const SECOND_PRESS_MS = 2000;

/** Whether the back button was pressed just now in a drive, which the next press leaves. */
export function nextPressLeaves(): boolean {
  const sinceFirst = wallNow() - shell.BACK_ONAY_T;
  return shell.BACK_ONAY_T > 0 && sinceFirst >= 0 && sinceFirst < SECOND_PRESS_MS;
}

export const onScreen = (...screens: ScreenName[]): boolean => screens.includes(shell.SCREEN);
