/** The server's processor time for a request, in times that of a bare route with the same body, and its memory. */
import { execSync } from 'node:child_process';
import { Agent, request } from 'node:http';
import { addCrowd, launchOfCrowd, memberOfCrowd, NEW_PLAYERS_SAVE } from '../../server/testing/crowd';
import { type ServerProcess, spawnServer } from '../../server/testing/processes';
import { openSocket } from '../../server/testing/sockets';
import { API_ROOT } from '../../src/rules/wire/common';
import { startTestServer } from '../../tests/bench/server';
import { type Figure, median } from './figure';
import { relaySpeed } from './relay';

const [FEW, MANY] = [1000, 200_000];
const AT_ONCE = 16;
/** Not measured: until a server has compiled what a request runs, and holds the part of the database that it can. */
const WARM_UP = 12_000;
/** The servers take turns, in short rounds, so that what else the machine does hits them alike. */
const ROUNDS = 15;
const REQUESTS_PER_ROUND = 1000;
const SOCKETS = 20_000;

interface Target {
  running: ServerProcess;
  accounts: number;
  revs: Map<number, number>;
}

type Targets = [bare: Target, few: Target, many: Target];

interface Kind {
  path: string;
  /** In bare routes. */
  most: number;
  /** For one of the stored accounts; none for what is only read. */
  body?(target: Target, n: number): object;
}

const KINDS: Kind[] = [
  { path: 'register', most: 6, body: () => ({}) },
  {
    path: 'save',
    most: 10,
    body({ revs }, n) {
      const rev = revs.get(n) ?? 1;
      revs.set(n, rev + 1);
      const sums = { d: launchOfCrowd(0), l: [[launchOfCrowd(49), 20 + rev, 12_345 + rev]] };
      const rest = { tamper: 0, sid: '0001abcdef012345', mz: 1, vc: 547, save: NEW_PLAYERS_SAVE };
      return { money: 25_000 + rev, rev, sums, ...rest };
    },
  },
  { path: 'presence', most: 3, body: (_, n) => ({ nick: memberOfCrowd(n).nick, av: 0, vc: 547, hb: 1, st: 'menu' }) },
  // The league's week, with the player's own rank.
  { path: 'mp/lb', most: 20 },
];

const agent = new Agent({ keepAlive: true });
let sent = 0;

function send({ port }: ServerProcess, path: string, n: number, body?: object): Promise<void> {
  const { uid, token } = memberOfCrowd(n);
  const headers = {
    authorization: `Bearer ${uid}.${token}`,
    'content-type': 'application/json',
    'x-forwarded-for': `10.0.${(sent >> 8) & 31}.${sent & 255}`,
  };
  return new Promise((resolve, reject) => {
    const options = {
      agent,
      host: '127.0.0.1',
      port,
      method: body ? 'POST' : 'GET',
      path: `${API_ROOT}/${path}`,
      headers,
    };
    request(options, (answer) => {
      answer
        .resume()
        .on('end', () => (answer.statusCode === 200 ? resolve() : reject(new Error(`${path}: ${answer.statusCode}`))));
    })
      .on('error', reject)
      .end(JSON.stringify(body));
  });
}

/** Runs a task so many times, several at once. */
async function repeat(times: number, task: () => Promise<unknown>): Promise<void> {
  let left = times;
  const lane = async () => {
    while (left-- > 0) await task();
  };
  await Promise.all(Array.from({ length: AT_ONCE }, lane));
}

/** µs for each request. A prime step goes through all stored accounts. */
async function round(target: Target, { path, body }: Kind, requests = REQUESTS_PER_ROUND): Promise<number> {
  const before = await target.running.ask();
  await repeat(requests, () => {
    const n = (++sent * 7919) % target.accounts;
    return send(target.running, path, n, body?.(target, n));
  });
  return ((await target.running.ask()).cpuMicros - before.cpuMicros) / requests;
}

async function speedOf(kind: Kind, targets: Targets): Promise<Figure[]> {
  for (const target of targets) await round(target, kind, WARM_UP);
  const rounds: { bare: number; few: number; many: number }[] = [];
  while (rounds.length < ROUNDS) {
    const [bare, few, many] = targets;
    rounds.push({ bare: await round(bare, kind), few: await round(few, kind), many: await round(many, kind) });
  }
  return [
    {
      name: `/${kind.path}`,
      value: median(rounds.map(({ bare, few }) => few / bare)),
      unit: 'bare routes',
      reference: `at most ${kind.most}; one is ${Math.round(median(rounds.map(({ bare }) => bare)))} µs`,
    },
    {
      name: '  with 200,000 accounts, against 1,000',
      value: median(rounds.map(({ few, many }) => many / few)),
      unit: 'times',
      reference: 'at most 1.2',
    },
  ];
}

/** Where a process may not open that many files, the figure is scaled up from as many as it may. */
async function socketMemory({ running, accounts }: Target): Promise<Figure> {
  const count = Math.min(SOCKETS, (Number(execSync('ulimit -n')) || Infinity) - 500);
  const before = (await running.ask()).bytes;
  await repeat(count, () => openSocket(running.origin, 'mp/ws/probe', memberOfCrowd(++sent % accounts)));
  const bytes = before + (((await running.ask()).bytes - before) * SOCKETS) / count;
  return {
    name: 'the process with 20,000 open sockets',
    value: bytes / 2 ** 20,
    unit: 'MB',
    reference: `under 1,024; ${count} opened`,
  };
}

export async function measure(): Promise<Figure[]> {
  const endings: (() => Promise<unknown>)[] = [];
  async function target(accounts: number, entry?: string): Promise<Target> {
    const filler = await startTestServer();
    endings.unshift(() => filler.close());
    await addCrowd(filler.inside.database, accounts);
    await filler.stop();
    const running = await spawnServer(filler.stores.env, entry);
    endings.unshift(() => running.kill());
    return { running, accounts, revs: new Map() };
  }
  try {
    const targets: Targets = [await target(FEW, 'server/testing/bare.ts'), await target(FEW), await target(MANY)];
    const figures: Figure[] = [];
    for (const kind of KINDS.toReversed()) figures.unshift(...(await speedOf(kind, targets)));
    return [...figures, await socketMemory(targets[2]), ...(await relaySpeed())];
  } finally {
    for (const end of endings) await end();
    agent.destroy();
  }
}
