/** The question whether to abandon (terk) the run that the server still holds open. */

import { inRect, type Point } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { gorevBaslat } from '../../missions/daily/start';
import { gorevWrap } from '../../missions/daily/text';
import { GOREV } from '../../missions/state';
import { write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { gorevGeo, gorevTerkGeo } from './layout';
import { GOREV_PAL, GREY, gorevBtn, gorevPanelZemin } from './widgets';

/**
 * Asks whether to give up the unfinished run, and acts on the answer. The painting and tapQuestion
 * both take the two buttons from gorevTerkGeo, so a button reacts where it is seen. GOREV holds
 * the run's id and difficulty while the question is open, and closing it clears the id.
 */
export function gorevTerkCiz(): void {
  const r = gorevGeo().terk;
  const { hayir, evet } = gorevTerkGeo();
  const lines = gorevWrap(_L('Yarım kalan görev kapanacak; o girişin sonucu geçersiz olur.'), r.w - 40, font(16));
  gorevPanelZemin(r, 16, GOREV_PAL.hata);
  write(_L('YARIM KALAN GÖREV'), r.x + 20, r.y + 30, boldFont(20), GOREV_PAL.hata, 'left', r.w - 40);
  for (const [i, line] of lines.slice(0, 4).entries())
    write(line, r.x + 20, r.y + 70 + 22 * i, font(16), GOREV_PAL.metin);
  gorevBtn(hayir, _L('VAZGEÇ'), GREY, { fs: 15 });
  gorevBtn(evet, _L('KAPAT VE BAŞLA'), GOREV_PAL.hata, { fs: 15, birincil: true });
}

export function closeQuestion(): true {
  GOREV.ov = null;
  GOREV.terkSid = '';
  return true;
}

export function tapQuestion(at: Point): void {
  const { hayir, evet } = gorevTerkGeo();
  // Both values are read before closeQuestion empties terkSid; read afterwards, a yes would start
  // nothing.
  const { terkSid, terkSev } = GOREV;
  const confirmed = inRect(at, evet);
  // A tap beside both buttons leaves the question open.
  if (confirmed || inRect(at, hayir)) closeQuestion();
  if (confirmed && terkSid) void gorevBaslat(terkSid, terkSev);
}
