/** The cockpit's panel, which takes the place of the car's controls while the player flies. */

import { guardDrawing } from '../../../../shell/draw/guardDrawing';
import { KU } from '../../state';
import { drawAirspeed, drawAltimeter, drawHorizon } from './dials';
import { kuPanelStatik } from './face';
import { drawGauges } from './gauges';
import { drawStick, drawThrottle } from './handles';
import { drawLevers } from './levers';
import { kuHavaPanelAlt } from './night';
import { drawWarning } from './warning';

export function kuPanelCiz(): void {
  const { P } = KU;
  kuPanelStatik();
  guardDrawing(kuHavaPanelAlt);
  if (P) {
    drawAltimeter(P);
    drawHorizon(P);
    drawAirspeed(P);
    drawWarning(P);
    drawGauges(P.thr);
  }
  drawThrottle();
  if (P) drawLevers(P);
  drawStick();
}
