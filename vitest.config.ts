import { defineConfig } from 'vitest/config';
import { missingServerPackages } from './tools/serverPrograms.mjs';

const server = { include: ['server/**/*.test.ts'], testTimeout: 300_000, hookTimeout: 60_000 };
/** The same tests once more, on PostgreSQL and Redis. */
const onSeveralMachines = {
  ...server,
  name: 'several machines',
  env: { BENCH_MACHINES: 'several' },
  globalSetup: ['server/testing/globalSetup.ts'],
};

export default defineConfig({
  test: {
    projects: [
      {
        test: {
          name: 'unit',
          include: ['{src,art,tools}/**/*.test.ts'],
          setupFiles: ['tests/bench/node.ts'],
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          globalSetup: ['tests/bench/globalSetup.ts'],
          testTimeout: 300_000,
          hookTimeout: 300_000,
          // On a busy machine an answer of the server takes longer than a poll's usual second.
          expect: { poll: { timeout: 30_000 } },
        },
      },
      { test: { ...server, name: 'server', exclude: ['server/cluster.test.ts'] } },
      ...(missingServerPackages().length ? [] : [{ test: onSeveralMachines }]),
    ],
  },
});
