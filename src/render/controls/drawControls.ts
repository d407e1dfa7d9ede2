/** The race screen's bottom row: the dashboard with its pedals and its lever or paddles. */

import { _L } from '../../i18n/text';
import { asmShown } from '../../shell/canvas';
import { standAt } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { screenPicture } from '../../shell/keptPicture';
import { PEDG, shell } from '../../shell/state';
import { paddleMode, YLO } from '../../vehicle/controlLayout';
import { gateSlots } from '../../vehicle/gate';
import { drawClutchAssembly } from '../hud/clutchDiagram';
import { DASHBOARD, DASHBOARD_PARTS } from '../hud/dashboard';
import { drawLever, paintGate } from './drawLever';
import { drawPaddles, paintPaddleHousing } from './drawPaddles';
import { drawPedals, paintPedalWells } from './drawPedals';
import { pedgCiz } from './pedalGuide';

/**
 * The strip in which the hint may be painted; `drawSpringHint` centres its text on the strip's
 * middle, y 331.
 */
const HINT = { x: 16, y: 324, w: 170, h: 14 };

/** All that stands still in the row. */
const drawRow = screenPicture(DASHBOARD, [
  ...DASHBOARD_PARTS,
  paintPedalWells,
  () => (paddleMode() ? paintPaddleHousing() : paintGate()),
]);

/**
 * The text is held to the strip's width, or less where the lever side begins early: it must end 8
 * short of `YLO.eng`.
 */
const drawSpringHint = screenPicture(HINT, () => {
  const hint = shell.FREN_MOD === 'tut' ? _L('DEBRİYAJ/GAZ/FREN yaylı') : _L('DEBRİYAJ/GAZ yaylı');
  label(hint, HINT.x, HINT.y + HINT.h / 2, boldFont(9.5), '#8f9bad', 'left', Math.min(HINT.w, YLO.eng - HINT.x - 8));
});

/**
 * Paints from back to front: the still row first, then the moving pedals and the lever or paddles,
 * which would vanish beneath the row if they came before it.
 */
export function drawControls(): void {
  // The row's look depends on the gearbox, so that is handed over: false with paddles, otherwise
  // the gate's slots.
  drawRow(!paddleMode() && gateSlots());
  // The pedal guide's warning takes the hint's place.
  if (PEDG.uyarT <= 0) drawSpringHint(shell.FREN_MOD);
  drawPedals();
  pedgCiz();
  if (paddleMode()) drawPaddles();
  else drawLever();
  if (!asmShown()) return;
  // Every `standAt` needs its `restore`, or this offset would carry over into whatever is drawn
  // next.
  const ctx = standAt(YLO.asm + 70, 436, 1.05);
  drawClutchAssembly(-50, -10);
  ctx.restore();
}
