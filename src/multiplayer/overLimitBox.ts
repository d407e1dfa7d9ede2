/** The host's own car is over the room's limit, so he can't start: he changes either. */

import { inRect, type Point } from '../core/geometry';
import { _L } from '../i18n/text';
import { ZQR_LIMS } from '../rules/rating';
import { dialogBox, veil } from '../shell/draw/panels';
import { write } from '../shell/draw/text';
import { boldFont, font } from '../shell/fonts';
import { INK } from '../shell/palette';
import { shell } from '../shell/state';
import { ygLikeBtn } from '../shell/widgets/buttons';
import { myZQR, zqrLimStr } from '../vehicle/rating';
import { mpHostOverLim, roomZqrLim } from './ratingLimit';
import { MPV, OVERW } from './state';

const HEIGHT = 176;
const MARGIN = 16;

function overRects() {
  const w = Math.min(460, shell.DW - 40);
  const box = { x: (shell.DW - w) / 2, y: (shell.DH - HEIGHT) / 2, w, h: HEIGHT };
  const button = { y: box.y + HEIGHT - 56, w: (w - 3 * MARGIN) / 2, h: 42 };
  return {
    box,
    ok: { ...button, x: box.x + MARGIN },
    raise: { ...button, x: box.x + w - MARGIN - button.w },
  };
}

export function drawOverBox(): void {
  OVERW.on &&= mpHostOverLim();
  if (!OVERW.on) return;
  const { box, ok, raise } = overRects();
  const line = (text: string, down: number, face: string, ink: string) =>
    write(text, box.x + box.w / 2, box.y + down, face, ink, 'center', box.w - 36);
  const ratings = _L('ZQR {a} / MAKS {b}').replace('{a}', String(myZQR())).replace('{b}', zqrLimStr(roomZqrLim()));
  veil('rgba(6,8,13,0.72)');
  dialogBox(box, INK.orange);
  line(_L('⚖ ARACIN ODA SINIRININ ÜSTÜNDE'), 30, boldFont(15), INK.orange);
  line(ratings, 60, boldFont(12), INK.white);
  line(_L('Oda sınırını yükselt ya da aracını değiştir.'), 90, font(12), INK.grey);
  ygLikeBtn(ok, _L('TAMAM'), INK.grey, '#1a2233');
  ygLikeBtn(raise, _L('⚖ SINIRI YÜKSELT'), INK.orange, '#1f1a1c');
}

/** True while the box is open: it takes every tap. */
export function overTap(at: Point): boolean {
  if (!OVERW.on) return false;
  OVERW.on = false;
  if (inRect(at, overRects().raise) && !MPV.on) MPV.pick = ZQR_LIMS.findIndex((limit) => limit >= myZQR());
  return true;
}
