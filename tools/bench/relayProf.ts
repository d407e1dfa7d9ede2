/** The rooms' processor time in times that of a bare relay of the same messages, and how long a message takes. */
import { setTimeout as sleep } from 'node:timers/promises';
import { addCrowd, memberOfCrowd } from '../../server/testing/crowd';
import { type ServerProcess, spawnServer } from '../../server/testing/processes';
import { Racer, STATE_SECONDS } from '../../server/testing/racer';
import type { RoomEvent } from '../../src/rules/wire/rooms';
import { startTestServer } from '../../tests/bench/server';
import { type Figure, median } from './figure';

const ROOMS = 100;
const IN_EACH = 4;
const ROUND_MS = 6000;
/** The first only warms up. */
const ROUNDS = 2;
/**
 * The hosts say this to the rooms, while the bare relay's racers are handed it directly.
 */
const RACE = { t: 'start', dist: 8000, mode: 'elim', rid: 'benchrace' } as const;

/** Each state carries the moment at which it was sent, in place of the engine's speed. */
class TimedRacer extends Racer {
  delays: number[] = [];

  override tamper: Racer['tamper'] = (message) => {
    // Sender and receiver live in this one process, so both moments come from the same clock and
    // may be subtracted.
    if (message.t === 'state') message.r = performance.now();
    return message;
  };

  protected override hear(event: RoomEvent): void {
    // States stop here and do not reach the base class; everything else does, which the waiting in
    // startRaces relies on.
    if (event.t === 'state') this.delays.push(performance.now() - event.r);
    else super.hear(event);
  }
}

interface Target {
  running: ServerProcess;
  racers: TimedRacer[];
}

function seat(running: ServerProcess): TimedRacer[] {
  return Array.from({ length: ROOMS * IN_EACH }, (_, n) => {
    // Four racers in a row share a code: 0 to 3 get r000, 4 to 7 get r001, and 396 to 399 get
    // r099.
    const code = `r${String(Math.floor(n / IN_EACH)).padStart(3, '0')}`;
    return new TimedRacer(running.origin, memberOfCrowd(n), code, { mk: 1 });
  });
}

/** Has every room's host start a race. */
async function startRaces(racers: TimedRacer[]): Promise<void> {
  await Promise.all(racers.map((racer) => racer.hears('hello')));
  // The hello names the room's host, so this can only be asked after all have heard theirs.
  const hosts = racers.filter(({ uid, heard }) => heard.some((event) => event.t === 'hello' && event.host === uid));
  for (const host of hosts) host.say({ t: 'prep' });
  // No host says start before every racer has heard the prep.
  await Promise.all(racers.map((racer) => racer.hears('prep')));
  for (const host of hosts) host.say(RACE);
  await Promise.all(racers.map((racer) => racer.hears('start')));
}

/** Drives them all in real time, each at its own moment; gives the µs for each delivery. */
async function round({ running, racers }: Target): Promise<number> {
  // Cleared so that the deliveries counted below belong to this round alone.
  for (const racer of racers) racer.delays = [];
  const before = await running.ask();
  const [start, step] = [performance.now(), 1000 * STATE_SECONDS];
  for (let taken = 0, now = start; now < start + ROUND_MS; now = performance.now()) {
    // As many steps are due as the elapsed time calls for: half a step in, 200 of 400 racers have
    // had their turn. A sleep that overruns is made up for in the next pass, and the remainder
    // goes round the racers in order.
    for (const due = ((now - start) / step) * racers.length; taken < due; taken++) racers[taken % racers.length].step();
    await sleep(1);
  }
  // Lets the last states arrive before they are counted.
  await sleep(100);
  const deliveries = racers.reduce((sum, { delays }) => sum + delays.length, 0);
  return ((await running.ask()).cpuMicros - before.cpuMicros) / deliveries;
}

export async function relaySpeed(): Promise<Figure[]> {
  const filler = await startTestServer();
  await addCrowd(filler.inside.database, ROOMS * IN_EACH);
  await filler.stop();
  const [rooms, bare] = await Promise.all([
    spawnServer({ ...filler.stores.env, NODE_OPTIONS: '--cpu-prof --cpu-prof-dir=/tmp/rooms-server/prof' }),
    spawnServer({}, 'server/testing/bareRelay.ts'),
  ]);
  const seated: TimedRacer[] = [];
  try {
    const targets: Target[] = [rooms, bare].map((running) => ({ running, racers: seat(running) }));
    seated.push(...targets[0].racers);
    await startRaces(targets[0].racers);
    for (const racer of targets[1].racers) racer.begin(RACE);
    const rounds: number[][] = [];
    while (rounds.length < ROUNDS) {
      const micros: number[] = [];
      // The bare relay is measured first, but unshift restores the order of targets: 20 for it,
      // then 25 for the rooms, gives [25, 20].
      for (const target of targets.toReversed()) micros.unshift(await round(target));
      rounds.push(micros);
    }
    const [own, least] = targets.map((_, place) => median(rounds.slice(1).map((micros) => micros[place])));
    // Holds the last round only, as each round clears the lists. The comparator is needed because
    // sort would otherwise compare numbers as text.
    const delays = targets[0].racers.flatMap((racer) => racer.delays).sort((a, b) => a - b);
    return [
      {
        name: `${ROOMS} rooms of ${IN_EACH} racing`,
        value: own / least,
        unit: 'bare relays',
        reference: `at most 1.35; one is ${least.toFixed(1)} µs a delivery`,
      },
      {
        name: '  99 of 100 messages pass within',
        value: delays[Math.floor(0.99 * delays.length)],
        unit: 'ms',
        reference: 'at most 5',
      },
    ];
  } finally {
    // Node writes the processor profile as the process exits, so the rooms' server is ended with a
    // signal it can act on.
    for (const r of seated) r.socket.terminate(); await rooms.kill('SIGTERM'); await bare.kill();
    await filler.close();
  }
}
