/** The mouse cursor tells what can be pressed and what can be dragged. */

import { laneBtnHit } from '../../career/lanes/buttons';
import { levelOver } from '../../career/state';
import { inRect } from '../../core/geometry';
import { menuBarHit } from '../../render/hud/topBar';
import { shell } from '../../shell/state';
import { POINTER, settleHover } from '../../shell/widgets/hover';
import { LEVER, START_BTN } from '../../vehicle/controlLayout';
import { pedalHit } from '../../vehicle/controls/pedals';

let shown = '';

function overControls(): string {
  if (shell.SCREEN !== 'game' || levelOver()) return '';
  if (pedalHit(POINTER.x, POINTER.y)) return 'ns-resize';
  if (inRect(POINTER, LEVER)) return 'grab';
  return inRect(POINTER, START_BTN) || laneBtnHit(POINTER) || menuBarHit(POINTER) ? 'pointer' : '';
}

/** After every frame that was drawn. */
export function updateCursor(): void {
  const onButton = settleHover();
  if (!POINTER.hovers) return;
  const cursor = onButton ? 'pointer' : overControls();
  if (cursor !== shown) shell.cv.style.cursor = shown = cursor;
}
