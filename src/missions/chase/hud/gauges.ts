/** How the chase stands: distance, health, the thief's lives, siren and slipstream. */

import { clamp } from '../../../core/math';
import { trfPos } from '../../../drive/traffic';
import { decimalText, secondsText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { fovY } from '../../../render/camera';
import { laneGroundY } from '../../../render/lanes';
import { box, line, plate, strokePath } from '../../../shell/draw/shapes';
import { label, writeCentred, writeFitted } from '../../../shell/draw/text';
import { boldFont, font } from '../../../shell/fonts';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { CHASE_COL, msnGap, thiefLives } from '../helpers';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import { blink, screenXOf } from '../view';
import { distanceRect, HEALTH_RECT, meter, outlined, PALE_INK, panel, SUSPECT_RECT, slipstreamRect } from './layout';
import { msnSegBar } from './segBar';

/** The range bar's size, and the metres that it spans. */
const RANGE_BAR = { w: 212, h: 14, metres: 130 };
/**
 * The panels are 150 wide and leave 8 free on both sides: 150 − 16 = 134. Health and lives share
 * this width.
 */
const BAR_WIDTH = 134;
const PALE_RED = '#ffb3ab';
/** The health bar's lost part shrinks by so many points a second. */
const LAG_RATE = 22;

const warning = (): boolean => MSN.outT >= C.warnT;
const counting = (): boolean => MSN.outT > 0 && MSN.inR;
/**
 * Rounded up, so 0 appears only when the time is used up: with a limit of 10 and 7.2 gone, it
 * shows 3.
 */
const secondsLeft = (): string => secondsText(Math.max(0, Math.ceil(C.loseT - MSN.outT)));

/**
 * The order is the priority: the blinking alarm beats the running countdown, and the plain range
 * colours come last.
 */
function distanceColour(distance: number): string {
  if (warning()) return blink(14) ? CHASE_COL.alarm : '#8a2a22';
  if (counting()) return CHASE_COL.warn;
  return distance <= C.range ? CHASE_COL.good : CHASE_COL.caution;
}

/**
 * The pale stretch shows the allowed range, and the marker the thief. At 65 m the marker stands at
 * 106 of 212; beyond 130 m it stays at the right end.
 */
function drawRangeBar(x: number, y: number, distance: number): void {
  const { w, h, metres } = RANGE_BAR;
  meter(x, y, w, h, C.range / metres, 'rgba(84,196,122,0.42)');
  plate(PALE_INK, x - 2, y - 2, 4, h + 4, 1.5);
  const thief = x + (w * Math.min(distance, metres)) / metres;
  plate(warning() ? CHASE_COL.alarm : CHASE_COL.caution, thief - 3, y - 3, 6, h + 6, 2);
}

function drawDistance(gap: number): void {
  const r = distanceRect();
  // The range counts in both directions, so colour and bar use the size of the gap. The sign is
  // written apart: a gap of −4 reads as −4 m, with the marker at 4 m.
  const distance = Math.abs(gap);
  const colour = distanceColour(distance);
  panel(r, 10, colour);
  const text = `${_L('MESAFE')} ${gap < 0 ? '−' : ''}${Math.round(distance)} m`;
  writeFitted(text, r.x + 10, r.y + 12, 13, colour, 'left', 102);
  drawRangeBar(r.x + 118, r.y + 6, distance);
  if (counting()) label(secondsLeft(), r.x + r.w - 10, r.y + 28, boldFont(11), colour, 'right');
}

function drawWarning(gap: number): void {
  // Before the warning time, the line needs both a running countdown and a distance beyond the
  // range; coming back within range hides it even if the countdown still runs.
  if (!warning() && !(counting() && Math.abs(gap) > C.range)) return;
  const text = warning() ? _L('⚠ ŞÜPHELİ UZAKLAŞIYOR') : _L('⚠ MENZİL DIŞI');
  const colour = warning() ? (blink(14) ? CHASE_COL.alarm : PALE_RED) : CHASE_COL.caution;
  outlined(`${text} · ${secondsLeft()}`, shell.DW / 2, ROAD_Y + 94, boldFont(17), colour);
}

/** The lagging bar's value in this frame: it shows a rise at once. */
function laggingHealth(): number {
  // The first frame has no earlier time and counts as 0. The limit of 0.1 s keeps a long gap
  // between frames from swallowing the bar: one call takes off 2.2 points at most.
  const elapsed = clamp(S.time - (MSN.hpGT ?? S.time), 0, 0.1);
  MSN.hpGT = S.time;
  // Never below the true health, which also gives the first value. After a drop from 80 to 60 the
  // lost part needs about 0.9 s to vanish, 20 points at 22 a second.
  MSN.hpG = Math.max(MSN.hp, (MSN.hpG ?? 0) - LAG_RATE * elapsed);
  return MSN.hpG;
}

function healthColour(): string {
  // The heavy damage limit is tested first, so its blinking wins over the steady colour used below
  // 60.
  if (MSN.hp < C.heavy) return blink(10) ? CHASE_COL.alarm : PALE_RED;
  return MSN.hp < 60 ? CHASE_COL.caution : CHASE_COL.good;
}

function drawHealth(): void {
  const { hp } = MSN;
  const x = HEALTH_RECT.x + 8;
  const { y } = HEALTH_RECT;
  const colour = healthColour();
  panel(HEALTH_RECT, 8, MSN.hitFlash > 0 ? '#fff' : colour, 1.5);
  meter(x, y + 20, BAR_WIDTH, 9, hp / 100, colour);
  // This call also moves the lagging value on, so the lost part shrinks only as the panel is
  // drawn. With health at 60 and 10 lost, the strip starts 80.4 along the bar and is 13.4 wide.
  const lost = laggingHealth() - hp;
  if (lost > 0.2)
    box(blink(24) ? CHASE_COL.alarm : '#fff', x + (BAR_WIDTH * hp) / 100, y + 20, (BAR_WIDTH * lost) / 100, 9);
  label(`⏱ ${decimalText(MSN.t, 1)} / ${C.maxT}`, x, y + 42, font(12), PALE_INK, 'left');
}

function drawSuspect(): void {
  const { x, y } = SUSPECT_RECT;
  // The count is tested too, so the panel cannot flash before the first nudge, whatever `nudgeT`
  // holds.
  const flash = MSN.nudges > 0 && S.time - MSN.nudgeT < 0.5;
  panel(SUSPECT_RECT, 8, flash ? '#fff' : CHASE_COL.warn, 1.5);
  label(_L('ŞÜPHELİ'), x + 8, y + 9, boldFont(10), CHASE_COL.warn, 'left');
  msnSegBar(x + 8, y + 16, BAR_WIDTH, 8, thiefLives(), C.nudgeMax, flash);
}

function drawSiren(): void {
  const { ctx, DW } = shell;
  const x = DW / 2 + 180;
  // Off is steady and faint, on alternates between full and 0.35. The opacity is put back before
  // the stroke that crosses out the symbol, which would be faint otherwise.
  ctx.globalAlpha = MSN.sirOff ? 0.28 : blink(9) ? 1 : 0.35;
  label('🚨', x, ROAD_Y + 50, font(20), '#fff', 'left');
  ctx.globalAlpha = 1;
  if (MSN.sirOff) line(CHASE_COL.bad, 2.5, x - 2, ROAD_Y + 62, x + 26, ROAD_Y + 38);
}

function drawSlipstream(): void {
  const r = slipstreamRect();
  plate('rgba(24,84,138,0.88)', r.x, r.y, r.w, r.h, 9);
  // Takes no shape of its own: it strokes the path that the plate has just left, so nothing may
  // come between the two.
  strokePath(CHASE_COL.squeeze, 1.5);
  writeCentred(_L('💨 SLIPSTREAM'), r, 13, '#dff4ff');
}

/** Points to the thief while he is beyond the screen's edge. */
function drawPointer(gap: number): void {
  const { tr } = MSN;
  // Left out in the cuff phase, and until the thief is 4 units past the right edge, so the arrow
  // does not double a car still in view.
  if (!tr || MSN.ph === 'cuff' || screenXOf(trfPos(tr)) <= shell.DW + 4) return;
  const colour = blink(8) ? CHASE_COL.caution : CHASE_COL.warn;
  const y = fovY(laneGroundY(tr.lane)) - 24;
  outlined(`${Math.round(Math.abs(gap))} m  ▶`, shell.DW - 16, y, boldFont(15), colour, 'right');
}

export function drawGauges(): void {
  // Read once, so that the panel, the warning and the pointer agree within a frame.
  const gap = msnGap();
  drawDistance(gap);
  drawWarning(gap);
  drawHealth();
  drawSuspect();
  drawSiren();
  if (MSN.slip) drawSlipstream();
  drawPointer(gap);
}
