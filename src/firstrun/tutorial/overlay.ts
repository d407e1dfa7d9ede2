/** What the tutorial lays over the race: it dims all but the controls needed, points at them and says what to do. */

import type { Rect } from '../../core/geometry';
import { _L } from '../../i18n/text';
import { paintBarKey } from '../../render/hud/barKeys';
import { GEAR_BOX } from '../../render/hud/speedometer';
import {
  blink,
  DANGER,
  GREEN,
  GREY,
  LIGHT,
  ORANGE,
  PANEL_FILL,
  RED,
  TEAL,
  throb,
  YELLOW,
} from '../../render/hud/style';
import { R } from '../../shell/canvas';
import { box, plate, strokePath, tint } from '../../shell/draw/shapes';
import { label, widthOf } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { CLUTCH_DOWN } from '../../vehicle/constants';
import { pedalKnobY } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';
import type { ArrowLook } from '../arrow';
import { drawArrow } from '../arrow';
import { ONB_SKIP } from '../buttons';
import { ONB } from '../state';
import { BITE, ONB_GAS_HI, ONB_GAS_LO } from './launch';
import { onbFrozen } from './lesson';
import type { Step } from './steps';
import { clutchFloored, LAUNCH, ONB_LAUNCH, ONB_STEPS, SLOTS, SUB } from './steps';

/**
 * Reads the tutorial's state and the current step, and paints them in layers: the dimming with its
 * holes, frames and arrow, the launch's pedal bands, the banner, and the skip button on top.
 * `drawOnb` works out once whether the clutch is being let go too early, and hands that to both
 * the pointers and the banner so that they agree. Nothing here advances the tutorial. The helpers
 * that change the context's alpha put it back to 1, which the next layer relies on.
 */
const HOLE = { margin: 10, radius: 14 };
/**
 * From the hole outwards, each ring is 4 px further out and fainter.
 */
const HOLE_RINGS = ['rgba(255,209,102,0.16)', 'rgba(255,209,102,0.11)', 'rgba(255,209,102,0.06)'];
const ARROW: ArrowLook = { w: 28, h: 22, fill: YELLOW, outline: '#1a1206', line: 2 };
const KNOB_H = 30;

/** It keeps clear of the gear and the speed, which the exercises are about. */
const BANNER = R(() => {
  // This limit ends the centred banner 20 px left of the gear box: with DW 960 and the box at 780,
  // w is 560 and the right edge 760.
  const w = Math.min(720, 2 * (GEAR_BOX.x - 20) - shell.DW);
  return { x: (shell.DW - w) / 2, y: BAR_Y + 46, w, h: 46 };
});
/**
 * `drawBanner` recognises the warning by identity, so pass these objects themselves; a copy would
 * not pulse.
 */
const BANNERS = {
  plain: { fill: 'rgba(11,18,32,0.92)', border: YELLOW, width: 2, text: YELLOW },
  success: { fill: 'rgba(21,58,44,0.92)', border: TEAL, width: 2, text: YELLOW },
  warning: { fill: 'rgba(58,36,18,0.92)', border: DANGER, width: 3, text: RED },
  correction: { fill: 'rgba(58,36,18,0.92)', border: ORANGE, width: 3, text: '#ffb057' },
};

/**
 * Adds to the current path without beginning one, so that several holes can share it. A missing
 * rectangle adds nothing.
 */
function onbHolePath(r: Rect | null | undefined, margin: number, radius: number): void {
  if (r) shell.ctx.roundRect(r.x - margin, r.y - margin, r.w + 2 * margin, r.h + 2 * margin, radius);
}

/**
 * Margin and radius grow by the same amount, which keeps the rings' corners concentric with the
 * hole's.
 */
function traceHoles(step: Step, grown: number): void {
  onbHolePath(step.target(), HOLE.margin + grown, HOLE.radius + grown);
  onbHolePath(step.second?.(), HOLE.margin + grown, HOLE.radius + grown);
  onbHolePath(step.keep, HOLE.margin + grown, HOLE.radius + grown);
}

function drawOnbScrim(step: Step): void {
  const { ctx, DW, DH } = shell;
  ctx.beginPath();
  ctx.rect(0, 0, DW, DH);
  traceHoles(step, 0);
  ctx.fillStyle = onbFrozen() ? 'rgba(3,6,12,0.66)' : 'rgba(3,6,12,0.44)';
  // Inside a hole a point lies in two shapes, the screen and the hole, and stays unpainted. Where
  // two holes overlapped the count would be three, and the dimming would return.
  ctx.fill('evenodd');
  for (let ring = 0; ring < HOLE_RINGS.length; ring++) {
    // A new path for each ring, or the earlier ones would be stroked again.
    ctx.beginPath();
    traceHoles(step, 4 * ring);
    strokePath(HOLE_RINGS[ring], 2);
  }
}

function drawOnbFrame(r: Rect | null | undefined, colour: string, pace = 1): void {
  if (!r) return;
  const { ctx } = shell;
  ctx.globalAlpha = 0.45 + 0.55 * throb(7 * pace);
  ctx.beginPath();
  onbHolePath(r, 6, 12);
  tint(colour, 0.25);
  strokePath(colour, 4);
  ctx.globalAlpha = 1;
}

function drawPointers(step: Step, warning: boolean): void {
  const target = step.target();
  const second = step.second?.();
  const bob = 6 * Math.sin(5 * S.time);
  // Compared by identity, so a step that aims at the clutch must return `SLOTS.clutch` itself. Its
  // yellow frame then gives way to the red one, which pulses 1.8 times as fast.
  if (!warning || target !== SLOTS.clutch) drawOnbFrame(target, YELLOW);
  if (warning) drawOnbFrame(SLOTS.clutch, DANGER, 1.8);
  else drawOnbFrame(second, TEAL);
  if (step.below) drawArrow(ARROW, target.x + target.w / 2, target.y + target.h + 10 + bob, -1);
  else drawArrow(ARROW, target.x + target.w / 2, target.y - 12 + bob, 1);
}

/** Marks where a pedal's knob lies between two values. */
function drawOnbBand(slot: Rect, from: number, to: number, colour: string, text: string): void {
  const { ctx } = shell;
  // Knob heights, not bare values: the band runs from the knob's top at `from` to its bottom at
  // `to`, so a knob within the range lies wholly inside. `from` must be the smaller value, as
  // knobs move down when pressed.
  const top = pedalKnobY(from);
  const bottom = pedalKnobY(to) + KNOB_H;
  ctx.globalAlpha = 0.2;
  box(colour, slot.x + 4, top, slot.w - 8, bottom - top);
  ctx.globalAlpha = 0.85;
  box(colour, slot.x + 4, top - 1, slot.w - 8, 2);
  box(colour, slot.x + 4, bottom - 1, slot.w - 8, 2);
  ctx.globalAlpha = 0.95;
  if (text) {
    // On a plate, since the knob passes under it, and below the pedal's own lettering.
    const width = Math.min(slot.w - 12, widthOf(text, boldFont(9)) + 12);
    plate(PANEL_FILL, slot.x + (slot.w - width) / 2, bottom - 27, width, 16, 8);
    label(text, slot.x + slot.w / 2, bottom - 19, boldFont(9), colour, 'center', width - 6);
  }
  ctx.globalAlpha = 1;
}

function drawOnbLaunchAid(): void {
  // The throttle's band stays for the whole launch, since the clutch stages need gas too; only its
  // caption goes after the first stage.
  drawOnbBand(SLOTS.gas, ONB_GAS_LO, ONB_GAS_HI, GREEN, ONB.sub === SUB.throttle ? _L('BURAYA') : '');
  if (ONB.sub === SUB.findBite) drawOnbBand(SLOTS.clutch, BITE.lo, BITE.hi, YELLOW, _L('KAVRAMA'));
  else if (ONB.sub > SUB.findBite) drawOnbBand(SLOTS.clutch, BITE.lo, BITE.hi, TEAL, _L('KAVRADI'));
}

function drawBanner(text: string, look: typeof BANNERS.plain): void {
  const { ctx, DW } = shell;
  plate(look.fill, BANNER.x, BANNER.y, BANNER.w, BANNER.h, 12);
  // Set after the plate is filled, so the background stays steady while the border and the words
  // pulse.
  if (look === BANNERS.warning) ctx.globalAlpha = 0.6 + 0.4 * throb(12);
  strokePath(look.border, look.width);
  label(text, DW / 2, BANNER.y + BANNER.h / 2, boldFont(19), look.text, 'center', BANNER.w - 24);
  ctx.globalAlpha = 1;
}

/**
 * The first match wins: success, then the clutch warning, then the step's own text. Within the
 * launch a correction replaces the sub-step's words until its timer runs out.
 */
function drawInstruction(step: Step, warning: boolean): void {
  if (ONB.ok > 0) drawBanner(_L('✔ HARİKA!'), BANNERS.success);
  else if (warning) drawBanner(_L('⚠ DEBRİYAJI BIRAKMA — sonuna kadar basılı tut!'), BANNERS.warning);
  else if (ONB.step !== LAUNCH) drawBanner(_L(step.text), BANNERS.plain);
  else if (ONB.fix && ONB.fixT > 0) drawBanner(ONB.fix, BANNERS.correction);
  else drawBanner(_L(ONB_LAUNCH[ONB.sub].text), BANNERS.plain);
}

/**
 * Grey until skipping is suggested, then alternating between two yellows.
 */
const skipColour = (): string => (!ONB.atlaGor ? GREY : blink(4.5) ? YELLOW : '#e0a34e');
const drawSkipKey = keptPicture(ONB_SKIP, () => paintBarKey(ONB_SKIP, _L('⏭ ATLA'), 12, skipColour()));

function drawSkipButton(): void {
  const { ctx } = shell;
  drawSkipKey(skipColour());
  if (!ONB.atlaGor) return;
  ctx.globalAlpha = 0.55 + 0.45 * throb(4.5);
  label(_L('istersen atlayabilirsin'), ONB_SKIP.x + ONB_SKIP.w, ONB_SKIP.y + ONB_SKIP.h + 7, font(11), YELLOW, 'right');
  ctx.globalAlpha = 1;
}

/** Over a race: the tutorial, the coach's arrow, the hint to reverse, and the mentor. */
export function drawOnb(): void {
  if (!ONB.on || shell.SCREEN !== 'game') return;
  const step = ONB_STEPS[ONB.step];
  // False during the pause before a step and the one after its goal.
  const active = ONB.wait <= 0 && ONB.ok <= 0;
  // A held launch warns until the clutch is floored; otherwise only steps marked `holdClutch`
  // warn.
  const warning = active && (ONB.held ? !clutchFloored() : step.holdClutch === true && S.clutch < CLUTCH_DOWN);
  if (active) drawOnbScrim(step);
  // Tests `wait` alone, so the frames and the arrow stay through the success pause although the
  // dimming has gone.
  if (ONB.wait <= 0) drawPointers(step, warning);
  // While the launch is held the clutch must go down first, so the bands would mislead.
  if (active && ONB.step === LAUNCH && !ONB.held) drawOnbLaunchAid();
  drawInstruction(step, warning);
  if (active && onbFrozen())
    label(_L('⏸ zaman duruyor — sen hazır olunca devam'), shell.DW / 2, BANNER.y + 60, boldFont(13), LIGHT);
  drawSkipButton();
}
