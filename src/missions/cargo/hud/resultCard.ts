/** The card that ends a flight. */

import { decimalText, unitSign } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { type Card, gorevKartCiz } from '../../daily/card';
import { tenths } from '../../daily/text';
import { kuFailText } from '../failText';
import { CARGO_COL } from '../messages';
import { kuBtn } from '../panel/layout';
import { kuYildizCiz } from '../police/signs';
import { KU } from '../state';
import type { CargoResult } from '../types';

const TOP = ROAD_Y + 16;
/** The middle of the stars, and the first line of figures with and without them. */
const STARS_Y = 62;
const FIGURES_Y = { starred: 101, plain: 71 };
const UNKNOWN = '—';

const measured = (value: number | null, unit: 'm' | 'm/s', digits = 0): string =>
  value === null ? UNKNOWN : `${decimalText(value, digits)} ${unitSign(unit)}`;

function cardOf({ ok, why, yildiz, t, hp, inisVy, kalkisPay, copHit, copKaza }: CargoResult): Card {
  return {
    ok,
    baslik: ok ? `✅ ${_L('GÖREV TAMAMLANDI')}` : `✗ ${kuFailText(why ?? undefined)}`,
    baslikPx: 22,
    satirlar: [
      [_L('Süre: '), tenths(t)],
      [_L('İniş: '), measured(inisVy, 'm/s', 1)],
      [_L('Polis çarpması: '), `${copHit}`],
      [_L('Engel payı: '), measured(kalkisPay, 'm')],
      [_L('Savurma: '), `🚓 ${copKaza}`],
      [_L('Hasar: '), `${hp} / 100`],
    ],
    ...{ satirPx: 14, satirH: 22, kolon: 2, satirY: yildiz ? FIGURES_Y.starred : FIGURES_Y.plain },
    dugmeler: [{ id: 'kart', metin: _L('✕ KAPAT'), renk: CARGO_COL.great }],
    ...{ cw: 440, ch: 286, cy: TOP, btnY: kuBtn('kart').y },
  };
}

export function kuSonucCiz(): void {
  const { res } = KU;
  if (!res) return;
  gorevKartCiz(cardOf(res));
  if (res.yildiz) kuYildizCiz(shell.DW / 2, TOP + STARS_Y, res.yildiz);
}
