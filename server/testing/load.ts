/** A process full of racers, who drive in real time and note how long each other's states were on their way. */
import { setTimeout as sleep } from 'node:timers/promises';
import type { RoomEvent } from '../../src/rules/wire/rooms';
import { memberOfCrowd } from './crowd';
import { Racer, STATE_SECONDS } from './racer';

export interface LoadPlan {
  origin: string;
  /** The numbers of the first room and of the one after the last. */
  from: number;
  to: number;
  /** Whether the other side knows rooms: a bare relay starts no race. */
  arranged: boolean;
}

export interface Load {
  deliveries: number;
  /** Of a hundred states, the slowest but one was so long on its way, ms. */
  slow: number;
}

const IN_EACH = 4;
const RACE = { t: 'start', dist: 8000, mode: 'elim', rid: 'benchrace' } as const;

/** Each state carries the moment at which it was sent, in place of the engine's speed. */
class TimedRacer extends Racer {
  delays: number[] = [];

  override tamper: Racer['tamper'] = (message) => {
    if (message.t === 'state') message.r = performance.now();
    return message;
  };

  protected override hear(event: RoomEvent): void {
    if (event.t === 'state') this.delays.push(performance.now() - event.r);
    else super.hear(event);
  }
}

const { origin, from, to, arranged }: LoadPlan = JSON.parse(process.env.PLAN ?? '');
const racers = Array.from({ length: (to - from) * IN_EACH }, (_, n) => {
  const room = from + Math.floor(n / IN_EACH);
  return new TimedRacer(origin, memberOfCrowd(from * IN_EACH + n), `r${String(room).padStart(3, '0')}`, { mk: 1 });
});

/** Has every room's host start a race. */
async function startRaces(): Promise<void> {
  const greetings = await Promise.all(racers.map((racer) => racer.hears('hello')));
  const hosts = racers.filter(({ uid }, n) => greetings[n].host === uid);
  for (const host of hosts) host.say({ t: 'prep' });
  await Promise.all(racers.map((racer) => racer.hears('prep')));
  for (const host of hosts) host.say(RACE);
  await Promise.all(racers.map((racer) => racer.hears('start')));
}

/** Each drives at his own moment. */
async function drive(ms: number): Promise<Load> {
  for (const racer of racers) racer.delays = [];
  const start = performance.now();
  for (let steps = 0, now = start; now < start + ms; now = performance.now()) {
    const due = ((now - start) / 1000 / STATE_SECONDS) * racers.length;
    for (; steps < due; steps++) racers[steps % racers.length].step();
    await sleep(1);
  }
  await sleep(100);
  const delays = racers.flatMap((racer) => racer.delays).sort((a, b) => a - b);
  return { deliveries: delays.length, slow: delays[Math.floor(0.99 * delays.length)] };
}

if (arranged) await startRaces();
else for (const racer of racers) await racer.opened.then(() => racer.begin(RACE));
process.on('disconnect', () => process.exit(1));
process.on('message', (ms: number) => void drive(ms).then((load) => process.send?.(load)));
process.send?.('ready');
