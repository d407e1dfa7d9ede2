/** The code of the missions, which the game's start does without. Their records and tuning are there from the start. */

import { guard, report } from '../core/guard';
import { shell } from '../shell/state';

/** Loading a mission's entry defines its hooks; `open` wraps those of the missions before it. */
interface MissionCode {
  open(): void;
}

/** They open in this order, whichever arrives first, since a later one wraps what the earlier ones define. */
const SOURCES: (() => Promise<MissionCode>)[] = [
  () => import('./chase/entry'),
  () => import('./heist/entry'),
  () => import('./cargo/entry'),
];

let opened = 0;
let loading: Promise<boolean> | null = null;
/** The start that waits for the code. */
let waiting: (() => void) | null = null;

export const missionCodeReady = (): boolean => opened === SOURCES.length;

async function openInOrder(): Promise<boolean> {
  const coming = SOURCES.slice(opened).map((source) => source().catch(report));
  for (const arrival of coming) {
    const code = await arrival;
    if (!code) break;
    guard(code.open);
    opened++;
  }
  loading = null;
  return missionCodeReady();
}

/** Fetches what has not come yet, and tells whether all is there. */
export function loadMissionCode(): Promise<boolean> {
  loading ??= openInOrder();
  return loading;
}

/** Runs a mission's start once the code is there, unless the player has gone elsewhere or asked for another. */
export function withMissionCode(start: () => void, failed: () => void): void {
  const screen = shell.SCREEN;
  waiting = start;
  void loadMissionCode().then((ready) => {
    if (waiting === start && shell.SCREEN === screen) guard(ready ? start : failed);
  });
}
