/** The player's best drag runs, which become ghosts for others to race. */

import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { entriesOf, isRecord, parseRecord } from '../../core/json';
import { roundTo } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { GHOST } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { lookString } from '../../garage/lookString';
import { _L } from '../../i18n/text';
import type { GhostBody } from '../../rules/wire/rooms';
import { lsGet, lsSet } from '../../shell/storage';
import { showMsg } from '../../vehicle/message';
import { vehicle } from '../../vehicle/state';
import { GHLB } from './board';
import { REQUEST_MS } from './requests';

/** The distances over which ghosts are raced, m. */
export const GHOST_DISTS = [500, 1000, 2000] as const;
/** Times from before this era were driven under other rules. */
const ERA = '2';

/** A run that the server has yet to take, and whose it is. */
interface WaitingRun {
  uid: string;
  run: GhostBody;
}

const waiting = new Map<string, WaitingRun>();

const store = (): void => void lsSet('zq_gpbu', JSON.stringify(Object.fromEntries(waiting)));

const keyOf = (car: string, dist: number): string => `${car}|${dist}`;

/** Under which the active car's best time over a distance is kept. */
export const gpbKey = (dist: number): string => keyOf(vehicle.CAR, dist);

const isRun = (run: unknown): run is GhostBody => isRecord(run) && Array.isArray(run.trace);

export function loadBestRuns(): void {
  const current = lsGet('zq_gpbe') === ERA;
  for (const [key, time] of current ? entriesOf(parseRecord(lsGet('zq_gpb'))) : []) {
    // Older builds kept one time for all cars.
    const known = key.includes('|') ? key : keyOf(lsGet('zq_car') || 'hatch', Number(key));
    if (typeof time === 'number') GHOST.pb[known] = time;
  }
  lsSet('zq_gpb', JSON.stringify(GHOST.pb));
  lsSet('zq_gpbe', ERA);
  for (const [key, entry] of entriesOf(parseRecord(lsGet('zq_gpbu')))) {
    if (isRecord(entry) && typeof entry.uid === 'string' && isRun(entry.run))
      waiting.set(key, { uid: entry.uid, run: entry.run });
  }
}

/** Sends one run; true when the server has taken it. What no repetition mends is forgotten. */
async function send(key: string, entry: WaitingRun): Promise<boolean> {
  const { ok, status } = await askServer('/mp/ghost', { json: entry.run, ms: REQUEST_MS });
  if ((ok || status === 400) && waiting.get(key) === entry) {
    waiting.delete(key);
    store();
  }
  if (ok) forgetBoards(entry.run.dist);
  return ok;
}

/** Both will be fetched anew. */
function forgetBoards(dist: number): void {
  delete GHOST.top[dist];
  GHLB.key = '';
}

/** Sends again what the server has not taken. */
export async function sendWaitingRuns(): Promise<void> {
  if (!hasAccount()) return;
  const own = [...waiting].filter(([, entry]) => entry.uid === CLOUD.uid);
  await Promise.all(own.map(([key, entry]) => send(key, entry)));
}

/** Whether the server has taken the run that has just ended. */
let taken = Promise.resolve(false);

function newBest(): GhostBody | null {
  const { mode, foul, fin, trace } = MPR;
  const dist = GHOST_DISTS.find((each) => each === MPR.dist);
  if (!dist || mode !== 'drag' || foul || fin === null || trace.length < 5 || trace.length >= 400) return null;
  const time = roundTo(fin, 3);
  const best = GHOST.pb[gpbKey(dist)];
  if (best !== undefined && time >= best) return null;
  return { dist, time, car: vehicle.CAR, cfg: lookString(), trace: [...trace] };
}

/** At the player's own finish: keeps a new best, and offers it to others. */
export function mpGhostUpload(): void {
  taken = Promise.resolve(false);
  const run = CLOUD.uid ? newBest() : null;
  if (!run) return;
  const key = gpbKey(run.dist);
  const entry = { uid: CLOUD.uid, run };
  GHOST.pb[key] = run.time;
  lsSet('zq_gpb', JSON.stringify(GHOST.pb));
  waiting.set(key, entry);
  store();
  taken = send(key, entry);
}

/** Congratulates on a ghost that was beaten, and tells of a record only once the server has it. */
export function sayGhostBeaten(): void {
  const mine = GHOST.data?.own;
  const say = (text: string) => showMsg(text, TONE.success, 3);
  say(mine ? _L('🥊 GÖLGENİ YENDİN!') : _L('👻 HAYALETİ GEÇTİN!'));
  void taken.then((recorded) => {
    if (!recorded || !GHOST.on || !MPR.over) return;
    say(
      mine
        ? _L('🥊 GÖLGENİ YENDİN — yeni rekor kaydedildi!')
        : _L('👻 HAYALETİ GEÇTİN! Süren rekor listesine işlendi.'),
    );
  });
}
