/** The shift paddles, with the gear shown between them. */

import { grown, type Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { strokePath } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { keys, pointerMap, shell } from '../../shell/state';
import { LEVER, paddleRects } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import { arrowhead, carbon, casting, embossed, glassPanel, pushKey, traceRect, well, within } from '../hud/materials';
import { GREY, ORANGE, PALE, YELLOW } from '../hud/style';

const BLUE = '#8fd0ff';

/**
 * Belongs to the still row, so nothing here may depend on the gear, a finger or a grinding shift.
 * `drawPaddles` lays those over it.
 */
export const paintPaddleHousing = (): void => well(grown(LEVER, -2), 16);

/** The paddle under a finger or a key: 1 up, -1 down, else 0. */
function pulledPaddle(): number {
  // Fingers on other controls are skipped, and the first paddle found in the map's order wins. The
  // keys count only when no finger is on a paddle.
  if (pointerMap.size > 0)
    for (const { type, key } of pointerMap.values()) if (type === 'paddle') return key === 'up' ? 1 : -1;
  return keys.e ? 1 : keys.q ? -1 : 0;
}

/**
 * `pushKey` returns the height at which the key's middle now lies. The carbon inlay, arrow and
 * name are all placed from that `y`, not from `r`, so that they stay together on the key.
 */
function paintPaddle(r: Rect, direction: 1 | -1, name: string): void {
  const colour = S.grindFlash > 0 ? ORANGE : BLUE;
  const pulled = pulledPaddle() === direction;
  const x = r.x + r.w / 2;
  const y = pushKey(r, 12, colour, pulled ? 'down' : 'ready');
  traceRect({ x: r.x + 4, y: y - r.h / 2 + 5.5, w: r.w - 8, h: r.h - 11 }, 8);
  within(() => {
    shell.ctx.globalAlpha = pulled ? 0.3 : 0.8;
    carbon(r);
  });
  casting(colour, 8, 0, () => arrowhead(x, y - 8, 14, direction, pulled ? '#fff' : colour));
  embossed(name, x, y + 18, 11, pulled ? '#fff' : PALE, r.w - 12);
}

/**
 * All that changes in this picture comes from the gear, the grinding flash and the pulled paddle,
 * which `drawPaddles` passes on. Painting that reads further state needs it passed there too.
 */
const drawKeptPaddles = keptPicture(LEVER, () => {
  const { up, down } = paddleRects();
  paintPaddle(up, 1, _L('YUKARI'));
  paintPaddle(down, -1, _L('AŞAĞI'));

  const x = LEVER.x + LEVER.w / 2;
  const y = LEVER.y + LEVER.h / 2;
  const neutral = S.gear === 'N';
  glassPanel({ x: x - 26, y: y - 21, w: 52, h: 42 }, 8, neutral ? undefined : YELLOW);
  label(S.gear, x, y + 1.5, boldFont(28), neutral ? GREY : YELLOW);
  if (S.grindFlash <= 0) return;
  traceRect(grown(LEVER, -1), 17);
  strokePath(ORANGE, 2);
});

export function drawPaddles(): void {
  // The flash goes in as a yes or no, because the painting only asks whether it is above 0.
  drawKeptPaddles(S.gear, S.grindFlash > 0, pulledPaddle());
}
