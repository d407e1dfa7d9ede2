/** Fetches the code of the missions, which the game's start does without. Their records and tuning are there from the start. */

import { guard, report } from '../core/guard';
import { shell } from '../shell/state';
import { FETCHED } from './fetched';

let loading: Promise<boolean> | null = null;
/** The start that waits for the code. */
let waiting: (() => void) | null = null;
/** Takes the modes that have come into the game's list. */
let listModes = (): void => {};

export function whenMissionsCome(list: () => void): void {
  listModes = list;
}

type Names = keyof typeof FETCHED;
type Sources = { [Name in Names]: () => Promise<NonNullable<(typeof FETCHED)[Name]>> };

const SOURCES: Sources = {
  chase: () => import('./chase/entry'),
  heist: () => import('./heist/entry'),
  cargo: () => import('./cargo/entry'),
};

const NAMES = Object.keys(SOURCES) as Names[];
const fetched = new Set<Names>();

export const missionCodeReady = (): boolean => fetched.size === NAMES.length;

async function fetchOne<Name extends Names>(name: Name): Promise<void> {
  if (fetched.has(name)) return;
  const code = await SOURCES[name]().catch(report);
  if (!code) return;
  FETCHED[name] = code;
  fetched.add(name);
  if ('open' in code) guard(code.open);
}

async function fetchMissing(): Promise<boolean> {
  await Promise.all(NAMES.map(fetchOne));
  loading = null;
  listModes();
  return missionCodeReady();
}

/** Fetches what has not come yet, and tells whether all is there. */
export function loadMissionCode(): Promise<boolean> {
  loading ??= fetchMissing();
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
