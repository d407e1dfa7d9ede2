/** The socket on which a player waits for an opponent, for the league or for a prize race that he has paid for. */

import { Type } from '@sinclair/typebox';
import { type QueueEvent, QueueQuery, type QueueStatReply } from '../../src/rules/wire/leagues';
import { SECOND } from '../frame/clock';
import { playerRoute } from '../frame/routes';
import { perServer, type Server } from '../frame/service';
import { type Link, socketRoute } from '../frame/sockets';
import { logFailure } from '../frame/work';
import { openEntryOf, renewEntries } from '../prizes/entries';
import { holds } from '../prizes/terms';
import { NAMELESS, storedRating } from '../rooms/members';
import { mayRace } from '../rooms/race/launch';
import { careerOf } from './career';
import { standingOf } from './failures';
import { LEAGUE_DIST } from './room';
import { boardOf } from './standings';
import * as queues from './waiting';

const LEAGUE = 'league queue';
const LOOK_EVERY = 5 * SECOND;
/** So many looks make 20 s: the time between two signs of life, and until he is content with an opponent further off. */
const LOOKS_PER_STEP = 4;
/** About as long as a match takes to fail: so others who have been let down are soon back, and find him still there. */
const WARY_FOR = 20 * SECOND;
const BAND = 50;
const PAGE = 1000;

interface Waiter {
  readonly link: Link;
  readonly waiting: queues.Waiting;
  readonly since: number;
  /** Ever, against others. */
  readonly hasRaced: boolean;
  looks: number;
  /** The others can find him. */
  listed: boolean;
  /** Somebody has taken him out, and is about to say so. */
  taken: boolean;
  over: boolean;
  cancel(): void;
}

/** This process's waiting players, by account. */
const waitersOf = perServer(() => new Map<string, Waiter>());

const tell = ({ link }: Waiter, event: QueueEvent): void => link.send(event);

/** The rating is read anew each time, since a save may have been on its way. */
async function refresh(server: Server, waiter: Waiter): Promise<void> {
  const { waiting, looks } = waiter;
  const rating = await storedRating(server.database, waiting.uid);
  const reach = await queues.reachAfter(server, waiting, Math.floor(looks / LOOKS_PER_STEP));
  if (looks && rating === waiting.rating && reach === waiting.reach) return;
  // His entry is named by his rating. A wider reach just replaces it.
  if (rating !== waiting.rating) await queues.stopWaiting(server, waiting);
  Object.assign(waiting, { rating, reach });
  tell(waiter, { t: 'queued', pd: rating, pencere: waiting.kind === 'league' ? queues.windowOf(waiting) : undefined });
}

async function look(server: Server, waiter: Waiter): Promise<void> {
  const { waiting, looks } = waiter;
  waiter.taken = waiter.listed && !waiter.taken && !(await queues.isWaiting(server, waiting));
  if (waiter.taken) return;
  await refresh(server, waiter);
  const { isHeldBack, hasFailed, wasLetDown } = await standingOf(server, waiting.uid);
  waiting.isReliable = (waiter.hasRaced || wasLetDown) && !hasFailed;
  waiting.isWary = wasLetDown && server.clock.now() - waiter.since < WARY_FOR;
  waiter.listed = !isHeldBack && (await mayRace(server, waiting.uid));
  if (waiter.listed) await queues.wait(server, waiting);
  if (waiter.over || !waiter.listed) await queues.stopWaiting(server, waiting);
  else await queues.findOpponent(server, waiting);
  if (looks % LOOKS_PER_STEP === LOOKS_PER_STEP - 1) {
    tell(waiter, { t: 'qping' });
    if (waiting.kind === 'prize') await renewEntries(server.database, [waiting.uid], server.clock.now());
  }
}

async function keepLooking(server: Server, waiter: Waiter): Promise<void> {
  await logFailure(server, 'looking for an opponent', () => look(server, waiter));
  waiter.looks++;
  if (!waiter.over) waiter.cancel = server.clock.after(LOOK_EVERY, () => keepLooking(server, waiter));
}

async function end(server: Server, waiter: Waiter): Promise<void> {
  if (waiter.over) return;
  waiter.over = true;
  waiter.cancel();
  waitersOf(server).delete(waiter.waiting.uid);
  await queues.stopWaiting(server, waiter.waiting);
}

export const listenForMatches = (server: Server): Promise<() => void> =>
  server.live.subscribe(queues.FOUND, (text) => {
    const { kind, code, players }: queues.Found = JSON.parse(text);
    for (const { uid } of players) {
      const waiter = waitersOf(server).get(uid);
      const pd = players.find((player) => player.uid !== uid)?.rating ?? 0;
      const named = players.map((player) => ({ uid: player.uid, name: player.name }));
      if (!waiter || waiter.waiting.kind !== kind) continue;
      const league = kind === 'league' ? ({ lb5: 1, ligDist: LEAGUE_DIST } as const) : {};
      tell(waiter, { t: 'match', k: kind === 'league' ? 'std' : kind, code, players: named, pd, ...league });
      void end(server, waiter).catch(() => {});
    }
  });

/** The queue of a kind that a game names; null if he has not paid for it. */
async function queueFor(
  { database }: Server,
  uid: string,
  k: string,
): Promise<Pick<queues.Waiting, 'kind' | 'queue'> | null> {
  if (!k || k === 'std') return { kind: 'league', queue: LEAGUE };
  const entry = await openEntryOf(database, uid);
  if (entry?.key !== k || !holds(entry, await storedRating(database, uid))) return null;
  return { kind: 'prize', queue: `prize queue:${entry.lo}` };
}

export const queue = socketRoute({
  path: 'mp/queue',
  query: QueueQuery,
  message: Type.Never(),
  async open(link, { k = '' }, server) {
    const { uid, nick } = link.player;
    const found = await queueFor(server, uid, k);
    if (!found) return null;
    const hasRaced = (await careerOf(server.database, uid)) !== undefined;
    const older = waitersOf(server).get(uid);
    if (older) await end(server, older);
    older?.link.close();
    const unknown = { rating: 0, reach: 0, isReliable: false, isWary: false };
    const waiter: Waiter = {
      ...{ link, hasRaced, since: server.clock.now() },
      waiting: { ...found, ...unknown, uid, name: nick ?? NAMELESS },
      ...{ looks: 0, listed: false, taken: false, over: false, cancel() {} },
    };
    waitersOf(server).set(uid, waiter);
    void keepLooking(server, waiter);
    return { message() {}, closed: () => end(server, waiter) };
  },
});

/** Players by the lower end of their band of ratings. */
const bands = boardOf(async ({ live }, list: string): Promise<QueueStatReply> => {
  const counts = new Map<number, number>();
  let after = '';
  for (let page = await live.page(list, after, PAGE); page.length; page = await live.page(list, after, PAGE)) {
    for (const [, text] of page) {
      const { rating }: queues.Waiting = JSON.parse(text);
      const band = Math.floor(rating / BAND) * BAND;
      counts.set(band, (counts.get(band) ?? 0) + 1);
    }
    after = page[page.length - 1][0];
  }
  return [...counts].sort(([a], [b]) => a - b).map(([band, n]) => ({ band, n }));
}, SECOND);

export const queueStat = playerRoute({
  method: 'GET',
  path: 'mp/queuestat',
  handle: ({ server }): Promise<QueueStatReply> => bands(server, LEAGUE),
});
