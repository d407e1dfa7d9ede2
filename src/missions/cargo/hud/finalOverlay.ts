/** Over the final camera's picture: its frame, and the cockpit, which is locked. */

import { clipRoadBand } from '../../../render/camera';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import { ROAD_H, ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { kuZcHava } from '../final/ridge';
import { drawScreenFrame } from '../final/screenFrame';
import { kuHavaUst } from '../sky/storm';
import { KU } from '../state';
import { kuPanelCiz } from './cockpit/panel';

/** Draws the flight's last seconds over the race and its HUD. */
export function kuZcOverlay(): boolean {
  if (kuZcHava()) guardDrawing(kuHavaUst);
  guardDrawing(kuPanelCiz);
  const { ctx, DW } = shell;
  ctx.save();
  try {
    clipRoadBand(ctx);
    drawScreenFrame(
      {
        key: 'cargoFinalEdges',
        area: { x: 0, y: ROAD_Y, w: DW, h: ROAD_H },
        ...{ clear: 0.45 * ROAD_H, dark: 0.6 * DW, vignette: 0.4 },
        ...{ bar: 0.09 * ROAD_H, end: 0.3, hint: 14 },
      },
      KU.zc?.t ?? 0,
    );
  } finally {
    ctx.restore();
  }
  KU.sinOv = true;
  return true;
}
