import type { Game } from '../../tests/bench';

interface TraceEvent {
  name: string;
  /** Processor time of the event's thread, µs. */
  tts: number;
  args: { data: { message: string } };
}

/**
 * Times a script by the processor time of the page's thread, which does not mind a busy machine. The script calls
 * `console.timeStamp(name)` after each stretch of work; each name gets the list of its stretches, in ms.
 */
export async function laps(game: Game, script: string): Promise<Record<string, number[]>> {
  const browser = game.page.context().browser()!;
  await browser.startTracing(game.page, { categories: ['devtools.timeline'] });
  await game.eval(script);
  const { traceEvents }: { traceEvents: TraceEvent[] } = JSON.parse(String(await browser.stopTracing()));
  const stamps = traceEvents.filter(({ name }) => name === 'TimeStamp');
  const stretches: Record<string, number[]> = {};
  stamps.slice(1).forEach(({ tts, args }, before) => {
    stretches[args.data.message] ??= [];
    stretches[args.data.message].push((tts - stamps[before].tts) / 1000);
  });
  return stretches;
}
