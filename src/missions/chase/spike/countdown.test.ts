/*
 * Checks that the figure of hits left is followed by the word form its language needs: 21 takes
 * the singular in Russian, but not in Polish.
 */
import { expect, test } from 'vitest';
import { i18n } from '../../../i18n/state';
import { gorevSpikeMetni } from './countdown';

test.each([
  ['ru', { 5: 'ударов', 2: 'удара', 11: 'ударов', 21: 'удар', 22: 'удара' }],
  ['pl', { 5: 'uderzeń', 2: 'uderzenia', 12: 'uderzeń', 21: 'uderzeń', 22: 'uderzenia' }],
  ['tr', { 2: 'vuruş', 21: 'vuruş' }],
] as const)('in "%s" the hits take their plural', (language, words) => {
  i18n.LANG = language;
  for (const [count, word] of Object.entries(words)) expect(gorevSpikeMetni(+count)).toMatch(`${count} ${word}`);
});
