import { serveTestBuild } from './build';

/** One build serves all browser tests. */
export default async function setup(): Promise<() => void> {
  const { origin, close } = await serveTestBuild();
  process.env.BENCH_ORIGIN = origin;
  return close;
}
