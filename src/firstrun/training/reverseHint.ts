/** Shows where reverse is, again and again, in the lesson about reversing. */

import { RGI, rgiAktif } from '../../career/run/reverseHint';
import { clamp, TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { MENTOR } from '../../mentor/state';
import { throb } from '../../render/hud/style';
import { roundRect } from '../../shell/canvas';
import { arc, plate, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { LEVER, paddleMode, paddleRects } from '../../vehicle/controlLayout';
import { gearPos } from '../../vehicle/gate';
import { S } from '../../vehicle/state';
import type { ArrowLook } from '../arrow';
import { drawArrow } from '../arrow';

/**
 * Rings reverse on the control in use, the down paddle or the gate's R, and puts the instruction
 * on a plate above the lever. Both parts depend on the same two conditions, but the words also
 * wait for the mentor while the ring stays.
 */
const COLOUR = '#7fe3ff';
const ARROW: ArrowLook = { w: 20, h: 20, fill: COLOUR, outline: '#06121a', line: 1.5 };

function markReverse(): void {
  const { ctx } = shell;
  // The pulse applies to the ring alone; both branches put the shared context's alpha back to 1.
  ctx.globalAlpha = 0.55 + 0.4 * throb(6);
  if (paddleMode()) {
    const { x, y, w, h } = paddleRects().down;
    roundRect(x - 3, y - 3, w + 6, h + 6, 14);
    strokePath(COLOUR, 3);
    ctx.globalAlpha = 1;
    return;
  }
  const { x, y } = gearPos('R');
  arc(COLOUR, 3, x, y, 22 + 4 * throb(6), 0, TAU);
  ctx.globalAlpha = 1;
  drawArrow(ARROW, x, y - 30 - 5 * Math.sin(5 * S.time), 1);
}

/** Draws the hint ("ipucu") to engage reverse ("geri"). */
export function drawGeriIpucu(): void {
  if (!RGI.show || !rgiAktif()) return;
  markReverse();
  // The mentor says the same: the words wait until he has gone.
  if (MENTOR.on) return;
  const { DW } = shell;
  const text = paddleMode()
    ? _L("Dur, DEBRİYAJA bas, ▼ tuşuyla R'ye in")
    : _L("Dur, DEBRİYAJA bas, vites kolunu sağ alttaki R'ye çek");
  // A text 300 px wide gets a plate of 328 and may fill 312 of it. On a narrow screen the plate
  // stops at DW - 24 and the label's limit shrinks with it.
  const width = clamp(widthOf(text, boldFont(13)) + 28, 220, DW - 24);
  // Centred over the lever, but kept 12 px from either screen edge.
  const left = clamp(LEVER.x + (LEVER.w - width) / 2, 12, DW - 12 - width);
  const top = LEVER.y - 88;
  plate('rgba(10,13,19,0.92)', left, top, width, 30, 10);
  // This takes no shape of its own, so it must follow the plate before another path is begun.
  strokePath(COLOUR, 1.5);
  label(text, left + width / 2, top + 15, boldFont(13), COLOUR, 'center', width - 16);
}
