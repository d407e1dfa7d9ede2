/** The first lesson's coach: he points at whatever the car needs next. */

import { runningLesson } from '../../career/run/reverseHint';
import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { GEAR_BOX } from '../../render/hud/speedometer';
import { YELLOW } from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { shell } from '../../shell/state';
import { CLUTCH_DOWN } from '../../vehicle/constants';
import { LEVER, PED_Y, START_BTN } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import type { ArrowLook } from '../arrow';
import { drawArrow } from '../arrow';
import { SLOTS } from '../tutorial/steps';

/**
 * Picks one of four instructions from the car's live state each time it is drawn, then shows it
 * twice: an arrow at the control and the words in a banner. No progress is stored, so the lesson
 * steps back by itself, for example to 1/4 or 2/4 when the engine stops.
 */
const ARROW: ArrowLook = { w: 22, h: 20, fill: YELLOW, outline: '#1a1408', line: 1.5 };
const BANNER = R(() => {
  // Centred, the banner's right edge is (DW + w) / 2, so this limit ends it 10 px left of the gear
  // box.
  const w = Math.min(520, 2 * (GEAR_BOX.x - 10) - shell.DW);
  return { x: (shell.DW - w) / 2, y: 52, w, h: 34 };
});

function point(text: string, target: Rect, y: number, direction: 1 | -1): void {
  // The sway runs from 10 px before `y` to 2 px past it, mirrored for an arrow from below.
  drawArrow(ARROW, target.x + target.w / 2, y - direction * (4 + 6 * Math.sin(5 * S.time)), direction);
  framed(BANNER, 10, 'rgba(10,13,19,0.92)', YELLOW, 1.5);
  label(text, shell.DW / 2, BANNER.y + BANNER.h / 2, boldFont(16), YELLOW, 'center', BANNER.w - 20);
}

export function drawCoach(): void {
  // While the starter turns there is nothing to do, so the coach is silent.
  if (runningLesson() !== 0 || S.cranking > 0) return;
  // The order matters: the clutch is asked for only until the engine runs. From a speed of 1, or
  // in reverse, no branch fits.
  if (!S.running && S.clutch < CLUTCH_DOWN)
    point(_L('1/4 — DEBRİYAJA sonuna kadar bas (basılı tut)'), SLOTS.clutch, PED_Y - 8, 1);
  else if (!S.running) point(_L('2/4 — KONTAK: motoru çalıştır'), START_BTN, START_BTN.y + START_BTN.h + 6, -1);
  else if (S.gear === 'N') point(_L("3/4 — Debriyaj basılıyken VİTESİ 1'e tak"), LEVER, LEVER.y - 6, 1);
  else if (S.gear !== 'R' && Math.abs(S.speed) < 1)
    point(_L('4/4 — GAZI ver, DEBRİYAJI YAVAŞÇA bırak'), SLOTS.gas, PED_Y - 8, 1);
}
