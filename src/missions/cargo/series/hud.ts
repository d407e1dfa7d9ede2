/** The series' layer over the mission's own: the catch's countdown, and the buttons. */

import { decimalText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import { box } from '../../../shell/draw/shapes';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { outlined } from '../../chase/hud/layout';
import { drawHudLayer } from '../../hudLayer';
import { KU } from '../state';
import { drawButtons } from './buttons';
import { KC_YAK } from './tuning.data';

const COUNTDOWN_Y = ROAD_Y + 146;
const BAR = { w: 260, h: 8, below: 20 };
const SHOWS_FROM = 0.05;

export function kuSpYakHud(): void {
  if (KU.pinT <= SHOWS_FROM || KU.res || (KU.emp?.yakT ?? 0) > 0) return;
  const left = Math.max(0, KC_YAK.t - KU.pinT);
  const colour = Math.sin(16 * KU.t) > 0 ? '#ff4d3f' : '#ffe1de';
  const { ctx, DW } = shell;
  const middle = DW / 2;
  outlined(`${_L('YAKALANIYORSUN')}  ${decimalText(left, 1)}`, middle, COUNTDOWN_Y, boldFont(26), colour, 'center', 5);
  const x = middle - BAR.w / 2;
  const y = COUNTDOWN_Y + BAR.below;
  box('rgba(10,14,22,0.85)', x - 1, y - 1, BAR.w + 2, BAR.h + 2);
  box('#d63a2f', x, y, (BAR.w * left) / KC_YAK.t, BAR.h);
  ctx.lineWidth = 1;
  ctx.strokeStyle = '#e8eef7';
  ctx.strokeRect(x, y, BAR.w, BAR.h);
}

function drawLayer(): void {
  guardDrawing(kuSpYakHud);
  guardDrawing(drawButtons);
}

export const drawSeriesHud = (): void => drawHudLayer(KU.on, drawLayer);
