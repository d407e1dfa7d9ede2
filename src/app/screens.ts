/** The table of all screens, and the way to those whose code comes later. */

import { guard, report } from '../core/guard';
import { filmScreen } from '../firstrun/film/screen';
import { shiftPatternScreen } from '../firstrun/pickers/shiftPattern';
import { starterScreen } from '../firstrun/pickers/starter';
import { _L } from '../i18n/text';
import { patrolSetup } from '../missions/chase/patrolCar';
import { dailyRewardScreen } from '../online/rewards/dailyScreen';
import { ownCardScreen } from '../profile/screens/card';
import { menuScreen } from '../screens/menu/screen';
import { roomScreen } from '../screens/room/screen';
import { label } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { INK } from '../shell/palette';
import type { Screen } from '../shell/screen';
import { type ScreenName, shell } from '../shell/state';
import { statsAhead } from '../vehicle/estimator';
import { planAhead } from '../vehicle/fuelLoad';
import { raceScreen } from './race';

const RETRY_MS = 3000;

/** What a new player meets at once, and what other code needs from the start. */
const FIRST_SCREENS = {
  game: raceScreen,
  menu: menuScreen,
  starter: starterScreen,
  shiftsel: shiftPatternScreen,
  intro: filmScreen,
  daily: dailyRewardScreen,
  pcard: ownCardScreen,
  mproom: roomScreen,
} satisfies Partial<Record<ScreenName, Screen>>;

export type LaterScreen = Exclude<ScreenName, keyof typeof FIRST_SCREENS>;

/** Every screen whose code has come, by its name. */
export const SCREENS: Partial<Record<ScreenName, Screen>> = { ...FIRST_SCREENS };

let loading: Promise<void> | null = null;

async function bringLaterScreens(): Promise<void> {
  const { LATER_SCREENS } = await import('./laterScreens');
  Object.assign(SCREENS, LATER_SCREENS);
  // Garage and lobby show the first at once, and the start of a level or a chase needs them.
  statsAhead();
  planAhead();
  statsAhead(patrolSetup());
  // The player may have got there before the code.
  if (shell.SCREEN in LATER_SCREENS) guard(() => SCREENS[shell.SCREEN]?.enter?.());
}

function failed(error: unknown): void {
  report(error);
  setTimeout(() => {
    loading = null;
  }, RETRY_MS);
}

/** Fetches the code of all other screens, once. */
export function loadScreenCode(): Promise<void> {
  loading ??= bringLaterScreens().catch(failed);
  return loading;
}

/** Stands in for a screen whose code is on its way. */
const comingScreen: Screen = {
  step: () => void loadScreenCode(),
  draw: () => label(_L('YÜKLENİYOR…'), shell.DW / 2, shell.DH / 2, boldFont(15), INK.white),
  tap() {},
};

/** The record of the screen on show. */
export const shownScreen = (): Screen => SCREENS[shell.SCREEN] ?? comingScreen;
