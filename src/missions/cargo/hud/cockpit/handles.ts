/** The throttle's handle and the stick's knob. */

import { gaugePercent } from '../../../../i18n/figures';
import { aslant, casting, down, evenly, fillRounded } from '../../../../render/hud/materials';
import { arc, box, disc, line, plate, strokePath } from '../../../../shell/draw/shapes';
import { label } from '../../../../shell/draw/text';
import { boldFont } from '../../../../shell/fonts';
import { faceSprite } from '../../../../shell/gradients';
import { shell } from '../../../../shell/state';
import { withContext } from '../../../../shell/surface';
import { KU } from '../../state';
import { KU_RENK as INK } from './layout';
import { COCKPIT, THROTTLE } from './places';

const DARK = '#2b2f27';
const METAL = '#9aa391';
const GRIP = '#5c6453';
const FACE = evenly('#c3cbb9', METAL, '#7d8674');
/** Half the size of each one's picture, with its shadow. */
const HANDLE = { w: 36, h: 22 };
const KNOB = 40;

function paintHandle(): void {
  const body = { x: -30, y: -13, w: 60, h: 26 };
  casting('rgba(0,0,0,0.6)', 5, 3, () => fillRounded(body, 7, DARK));
  const face = { x: -28, y: -11, w: 56, h: 22 };
  fillRounded(face, 6, down(face, FACE));
  strokePath('rgba(255,255,255,0.25)', 0.8);
  plate(GRIP, -22, -2, 44, 4, 2);
  box('rgba(0,0,0,0.3)', -20, -2, 40, 1);
}

function paintKnob(): void {
  casting('rgba(0,0,0,0.6)', 6, 4, () => disc(DARK, 0, 0, 31));
  disc(aslant({ x: -19, y: -19, w: 38, h: 38 }, FACE), 0, 0, 27);
  arc('rgba(255,255,255,0.35)', 1.2, 0, 0, 26.2, 1.05 * Math.PI, 1.8 * Math.PI);
  for (const row of [-7, 0, 7]) {
    line('rgba(255,255,255,0.3)', 1, -14, row + 1.6, 14, row + 1.6);
    line(GRIP, 2, -14, row, 14, row);
  }
}

/** Puts a picture that was painted about its middle there. */
function put(key: string, x: number, y: number, halfW: number, halfH: number, paint: () => void): void {
  const { cv, w, h } = faceSprite(key, 2 * halfW, 2 * halfH, (c) => {
    c.translate(halfW, halfH);
    withContext(c, paint);
  });
  shell.ctx.drawImage(cv, x - halfW, y - halfH, w, h);
}

export function drawThrottle(): void {
  const { x: left, y: top, w } = COCKPIT.throttle;
  const { x, full, idle } = THROTTLE;
  const { thr } = KU.inp;
  const y = idle - (idle - full) * thr;
  label(gaugePercent(Math.round(100 * thr)), left + w / 2, top + 18, boldFont(20), INK.cam);
  plate('#20251c', x - 4, y, 8, idle - y, 4);
  put('cargo.throttle', x - 6, y, HANDLE.w, HANDLE.h, paintHandle);
}

export function drawStick(): void {
  const { x: left, y: top, w, h } = COCKPIT.stick;
  const { joy } = KU.inp;
  const x = left + w / 2;
  const middle = top + h / 2;
  const y = middle + joy * (h / 2 - 62);
  line('rgba(127,209,255,0.35)', 8, x, middle, x, y);
  put('cargo.stick', x, y, KNOB, KNOB, paintKnob);
  if (joy !== 0) arc(INK.cam, 2.5, x, y, 30, 0, 2 * Math.PI);
}
