import { setTimeout as pause } from 'node:timers/promises';
import { perServer, type Server } from './service';

/** A request that has the process read more than this takes milliseconds. */
export const LARGE_BYTES = 16 * 1024;
/** ms. Whoever takes longer waits for something, and no longer keeps the process busy. */
const LONGEST_TURN = 100;

const lines = perServer(() => new Map<string, Promise<unknown>>());

/**
 * Such requests take turns, with as long a rest after each: so however many arrive at once, the others hardly notice.
 * Each line has its own turns.
 */
export async function inTurn<T>(server: Server, work: () => Promise<T>, line = 'large'): Promise<T> {
  const last = lines(server);
  const turn = (last.get(line) ?? Promise.resolve()).then(() => ({ begun: performance.now(), result: work() }));
  const rested = turn.then(async ({ begun, result }) => {
    await Promise.race([result.catch(() => {}), pause(LONGEST_TURN)]);
    await pause(performance.now() - begun);
    if (last.get(line) === rested) last.delete(line);
  });
  last.set(line, rested);
  return (await turn).result;
}
