/** The chase's layer over the race. */

import { fittedFont, label, widthOf } from '../../../shell/draw/text';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { drawHudLayer } from '../../hudLayer';
import { msnKamHud } from '../arrest/camera';
import { msnCineHud } from '../arrest/scene';
import { CHASE_COL, msnPlTaklaSurer } from '../helpers';
import { msnSpikePh, spikeOffered } from '../spike/authority';
import { MSN } from '../state';
import { msnDrawButton } from './actions';
import { drawGauges } from './gauges';
import { panel } from './layout';
import { msnDrawResult } from './resultCard';
import { msnDrawSpikeBtn } from './spike';

/** Tells why the game has slowed down. It takes the place of the message line, which the announcement hides. */
function drawPitHint(text: string): void {
  // The type shrinks from 14 towards 9 to fit the screen less 300, and the panel then follows the
  // text, with 14 free at both ends.
  const face = fittedFont(text, shell.DW - 300, 14, 9);
  const w = widthOf(text, face) + 28;
  panel({ x: (shell.DW - w) / 2, y: ROAD_Y + 98, w, h: 28 }, 9, CHASE_COL.caught, 1.5);
  label(text, shell.DW / 2, ROAD_Y + 112, face, CHASE_COL.caught);
}

/**
 * The returns keep the layers apart: a result, the arrest camera and the cut-scene each replace
 * the gauges, and what is drawn last lies on top.
 */
function drawLayer(): void {
  const { ph, tut } = MSN;
  if (ph === 'result') {
    // A career chase has its own card, and the daily one waits until the player's rollover has
    // ended.
    if (!MSN.sp && !msnPlTaklaSurer()) msnDrawResult();
    return;
  }
  if (msnKamHud(ph)) return;
  if (ph === 'cine') {
    msnCineHud();
    return;
  }
  drawGauges();
  if (msnSpikePh()) msnDrawButton();
  if (spikeOffered()) msnDrawSpikeBtn();
  MSN.variant.hud?.();
  // Only the PIT hint is drawn here, and a message still on display goes before it.
  if (tut.live?.key === 'pit' && S.msgT <= 0) drawPitHint(tut.live.text);
}

export const msnDrawHud = (): void => drawHudLayer(MSN.on, drawLayer);
