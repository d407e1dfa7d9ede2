/** The tachometer, with the ring and the call that tell when to change up. */

import { vdR } from '../../audio/engine/gearDrop';
import { TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { boldFont, font } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { CLUTCH_DOWN, MAX_RPM, REDLINE } from '../../vehicle/constants';
import { gearNumber } from '../../vehicle/gears';
import { RTOP, redlineR } from '../../vehicle/revs';
import type { ShiftGrade } from '../../vehicle/shiftGrade';
import { SHIFT, shiftColor, shiftGrade, shiftSample } from '../../vehicle/shiftGrade';
import { S } from '../../vehicle/state';
import { drawTach } from '../hooks';
import { disc, label, strokePath } from '../paint';
import { bakedFace, dialAngle, RED_ZONE, spoke } from './dials';
import { arc, DANGER, DIM, GREY, OUTLINE, PALE, TRACK, WELL, YELLOW } from './style';

/** The band for gentle driving, rpm: the same in every car. */
const CALM = { from: 1500, to: 2500 };
/** The ring fades in over this share of the rev ceiling before a shift is good. */
const APPROACH = 0.08;

const drawFace = bakedFace('tach', 5, (r, top) => {
  disc(WELL, 0, 0, r);
  strokePath(OUTLINE, 3);
  arc(RED_ZONE, 7, 0, 0, r - 8, dialAngle(REDLINE / MAX_RPM), dialAngle(1));
  arc('rgba(78,205,196,0.7)', 7, 0, 0, r - 8, dialAngle(CALM.from / top), dialAngle(CALM.to / top));
  for (let thousands = 0; thousands * 1000 <= top; thousands++) {
    const share = (1000 * thousands) / top;
    const angle = dialAngle(share);
    spoke(DIM, 2, 0, 0, share, r - 14, r - 6);
    label(String(thousands), Math.cos(angle) * (r - 24), Math.sin(angle) * (r - 24), boldFont(9), GREY);
  }
});

function drawNeedle(x: number, y: number, r: number): void {
  const { ctx } = shell;
  const grade = S.running ? shiftGrade(S.rpm) : 'early';
  const colour = shiftColor(grade) ?? (S.rpm > redlineR() ? DANGER : YELLOW);
  ctx.save();
  ctx.lineCap = 'round';
  if (grade === 'perfect') {
    ctx.shadowColor = colour;
    ctx.shadowBlur = 8;
  }
  spoke(colour, 3.5, x, y, Math.min(1, vdR() / RTOP()), -10, r - 18);
  ctx.restore();
  disc(TRACK, x, y, 6);
}

function callFor(grade: ShiftGrade): string {
  if (grade === 'perfect') return _L('ŞİMDİ AT!');
  if (grade === 'good') return 'GOOD';
  if (grade === 'late') return S.rpm >= RTOP() ? _L('KESİCİ!') : _L('GEÇ!');
  return '';
}

/** The ring's colour and opacity and the call; null when there is no cue. It outlasts the lever's way through neutral. */
export function shiftCue(): { colour: string; alpha: number; call: string } | null {
  const held = S.psLockT > 0 && S.clutch > CLUTCH_DOWN;
  const inGear = gearNumber(S.gear) >= 1 || (held && S.psLockG >= 1);
  if (!S.running || Math.abs(S.speed) <= 1 || !inGear) return null;
  const { rpm, grade } = shiftSample(held);
  const colour = shiftColor(grade);
  if (colour) return { colour, alpha: 1, call: callFor(grade) };
  const approach = (rpm / RTOP() - (SHIFT.good - APPROACH)) / APPROACH;
  return approach > 0 ? { colour: YELLOW, alpha: 0.12 + 0.5 * approach, call: '' } : null;
}

function drawCue(x: number, y: number, r: number): void {
  const cue = shiftCue();
  if (!cue) return;
  const { ctx } = shell;
  ctx.save();
  ctx.globalAlpha *= cue.alpha;
  ctx.shadowColor = cue.colour;
  ctx.shadowBlur = cue.call ? 16 * (0.85 + 0.15 * Math.sin(10 * S.time)) : 9;
  arc(cue.colour, cue.call ? 4 : 3, x, y, r + 2.5, 0, TAU);
  ctx.restore();
  if (cue.call) label(cue.call, x, y - 0.42 * r, boldFont(8), cue.colour, 'center', 0.9 * r);
}

drawTach.define(function drawTach(x: number, y: number, r: number): void {
  drawFace(x, y, r, RTOP());
  drawNeedle(x, y, r);
  drawCue(x, y, r);
  label(String(Math.round(S.rpm)), x, y + 0.45 * r, boldFont(13), PALE);
  label(_L('dev/dk  x1000'), x, y + 0.45 * r + 13, font(8), DIM, 'center', r);
});
