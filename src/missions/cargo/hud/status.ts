/** The box over the road that tells how the flight stands. */

import { gaugePercent, secondsText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { framed } from '../../../shell/draw/panels';
import { box, plate } from '../../../shell/draw/shapes';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { blink } from '../../chase/view';
import { barRect, CALM_BORDER, msn3BarLbl, TRACK } from '../../heist/hud/layout';
import { kuEngelM } from '../flight/obstacleCheck';
import { CARGO_COL } from '../messages';
import { kuPinT } from '../police/settings';
import { KU } from '../state';
import { KU_CFG as C } from '../tuning.data';

const BOX = { y: ROAD_Y + 8, w: 300, h: 32 };
const BLUE = '#2e6f9e';
const ALARM = '#ff4d3f';
/** The obstacle's bar turns red below this distance, m. */
const NEAR = 600;
const SHAKEN = 0.3;

function drawPinned(): void {
  const { x, w } = barRect(0);
  const bar = { x, y: BOX.y + 36, w, h: 14 };
  plate('rgba(10,13,19,0.80)', x - 3, bar.y - 2, w + 6, bar.h + 4, 7);
  msn3BarLbl(bar, KU.pinT / kuPinT(), blink(14) ? ALARM : '#b3262b', `🚨 ${_L('KISTIRILDIN')}`);
}

function drawEscape(): void {
  const share = Math.min(1, KU.tPh / C.kacisT);
  msn3BarLbl(barRect(0), share, BLUE, `${_L('KAÇIŞ')} ${gaugePercent(Math.round(share * 100))}`);
  if (KU.pinT > 0.05) drawPinned();
}

function drawObstacle(): void {
  const { kor, P } = KU;
  if (!kor) return;
  const left = Math.max(0, kuEngelM());
  const seconds = Math.round(left / Math.max(1, P?.v ?? 0));
  const text = `${_L('ENGEL')} ${Math.round(left)} m · ${secondsText(seconds)}`;
  msn3BarLbl(barRect(0), left / Math.max(1, kor.E - kor.bas), left < NEAR ? '#d63a2f' : BLUE, text);
}

function drawRadio(): void {
  const left = Math.max(0, KU.radioT);
  msn3BarLbl(barRect(0), left / C.radioT, '#4b5563', `${_L('TELSİZ')} ${Math.ceil(left)}`);
}

function drawHealth(x: number): void {
  const { hp } = KU;
  const colour = hp < 35 ? ALARM : hp < 60 ? CARGO_COL.warn : CARGO_COL.good;
  box(TRACK, x + 10, BOX.y + 28, 280, 3);
  box(colour, x + 10, BOX.y + 28, 2.8 * hp, 3);
}

export function drawStatus(): void {
  const { ph } = KU;
  const { y, w, h } = BOX;
  const x = (shell.DW - w) / 2;
  plate('rgba(10,13,19,0.80)', x, y, w, h, 10);
  if (ph === 'radio') drawRadio();
  else if (ph === 'kacis') drawEscape();
  else drawObstacle();
  if (KU.hp < 100 && (ph === 'radio' || ph === 'kacis')) drawHealth(x);
  framed({ x, y, w, h }, 10, '', KU.shk > SHAKEN ? '#fff' : CALM_BORDER, 2);
}
