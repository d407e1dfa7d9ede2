/** The card that ends a flight. */

import { inRect } from '../../../core/geometry';
import { decimalText, unitSign } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { type Card, gorevKartCiz } from '../../daily/card';
import { gorevDon } from '../../daily/leave';
import { tenths } from '../../daily/text';
import { kuFailText } from '../failText';
import { kuBtn } from '../hud/cockpit/layout';
import { CARGO_COL } from '../messages';
import { KU } from '../state';
import type { CargoResult } from '../types';
import type { Variant } from '../variant';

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

const STAR_COLOURS = ['#c9d3e0', '#c9d3e0', CARGO_COL.news, CARGO_COL.perfect];

/** Three stars about a middle, as many of them filled. */
function kuYildizCiz(x: number, y: number, stars: number): void {
  label('★'.repeat(stars) + '☆'.repeat(3 - stars), x, y, boldFont(26), STAR_COLOURS[stars]);
}

function kuSonucCiz(): void {
  const { res } = KU;
  if (!res) return;
  gorevKartCiz(cardOf(res));
  if (res.yildiz) kuYildizCiz(shell.DW / 2, TOP + STARS_Y, res.yildiz);
}

export const DAILY_FLIGHT: Variant = {
  title: () => _L('✈ KARGO UÇAĞI'),
  card: kuSonucCiz,
  tap(at) {
    if (KU.ph !== 'sonuc' || !KU.res) return null;
    if (inRect(at, kuBtn('kart'))) gorevDon();
    return true;
  },
};
