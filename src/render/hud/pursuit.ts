/** How a chase of the police chapter stands, stacked above the lane strip. */

import type { Rect } from '../../core/geometry';
import { clamp01 } from '../../core/math';
import type { Pursuit } from '../../drive/types/police';
import { _L } from '../../i18n/text';
import { spdK } from '../../i18n/units';
import { box, plate, strokePath } from '../../shell/draw/shapes';
import { caption } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { S } from '../../vehicle/state';
import { ALARM, blink, GREY, ORANGE, OUTLINE, RED, TEAL, YELLOW } from './style';

/** Metres: a patrol car on the bumper, and out of sight. */
const CLOSE = 15;
/**
 * The marker of the wanted bar reaches the right end at this gap. The caption in drawWanted spells
 * out its own "/ 90 m", so the two have to change together; likewise SAFE_KMH and the 45 in
 * drawCapture's text.
 */
const OUT_OF_SIGHT = 90;
const CATCH_SECONDS = 4;
const ESCAPE_SECONDS = 5;
const SAFE_KMH = 45;

/**
 * The plate reaches from `size` above y to 3 below it: size 10 at strip.y - 17 covers strip.y - 27
 * to strip.y - 14.
 */
function say(text: string, strip: Rect, y: number, size: number, colour: string): void {
  plate('rgba(10,14,20,0.7)', strip.x, y - size, strip.w, size + 3, 3);
  caption(text, strip.x + strip.w / 2, y, boldFont(size), colour, 'center', strip.w);
}

/**
 * The outline is stroked along the path of the first plate, so it has to come before the second
 * one. `share` is not clamped here; callers must pass 0 to 1.
 */
function drawBar(strip: Rect, y: number, height: number, share: number, colour: string, outline: string): void {
  plate('rgba(10,14,20,0.9)', strip.x, y, strip.w, height, 3);
  strokePath(outline, 1);
  plate(colour, strip.x + 1, y + 1, (strip.w - 2) * share, height - 2, 2);
}

/** Metres to the nearest patrol car; Infinity when none chases. */
function leadOver({ cops }: Pursuit): number {
  let gap = Infinity;
  // A car that has drawn ahead gives a negative gap, which counts as close. Rounding leaves
  // Infinity as it is, so callers can test for it, and turns 14.6 into 15, which is no longer
  // below CLOSE.
  for (const cop of cops) if (cop.mode === 'chase') gap = Math.min(gap, S.dist - cop.d);
  return Math.round(gap);
}

function drawNearest(gap: number, strip: Rect): void {
  const y = strip.y - 17;
  if (gap === Infinity) say(_L('🚨 YENİ EKİP YOLDA…'), strip, y, 10, GREY);
  else if (gap < CLOSE) say(_L('🚨 POLİS DİBİNDE!'), strip, y, 10, blink(12) ? ALARM : ORANGE);
  else say(`${_L('🚨 POLİS ')}${gap} m`, strip, y, 10, GREY);
}

function drawCapture(seconds: number, strip: Rect): void {
  // After 3 s the share is 0.75, so the bar has ALARM's colour and the caption is red. From 3.96 s
  // the first text wins, whatever the speed.
  const share = Math.min(1, seconds / CATCH_SECONDS);
  const slow = Math.abs(S.speed) * 3.6 < spdK(SAFE_KMH);
  const text = share >= 0.99 ? _L('KELEPÇE!') : slow ? _L('HIZLAN! (45 km/s üstü)') : _L('toparlanıyorsun…');
  // Bar and caption together fill strip.y - 56 to strip.y - 37. The lower bar position in
  // drawPursuit would run into that, while the raised one ends two pixels above it.
  drawBar(strip, strip.y - 44, 7, share, share > 0.66 ? ALARM : share > 0.33 ? ORANGE : YELLOW, OUTLINE);
  say(text, strip, strip.y - 47, 9, share > 0.5 ? RED : YELLOW);
}

function drawEscape(seconds: number, strip: Rect, y: number): void {
  // At 1.2 s there are 3.8 s left: the bar is 76% full and the caption, rounded up, says 4. It
  // says 0 only once the time is used up.
  const left = Math.max(0, ESCAPE_SECONDS - seconds);
  drawBar(strip, y, 10, left / ESCAPE_SECONDS, blink(7) ? TEAL : '#2f8f87', TEAL);
  say(`${_L('TEMAS KOPUK — KAÇIŞ ')}${Math.ceil(left)}${_L(' sn')}`, strip, y - 4, 10, TEAL);
}

function drawWanted(gap: number, strip: Rect, y: number): void {
  const chased = gap !== Infinity;
  drawBar(strip, y, 10, 1, gap < CLOSE && blink(4) ? ORANGE : ALARM, OUTLINE);
  // The marker is 2 wide, hence the shorter travel that keeps it inside the bar. A gap of 45 puts
  // it halfway, and a negative gap holds it at the left end.
  if (chased) box(TEAL, strip.x + (strip.w - 2) * clamp01(gap / OUT_OF_SIGHT), y, 2, 10);
  say(chased ? `${_L('🚨 ARANIYOR — arayı aç: ')}${gap} / 90 m` : _L('🚨 ARANIYOR'), strip, y - 4, 10, RED);
}

export function drawPursuit(pursuit: Pursuit, strip: Rect): void {
  const gap = leadOver(pursuit);
  const catching = pursuit.catchT > 0.05;
  drawNearest(gap, strip);
  if (catching) drawCapture(pursuit.catchT, strip);
  // With no cars at all, drawNearest has still announced the next ones, since its gap is Infinity.
  // Values of `esc` other than 1 and 2 fall through to the wanted bar.
  if (pursuit.cops.length === 0 || pursuit.esc === 2) return;
  // It moves up to make room for the capture's caption.
  const y = strip.y - (catching ? 68 : 62);
  if (pursuit.esc === 1) drawEscape(pursuit.escT, strip, y);
  else drawWanted(gap, strip, y);
}
