/** The window of speeds at which the car can board. */

import { _L } from '../../../i18n/text';
import { plate } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { OPEN } from '../flight/ramp';
import { CARGO_COL } from '../messages';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';

/** The bar, with a line above and below it, just fits between status and radio card; `top` is the speed at its end, km/h. */
const BAR = { w: 300, h: 16, y: ROAD_Y + 55, side: 8, line: 12, top: 150 };
const LIMIT_RED = '#ff4d3f';

/** The bar shows while the car waits for the plane to slow down. It reaches into the line of messages. */
export function speedWindowShows(): boolean {
  const { P, ph, car } = KU;
  if (!P || (P.ramp > OPEN && car.st !== 'takip')) return false;
  return ph === 'yukleme' || (ph === 'inis' && P.gnd && P.rampCmd === 1);
}

export function kuHizBarCiz(): void {
  const { P } = KU;
  if (!P || !speedWindowShows()) return;
  const { w, h, y, side, line, top } = BAR;
  const x = (shell.DW - w) / 2;
  const at = (kmh: number) => x + (w * Math.min(kmh, top)) / top;
  const limit = C.binisV * KMH_PER_MS;
  const speed = P.v * KMH_PER_MS;
  const tooFast = P.v > C.binisV;

  plate('rgba(10,13,19,0.82)', x - side, y - line, w + 2 * side, h + 2 * line, 8);
  plate('rgba(255,255,255,0.10)', x, y, w, h, 0);
  plate('rgba(84,196,122,0.55)', x, y, at(limit) - x, h, 0);
  plate(tooFast ? LIMIT_RED : CARGO_COL.good, at(speed) - 2, y - 3, 4, h + 6, 0);
  plate(CARGO_COL.news, at(limit) - 1, y - 5, 2, h + 10, 0);
  label(`${Math.round(limit)}`, at(limit), y - 8, boldFont(8), CARGO_COL.news, 'center');
  const warning = tooFast ? ` · ${_L('Yavaşla')}` : '';
  const text = `${_L('RAMPA HIZI')} · ${Math.round(speed)} km/h${warning}`;
  label(text, shell.DW / 2, y + h + 7, boldFont(10), CARGO_COL.plain, 'center');
}
