/*
 * Checks how progress is signed, stored and read back, down to refused writes and the merged
 * garage. Entries go in through `putS` or straight into `localStorage`, and `getS` judges them.
 * Both also work through flags on `shell`, so each test starts with these and the storage reset.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { shell } from './state';
import { getS, hasS, putS, sig, signedText } from './storage';

beforeEach(() => {
  localStorage.clear();
  vi.restoreAllMocks();
  // `getS` raises `TAMPER` but does not lower it.
  Object.assign(shell, { TAMPER: false, SAVE_KILIT: 0, SAVE_YAZ: 0, GAR_YABANCI: null });
});

test('the stored form is that of existing saves', () => {
  // The empty text leaves the seed as it is: 5381 is 45h in base 36.
  expect([sig(''), sig('abc')]).toEqual(['45h', '3772q3']);
  expect(signedText('zq_money', '12345', 'ABCDEFGHIJKLMNO')).toBe('12345|1gce7la');
  // A bar inside the value does no harm, as `getS` splits at the last one.
  putS('zq_nick', { n: 'A|B' });
  expect(localStorage.getItem('zq_nick2')).toMatch(/^\{"n":"A\|B"\}\|\w+$/);
  expect(getS('zq_nick')).toEqual({ n: 'A|B' });
});

test.each([
  ['a changed digit', (text: string) => text.replace('1', '9')],
  ['a checksum in capitals', (text: string) => text.toUpperCase()],
  ['no checksum', () => '12345'],
])('%s reads as absent and marks the save as edited', (_, edit) => {
  putS('zq_money', 12345);
  localStorage.setItem('zq_money2', edit(localStorage.getItem('zq_money2') ?? ''));
  expect([getS('zq_money'), shell.TAMPER, hasS('zq_money')]).toEqual([null, true, true]);
});

test('an unsigned entry of an old build serves until a signed one is written', () => {
  expect([getS('zq_money'), hasS('zq_money')]).toEqual([null, false]);
  localStorage.setItem('zq_money', '70');
  expect(getS('zq_money')).toBe(70);
  putS('zq_money', 80);
  expect([getS('zq_money'), shell.TAMPER]).toEqual([80, false]);
});

test('a write that cannot be made leaves the old entry', () => {
  putS('zq_money', 5);
  // `JSON.stringify` gives undefined here, so nothing is written.
  Reflect.apply(putS, null, ['zq_money', undefined]);
  shell.SAVE_KILIT = 1;
  putS('zq_money', 6);
  shell.SAVE_KILIT = 0;
  vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  // No reserve is stored to give up, so there is no second try.
  putS('zq_money', 7);
  expect(getS('zq_money')).toBe(5);
});

test('cars of a newer build survive a write of the live garage', () => {
  const live = { hatch: 1 };
  Object.assign(shell, { GAR_ALL_REF: live, GAR_YABANCI: { hatch: 9, future: 2 } });
  // Only the very object in `GAR_ALL_REF` is merged, into a copy; its own `hatch` wins over 9.
  putS('zq_gar', live);
  expect([getS('zq_gar'), live]).toEqual([{ hatch: 1, future: 2 }, { hatch: 1 }]);
});
