import { expect, test } from 'vitest';
import { hook } from './hook';

test('wrappers stay around whatever body is defined, before or after them', () => {
  const greet = hook((name: string) => `nobody greets ${name}`);
  greet.wrap((inner) => (name) => `(${inner(name)})`);
  expect(greet('Ada')).toBe('(nobody greets Ada)');
  greet.define((name) => `hello ${name}`);
  greet.wrap((inner) => (name) => `[${inner(name.toUpperCase())}]`);
  expect(greet('Ada')).toBe('[(hello ADA)]');
});

test('a second body must say that it replaces the first', () => {
  const answer = hook(() => 0);
  answer.define(() => 1);
  expect(() => answer.define(() => 2)).toThrow('defined twice');
  expect(answer()).toBe(1);
  answer.define(() => 3, { replace: true });
  expect(answer()).toBe(3);
});
