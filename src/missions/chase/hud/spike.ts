/** The spike strip's button, and its bar in the action panel. */

import type { Rect } from '../../../core/geometry';
import { secondsText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { roundRect } from '../../../shell/canvas';
import { box, fillPath } from '../../../shell/draw/shapes';
import { label, writeFitted } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { shell } from '../../../shell/state';
import { CHASE_COL } from '../helpers';
import { msnSpikeAhead, noseOf } from '../spike/strip';
import { MSN } from '../state';
import { MSN_CFG as C } from '../tuning';
import type { Strip } from '../types';
import { blink, pulse } from '../view';
import { buttonFace, DARK_INK, GREY_INK, meter, msnSpkRect, outlined } from './layout';

const TEETH = 6;

/**
 * Once the strip is no longer arming, the colour is fixed. While it arms, green means that the
 * check in `ah` is passed; without a strip the warning colour is returned.
 */
export function msnSpikeCol(): string {
  const { spk } = MSN;
  if (spk && spk.st !== 'arm') return CHASE_COL.caution;
  return spk?.ah.ok ? CHASE_COL.good : CHASE_COL.warn;
}

/** Green where he cannot dodge the strip, red where he always will. */
export function msnSpikeGapCol(gap: number): string {
  // With dodging turned off each distance is green, so this must be tested before the far limit.
  // Between the two limits the caution colour stands for an open outcome.
  if (!C.spkDodgeOn || gap <= C.spkNearM) return CHASE_COL.good;
  return gap >= C.spkFarM ? CHASE_COL.bad : CHASE_COL.caution;
}

const armingLeft = (strip: Strip): string => secondsText(Math.max(0, C.spkArm - strip.t), 1);

export function msnDrawSpikeBar(strip: Strip, { x, y, w }: Rect): void {
  const colour = msnSpikeCol();
  if (strip.st !== 'arm') {
    // Metres from the thief's nose to the strip, held at 0 once he has passed it or when there is
    // no thief.
    const ahead = MSN.tr ? Math.max(0, Math.round(strip.pos - noseOf(MSN.tr))) : 0;
    writeFitted(`⛓ ${_L('BANT YERDE')} · ${ahead} m`, x + 10, y + 12, 13, colour, 'left', w - 20);
    meter(x + 10, y + 24, w - 20, 9, 1, blink(12) ? CHASE_COL.caution : CHASE_COL.warn);
    return;
  }
  const { ok, dA } = strip.ah;
  writeFitted(_L('⛓ SPIKE KURULUYOR'), x + 10, y + 12, 13, colour, 'left', w - 70);
  label(armingLeft(strip), x + w - 10, y + 12, boldFont(13), colour, 'right');
  // The fill is the share of arming time done, while the colour judges `dA`, the distance written
  // on the bar. That figure appears only if the check is passed and dodging is on, as it tells
  // nothing otherwise.
  meter(x + 10, y + 24, w - 20, 9, strip.t / C.spkArm, ok ? msnSpikeGapCol(dA) : CHASE_COL.warn);
  if (ok && C.spkDodgeOn) outlined(`${Math.round(dA)} m`, x + w / 2, y + 29, boldFont(11), '#fff');
}

export function msnSpikeIcon(x: number, y: number, w: number, h: number, lit: boolean): void {
  const { ctx } = shell;
  // A width of 40 gives a pitch of 6.67: the first tooth has its tip at 3.33 and its foot from 0.8
  // to 5.87, which leaves a small space before the next.
  const pitch = w / TEETH;
  box(lit ? '#252a33' : '#465062', x, y + 0.62 * h, w, 0.3 * h);
  // The teeth are gathered in one path and filled together after the loop.
  ctx.beginPath();
  for (let i = 0; i < TEETH; i++) {
    const middle = x + (i + 0.5) * pitch;
    ctx.moveTo(middle - 0.38 * pitch, y + 0.64 * h);
    ctx.lineTo(middle, y + 0.12 * h);
    ctx.lineTo(middle + 0.38 * pitch, y + 0.64 * h);
  }
  fillPath(lit ? '#f1f5fa' : '#78869b');
  // Runs twice, for a post at each end: at a width of 40 from x − 2 to x + 38, and the next step
  // is past the limit.
  for (let post = x - 2; post < x + w; post += w) {
    box(lit ? CHASE_COL.caution : '#6b788c', post, y + 0.55 * h, 4, 0.42 * h);
    box(lit ? '#1a1c20' : '#3a4352', post, y + 0.72 * h, 4, 0.1 * h);
  }
}

/** Covers a share of the button from its left. */
function overlay({ x, y, w, h }: Rect, share: number, colour: string): void {
  const { ctx } = shell;
  // The clip keeps the flat rectangle inside the button's round corners. Without the restore it
  // would also cut off the icon and the texts drawn afterwards.
  ctx.save();
  roundRect(x, y, w, h, 12);
  ctx.clip();
  box(colour, x, y, w * Math.min(1, share), h);
  ctx.restore();
}

/**
 * A strip in play comes first, then the waiting time, and only then whether the thief is placed
 * right, as a new strip cannot be laid before that.
 */
function status(hot: boolean): string {
  const { spk, spkCd } = MSN;
  if (spk) return spk.st === 'arm' ? armingLeft(spk) : '✓';
  if (spkCd > 0) return secondsText(Math.ceil(spkCd));
  return hot ? _L('ÖNÜNDE ✓') : '●';
}

export function msnDrawSpikeBtn(): void {
  const r = msnSpkRect();
  const { spk, spkCd } = MSN;
  // The position is asked for only when no strip is out and the waiting time is over, so the
  // button cannot pulse when a press would be too early.
  const hot = !spk && spkCd <= 0 && msnSpikeAhead().ok;
  if (hot) buttonFace(r, CHASE_COL.warn, 0.85 * pulse(10), '#fff1d6', 3);
  else if (spk) buttonFace(r, '#5c4310', 0.9, CHASE_COL.caution, 2);
  else buttonFace(r, '#232b38', 0.9, '#5a6678', 2);
  // Arming fills the button from the left; waiting empties it. The wait is measured against the
  // longer of its two settings, at least 5: with 8 and 12 set, 6 seconds left cover half.
  if (spk?.st === 'arm') overlay(r, spk.t / C.spkArm, 'rgba(255,209,102,0.35)');
  else if (!spk && spkCd > 0) overlay(r, spkCd / Math.max(5, C.spkCd, C.spkDodgeCd), 'rgba(255,77,63,0.32)');

  msnSpikeIcon(r.x + 12, r.y + 10, 40, 26, hot || spk !== null);
  const ink = hot ? DARK_INK : spk ? '#ffe9b0' : GREY_INK;
  label('SPIKE', r.x + 92, r.y + r.h / 2 - 6, boldFont(15), ink);
  writeFitted(status(hot), r.x + 92, r.y + r.h / 2 + 11, 11, ink, 'center', 72);
}
