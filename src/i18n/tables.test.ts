/** The code that reads translated texts as data, on the real tables. */
import { beforeAll, expect, test } from 'vitest';
import { loadCatalogue } from '../career/levels/catalogue';
import { lvlSureButce } from '../career/run/budget';
import { lvlSureAciklama } from '../career/run/budgetText';
import { CHAPTERS } from '../drive/level';
import { loadGame } from '../load';
import { ustaFailClass } from '../mentor/failClass';
import { msnMsgBlok } from '../missions/chase/messages';
import { gaugePercent, labelled, ordinal, percentText, rankText } from './figures';
import { loadTable, startLanguage, TABLES } from './language';
import { I18N, i18n, type Language, SECOND_MEANINGS } from './state';
import { _L } from './text';
import { SPD_DEC_VIRGUL } from './units';

/**
 * Turkish is not among them, as it is the source and has no table to load.
 */
const LANGUAGES = Object.keys(TABLES) as Language[];

beforeAll(async () => {
  // Loads the English table as well and leaves Turkish chosen.
  await startLanguage('tr');
  await Promise.all(LANGUAGES.map((language) => loadTable(language)));
  loadGame();
});

/**
 * Switches the shared language and units and leaves them so. The catalogue is loaded again after
 * the switch and before the goals are read. The list runs through the chapters in order, so the
 * same index means the same level in each language.
 */
function goalsIn(LANG: Language, SPD_MPH: boolean) {
  Object.assign(i18n, { LANG, SPD_MPH });
  loadCatalogue();
  return CHAPTERS.flatMap(({ levels }, ch) =>
    levels.map((level, idx) => ({ goal: lvlSureAciklama(ch, idx), budget: Math.round(lvlSureButce(ch, idx, level)) })),
  );
}

test.each(SPD_DEC_VIRGUL.filter((language) => language !== 'tr'))(
  'in "%s" a rebalanced goal keeps to the decimal comma',
  (language) => {
    // Goals are checked in kilometres and in miles, since converted figures can gain decimals that
    // the originals lack.
    const texts = [false, true].flatMap((miles) => goalsIn(language, miles)).map(({ goal }) => goal);
    expect(texts.filter((goal) => /\d\.\d/.test(goal))).toEqual([]);
  },
);

/**
 * The figures of a text in a form that can be compared across languages: "0-100: 6,5 sn" gives
 * "0,100,6.5". Decimal commas become points, and sorting makes the word order irrelevant. A text
 * without figures gives an empty string.
 */
const figures = (text: string) => (text.replace(/(\d),(\d)/g, '$1.$2').match(/\d+(?:\.\d+)?/g) ?? []).sort().join();
const bothUnits = LANGUAGES.flatMap((language) => [false, true].map((miles) => [language, miles] as const));

test.each(bothUnits)(
  'in "%s" every rebalanced goal states the figures of the Turkish one (miles: %s)',
  (language, miles) => {
    const turkish = goalsIn('tr', miles);
    // Collects the goals that differ, so that a failure prints each pair of texts instead of a
    // bare false.
    const wrong = goalsIn(language, miles).flatMap(({ goal, budget }, i) => {
      // Turkish leaves out a time limit where English states the real one.
      const allowed = [figures(turkish[i].goal), figures(`${turkish[i].goal} ${budget}`)];
      // With a Turkish goal of "100 m" and a budget of 30, both "100" and "100,30" pass. In miles
      // no kilometre unit may be left either, which includes the "km" of a speed.
      return allowed.includes(figures(goal)) && !(miles && /km|км|किमी|公里/i.test(goal))
        ? []
        : [`${turkish[i].goal} → ${goal}`];
    });
    expect(wrong).toEqual([]);
  },
);

/** Failure reasons, piece by piece. */
const REASONS = [
  ['Süre doldu!'],
  ['Yakıt bitti!'],
  ['YAKIT BİTTİ! Depon bu ayarı taşımadı — boostu kıs veya karışımı zayıflat.'],
  ['Park yeri arkanda! Geri vitese tak ve geri geri git.'],
  ['Cebi kaçırdın — çok geri kaydın!'],
  ['Çok geri kaydın!'],
  ['Yolcu dayanamadı — aracı terk etti!'],
  ['Hız limitini aştın! (maks ', '60 km/h)'],
  ['Frenler yandı!'],
  ['Zincirle çok hızlı gittin!'],
  ['Müşteri dehşet içinde kaçtı!'],
  ['Yağ aşırı ısındı! Mola verip motoru dinlendirmeliydin.'],
  ['Kırmızı ışıkta geçtin!'],
  ['Yayaya yol vermedin!'],
  ['Geri viteste çok hızlandın!'],
  ['Patinaj! Karda gaza yüklenme.'],
  ['Kesiciye vurdun!'],
  ['İnişte çok ileri kaydın — FREN ile tut, sonra GERİ vitesle yokuşu çık!'],
  ['Araç durdu, ekip yetişti — YAKALANDIN!'],
  ['Polis yakaladı — kaçamadın!'],
  ['{P}. bitirdin — en az {N}. olmalıydın!'],
  ['Işıklar yanmadan hareket etme!'],
  ['ERKEN ÇIKIŞ — FOUL! Yeşili bekle.'],
  ['RAKİP KAZANDI! Aynı araç — daha GEÇ (yüksek devir) vites atarsan geçebilirsin.'],
  ['Çok yavaş kaldın — kalkışı ve vitesleri topla!'],
  ['Mesafe bitti — ', '100', ' km/s göremedin!'],
  ['İniş noktasını kaçırdın! Yolcuyu bırakmak için DURMALIYDIN.'],
  ['Yolcu konforu çok düştü! (%', '40)'],
  ['Duruş mesafesi ', '35', ' m — hedef ', '27', ' m altı'],
];

test.each(bothUnits)(
  'in "%s" the mentor tells failures apart as he does Turkish ones (miles: %s)',
  (language, SPD_MPH) => {
    // The language is set before any piece is translated, because `_L` and `percentText` read it
    // when they are called.
    const classesIn = (LANG: Language) => {
      Object.assign(i18n, { LANG, SPD_MPH });
      // Builds the message as a player would see it: the pieces are translated one by one and
      // joined, placeholders get a figure, and the percentage takes the language's form. "(%" and
      // "40)" first make "(%40)", which becomes "(40 %)" in French.
      const shown = (pieces: string[]) =>
        pieces
          .map(_L)
          .join('')
          .replace(/\{\w\}/g, '3')
          .replace(/%(\d+)/, (_, figure) => percentText(figure));
      // The first Turkish piece goes in front of the class, so a mismatch names the reason it
      // belongs to.
      return REASONS.map((pieces) => `${pieces[0]} ${ustaFailClass(shown(pieces))}`);
    };
    expect(classesIn(language)).toEqual(classesIn('tr'));
  },
);

test.each(LANGUAGES)('in "%s" the police chase withholds the messages that it withholds in Turkish', (language) => {
  // The keys of the English table serve as the list of Turkish sources. They come in the same
  // order for both languages, so the two results can be compared as they are.
  const withheld = (code: Language) => {
    i18n.LANG = code;
    return Object.keys(I18N.en ?? {}).filter((source) => msnMsgBlok(_L(source)));
  };
  expect(withheld(language)).toEqual(withheld('tr'));
});

test.each([
  ['tr', '1 2 3 11 22 R', '1. 2. 12.', 'Hasar: %35', 'ZQR: 80%'],
  ['en', '1st 2nd 3rd 11th 22nd R', '1st 2nd 12th', 'Damage: 35%', 'ZQR: 80%'],
  ['fr', '1 2 3 11 22 R', '1er 2e 12e', 'Dégâts : 35 %', 'ZQR : 80 %'],
] as const)('figures in %s: ordinals, places, percentages and labels', (language, ordinals, places, damage, gauge) => {
  i18n.LANG = language;
  // 11 takes "th" although it ends in 1, while 22 takes "nd". "R" is no number and stays as it is,
  // and outside English no figure gets an ending.
  expect([1, '2', 3, 11, 22, 'R'].map(ordinal).join(' ')).toBe(ordinals);
  // The texts are kept per figure but dropped when the language changes, so one row cannot show
  // the places of the row before.
  expect([1, 2, 12].map(rankText).join(' ')).toBe(places);
  // Turkish puts the figure behind the label's sign. Elsewhere the label loses its last character,
  // the sign, and the figure follows with a sign of its own: "Damage: %" becomes "Damage: 35%".
  expect(percentText(35, _L('Hasar: %'))).toBe(damage);
  expect(labelled('ZQR', gaugePercent(80))).toBe(gauge);
});

test('a second meaning shows the same Turkish word, and words of its own elsewhere', () => {
  // Pairs what is shown for the key with the parentheses and for the plain word. Turkish must
  // strip the parentheses; German must have two different words, or the second key would serve no
  // purpose there.
  const bothIn = (LANG: Language) => {
    i18n.LANG = LANG;
    return Object.entries(SECOND_MEANINGS).map(([key, turkish]) => [_L(key), _L(turkish)]);
  };
  for (const [second, first] of bothIn('tr')) expect(second).toBe(first);
  for (const [second, first] of bothIn('de')) expect(second).not.toBe(first);
});
