/** The rooms' processor time in times that of a bare relay of the same messages, and how long a message takes. */
import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { addCrowd } from '../../server/testing/crowd';
import type { Load, LoadPlan } from '../../server/testing/load';
import { bundle, type ServerProcess, spawnServer } from '../../server/testing/processes';
import { startTestServer } from '../../tests/bench/server';
import { type Figure, median } from './figure';

/**
 * Must divide evenly by PROCESSES, since each process takes a run of whole rooms.
 */
const ROOMS = 100;
const PROCESSES = 4;
const ROUND_MS = 6000;
/** The first only warms up. */
const ROUNDS = 4;

/** Processes that fill the rooms with racers. */
async function startLoad({ origin }: ServerProcess, arranged: boolean): Promise<ChildProcess[]> {
  const file = await bundle('server/testing/load.ts');
  // With 100 rooms and 4 processes the share is 25: process 0 gets 0 to 25, process 1 gets 25 to
  // 50, and the last 75 to 100.
  const share = ROOMS / PROCESSES;
  const loads = Array.from({ length: PROCESSES }, (_, n) => {
    const plan: LoadPlan = { origin, from: n * share, to: (n + 1) * share, arranged };
    // The child sees PLAN and nothing of this process's environment; the empty execArgv keeps this
    // process's own Node flags from being passed on.
    return fork(file, { env: { PLAN: JSON.stringify(plan) }, execArgv: [] });
  });
  await Promise.all(loads.map((load) => once(load, 'message')));
  return loads;
}

/** The µs for each delivery, and how long the slowest but one of a hundred took. */
async function round(running: ServerProcess, processes: ChildProcess[]) {
  const before = await running.ask();
  // Only starts the round. The listeners for the answers are attached in the same turn of the
  // event loop, so no answer can come before them.
  for (const load of processes) load.send(ROUND_MS);
  const answers = await Promise.all(processes.map((load) => once(load, 'message')));
  const loads = answers.map(([load]): Load => load);
  // Read only once every load has answered, so the difference spans the whole round.
  const micros = (await running.ask()).cpuMicros - before.cpuMicros;
  const deliveries = loads.reduce((sum, load) => sum + load.deliveries, 0);
  return { micros: micros / deliveries, slow: median(loads.map(({ slow }) => slow)) };
}

export async function relaySpeed(): Promise<Figure[]> {
  const filler = await startTestServer();
  await addCrowd(filler.inside.database, 4 * ROOMS);
  // The filler must let go of its stores before the rooms' own process is started on them.
  await filler.stop();
  const [rooms, bare] = await Promise.all([
    spawnServer(filler.stores.env),
    spawnServer({}, 'server/testing/bareRelay.ts'),
  ]);
  const loads: ChildProcess[][] = [];
  try {
    loads.push(await startLoad(rooms, true), await startLoad(bare, false));
    const own: Awaited<ReturnType<typeof round>>[] = [];
    const least: typeof own = [];
    for (let n = 0; n < ROUNDS; n++) {
      // One after the other, so the two rounds do not overlap.
      least.push(await round(bare, loads[1]));
      own.push(await round(rooms, loads[0]));
    }
    // Dropping the first of four rounds leaves three, whose median is the middle one.
    const figure = (rounds: typeof own, key: 'micros' | 'slow') => median(rounds.slice(1).map((each) => each[key]));
    const one = figure(least, 'micros');
    return [
      {
        name: `${ROOMS} rooms of four racing`,
        value: figure(own, 'micros') / one,
        unit: 'bare relays',
        reference: `at most 1.35; one is ${one.toFixed(1)} µs a delivery`,
      },
      {
        name: '  99 of 100 messages pass within',
        value: figure(own, 'slow'),
        unit: 'ms',
        reference: `at most 5; through the bare relay ${figure(least, 'slow').toFixed(1)}`,
      },
    ];
  } finally {
    for (const load of loads.flat()) load.kill();
    for (const running of [rooms, bare]) await running.kill();
    // Last, because the rooms' server runs on the filler's stores.
    await filler.close();
  }
}
