/** What the crew says by radio. */

import { clamp01 } from '../../../core/math';
import { plate, strokePath } from '../../../shell/draw/shapes';
import { label, widthOf } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { CHASE_COL } from '../../chase/helpers';
import { msnSirRect } from '../../chase/sound/siren';
import { gorevWrap } from '../../daily/text';
import { MSN3 } from '../state';
import { panelRect } from './layout';

/**
 * Draws the current radio call as a centred balloon that fades in and out. msn3PmDraw wraps the
 * text once, keeps the lines on the call itself, sizes the plate by the widest line and asks topOf
 * for its height on screen.
 */
const FADE = 0.3;
const TEXT_W = 420;
const MOST_W = 460;
const LINE = 18;

/** A short call fits between the panel and the message line, and leaves the road in view. */
function topOf(lines: number, width: number): number {
  const panel = panelRect();
  // The balloon is centred, so half its width must end before the siren button's left edge.
  const fits = lines === 1 && panel.h < 40 && width / 2 < msnSirRect().x - shell.DW / 2;
  return fits ? panel.y + panel.h + 6 : ROAD_Y + 130;
}

export function msn3PmDraw(): void {
  const { pm } = MSN3;
  if (!pm) return;
  const face = boldFont(14);
  pm.lines ??= gorevWrap(pm.text, TEXT_W, face);
  const widest = Math.max(...pm.lines.map((line) => widthOf(line, face)), widthOf(`📻 ${pm.label}`, boldFont(9)));
  // A full line of 420 makes 456, just under the cap, which therefore bites only on something
  // wider, such as a long label.
  const w = Math.min(MOST_W, widest + 36);
  const [x, y] = [(shell.DW - w) / 2, topOf(pm.lines.length, w)];
  const { ctx } = shell;
  // Fades over 0.3 s at both ends: 0.15 s after the start or before the end gives 0.5.
  ctx.globalAlpha = clamp01(Math.min(pm.t, pm.dur - pm.t) / FADE);
  plate('rgba(12,16,24,0.92)', x, y, w, 22 + LINE * pm.lines.length, 12);
  strokePath(Math.sin(10 * pm.t) > 0 ? CHASE_COL.caution : CHASE_COL.warn, 2);
  label(`📻 ${pm.label}`, x + 14, y + 9, boldFont(9), CHASE_COL.caution, 'left');
  for (const [i, line] of pm.lines.entries()) label(line, x + 18, y + 24 + LINE * i, face, '#ffe9a8', 'left');
  ctx.globalAlpha = 1;
}
