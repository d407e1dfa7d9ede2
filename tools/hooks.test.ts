/*
 * Fails with the list of open hooks unless `openHooks` returns none.
 */
import { expect, test } from 'vitest';
import { openHooks } from './hooks';

test('every hook is defined', () => {
  expect(openHooks()).toEqual([]);
});
