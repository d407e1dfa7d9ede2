import { defineConfig } from 'vitest/config';
import { missingServerPackages } from './tools/serverPrograms.mjs';

/** On a busy machine everything takes many times as long, and no test is about speed. */
const patience = { testTimeout: 300_000, hookTimeout: 300_000, expect: { poll: { timeout: 60_000 } } };
const server = { include: ['server/**/*.test.ts'], setupFiles: ['server/testing/seed.ts'], ...patience };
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
          setupFiles: ['tests/bench/unit.ts'],
          ...patience,
        },
      },
      {
        test: {
          name: 'browser',
          include: ['tests/**/*.test.ts'],
          globalSetup: ['tests/bench/globalSetup.ts'],
          ...patience,
        },
      },
      { test: { ...server, name: 'server', exclude: ['server/cluster.test.ts'] } },
      ...(missingServerPackages().length ? [] : [{ test: onSeveralMachines }]),
    ],
  },
});
