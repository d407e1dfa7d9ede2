import { expect, test } from 'vitest';
import { nickClean, nickTamamla } from '../rules/names';
import { commitNick, loadNick, nickRefusal } from './name';
import { NICK } from './state';

test('a typed name is cleaned, padded, and still there after a restart', () => {
  expect(nickClean('Şükrü Çağ! 1234567890')).toBe('SukruCag123456');
  expect(nickTamamla('')).toBe('');
  const name = nickTamamla('A');
  expect(name).toMatch(/^A\d{4}$/);
  commitNick(name);
  NICK.n = '';
  loadNick();
  expect(NICK.n).toBe(name);
});

test.each([
  ['Classic77', /^$/],
  ['Nazim1902', /^$/],
  ['abc', /4-14/],
  ['xTORVESSAshit', /korumali/],
  ['Shiiiit', /topluluk/],
  ['5h1tBox', /topluluk/],
  ['sh2it', /topluluk/],
  ['ass11', /topluluk/],
])('the name %s', (name, refusal) => {
  expect(nickRefusal(name)).toMatch(refusal);
});
