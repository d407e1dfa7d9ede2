/** The start lights of a career race. The panel goes at green, so its green lamp never lights. */

import { activeLevel, LS, levelOver } from '../career/state';
import { _L } from '../i18n/text';
import { disc, plate, strokePath } from '../shell/draw/shapes';
import { label } from '../shell/draw/text';
import { boldFont } from '../shell/fonts';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { ROAD_Y } from './layout';

/** Seconds before green at which each amber lamp lights. */
const AMBER_LEADS = [3, 2.3, 1.6];

export function drawStartLights(): void {
  const level = activeLevel();
  if (!(level?.y100 || level?.race) || LS.green || levelOver()) return;
  const middle = shell.DW / 2;
  const untilGreen = LS.goT === null ? Infinity : LS.goT - S.time;
  plate('rgba(10,13,19,0.85)', middle - 90, ROAD_Y + 40, 180, 54, 12);
  strokePath('#39465c', 1.5);
  for (let lamp = 0; lamp < AMBER_LEADS.length; lamp++) {
    disc(
      untilGreen <= AMBER_LEADS[lamp] ? '#ffd166' : 'rgba(255,209,102,0.15)',
      middle - 51 + 34 * lamp,
      ROAD_Y + 58,
      11,
    );
  }
  disc('rgba(84,196,122,0.15)', middle + 51, ROAD_Y + 58, 11);
  label(_L('SÜRE YEŞİLLE BAŞLAR'), middle, ROAD_Y + 84, boldFont(9), '#8593a8', 'center', 168);
}
