/** The start lights of a career race. The panel goes at green, so its green lamp never lights. */

import { grown } from '../../core/geometry';
import { activeLevel, isBotRace, LS, levelOver } from '../../drive/level';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { keptPicture } from '../../shell/keptPicture';
import { ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { embossed, glassPanel, signalLamp } from './materials';
import { GREEN, LEGEND } from './style';

/** Seconds before green at which each amber lamp lights. */
const AMBER_LEADS = [3, 2.3, 1.6];

const PANEL = R(() => ({ x: shell.DW / 2 - 90, y: ROAD_Y + 40, w: 180, h: 54 }));

/**
 * Counts the leads already reached: 2 s before green, 3 and 2.3 have passed but 1.6 has not, so
 * two lamps burn. Without a start time none does.
 */
function ambersLit(): number {
  let lit = 0;
  if (LS.goT !== null) for (const lead of AMBER_LEADS) if (LS.goT - S.time <= lead) lit++;
  return lit;
}

const drawPanel = keptPicture(
  R(() => grown(PANEL, 6)),
  () => {
    const middle = PANEL.x + PANEL.w / 2;
    glassPanel(PANEL, 12);
    // Four lamps stand 36 apart, at -54, -18, 18 and 54 from the middle. The last index, 3, is the
    // green one; ambersLit returns 3 at most, so `lamp < ambersLit()` cannot hold for it.
    for (let lamp = AMBER_LEADS.length; lamp >= 0; lamp--) {
      const colour = lamp < AMBER_LEADS.length ? '#ffb62e' : GREEN;
      signalLamp(middle - 54 + 36 * lamp, PANEL.y + 21, 12, colour, lamp < ambersLit());
    }
    embossed(_L('SÜRE YEŞİLLE BAŞLAR'), middle, PANEL.y + 45, 10, LEGEND, 168);
  },
);

export function drawStartLights(): void {
  const level = activeLevel();
  // The count passed takes only the values 0 to 3, so it stays the same from one lamp to the next,
  // unlike the time.
  if (level && isBotRace(level) && !LS.green && !levelOver()) drawPanel(ambersLit());
}
