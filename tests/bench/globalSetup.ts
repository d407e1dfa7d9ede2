import { buildForBench } from './build';

/** One build serves all browser tests. */
export default async function setup(): Promise<void> {
  process.env.BENCH_BUILD = await buildForBench({ compiledAhead: false });
}
