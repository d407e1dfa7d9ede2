/** Shows where reverse is, again and again, in the lesson about reversing. */

import { holdRun } from '../../career/state';
import { clamp, TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { throb } from '../../render/hud/style';
import { roundRect } from '../../shell/canvas';
import { arc, plate, strokePath } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { LEVER, paddleMode, paddleRects } from '../../vehicle/controlLayout';
import { gearPos } from '../../vehicle/gate';
import { S } from '../../vehicle/state';
import type { ArrowLook } from '../arrow';
import { drawArrow } from '../arrow';
import { MENTOR, ONB } from '../state';
import { runningLesson } from './shortcuts';

const LESSON = 6;
/** Seconds: the first showing, a later one, the gap between two, and that gap for one who drives the wrong way. */
const TIMES = { first: 8, again: 6, gap: 7, shortGap: 2 };
const WRONG_WAY_METRES = 3;
const COLOUR = '#7fe3ff';
const ARROW: ArrowLook = { w: 20, h: 20, fill: COLOUR, outline: '#06121a', line: 1.5 };

/** The hint of the run `ls`: its clock, the end of this showing or the last, the distance then, and reverse found. */
export const RGI = { ls: null as object | null, show: false, t: 0, until: 0, hideAt: 0, d0: 0, eng: false };

const rgiAktif = (): boolean => runningLesson() === LESSON && !ONB.on;

function showFor(seconds: number): void {
  RGI.show = true;
  RGI.until = RGI.t + seconds;
  RGI.d0 = S.dist;
}

/** Times the hint that points to reverse gear. */
export function rgiTick(dt: number): void {
  if (!rgiAktif()) {
    RGI.show = false;
    return;
  }
  if (RGI.ls !== holdRun()) {
    Object.assign(RGI, { ls: holdRun(), t: 0, hideAt: 0, eng: false });
    showFor(TIMES.first);
  }
  RGI.t += dt;
  RGI.eng ||= S.gear === 'R';
  if (RGI.show && (RGI.eng || RGI.t >= RGI.until)) {
    RGI.show = false;
    RGI.hideAt = RGI.t;
  }
  const gap = S.dist - RGI.d0 >= WRONG_WAY_METRES ? TIMES.shortGap : TIMES.gap;
  if (!RGI.show && !RGI.eng && RGI.t - RGI.hideAt >= gap) showFor(TIMES.again);
}

function markReverse(): void {
  const { ctx } = shell;
  ctx.globalAlpha = 0.55 + 0.4 * throb(6);
  if (paddleMode()) {
    const { x, y, w, h } = paddleRects().down;
    roundRect(x - 3, y - 3, w + 6, h + 6, 14);
    strokePath(COLOUR, 3);
    ctx.globalAlpha = 1;
    return;
  }
  const { x, y } = gearPos('R');
  arc(COLOUR, 3, x, y, 22 + 4 * throb(6), 0, TAU);
  ctx.globalAlpha = 1;
  drawArrow(ARROW, x, y - 30 - 5 * Math.sin(5 * S.time), 1);
}

export function drawGeriIpucu(): void {
  if (!RGI.show || !rgiAktif()) return;
  markReverse();
  // The mentor says the same: the words wait until he has gone.
  if (MENTOR.on) return;
  const { DW } = shell;
  const text = paddleMode()
    ? _L("Dur, DEBRİYAJA bas, ▼ tuşuyla R'ye in")
    : _L("Dur, DEBRİYAJA bas, vites kolunu sağ alttaki R'ye çek");
  const width = clamp(widthOf(text, boldFont(13)) + 28, 220, DW - 24);
  const left = clamp(LEVER.x + (LEVER.w - width) / 2, 12, DW - 12 - width);
  const top = LEVER.y - 88;
  plate('rgba(10,13,19,0.92)', left, top, width, 30, 10);
  strokePath(COLOUR, 1.5);
  label(text, left + width / 2, top + 15, boldFont(13), COLOUR, 'center', width - 16);
}
