/** The action panel and the action button: the squeeze, the strip's progress, or the career's cuff button. */

import type { Rect } from '../../../core/geometry';
import { _L } from '../../../i18n/text';
import { label, writeCentred, writeFitted } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { CHASE_COL } from '../helpers';
import { MSN_YK, msnYkButonVar, secondsToCuff } from '../moves/cuffButton';
import { MSN } from '../state';
import { pulse } from '../view';
import { actionRect, buttonFace, DARK_INK, GREY_INK, meter, msnBtnRect, outlined, panel } from './layout';
import { msnDrawSpikeBar, msnSpikeCol } from './spike';

const BLUE = '#4ea3cd';
const PALE_BLUE = '#dff4ff';

/** True when the cuff button or its countdown has taken the place. */
export function msnYkCiz(b: Rect): boolean {
  // Without `yk` no countdown runs: the button is drawn only if it is on offer. The false result
  // lets the caller draw its own things here.
  const { yk } = MSN;
  if (!yk) {
    if (!msnYkButonVar()) return false;
    buttonFace(b, BLUE, 0.85 * pulse(12), PALE_BLUE, 2);
    writeCentred(_L('KELEPÇE!'), b, 20, DARK_INK);
    return true;
  }
  const middle = b.x + b.w / 2;
  buttonFace(b, BLUE, 0.92, PALE_BLUE, 3.5);
  // Held at 1 or more, so the figure does not reach 0 while the countdown still stands.
  label(`${Math.max(1, secondsToCuff(yk.t))}`, middle, b.y + b.h / 2 - 3, boldFont(28), DARK_INK);
  meter(b.x + 10, b.y + b.h - 8, b.w - 20, 4, yk.t / MSN_YK.sn, DARK_INK);
  outlined(_L('DURDURULUYOR…'), middle, b.y - 10, boldFont(13), PALE_BLUE);
  return true;
}

function drawSqueezeBar({ x, y, w }: Rect): void {
  // The cross appears when the finger still holds but the squeeze position is lost. The bar stays:
  // a `sqBar` of 40 fills 104 of the 260 units in a panel 280 wide.
  const text = MSN.sqOn ? `${_L('🗜 SIKIŞTIR')} · ${_L('basılı tut')}` : '🗜 ✗';
  writeFitted(text, x + 10, y + 12, 13, CHASE_COL.squeeze, 'left', w - 20);
  meter(x + 10, y + 24, w - 20, 9, MSN.sqBar / 100, CHASE_COL.squeeze);
}

function drawSqueezeButton(b: Rect): void {
  // A thicker border shows that a finger is holding the button.
  const border = MSN.sqHold === null ? 2 : 3.5;
  if (MSN.sqOn) buttonFace(b, BLUE, 0.85 * pulse(12), PALE_BLUE, border);
  else buttonFace(b, '#2b313b', 0.9, '#5f6977', border);
  const ink = MSN.sqOn ? DARK_INK : GREY_INK;
  writeFitted(_L('🗜 SIKIŞTIR'), b.x + b.w / 2, b.y + b.h / 2 - 6, 16, ink, 'center', b.w - 14);
  writeFitted(_L('basılı tut'), b.x + b.w / 2, b.y + b.h / 2 + 12, 11, ink, 'center', b.w - 14, font);
}

export function msnDrawButton(): void {
  const button = msnBtnRect();
  // The cuff button uses the same rectangle, so it must be asked first; once it has drawn, the
  // squeeze and the strip are left out.
  if (msnYkCiz(button)) return;
  // A held squeeze keeps its button after `sqOn` falls, greyed, so that it does not vanish under
  // the finger.
  const squeeze = MSN.ph === 'go' && (MSN.sqOn || MSN.press?.mode === 'sq');
  const strip = MSN.spk?.st === 'hit' ? null : MSN.spk;
  if (!squeeze && !strip) return;

  const r = actionRect();
  // Both can be wanted at once: the strip then gets the panel, and the squeeze keeps only its
  // button.
  panel(r, 10, strip ? msnSpikeCol() : CHASE_COL.squeeze);
  if (strip) msnDrawSpikeBar(strip, r);
  else drawSqueezeBar(r);
  if (squeeze) drawSqueezeButton(button);
}
