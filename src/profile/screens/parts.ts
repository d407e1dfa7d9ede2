/** What the picker, the card and the trophies have in common. */

import { clamp01 } from '../../core/math';
import { _L } from '../../i18n/text';
import { MPB_BACK } from '../../multiplayer/state';
import { framed, rule } from '../../shell/draw/panels';
import { write, writeFitted } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { INK, UI } from '../../shell/palette';
import { shell } from '../../shell/state';
import { backButton, screenBg } from '../../shell/widgets/buttons';
import { BAR_TRACK } from '../colours';
import { TROPHIES, trophyCount } from '../trophies';

/**
 * The backdrop goes first because it would cover the button. The button stands at MPB_BACK, the
 * same rectangle that avaSelTap and trophiesTap test, so what is drawn and what reacts stay
 * together.
 */
export function drawBackdropAndBack(): void {
  screenBg();
  backButton(MPB_BACK, _L('← GERİ'));
}

/** "5/18". */
export const trophyTally = (): string => `${trophyCount()}/${TROPHIES.length}`;

/** A progress bar of the player's card. */
export function pcardBar(x: number, y: number, w: number, h: number, fraction: number, colour: string): void {
  framed({ x, y, w, h }, h / 2, BAR_TRACK);
  // The fill is never narrower than it is high, since its corners have radius h / 2: with w = 200
  // and h = 7, a fraction of 0.01 would give 2 and is drawn as 7. Fractions above 1 are capped,
  // and zero or NaN (0 / 0) leaves the bare track.
  if (fraction > 0) framed({ x, y, w: Math.max(h, w * Math.min(1, fraction)), h }, h / 2, colour);
}

/**
 * In radians, clockwise as the canvas counts: the dial starts at the lower left and ends at 2.25
 * π, the lower right, which leaves a quarter turn open at the bottom.
 */
const DIAL = { from: 0.75 * Math.PI, sweep: 1.5 * Math.PI, ticks: 5 };

/** A gauge that is open at the bottom, where its two texts stand. */
export function pcardDial(
  x: number,
  y: number,
  r: number,
  fraction: number,
  colour: string,
  big: string,
  small: string,
): void {
  const { ctx } = shell;
  const value = DIAL.from + DIAL.sweep * clamp01(fraction);
  const arcTo = (end: number, stroke: string) => {
    ctx.beginPath();
    ctx.arc(x, y, r, DIAL.from, end);
    ctx.strokeStyle = stroke;
    ctx.stroke();
  };
  const ray = (angle: number, from: number, to: number, stroke: string, width: number) => {
    const dx = Math.cos(angle);
    const dy = Math.sin(angle);
    rule(x + dx * from, y + dy * from, x + dx * to, y + dy * to, stroke, width);
  };
  ctx.save();
  ctx.lineCap = 'round';
  ctx.lineWidth = 8;
  arcTo(DIAL.from + DIAL.sweep, BAR_TRACK);
  ctx.shadowColor = colour;
  ctx.shadowBlur = 10;
  if (fraction > 0) arcTo(value, colour);
  // Only the coloured arc glows; without this reset the ticks, the needle and the texts would too.
  ctx.shadowBlur = 0;
  // Dividing by ticks - 1 puts a tick on both ends: 0, 1/4, 1/2, 3/4 and 1 of the sweep.
  for (let i = 0; i < DIAL.ticks; i++)
    ray(DIAL.from + (DIAL.sweep * i) / (DIAL.ticks - 1), r - 9, r - 13, INK.dim, 1.5);
  // Only the needle's tip: the whole of it would cross the figure.
  ray(value, r - 15, r + 3, '#ff5050', 2.5);
  write(big, x, y, boldFont(Math.round(0.38 * r)), INK.white, 'center');
  writeFitted(small, x, y + 0.82 * r, 9, UI.text2, 'center', 1.15 * r, font);
  ctx.restore();
}
