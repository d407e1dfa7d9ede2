/*
 * Holds the repository's own imports, read from disk, and then some sample ones against the order
 * of rooms and mission parts.
 */
import { expect, test } from 'vitest';
import { isAllowed, upwardImports } from './storeys';

test('every import runs downward', () => {
  expect(upwardImports()).toEqual([]);
});

// Order counts within a row too: `garage` stands after `vehicle`, so `vehicle` may not import it.
// Two different missions compare as the one room `missions`, so cargo may import heist.
test.each([
  ['src/career/repair.ts', 'src/garage/wallet', true],
  ['src/garage/wallet.ts', 'src/career', false],
  ['src/vehicle/state.ts', 'src/garage/state', false],
  ['src/shell/state.ts', 'src/load', false],
  ['src/unlisted/thing.ts', 'src/core/math', false],
  ['src/app/frame.ts', 'server/server', false],
  ['server/saves/save.ts', 'src/rules/money', true],
  ['server/saves/save.ts', 'src/garage/wallet', false],
  ['src/missions/cargo/hud/hud.ts', 'src/missions/cargo/police/settings', true],
  ['src/missions/cargo/police/crash.ts', 'src/missions/cargo/hud/hud', false],
  ['src/missions/cargo/state.ts', 'src/missions/heist/traffic', true],
])('%s importing %s is allowed: %s', (file, module, allowed) => {
  expect(isAllowed({ file, module })).toBe(allowed);
});

// `state` lies rows below `series`, so only names that begin with `type ` get through.
test('within a mission a type may come from above', () => {
  const upward = { file: 'src/missions/cargo/state.ts', module: 'src/missions/cargo/series/types' };
  expect(['type { FugitiveRun }', '{ FugitiveRun }'].map((names) => isAllowed({ ...upward, names }))).toEqual([
    true,
    false,
  ]);
});
