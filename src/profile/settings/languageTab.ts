/** The choice of a language. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { TABLES } from '../../i18n/language';
import { I18N_LANGS, i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { writeFitted } from '../../shell/draw/text';
import { font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { showToast } from '../../shell/toast';
import { setNeon } from '../../shell/widgets/neonButton';
import { langSet } from './language';
import { setGeo } from './layout';

/**
 * Lays the offered languages out as a grid of buttons and hands a tapped one to `langSet`. Buttons
 * and languages are matched by index alone, so `langRects` and its users must go through `offered`
 * in the same order.
 */
const COLUMNS = 3;

/** Turkish, and the languages that have a table. */
const offered = () => I18N_LANGS.filter(([code]) => code === 'tr' || code in TABLES);

/**
 * Three buttons and two gaps of 12 fill `W - 48`, the panel less its margins. Index 4 falls in the
 * second column of the second row, at y 230.
 */
export function langRects(): Rect[] {
  const { A, W } = setGeo();
  const w = (W - 72) / COLUMNS;
  return offered().map((_, i) => ({
    x: A + (i % COLUMNS) * (w + 12),
    y: 180 + 50 * Math.floor(i / COLUMNS),
    w,
    h: 40,
  }));
}

export function drawLanguageTab(): void {
  const { A, W } = setGeo();
  const rects = langRects();
  writeFitted(
    _L('Dili seç — oyun yeniden yüklenir. Eksik çeviriler Türkçe görünür.'),
    A,
    165,
    11,
    INK.grey,
    'left',
    W - 48,
    font,
  );
  for (const [i, [code, name, flag]] of offered().entries()) {
    const current = code === i18n.LANG;
    // By the language's own rule, or "English" would get a dotted capital I.
    const capitals = name.toLocaleUpperCase(code === 'tr' ? 'tr' : 'en');
    setNeon(rects[i], `${flag} ${capitals}`, current ? INK.green : INK.blue, 12, { dim: !current });
  }
}

export function languageTabTap(g: Point): void {
  // A tap beside the buttons gives index −1, hence no entry and no code, and ends below like a tap
  // on the language in use.
  const code = offered()[langRects().findIndex((r) => inRect(g, r))]?.[0];
  if (!code || code === i18n.LANG) return;
  upgradeBlip();
  langSet(code);
  showToast(_L('Dil değiştiriliyor…'));
}
