/** The card that ends the heist. */

import { _L } from '../../i18n/text';
import { ROAD_Y } from '../../shell/raceLayout';
import { type Card, gorevKartCiz } from '../daily/card';
import { outcomeCard } from '../daily/outcomeCard';
import { tenths } from '../daily/text';
import { msn3FailText } from '../hooks';
import { MSN3_CFG } from '../state';
import type { MissionResult } from '../types';

const TOP = ROAD_Y + 16;
const LAYOUT: Card = { cw: 440, ch: 286, cy: TOP, btnY: TOP + 228, satirPx: 14, satirH: 21, kolon: 2, rankPx: 22 };

export function msn3KartK(result: MissionResult): Card {
  const { t, miss = 0, perfect = 0, catchT, hp, copCrash = 0, civCrash = 0 } = result;
  return {
    ...outcomeCard(result, _L('✅ GANİMET BİZDE!').replace(/^✅ /, ''), msn3FailText),
    ...LAYOUT,
    satirlar: [
      [_L('Süre: '), tenths(t)],
      [_L('Iska: '), `${miss}/${MSN3_CFG.hookMissFail}`],
      [_L('Perfect: '), `${perfect}`],
      [_L('Yakalanma sayacı: '), tenths(catchT)],
      [_L('Hasar: '), `${hp} / 100`],
      [_L('Savurma: '), `🚓 ${copCrash} · 🚗 ${civCrash}`],
    ],
  };
}

export const msn3KartCiz = (result: MissionResult): void => gorevKartCiz(msn3KartK(result));
