import { meetRepaint } from '../../carpark/lightScene';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { LS } from '../../drive/level';
import { FACE } from '../../shell/gradients';
import { BOOT, FONT_RDY } from '../../shell/state';
import { uiSprClear } from '../../shell/uiSprites';

const LONGEST_WAIT_MS = 3000;
/** Asks for both faces of the family: the letters, and the coin. */
const PROBE_TEXT = 'ĞİŞÇÖÜ0123456789🪙';

/** Whatever was baked or measured so far has the fallback's letters. */
function fontArrived(): void {
  if (FONT_RDY.ok) return;
  FONT_RDY.ok = true;
  BOOT.fnt = Math.round(monoNow() - BOOT.t0);
  uiSprClear();
  FACE.clear();
  guard(meetRepaint);
  LS.fltK = -1;
}

/** Loads the game font now: a canvas never asks for a font by itself in time. */
export function zqFontBoot(): void {
  const faces = [400, 700].map((weight) => document.fonts?.load(`${weight} 20px ZQFont`, PROBE_TEXT));
  void Promise.allSettled(faces).then(fontArrived);
  setTimeout(fontArrived, LONGEST_WAIT_MS);
}
