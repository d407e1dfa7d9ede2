/** The bar across the top of a race: its buttons, and left of them what the run is about. */

import { musAvail, musHiddenForRace, musRects, musSt } from '../../audio/sfx/hooks';
import { TAPE } from '../../audio/sfx/state';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { ONB_SKIP, SKIP_BTN } from '../../firstrun/buttons';
import { ONB } from '../../firstrun/state';
import { retryBtn, retryBtnOn, skipBtnOn } from '../../firstrun/training/shortcuts';
import { _L } from '../../i18n/text';
import { mpMenuKilit } from '../../multiplayer/hooks';
import { MPR, REM, REM_BEKLE } from '../../multiplayer/state';
import { R } from '../../shell/canvas';
import { framed } from '../../shell/draw/panels';
import { box, plate, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { keptPicture } from '../../shell/keptPicture';
import { BAR_PADR } from '../../shell/margins';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { keptGradient } from '../bake';
import { BAR_H, BAR_Y } from '../layout';
import { muteRect } from '../muteButton';
import { drawRunStatus } from './runStatus';
import { blink, GREEN, GREY, ORANGE, OUTLINE, PALE, PURPLE, RED, TRACK, YELLOW } from './style';

const FILL = '#131a26';
/**
 * All labels in the bar share this height; drawLabel ignores the y of the rectangle it is given.
 */
const MIDDLE = BAR_Y + BAR_H / 2 + 1;
/** The retry button's rectangle reaches into both its neighbours; its face keeps clear of them. */
const RETRY_INSET = 5;

const MENU_BTN = R(() => ({ x: shell.DW - 76 - BAR_PADR, y: BAR_Y + 3, w: 66, h: 30 }));
export const menuBarRect = (): Rect => MENU_BTN;

/** Whether a point lies on the top bar's menu button. */
export function menuBarHit(g: Point): boolean {
  // The touch area is slightly larger than the drawn button, 70 by 32 instead of 66 by 30.
  // menuBarRect returns the drawn size.
  const { x, y, w, h } = MENU_BTN;
  return inRect(g, { x: x - 2, y: y - 1, w: w + 4, h: h + 2 });
}

const menuFill = keptGradient('bar:menu', () =>
  verticalGradient(MENU_BTN.y, MENU_BTN.y + MENU_BTN.h, [
    [0, '#1c2636'],
    [1, FILL],
  ]),
);

/**
 * The text may be as wide as the face less 3 pixels on either side: 60 for the 66 wide menu
 * button. An inset narrows it further, so it has to match the one given to drawFace.
 */
function drawLabel(r: Rect, text: string, size: number, colour: string, inset = 0): void {
  label(text, r.x + r.w / 2, MIDDLE, boldFont(size), colour, 'center', r.w - 6 - 2 * inset);
}

/**
 * Takes only x, width and height from the rectangle; the top is fixed at 3 below the bar's edge.
 * The inset narrows the face but not its height.
 */
function drawFace(r: Rect, outline: string, inset = 0): void {
  plate(FILL, r.x + inset, BAR_Y + 3, r.w - 2 * inset, r.h, 9);
  strokePath(outline, 2);
}

/** After a networked race the button fills up until the result may be left. */
function drawLockedMenuButton(): void {
  const { ctx } = shell;
  const { x, y, w, h } = MENU_BTN;
  framed(MENU_BTN, 9, 'rgba(20,26,36,0.95)', 'rgba(90,110,140,0.55)', 2);
  if (MPR.over) {
    // Until the race is over nothing fills. Then the share grows with REM.t and stops at 1 when
    // REM_BEKLE is reached; halfway, 33 of the 66 pixels are filled at an opacity of 0.23.
    const share = Math.min(1, REM.t / REM_BEKLE);
    ctx.save();
    // Clips to the path that framed has left behind, which rounds the fill's corners. Nothing may
    // begin another path between the two, and the restore must come before the label, or that
    // would be clipped and faded as well.
    ctx.clip();
    ctx.globalAlpha = 0.12 + 0.22 * share;
    box('rgb(120,150,190)', x, y, w * share, h);
    ctx.restore();
  }
  drawLabel(MENU_BTN, _L('← MENÜ'), 13, 'rgba(205,234,255,0.38)');
}

/**
 * This button looks the same all the time and can be kept as a picture, whereas the locked one
 * changes as it fills.
 */
const drawOpenMenuButton = keptPicture(MENU_BTN, () => {
  framed(MENU_BTN, 9, menuFill(), '#4ea3cd', 2);
  drawLabel(MENU_BTN, _L('← MENÜ'), 13, '#cdeaff');
});

function drawTrackButton(r: Rect, glyph: string, playing: boolean): void {
  // The opacity is set to 1 again at the end, not to its earlier value, so this is meant to be
  // called at full opacity.
  shell.ctx.globalAlpha = playing ? 1 : 0.55;
  framed(r, 8, FILL, OUTLINE, 1.5);
  drawLabel(r, glyph, 11, playing ? PALE : GREY);
  shell.ctx.globalAlpha = 1;
}

function drawStereo(): void {
  const { prev, btn, next } = musRects();
  const playing = Boolean(musSt().p);
  // Until TAPE.warnT the warning colour, blinking between red and yellow, overrides the colours
  // for playing and for silence.
  const warning = S.time < TAPE.warnT ? (blink(14) ? RED : YELLOW) : null;
  drawFace(btn, warning ?? (playing ? PURPLE : OUTLINE));
  drawLabel(btn, '🎵', 14, warning ?? (playing ? '#e2a7f0' : GREY));
  drawTrackButton(prev, '⏮', playing);
  drawTrackButton(next, '⏭', playing);
}

/** Draws the buttons from right to left, and tells where the last one begins. */
function drawButtons(): number {
  // Each button drawn further left overwrites this, so the order of the branches matters: the
  // value returned is the right-hand limit for the run's status.
  let left = MENU_BTN.x;
  if (mpMenuKilit()) drawLockedMenuButton();
  else drawOpenMenuButton();
  if (skipBtnOn()) {
    drawFace(SKIP_BTN, ORANGE);
    drawLabel(SKIP_BTN, _L('⏭ GEÇ'), 12, YELLOW);
    left = SKIP_BTN.x;
  }
  if (retryBtnOn()) {
    const retry = retryBtn();
    drawFace(retry, GREEN, RETRY_INSET);
    drawLabel(retry, _L('🔄 TEKRAR'), 11, '#7ee0a5', RETRY_INSET);
    left = retry.x;
  }
  // During ONB the sound buttons are left out, and the limit is ONB_SKIP, which is not drawn here.
  if (ONB.on) return ONB_SKIP.x;
  // This leaves out the mute button together with the stereo, so the status gains the room of
  // both.
  if (musHiddenForRace()) return left;
  if (musAvail()) drawStereo();
  const mute = muteRect();
  drawFace(mute, S.muted ? RED : OUTLINE);
  drawLabel(mute, S.muted ? '🔇' : '🔊', 14, S.muted ? RED : GREY);
  return mute.x;
}

/** The race screen's top bar. */
export function drawMissionBar(): void {
  const { DW } = shell;
  box('#0a0d13', 0, BAR_Y, DW, BAR_H);
  box(TRACK, 0, BAR_Y, DW, 1);
  box(TRACK, 0, BAR_Y + BAR_H - 1, DW, 1);
  // The argument is evaluated first, so the buttons are drawn before the status, which ends 8
  // pixels short of the leftmost one. Both need the background boxes beneath them.
  drawRunStatus(drawButtons() - 8);
}
