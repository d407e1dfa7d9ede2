import type { Game } from '../../tests/bench';

interface TraceEvent {
  name: string;
  /** Processor time of the event's thread, µs. */
  tts: number;
  args: { data: { message: string } };
}

/** A stretch of work, by the name that the script gave it, and how long it took, ms. */
type Lap = [name: string, ms: number];

/**
 * Times a script by the processor time of the page's thread, which does not mind a busy machine. The script calls
 * `console.timeStamp(name)` after each stretch of work.
 */
export async function lapsInTurn(game: Game, script: string): Promise<Lap[]> {
  const browser = game.page.context().browser()!;
  await browser.startTracing(game.page, { categories: ['devtools.timeline'] });
  await game.eval(script);
  const { traceEvents }: { traceEvents: TraceEvent[] } = JSON.parse(String(await browser.stopTracing()));
  const stamps = traceEvents.filter(({ name }) => name === 'TimeStamp');
  return stamps.slice(1).map(({ tts, args }, before) => [args.data.message, (tts - stamps[before].tts) / 1000]);
}

/** The same by name: the list of its stretches, in ms. */
export async function laps(game: Game, script: string): Promise<Record<string, number[]>> {
  const stretches: Record<string, number[]> = {};
  for (const [name, ms] of await lapsInTurn(game, script)) {
    stretches[name] ??= [];
    stretches[name].push(ms);
  }
  return stretches;
}
