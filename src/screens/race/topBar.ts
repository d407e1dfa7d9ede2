/** The bar across the top of a race: its buttons, and left of them what the run is about. */

import { musAvail, musHiddenForRace, musSt } from '../../audio/stereo/player';
import { TAPE } from '../../audio/stereo/state';
import type { Rect } from '../../core/geometry';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { ONB_SKIP, SKIP_BTN } from '../../firstrun/buttons';
import { ONB } from '../../firstrun/state';
import { retryBtn, retryBtnOn, skipBtnOn } from '../../firstrun/training/shortcuts';
import { _L } from '../../i18n/text';
import { mpMenuKilit } from '../../multiplayer/race/resultPhase';
import { REM, REM_BEKLE } from '../../multiplayer/state';
import { MENU_BTN, paintBarKey } from '../../render/hud/barKeys';
import { across, brush, down, evenly, fillRounded, type KeyState } from '../../render/hud/materials';
import { BLUE, blink, GREEN, GREY, ORANGE, PURPLE, RED, YELLOW } from '../../render/hud/style';
import { R, roundRect } from '../../shell/canvas';
import { box, tint } from '../../shell/draw/shapes';
import { screenPicture } from '../../shell/keptPicture';
import { BAR_H, BAR_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { drawRunStatus } from './runStatus';
import { musRects, muteRect } from './soundButtons';

const BAR = R(() => ({ x: 0, y: BAR_Y, w: shell.DW + 1, h: BAR_H }));
/** The retry button's rectangle reaches into its right neighbour; its face keeps clear of it. */
const RETRY_FACE: Rect = { x: 0, y: BAR_Y + 3, w: 67, h: 30 };

/**
 * Only x moves, and it is read anew on each call. The same rectangle is handed out every time, so
 * callers must not keep or change it.
 */
function retryFace(): Rect {
  RETRY_FACE.x = retryBtn().x;
  return RETRY_FACE;
}

/** After a networked race the menu button fills up until the result may be left. */
function drawMenuLock(): void {
  const { x, y, w } = MENU_BTN;
  // Halfway through REM_BEKLE the fill covers half of the button's inner width with an opacity of
  // 0.23; from the end of the wait on it stays full.
  const share = Math.min(1, REM.t / REM_BEKLE);
  roundRect(x + 2, y + 1.5, (w - 4) * share, 23, 6);
  tint('rgb(120,150,190)', 0.12 + 0.22 * share);
}

const barLocked = (): boolean => modeHas('barLocked');
/**
 * A key is off if its own lock holds or if the mode locks the whole bar.
 */
const live = (locked = false): KeyState => (locked || barLocked() ? 'off' : 'ready');

/**
 * Both the painting and barKeysLeft go by this, so the run's text moves into the place of the
 * sound keys when they are hidden.
 */
const soundShown = (): boolean => !ONB.on && !musHiddenForRace();
const stereoShown = (): boolean => soundShown() && musAvail();

function stereoColour(): string {
  // Until TAPE.warnT the warning goes before the usual colour, whether music plays or not.
  if (S.time < TAPE.warnT) return blink(14) ? RED : YELLOW;
  return musSt().p ? PURPLE : GREY;
}

function paintStereo(): void {
  const { prev, btn, next } = musRects();
  // The skip keys look pressable only while music plays; the middle one gets no such state, since
  // it opens the deck.
  const state = musSt().p ? 'ready' : 'off';
  paintBarKey(btn, '🎵', 14, stereoColour());
  paintBarKey(prev, '⏮', 11, GREY, state);
  paintBarKey(next, '⏭', 11, GREY, state);
}

function paintBand(): void {
  fillRounded(BAR, 0, down(BAR, evenly('#1b212b', '#10141b', '#090c11')));
  brush(BAR, 0.025);
  // Two strips of 0.9 px close the bar off: a bright one and, under it, a dark one on the very
  // edge.
  box(across(BAR, evenly('#2a313c', '#8793a5', '#2a313c')), 0, BAR_Y + BAR_H - 1.8, BAR.w, 0.9);
  box('#04060a', 0, BAR_Y + BAR_H - 0.9, BAR.w, 0.9);
}

/**
 * The band has to be painted first, as the keys lie on it. These painters do not run on each
 * frame, so what they look at must show in the arguments that drawMissionBar hands over.
 */
const drawBar = screenPicture(BAR, [
  () => {
    paintBand();
    paintBarKey(MENU_BTN, _L('← MENÜ'), 12, BLUE, live(mpMenuKilit()));
    if (skipBtnOn()) paintBarKey(SKIP_BTN, _L('⏭ GEÇ'), 12, ORANGE);
    if (retryBtnOn()) paintBarKey(retryFace(), _L('🔄 TEKRAR'), 11, GREEN, live());
  },
  () => {
    if (stereoShown()) paintStereo();
  },
  () => {
    if (soundShown()) paintBarKey(muteRect(), S.muted ? '🔇' : '🔊', 14, S.muted ? RED : GREY, live());
  },
]);

/** Which keys there are and how they stand, as one number. */
const keysNow = (): number =>
  +mpMenuKilit() + 2 * +skipBtnOn() + 4 * +retryBtnOn() + 8 * +soundShown() + 16 * +S.muted + 32 * +barLocked();

/** Where the leftmost key begins. */
export function barKeysLeft(): number {
  // The tests go from the leftmost key to the right, so the first one shown gives the edge. The
  // mute key stands left of the stereo's three, hence no test for those. The tutorial has a skip
  // button of its own.
  if (ONB.on) return ONB_SKIP.x;
  if (soundShown()) return muteRect().x;
  if (retryBtnOn()) return retryBtn().x;
  return skipBtnOn() ? SKIP_BTN.x : MENU_BTN.x;
}

/** The race screen's top bar. */
function drawMissionBar(): void {
  // keysNow gives each condition its own bit: retry and sound alone make 4 + 8 = 12. A further
  // condition needs the next free value, 64. With the stereo hidden the other two arguments stay
  // false, so its blinking causes no repainting.
  drawBar(keysNow(), stereoShown() && stereoColour(), stereoShown() && Boolean(musSt().p));
  // The fill grows from frame to frame, so it goes on top of the kept bar and not into it.
  if (mpMenuKilit() && MPR.over) drawMenuLock();
  // The text is drawn afresh each time and ends 8 px before the leftmost key.
  drawRunStatus(barKeysLeft() - 8);
}

export { drawMissionBar as drawTopBar };
