import { meetRepaint } from '../../carpark/still';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import type { Job } from '../../core/job';
import { LS } from '../../drive/level';
import { i18n } from '../../i18n/state';
import { _L } from '../../i18n/text';
import { SYMBOLS } from '../../loading/preparations';
import { breakLines, letterSpace } from '../../shell/draw/lineBreaks';
import { boldFont, font, setFont } from '../../shell/fonts';
import { FACE } from '../../shell/gradients';
import { inSpareTime } from '../../shell/spareTime';
import { BOOT, FONT_RDY } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import { uiSprClear } from '../../shell/uiSprites';

const LONGEST_WAIT_MS = 3000;
/** Asks for both faces of the family: the letters, and the icons. */
const PROBE_TEXT = 'ĞİŞÇÖÜ0123456789🪙';

/** The sizes in which menus and gauges are written, the most frequent first, with those of buttons, whose letters stand apart. */
const SIZES = {
  bold: [
    13, 14, 11, 12, 15, 16, 22, 18, 20, 17, 10, 28, 30, 24, 9, 19, 26, 36, 10.5, 11.5, 12.5, 13.5, 25, 8.5, 8, 9.5, 40,
    38, 7.5,
  ],
  plain: [11, 12, 10, 9, 13, 14, 16, 10.5, 11.5, 12.5, 17, 28, 26, 20, 15, 18, 31, 44],
  button: [14, 15, 16, 12, 11, 13, 22, 17],
};
/** A text for each of the typefaces that they need. The player's language may have one of its own. */
const SAMPLES = [() => 'Ağ1', () => '🪙🔧⚙✓', () => _L('GARAJ')];

function* measureSamples(): Job {
  const { bold, plain, button } = SIZES;
  const apart = letterSpace(1.5);
  const surface = newSurface(1, 1);
  setFont(surface, boldFont(15));
  for (const symbol of SYMBOLS) {
    surface.measureText(symbol);
    yield;
  }
  const faces = [
    ...bold.map((size) => [boldFont(size), '0px']),
    ...plain.map((size) => [font(size), '0px']),
    ...button.map((size) => [boldFont(size), apart]),
  ];
  for (const sample of SAMPLES) {
    for (const [face, spacing] of faces) {
      setFont(surface, face);
      surface.letterSpacing = spacing;
      surface.measureText(sample());
      yield;
    }
  }
}

/** The first text in a new size takes some milliseconds, and a screen that opens writes in ten or twenty sizes. */
function prepareSizes(): void {
  const job = measureSamples();
  inSpareTime(() => !job.next().done);
}

/** Whatever was baked or measured so far has the fallback's letters. */
function fontArrived(): void {
  if (FONT_RDY.ok) return;
  FONT_RDY.ok = true;
  BOOT.fnt = Math.round(monoNow() - BOOT.t0);
  uiSprClear();
  FACE.clear();
  guard(meetRepaint);
  LS.fltK = -1;
  prepareSizes();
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
  // The rules by which Japanese and Chinese lines break are loaded at their first use.
  breakLines(_L('GARAJ'), () => false);
  if (i18n.LANG !== 'ru') return;
  await Promise.race([loadFaces('Жж'), new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))]);
}
