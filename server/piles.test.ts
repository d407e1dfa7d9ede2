/**
 * Whatever has piled up, a request reads, changes and leaves no more than a bound that does not grow. A new route that
 * writes needs its deed here, which succeeds again and again, or the reason why its rows cannot pile up.
 */

import { setImmediate as nextTurn } from 'node:timers/promises';
import { type RawBuilder, sql } from 'kysely';
import { expect, test } from 'vitest';
import { pathOf } from '../tests/bench/network';
import type { TestServer } from '../tests/bench/server';
import { DAY, MINUTE } from './frame/clock';
import { inTransaction } from './frame/work';
import { missionDay } from './missions/terms';
import { openRace, storeVerdict } from './rooms/race/settle';
import { SERVICES } from './services';
import { testServer } from './testing/kit';
import { admitToPrizes } from './testing/matches';
import { type Answer, anyId, type TestPlayer } from './testing/players';
import { friends, SAVE } from './testing/rooms';
import { SOUND_BODIES } from './testing/soundBodies';
import { onSeveralMachines } from './testing/stores';

/** Two players on a server of their own. */
interface Place {
  server: TestServer;
  ada: TestPlayer;
  bob: TestPlayer;
}

const DEEDS: Record<string, (place: Place) => Promise<Answer>> = {
  async register({ server, ada }) {
    const { code } = await ada.get('mp/refinfo');
    return server.ask('POST', 'register', { ref: code });
  },
  save: ({ ada }) => ada.save(SAVE),
  async gorevbasla({ server, ada }) {
    const { date, mission } = missionDay(server.clock.now());
    const start = (more = {}) => ada.post('gorevbasla', { istek: anyId(24), gun: date, gorev: mission, ...more });
    const { sid } = await start();
    return start({ terk_sid: sid });
  },
  async 'mp/prizeenter'({ ada }) {
    const entry = await ada.post('mp/prizeenter', { scope: 0 });
    await ada.save(SAVE);
    await ada.post('mp/prizecancel', { id: entry.id });
    return entry;
  },
  ev: ({ server, ada }) => server.ask('POST', 'ev', { ...SOUND_BODIES.ev, uid: ada.uid }),
  perflog: ({ ada }) => ada.post('perflog', SOUND_BODIES.perflog),
  feedback: ({ ada }) => ada.post('feedback', SOUND_BODIES.feedback),
  '/api/gate-once/hit': ({ ada }) => ada.post('/api/gate-once/hit', SOUND_BODIES['/api/gate-once/hit']),
  /** One of sixty races in ten minutes: paid, since the rival is new, and with no save that would collect the pay. */
  async 'mp/ws'({ server, ada }) {
    await race(server, ada, await server.register());
    await server.pass(10);
    return { status: 200 };
  },
};

/** A race on record from its start to its end, which pays the first of the two. */
async function race({ inside }: TestServer, { uid }: TestPlayer, rival: TestPlayer): Promise<void> {
  const key = { code: 'ab12', rid: anyId(12) };
  await inTransaction(inside, async (work) => {
    const terms = { kind: 'room', mode: 'drag', dist: 500, series: null, leg: null, settled: null } as const;
    await openRace(work, { ...key, ...terms, started: work.now }, [uid, rival.uid]);
    await storeVerdict(work, key, rival.uid, { state: 'left' });
    await storeVerdict(work, key, uid, { state: 'finished', time: 20, foul: 0 });
  });
}

/** The paths of all other routes that write, by that reason. */
const BOUNDED: Record<string, string[]> = {
  'adds no row': [
    ...['me', 'noticeack', 'giftack', 'mp/result', 'mp/payout', 'mp/prizecancel', 'mp/prizebind', 'mp/prizeforfeit'],
    ...['mp/prizeclose', 'mp/unfriend'],
  ],
  'one for an account, or for its day': ['presence', 'dailyclaim', 'mp/refenter', 'linkcode', 'noadsyeni', 'gemilk'],
  'one for each gift, car or word that there is': ['giftclaim', 'mp/ghost', 'adlog'],
  'a few for each paid run, of which a day has eight': ['gorevbitir', 'gorevreklam', 'gorevssv'],
  'paid for': ['purchase', 'gemspend'],
  'twenty logins, two hundred friends': ['recover', 'link', 'gpg', 'mp/friendadd', 'mp/friendresp'],
  'gone within the hour': [
    ...['mp/create', 'mp/queue', 'mp/ligdecline', 'mp/pinvite', 'mp/invite', 'mp/inviteack'],
    ...['/api/hello', '/api/ping', '/api/bye', '/api/delete'],
  ],
};

const WEEK = 7 * DAY;
/** A deed is done so often, or for a day. From its newest rows a week's are made, but no more than so many. */
const [TIMES, MODELS, MOST_ROWS] = [100, 10, 50_000];
/** So many rows may change before others have their turn, and so many times longer may an answer take. */
const [MOST_AT_ONCE, MUCH_LONGER] = [5000, 4];

async function newPlace(): Promise<Place> {
  const server = await testServer({ env: { STAND_INS: '1' } });
  await sql`pragma synchronous = off`.execute(server.inside.database);
  const [ada, bob] = await friends(server, 'Ada1', 'Bob1');
  await admitToPrizes(server, [ada]);
  await server.operate('perflog', ada.uid, 'on');
  return { server, ada, bob };
}

async function numberOf({ inside }: TestServer, what: RawBuilder<unknown>): Promise<number> {
  const { rows } = await sql<{ n: number }>`select ${what} as n`.execute(inside.database);
  return rows[0].n;
}

/** Copies a table's newest rows, under keys of their own and with times all over the week. Each player gets as many. */
async function multiply({ server, ada, bob }: Place, name: string, copies: number): Promise<void> {
  const { database } = server.inside;
  const { rows: columns } = await sql<{ name: string; pk: number; refers: number }>`
    select name, pk, exists (select 1 from pragma_foreign_key_list(${name}) where "from" = name) as refers
    from pragma_table_info(${name})`.execute(database);
  // Where the key holds only accounts, more rows would take more of these.
  if (columns.some(({ pk }) => pk) && columns.every(({ pk, refers }) => !pk || refers)) return;
  const values = columns.map(({ name, pk, refers }) => {
    const value = sql.ref(name);
    if (refers) return sql`iif(${value} = ${ada.uid}, owner, ${value})`;
    if (pk) return sql`${value} || owner || copy`;
    const earlier = sql`${value} - copy * ${Math.floor(WEEK / copies)}`;
    return sql`iif(typeof(${value}) = 'integer' and ${value} > 1e12, ${earlier}, ${value})`;
  });
  const table = sql.table(name);
  await sql`
    with recursive copies(copy) as (select 1 union all select copy + 1 from copies where copy < ${copies}),
      owners(owner) as (values (${ada.uid}), (${bob.uid})),
      models as (select * from ${table} order by rowid desc limit ${MODELS})
    insert into ${table} select ${sql.join(values)} from models, copies, owners`.execute(database);
}

/** Has Ada do something as often as she may, and leaves as much as if she went on for a week. */
async function pileUp(place: Place, path: string): Promise<void> {
  const { clock, inside } = place.server;
  const { rows: tables } = await sql<{ name: string }>`
    select name from sqlite_master where type = 'table' and sql not like '%without rowid'`.execute(inside.database);
  const rowsIn = (name: string) => numberOf(place.server, sql`(select count(*) from ${sql.table(name)})`);
  const before = new Map<string, number>();
  for (const { name } of tables) before.set(name, await rowsIn(name));

  const start = clock.now();
  for (let times = 0; times < TIMES && clock.now() < start + DAY; times++) {
    const answer = await DEEDS[path](place);
    if (answer.status === 429) await place.server.pass(Number(answer.retry ?? 3600));
    else expect([path, answer]).toEqual([path, { ...answer, status: 200 }]);
  }
  const weeks = Math.max(clock.now() - start, MINUTE) / WEEK;
  for (const [name, count] of before) {
    const left = (await rowsIn(name)) - count;
    if (left >= MODELS) await multiply(place, name, Math.min(left / weeks, MOST_ROWS) / MODELS);
  }
}

/** The most rows that change while somebody else waits for his turn. */
async function changedAtOnce(server: TestServer, run: () => Promise<unknown>): Promise<number> {
  const changes = () => numberOf(server, sql`total_changes()`);
  let [most, last, running] = [0, await changes(), true];
  async function watch(): Promise<void> {
    while (running) {
      await nextTurn();
      const now = await changes();
      [most, last] = [Math.max(most, now - last), now];
    }
  }
  const stop = () => {
    running = false;
  };
  await Promise.all([run().finally(stop), watch()]);
  return most;
}

/** Whether an answer takes much longer in the first place than in the second, at best: chance can only add to a time. */
async function isHeldUp(ask: (place: Place) => Promise<unknown>, places: Place[]): Promise<boolean> {
  const least = places.map(() => Infinity);
  for (let tries = 1; tries <= 20; tries++) {
    for (const [n, place] of places.entries()) {
      await place.server.pass(60);
      const start = performance.now();
      await ask(place);
      least[n] = Math.min(least[n], performance.now() - start);
    }
    if (tries > 3 && least[0] < MUCH_LONGER * least[1]) return false;
  }
  return true;
}

const ROUTES = SERVICES.flatMap(({ routes = [] }) => routes).map((route) => ({ ...route, path: pathOf(route.url) }));

test.skipIf(onSeveralMachines())('whatever an account has left in a week, nobody has to wait for it', async () => {
  const writing = ROUTES.filter(({ method, access }) => method !== 'GET' || access === 'socket').map(
    ({ path }) => path,
  );
  expect([...Object.keys(DEEDS), ...Object.values(BOUNDED).flat()].sort()).toEqual(writing.sort());

  const places = [await newPlace(), await newPlace()];
  const [full] = places;
  const { server, ada } = full;
  for (const path of Object.keys(DEEDS)) await pileUp(full, path);

  const faults: string[] = [];
  async function check(what: string, run: () => Promise<unknown>): Promise<void> {
    const rows = await changedAtOnce(server, run);
    if (rows > MOST_AT_ONCE) faults.push(`${what} changes ${rows} rows at once`);
  }
  for (const { method, path, access } of ROUTES) {
    if (path === 'me' || access === 'socket' || (access === 'open' && !DEEDS[path])) continue;
    const ask = async (place: Place): Promise<void> => {
      // Each path takes of it what it knows. A card's code is another one.
      const query = `dist=500&uid=${place.ada.uid}&msg=1${path === 'mp/card' ? '' : '&code=ab12&rid=abcd'}`;
      const { error } = await (method === 'GET'
        ? place.ada.get(`${path}?${query}`)
        : (DEEDS[path]?.(place) ?? place.ada.post(path, SOUND_BODIES[path])));
      expect([path, error]).not.toEqual([path, 'bad']);
    };
    await check(path, () => ask(full));
    if (await isHeldUp(ask, places)) faults.push(`${path} takes much longer`);
  }
  await check('the deletion', () => ada.ask('DELETE', 'me'));
  await check('a job', () => server.pass((8 * DAY) / 1000));
  expect(faults).toEqual([]);
});

test.skipIf(onSeveralMachines())('whoever has been paid for races all day holds up no further one', async () => {
  const places = [await newPlace(), await newPlace()];
  const [{ server, ada, bob }] = places;
  await race(server, ada, bob);
  await sql`
    with recursive races(n) as (select 1 union all select n + 1 from races where n < 8640)
    insert into results (uid, code, rid, started, state, foul, posted, told, won, amount, bonus)
    select uid, code, uid || n, started - n, state, foul, posted, told, won, 1000, bonus from results, races`.execute(
    server.inside.database,
  );
  expect(await isHeldUp((place) => race(place.server, place.ada, place.bob), places)).toBe(false);
});
