import { meetRepaint } from '../../carpark/lightScene';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { LS } from '../../drive/level';
import { i18n } from '../../i18n/state';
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

const loadFaces = (text: string) =>
  Promise.allSettled([400, 700].map((weight) => document.fonts?.load(`${weight} 20px ZQFont`, text)));

/** Loads the game font now: a canvas never asks for a font by itself in time. */
export function zqFontBoot(): void {
  void loadFaces(PROBE_TEXT).then(fontArrived);
  setTimeout(fontArrived, LONGEST_WAIT_MS);
}

/** Russian letters have faces of their own; nothing may be measured before they are there. */
export async function loadAlphabet(): Promise<void> {
  if (i18n.LANG !== 'ru') return;
  await Promise.race([loadFaces('Жж'), new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))]);
}
