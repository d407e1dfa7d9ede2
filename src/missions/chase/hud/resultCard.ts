/** The card that ends a daily chase. */

import type { Rect } from '../../../core/geometry';
import { _L } from '../../../i18n/text';
import { type Card, gorevKartCiz, gorevKartGeo } from '../../daily/card';
import { outcomeCard } from '../../daily/outcomeCard';
import { msnYontemMetni, tenths } from '../../daily/text';
import { missions } from '../../state';
import { msnSevAd, msnSevRenk } from '../difficulty';
import { msnFailText } from '../failText';
import { MSN } from '../state';
import type { ChaseResult } from '../types';

/**
 * Lies off the screen and has no size, so a touch test against it fails while there is no result
 * or no such button.
 */
const NOWHERE: Rect = { x: -9999, y: -9999, w: 0, h: 0 };

/**
 * The shared outcome comes first in the literal, so the badge and the rows below replace fields of
 * the same name in it.
 */
function msnKartK(result: ChaseResult): Card {
  return {
    ...outcomeCard(result, _L('🚓 YAKALANDI!'), msnFailText),
    rozet: { ad: msnSevAd(missions.MSN_SEV), renk: msnSevRenk(missions.MSN_SEV) },
    satirlar: [
      [_L('Süre: '), tenths(result.t)],
      [_L('Yöntem: '), msnYontemMetni(result)],
      [_L('Hasar: '), `${result.hp} / 100`],
    ],
  };
}

const msnKartCiz = (result: ChaseResult): void => gorevKartCiz(msnKartK(result));

export function msnDrawResult(): void {
  if (MSN.res) msnKartCiz(MSN.res);
}

/**
 * Works out the layout from the same card that is drawn, so the touch area follows the button when
 * the card's content changes its shape.
 */
export function msnCardBtn(index: number): Rect {
  return (MSN.res && gorevKartGeo(msnKartK(MSN.res)).dugmeler[index]) ?? NOWHERE;
}
