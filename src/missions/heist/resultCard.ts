/** The card that ends the heist. */

import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { ROAD_Y } from '../../shell/raceLayout';
import { type Card, gorevKartCiz, gorevKartGeo } from '../daily/card';
import { outcomeCard } from '../daily/outcomeCard';
import { tenths } from '../daily/text';
import type { MissionResult } from '../types';
import { msn3FailText } from './failText';
import { MSN3 } from './state';
import { MSN3_CFG } from './tuning.data';

/**
 * The card's top edge; the button's place below is measured from it, so both move together.
 */
const TOP = ROAD_Y + 16;
/**
 * It is spread after the general outcome card, so these sizes win over any that the card brings.
 * The button starts 228 below the top, which leaves 58 of the height for it.
 */
const LAYOUT: Card = { cw: 440, ch: 286, cy: TOP, btnY: TOP + 228, satirPx: 14, satirH: 21, kolon: 2, rankPx: 22 };

export function msn3KartK(result: MissionResult): Card {
  // Counts that a result lacks are shown as 0.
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

/**
 * An empty rectangle far off the screen, so that a button that doesn't exist can't be hit.
 */
const NOWHERE: Rect = { x: -9999, y: -9999, w: 0, h: 0 };

/** The card's buttons, of which there is one. */
export const msn3CardBtn = (index: number): Rect =>
  (MSN3.res && gorevKartGeo(msn3KartK(MSN3.res)).dugmeler[index]) ?? NOWHERE;

/**
 * It draws the same card that `msn3CardBtn` measures, so the button is where it is seen.
 */
export const msn3KartCiz = (result: MissionResult): void => gorevKartCiz(msn3KartK(result));
