/** The harpoon over the road: the countdown to the catch, and the button that cuts the cable. */

import { inRect, type Point } from '../../../core/geometry';
import { decimalText, gaugePercent } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { box, plate, strokePath } from '../../../shell/draw/shapes';
import { label, writeFitted } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { msnBtnRect, outlined } from '../../chase/hud/layout';
import { attachedHarpoon, canPress, cutTiming, kuEmpBagli, kuEmpKesBasti, kuEmpKesImlec } from '../harpoon/cut';
import { CARGO_COL } from '../messages';
import { KU_EMP } from '../police.data';
import { KU } from '../state';
import type { Harpoon } from '../types';

const COUNTDOWN = { y: ROAD_Y + 146, w: 260 };
const BAR = { w: 240, h: 16, above: 26 };
const INK = '#0b1a10';
const GREY = '#8593a8';

const harpoonOnShow = (): Harpoon | null => (shell.SCREEN === 'game' ? attachedHarpoon() : null);

export function kuEmpYakHud(): void {
  const emp = harpoonOnShow();
  if (!emp || emp.yakT <= 0) return;
  const { ctx, DW } = shell;
  const { y, w } = COUNTDOWN;
  const limit = KU_EMP[KU.zor ?? 'kolay'].yak;
  const left = Math.max(0, limit - emp.yakT);
  const colour = Math.sin(16 * KU.t) > 0 ? '#ff4d3f' : '#ffe1de';
  ctx.save();
  ctx.textBaseline = 'middle';
  outlined(`${_L('YAKALANIYORSUN')}  ${decimalText(left, 1)}`, DW / 2, y, boldFont(26), colour, 'center', 5);
  const x = (DW - w) / 2;
  box('rgba(10,14,22,0.85)', x - 1, y + 20, w + 2, 10);
  box('#d63a2f', x, y + 21, (w * left) / limit, 8);
  ctx.strokeStyle = CARGO_COL.plain;
  ctx.lineWidth = 1;
  ctx.strokeRect(x - 1, y + 20, w + 2, 10);
  ctx.restore();
}

function drawTimingBar(emp: Harpoon): void {
  const { yesil, mukem } = cutTiming();
  const { w, h } = BAR;
  const middle = shell.DW / 2;
  const y = kuEmpKesBtn().y - BAR.above;
  plate('rgba(255,255,255,0.1)', middle - w / 2, y, w, h, 5);
  box('rgba(84,196,122,0.45)', middle - yesil * w, y, 2 * yesil * w, h);
  box('rgba(84,196,122,0.95)', middle - mukem * w, y, 2 * mukem * w, h);
  shell.ctx.textBaseline = 'middle';
  outlined(_L('yeşilde bırak'), middle, y + h / 2, boldFont(11), '#f2f5fa', 'center', 3);
  box('#ffffff', middle + (kuEmpKesImlec(emp) - 0.5) * w - 2, y - 3, 4, h + 6);
}

function fillOf({ kesFx }: Harpoon, ready: boolean): string {
  if (ready) return `rgba(84,196,122,${0.85 * (0.75 + 0.25 * Math.sin(12 * KU.t))})`;
  return kesFx < 0 ? 'rgba(214,64,52,0.7)' : 'rgba(30,40,54,0.75)';
}

function drawButton(emp: Harpoon): void {
  const { x, y, w, h } = kuEmpKesBtn();
  const ready = canPress(emp);
  plate(fillOf(emp, ready), x, y, w, h, 12);
  strokePath(ready ? '#dfffe8' : emp.kesFx > 0 ? CARGO_COL.perfect : '#39465c', emp.hold ? 3.5 : 2);
  const ink = ready ? INK : GREY;
  label(`✂ ${gaugePercent(Math.round(100 * emp.cut))}`, x + w / 2, y + h / 2 - 6, boldFont(16), ink);
  const [hold, release = ''] = _L('basılı tut · yeşilde bırak').split(' · ');
  writeFitted(emp.hold ? release : hold, x + w / 2, y + h / 2 + 12, 11, ink, 'center', w - 14, font);
}

export function kuEmpKesCiz(): void {
  const emp = harpoonOnShow();
  if (!emp) return;
  shell.ctx.save();
  if (emp.hold) drawTimingBar(emp);
  drawButton(emp);
  shell.ctx.restore();
}

export const kuEmpKesBtn = msnBtnRect;

/** True when a touch is on the button, whether or not it can be pressed. */
export function tapCut(g: Point, pointerId: number): boolean {
  if (!kuEmpBagli() || !inRect(g, kuEmpKesBtn())) return false;
  if (kuEmpKesBasti(pointerId)) KU.ptr.set(pointerId, { t: 'emp' });
  return true;
}
