/** The heist's layer over the race. */

import { _L } from '../../../i18n/text';
import { framed } from '../../../shell/draw/panels';
import { box, plate } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { CHASE_COL } from '../../chase/helpers';
import { blink } from '../../chase/view';
import { drawHudLayer } from '../../hudLayer';
import { msn3KartCiz } from '../resultCard';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import { msn3PmDraw } from './balloon';
import { BARS } from './bars';
import { drawSiren, msn3DrawButton } from './buttons';
import { CALM_BORDER, panelRect } from './layout';

/**
 * The test against C.heavy comes first, since such a value is meant to blink rather than show the
 * steady caution colour that applies below 60.
 */
function healthColour(): string {
  if (MSN3.hp < C.heavy) return blink(10) ? CHASE_COL.alarm : '#ffb3ab';
  return MSN3.hp < 60 ? CHASE_COL.caution : CHASE_COL.good;
}

function drawPanel(): void {
  const { x, y, w, h } = panelRect();
  plate('rgba(10,13,19,0.80)', x, y, w, h, 10);
  // An undamaged crew has no health bar. With w at 300 the full track is 280 px, so 40 health
  // fills 280 * 40 / 100 = 112 px.
  if (MSN3.hp < 100) {
    box('rgba(255,255,255,0.12)', x + 10, y + h - 4, w - 20, 3);
    box(healthColour(), x + 10, y + h - 4, ((w - 20) * MSN3.hp) / 100, 3);
  }
  // The phase's function runs after the plate and before the frame, so anything it paints lies
  // between them. A phase without one gets the calm border.
  const border = BARS[MSN3.ph]?.() ?? CALM_BORDER;
  framed(panelRect(), 10, '', MSN3.hitFlash > 0 ? '#fff' : border, 2);
}

/**
 * The result phase returns early: only the title and the card are drawn, and the card waits until
 * MSN3.res is set.
 */
function drawLayer(): void {
  label(_L('🚛 TIR SOYGUNU'), 46, 17, boldFont(13), CHASE_COL.caution, 'left');
  if (MSN3.ph === 'result') {
    if (MSN3.res) msn3KartCiz(MSN3.res);
    return;
  }
  drawPanel();
  drawSiren();
  msn3DrawButton();
  msn3PmDraw();
}

export const msn3DrawHud = (): void => drawHudLayer(MSN3.on, drawLayer);
