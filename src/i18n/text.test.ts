/*
 * These tests drive the language code through one shared state: `startLanguage` settles
 * `i18n.LANG` and the tables, and the text, money, distance and count functions then read that
 * state. Table-driven cases set the language themselves and compare whole written results. Between
 * tests only `SPD_TX` and the German and English tables are cleared; `i18n.LANG` and
 * `i18n.SPD_MPH` keep their last values, so a new test must set whichever it depends on.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { afterCount, decimalText, fmtMoney, unitSign } from './figures';
import { startLanguage } from './language';
import { SPD_TX, spdTx } from './miles';
import { I18N, i18n } from './state';
import { _L, upperCase } from './text';
import { distN, spdK } from './units';

/**
 * The empty German FREN is a deliberate gap: it must count as missing, so that the English BRAKE
 * shows instead of a blank.
 */
const TABLES = { de: async () => ({ GAZ: 'GAS', FREN: '' }), en: async () => ({ GAZ: 'THROTTLE', FREN: 'BRAKE' }) };

beforeEach(() => {
  SPD_TX.clear();
  delete I18N.de;
  delete I18N.en;
});

/**
 * A function, so that each rejection arises only when a table is requested and has a caller to
 * handle it.
 */
const offline = () => Promise.reject(new Error('offline'));

test.each<[string, Parameters<typeof startLanguage>[1], string, string]>([
  [
    'a table that never comes does not hold up the start',
    { ...TABLES, de: () => new Promise(() => {}) },
    'en',
    'THROTTLE',
  ],
  [
    'a table whose first request fails is asked for again',
    { de: vi.fn(TABLES.de).mockImplementationOnce(offline), en: offline },
    'de',
    'GAS',
  ],
  ['without any table every device reads Turkish', { de: offline, en: offline }, 'tr', 'GAZ'],
])('%s', async (_, tables, language, read) => {
  // The clock is faked before the start, so that its waits use fake timers. Awaiting `started`
  // before advancing them would block on time that never passes.
  vi.useFakeTimers();
  const started = startLanguage('de', tables);
  await vi.advanceTimersByTimeAsync(8000);
  vi.useRealTimers();
  await started;
  expect([i18n.LANG, _L('GAZ')]).toEqual([language, read]);
});

test('an unknown stored language gives way to the device, whose gaps English and then Turkish fill', async () => {
  await startLanguage('de-AT', TABLES, 'xx');
  // VİTES is in neither table and stays Turkish. The word "constructor" must also come back
  // unchanged, not as the member that every plain object inherits.
  expect(['GAZ', 'FREN', 'VİTES', 'constructor'].map(_L)).toEqual(['GAS', 'BRAKE', 'VİTES', 'constructor']);
  expect(upperCase('kilit')).toBe('KILIT');
  i18n.LANG = 'tr';
  expect(upperCase('kilit')).toBe('KİLİT');
});

test.each([
  ['tr', '1.234.567'],
  ['en', '1,234,567'],
  ['pl', '1\u00a0234\u00a0567'],
] as const)('in %s money is grouped by a mark that is not the decimal one', (language, written) => {
  i18n.LANG = language;
  expect(fmtMoney(1_234_567)).toBe(written);
});

// "1.500 km" is 1500 km in Turkish, so 932 mi, but 1.5 km in English, so 0.9 mi. 16.08 km gives
// 9.99 miles, which rounds to 10 without a decimal.
test.each([
  ['tr', 'HIZLAN! (45 km/s üstü)', 'HIZLAN! (28 mph üstü)'],
  ['tr', '100 – 120 km/s', '62 – 75 mph'],
  ['tr', "120km/h'yi geç (km/s)", "75 mph'yi geç (mph)"],
  ['tr', '5 km', '3,1 mi'],
  ['tr', '1.500 km', '932 mi'],
  ['en', '1.500 km', '0.9 mi'],
  ['en', '5-8 km, 16.08 km', '3.1-5 mi, 10 mi'],
  ['en', '{km} KM', '{km} MI'],
  ['en', ' km', ' mi'],
  ['en', '1.2.3 km/h, km/saate, 402 m', '1.2.3 km/h, km/saate, 402 m'],
] as const)('miles in %s: %s', (language, text, expected) => {
  Object.assign(i18n, { LANG: language, SPD_MPH: true });
  expect(_L(text)).toBe(expected);
});

test('horsepower stays, and figures written by the game agree with those in texts', () => {
  Object.assign(i18n, { LANG: 'pl', SPD_MPH: true });
  // The Turkish source tells the two meanings of KM apart: BG there marks horsepower, so 300
  // stays, while 100 km/h becomes 62 mph.
  expect(spdTx('300 KM, 100 km/h', '300 BG, 100 km/s')).toBe('300 KM, 62 mph');
  // 45 km/h is 27.96 mph, shown as 28, and 28 × 1.609344 gives the limit 45.061632.
  expect(spdK(45)).toBeCloseTo(45.061632, 6);
  expect(distN(5)).toBe('3,1');
});

test.each([
  ['en', 1, ' wins / ', ' win / '],
  ['en', 0, ' races', ' races'],
  ['en', 2, 'wins', 'wins'],
  ['de', 1, ' GEMS nötig', ' GEM nötig'],
  ['fr', 1, ' GEMMES de plus', ' GEMME de plus'],
  ['fr', 1, " dans la liste d'amis", " dans la liste d'amis"],
  ['tr', 1, ' vites', ' vites'],
] as const)('in %s, after %i "%s" reads "%s"', (language, count, words, read) => {
  i18n.LANG = language;
  expect(afterCount(count, words)).toBe(read);
});

// Turkish keeps the point here, although `spdFmt` would write a comma for it, so the two functions
// are not interchangeable.
test.each([
  ['tr', '402.55 Nm'],
  ['en', '402.55 Nm'],
  ['de', '402,55 Nm'],
  ['ru', '402,55 Нм'],
] as const)('a measured figure in %s: %s', (language, written) => {
  i18n.LANG = language;
  expect(`${decimalText(402.55, 2)} ${unitSign('Nm')}`).toBe(written);
});
