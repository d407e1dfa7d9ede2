import { expect, test } from 'vitest';
import { EN_TOPICS } from '../../src/i18n/tables/en';
import { audit } from './audit';
import { collectTexts, textsInModule } from './collect';
import { breaches } from './rules';

test('the English table has a sound row for every text of the game, and no other (see npm run texts)', () => {
  expect(audit(collectTexts(), EN_TOPICS)).toEqual([]);
});

test('the audit tells each fault with its place', () => {
  const code = `// _L('yorum')
    show(_L(mode === 'gece' ? 'Gece' : (name ?? 'Gündüz')), _T("5 sn bekle"), _Lraw(\`5 saniye bekle\`));
    show(_L('Puan ' + score), 'Başla');`;
  const topics = {
    menus: { Gece: 'Night', Eski: 'Old', '5 sn bekle': 'Wait 5 s', '5 saniye bekle': 'Wait 5 s' },
    shop: { Gece: 'Night ' },
  };
  expect(audit(textsInModule('shop/a.ts', code), topics)).toEqual([
    expect.stringMatching(/menus.ts: '5 saniye bekle' states a time and reads like '5 sn bekle'/),
    expect.stringMatching(/menus.ts: 'Eski' is no longer asked for/),
    expect.stringMatching(/shop.ts: 'Gece' is also in menus.ts/),
    expect.stringMatching(/shop.ts: 'Gece' → 'Night ' changes the blanks at its end/),
    "src/i18n/tables/en/shop.ts: add  'Gündüz': '…',  (for src/shop/a.ts:2)",
    expect.stringMatching(/a.ts:3: 'Başla' is not translated/),
    expect.stringMatching(/a.ts:3: 'Puan ' \+ score is joined/),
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
  expect(breaches(source, text)).toEqual([expect.stringContaining(breach)]);
});

test.each([
  ["'e çarptın", ' was hit'],
  [' gerekir. Al.', '. Buy it.'],
  ['💎 yetmedi', 'Not enough 💎'],
  ['6.500 devir, 0,18 sn', '6,500 rpm, 0.18 s'],
  ['GÜÇ (BG)', 'POWER (hp)'],
])('%j → %j is allowed', (source, text) => {
  expect(breaches(source, text)).toEqual([]);
});
