/** What is shown of a radio line: one block of text in the player's language. */

import { I18N, i18n } from '../../../../i18n/state';
import { wrapText } from '../../../../shell/draw/textBlocks';
import { boldFont } from '../../../../shell/fonts';
import { LINE_KEY, type Line } from '../../radio/script.data';

/** The cards that are tried in turn: width, size of the letters, most lines. */
const KU_ALT_KAT = [
  [300, 11, 3],
  [360, 11, 3],
  [360, 10, 3],
  [360, 9, 3],
  [360, 10, 4],
  [360, 9, 4],
] as const;
/** Beside the text stands the portrait. */
const BESIDE = 94;

/** Empty where a language lacks the line: no other one takes its place. */
export function kuAltyazi({ id, tr }: Line): string {
  return i18n.LANG === 'tr' ? tr : (I18N[i18n.LANG]?.[`${LINE_KEY}${id}`] ?? '');
}

interface Subtitle {
  /** The card's width, the size of its letters, and its lines. */
  W: number;
  px: number;
  sat: readonly string[];
}

/** The smallest card that holds the subtitle. */
export function kuAltYerlesim(line: Line): Subtitle {
  const text = kuAltyazi(line);
  let subtitle: Subtitle = { W: KU_ALT_KAT[0][0], px: KU_ALT_KAT[0][1], sat: [] };
  if (!text) return subtitle;
  for (const [W, px, most] of KU_ALT_KAT) {
    const lines = wrapText(text, W - BESIDE, px, boldFont);
    subtitle = { W, px, sat: lines.slice(0, most) };
    if (lines.length <= most) break;
  }
  return subtitle;
}
