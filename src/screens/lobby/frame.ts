import { hexA } from '../../core/color';
import { framed, rule } from '../../shell/draw/panels';
import { widthOf, write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { mplRoomsCode, PANEL } from './layout';

/** The frame on the right of the lobby, with its heading and a hint after that. */
export function drawPanel(title: string, colour: string, hint = ''): void {
  const { x, y, w } = PANEL;
  framed(PANEL, 14, '#0f1622', hexA(colour, 0.55), 1.5);
  write(title, x + 18, y + 22, boldFont(15), colour);
  const hintX = x + 18 + widthOf(title, boldFont(15)) + 12;
  const room = mplRoomsCode().x - hintX - 8;
  if (hint && room > 30) writeFitted(hint, hintX, y + 23, 11, INK.dim, 'left', room, font);
  rule(x + 12, y + 41, x + w - 12, y + 41, INK.faintLine);
}
