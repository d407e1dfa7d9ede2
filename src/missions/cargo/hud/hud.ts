/** The cargo mission's layer over the race. */

import { clamp01 } from '../../../core/math';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { outlined } from '../../chase/hud/layout';
import { drawHudLayer } from '../../hudLayer';
import { kuPanelOn } from '../camera';
import { kuSinCiz } from '../final/staged/cinematic';
import { CARGO_COL } from '../messages';
import { kuHavaUst } from '../sky/storm';
import { KU } from '../state';
import { kuIsiHud } from './clutch';
import { kuPanelCiz } from './cockpit/panel';
import { kuZcOverlay } from './finalOverlay';
import { kuEmpKesCiz, kuEmpYakHud } from './harpoon';
import { kuEmpHud } from './interference';
import { kuMzCiz } from './mountain';
import { kuIletisimCiz } from './radio/card';
import { speedWindowShows } from './rampSpeed';
import { drawStatus } from './status';

/** The message's place, and that under the ramp's speed bar. */
const MESSAGE_Y = { usual: ROAD_Y + 72, low: ROAD_Y + 100 };
const FADE = { in: 0.2, out: 0.3 };

function drawTitle(): void {
  label(KU.variant.title?.() ?? '', 46, 17, boldFont(13), CARGO_COL.news, 'left');
}

function drawMessage(): void {
  const { msg } = KU;
  if (!msg) return;
  const { ctx, DW } = shell;
  const y = speedWindowShows() ? MESSAGE_Y.low : MESSAGE_Y.usual;
  ctx.globalAlpha = clamp01(Math.min(msg.t / FADE.in, (msg.dur - msg.t) / FADE.out));
  outlined(msg.text, DW / 2, y, boldFont(18), msg.col, 'center', 4);
  ctx.globalAlpha = 1;
}

/** False if the flight's last seconds are to be seen under the usual HUD. */
function drawVictory(): boolean {
  if (KU.ph !== 'zafer' || !KU.P) return false;
  let drawn = false;
  guardDrawing(() => {
    drawn = KU.zc ? kuZcOverlay() : kuSinCiz();
  });
  return drawn;
}

function drawHarpoon(): void {
  kuIsiHud();
  kuEmpHud();
  kuEmpYakHud();
  kuEmpKesCiz();
}

function drawLayer(): void {
  if (drawVictory()) {
    drawMessage();
    return;
  }
  guardDrawing(kuHavaUst);
  drawTitle();
  if (kuPanelOn()) guardDrawing(kuPanelCiz);
  if (KU.ph === 'sonuc' && KU.res) {
    (KU.variant.card ?? drawMessage)();
    return;
  }
  drawStatus();
  guardDrawing(drawHarpoon);
  drawMessage();
  guardDrawing(kuMzCiz);
  guardDrawing(kuIletisimCiz);
}

export const kuDrawHud = (): void => drawHudLayer(KU.on, drawLayer);
