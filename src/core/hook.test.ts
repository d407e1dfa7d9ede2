/*
 * Checks that a refused second body leaves the first one answering, and that a declared
 * replacement takes over.
 */
import { expect, test } from 'vitest';
import { hook } from './hook';

test('a second body must say that it replaces the first', () => {
  const answer = hook(() => 0);
  expect(answer()).toBe(0);
  answer.define(() => 1);
  expect(() => answer.define(() => 2)).toThrow('defined twice');
  expect(answer()).toBe(1);
  answer.define(() => 3, { replace: true });
  expect(answer()).toBe(3);
});
