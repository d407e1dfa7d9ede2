/*
 * Runs the text audit twice over: on the game's real code and tables, where no fault may turn up,
 * and on small samples, where the expected faults must. The samples go through the same path as
 * the real texts, from `textsInModule` to the audits, while the tables of cases further down call
 * `breaches` directly with one row each. The audits sort their faults, so the expected lists stand
 * in sorted order.
 */
import { expect, test } from 'vitest';
import { EN_TOPICS } from '../../src/i18n/tables/en';
import { auditCode, auditEnglish, auditTranslation } from './audit';
import { collectTexts, textsInModule } from './collect';
import { breaches } from './rules';
import { TRANSLATED, tableOf } from './tables';

test('the English table has a sound row for every text of the game, and no other (see npm run texts)', () => {
  const found = collectTexts();
  expect([...auditCode(found), ...auditEnglish(found, EN_TOPICS)]).toEqual([]);
});

// The languages come from the JSON files found on disk, so a new table is tested as soon as its
// file exists.
test.each(TRANSLATED)('so has the table of "%s"', (language) => {
  expect(auditTranslation(tableOf(language), language, EN_TOPICS)).toEqual([]);
});

test('the audit tells each fault with its place', () => {
  // The call in the comment must not count, since the code is parsed and not searched. Of the
  // nested choice only the outcomes 'Gece' and 'Gündüz' are asked for, not the 'gece' in its
  // condition.
  const code = `// _L('yorum')
    show(_L(mode === 'gece' ? 'Gece' : (name ?? 'Gündüz')), _T("5 sn bekle"), _Lraw(\`5 saniye bekle\`));
    show(_L('Puan ' + score), 'Başla');`;
  const found = textsInModule('shop/a.ts', code);
  // Both waiting texts read 'Wait 5 s', which would leave no single way back to the source; the
  // later row gets the blame.
  const english = {
    menus: { Gece: 'Night', Eski: 'Old', '5 sn bekle': 'Wait 5 s', '5 saniye bekle': 'Wait 5 s' },
    shop: { Gece: 'Night ' },
  };
  expect(auditEnglish(found, english)).toEqual([
    expect.stringMatching(/menus.ts: '5 saniye bekle' states a time and reads like '5 sn bekle'/),
    expect.stringMatching(/menus.ts: 'Eski' is no longer asked for/),
    expect.stringMatching(/shop.ts: 'Gece' is also in menus/),
    expect.stringMatching(/shop.ts: 'Gece' → 'Night ' changes the blanks at its end/),
    "src/i18n/tables/en/shop.ts: add  'Gündüz': '…',  (for src/shop/a.ts:2)",
  ]);
  expect(auditCode(found)).toEqual([
    expect.stringMatching(/a.ts:3: 'Başla' is not translated/),
    expect.stringMatching(/a.ts:3: 'Puan ' \+ score is joined/),
  ]);
  // Both rows equal their English, but only the first is reported: 'Night' is too short to count
  // as a sentence and may be the same word in both languages.
  const rows = { 'Vitese tak ve git': 'Put it in gear and go', Gece: 'Night' };
  expect(auditTranslation({ menus: { ...rows, Eski: 'Alt' } }, 'de', { menus: { ...rows, Gündüz: 'Day' } })).toEqual([
    expect.stringMatching(/de.json, "menus": 'Eski' has no English row/),
    expect.stringMatching(/'Gündüz' is missing/),
    expect.stringMatching(/'Vitese tak ve git' .*is still English/),
  ]);
});

test.each([
  ['Gece', '', 'empty'],
  ['Boğaz', 'Boğaz', 'Turkish letter'],
  ['{n} eksik', '{n} of {n} short', 'placeholders'],
  [' eksik', 'short', 'blanks at its start'],
  ['bir\niki', 'one two', 'line breaks'],
  [' — devam', ' go on', 'separator at its start'],
  ['Kimlik: ', 'ID ', 'separator at its end'],
  ['Hasar %', '% damage', 'mark that a figure follows'],
  ['🔧 Tamir', 'Repair 🔧', 'opening symbol'],
  ['Bitti 🏁', '🏁 Done', 'closing symbol'],
  ['Bekle…', 'Wait...', 'the symbols'],
  ['bas · bırak', 'press·release', 'parts around'],
  ['3 hak', 'three tries', 'figures'],
  ["300 m'de dur", 'Stop in 300 yards', 'from its unit'],
  ['1.2 litre', '1.2 of fuel', 'from its unit'],
  ['LİG · {km} km', 'LEAGUE · km {km}', 'from its unit'],
  ['hız (km/s)', 'speed (kph)', 'miles cannot replace'],
  ['HIZLAN 45 km/s', 'Speed up 45 km/h', 'capitals'],
  ['hafif (1987)', '(1987) light', 'year'],
])('%j → %j breaks the rule on: %s', (source, text, breach) => {
  // The whole list is compared, so each pair must break its one rule and no other. "300 yards",
  // for instance, keeps the figure 300 and loses only the unit.
  expect(breaches({ topic: 'menus', source, text }, 'en')).toEqual([expect.stringContaining(breach)]);
});

// Each pair looks like a breach but falls under an exception or is evened out first. French '7
// 200' becomes '7.200' before the figures are compared, and 'ID : ' loses the blank before its
// colon.
test.each([
  ['en', "'e çarptın", ' was hit'],
  ['en', ' gerekir. Al.', '. Buy it.'],
  ['en', '💎 yetmedi', 'Not enough 💎'],
  ['en', '6.500 devir, 0,18 sn', '6,500 rpm, 0.18 s'],
  ['en', 'GÜÇ (BG)', 'POWER (hp)'],
  ['de', 'Kavrama', 'Kupplungsgefühl'],
  ['fr', 'Kimlik: ', 'ID : '],
  ['fr', '7.200 devir', '7 200 tr/min'],
  ['ru', 'HIZLAN 45 km/s', 'РАЗГОНИСЬ ДО 45 км/ч'],
  ['zh', 'Kimlik: ', '编号： '],
  ['ja', "60 km/s'te, 500 m sonra", '60km/hで、500m先'],
  ['ko', 'Kaç kilometre?', '몇 킬로미터?'],
  ['it', '1. VİTES, 5 dakika', '1ª MARCIA, 5 minuti'],
  ['ru', 'DNF', 'Сход'],
] as const)('in %s, %j → %j is allowed', (language, source, text) => {
  expect(breaches({ topic: 'menus', source, text }, language)).toEqual([]);
});

// The topic matters here: minutes are checked only where it starts with `levels`, so '2 minuti'
// fails while '5 minuti' passes above under `menus`.
test.each([
  ['de', 'menus', 'Şerit', 'Şpur', 'Turkish letter'],
  ['zh', 'menus', '45 km/s', '45公里/小时', 'miles cannot replace'],
  ['hi', 'menus', '60 km/s', '60 किमी/घंटे', 'miles cannot replace'],
  ['ja', 'menus', '60 km/s', '60キロ', 'miles cannot replace'],
  ['ru', 'levelsRoad', '200 m git', 'Проедь 200 м', 'levels cannot change'],
  ['ru', 'levelsRoad', '2 km git', 'Проедь 2 km', 'kilometre in Latin letters'],
  ['ru', 'levelsRacing', '402 m · S: 12 sn', '402 m · S: 12 с', 'target that levels cannot change'],
  ['it', 'levelsRoad', '2 dakika sür', 'Guida per 2 minuti', 'from its unit'],
] as const)('in %s, %s: %j → %j breaks the rule on: %s', (language, topic, source, text, breach) => {
  // Other breaches may come along: 'Проедь 200 м' also parts the figure from its unit, as only a
  // Latin m counts for metres.
  expect(breaches({ topic, source, text }, language)).toContainEqual(expect.stringContaining(breach));
});
