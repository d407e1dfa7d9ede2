/** The cockpit's panel at night: dark, with its dials lit from behind. */

import { box } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { missions } from '../../../state';
import { KU_ATM } from '../../sky/state';
import { COCKPIT, type Dial, PANEL } from './places';

const DARK = 'rgb(84,96,128)';

function lightUp(picture: HTMLCanvasElement, { x, y, r }: Dial, size: number): void {
  const side = size * r;
  shell.ctx.drawImage(picture, x - side / 2, y - side / 2, side, side);
}

export function kuHavaPanelAlt(): void {
  if (!missions.KU_HV?.gece) return;
  const { ctx } = shell;
  const light = KU_ATM.spr?.isikC;
  ctx.save();
  try {
    ctx.globalCompositeOperation = 'multiply';
    box(DARK, PANEL.x, PANEL.y, PANEL.w, PANEL.h);
    if (!light) return;
    ctx.globalCompositeOperation = 'lighter';
    ctx.globalAlpha = 0.5;
    for (const dial of [COCKPIT.altitude, COCKPIT.horizon, COCKPIT.speed]) lightUp(light, dial, 2.6);
    ctx.globalAlpha = 0.38;
    for (const gauge of COCKPIT.gauges) lightUp(light, gauge, 3);
  } finally {
    ctx.restore();
  }
}
