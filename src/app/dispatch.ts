/** Steps and draws the screen on show, unless it is the race, with the windows over it. */

import { musicTick } from '../audio/sfx/music/scheduler';
import { audio } from '../audio/state';
import { canvasPixels } from '../graphics/benchmark';
import { apkVc } from '../host/appBuild';
import { playNetProbe } from '../online/gates/reachability';
import { drawKapi } from '../online/gates/window';
import { serverTimeTr } from '../online/presence/statusServer';
import { GATE } from '../online/state';
import { updNagFetch } from '../online/updates/manifest';
import { GAME_VC } from '../rules/build';
import { BUILD_TAG, GAME_VER } from '../shell/build';
import { onPicturesLost } from '../shell/cache';
import { font, setFont } from '../shell/fonts';
import { rehearse } from '../shell/rehearse';
import { restSpareTime, workInFrame } from '../shell/spareTime';
import { type ScreenName, shell } from '../shell/state';
import { S } from '../vehicle/state';
import { frameFailed } from './errors';
import { raceIsOpening } from './raceOpening';
import { shownScreen } from './screens';
import { BOTTOM_UP, belongsHere, isOpen } from './windows';

const ERROR_SHOWN_SECONDS = 8;

function drawVersionStamp(): void {
  const { ctx, DH } = shell;
  const stamp = `${BUILD_TAG}  v${GAME_VER} vc${GAME_VC} · apk ${apkVc() || '?'} · Server Time: ${serverTimeTr()}`;
  setFont(ctx, font(9));
  ctx.textAlign = 'left';
  ctx.textBaseline = 'alphabetic';
  ctx.fillStyle = '#39465c';
  // The showroom's bar and cards reach down to the edge.
  if (shell.SCREEN !== 'cars') ctx.fillText(stamp, 4, DH - 4);

  if (S.time - shell.LAST_ERR_T > ERROR_SHOWN_SECONDS) shell.LAST_ERR = '';
  if (!shell.LAST_ERR) return;
  ctx.fillStyle = '#ff6b6b';
  ctx.fillText(`⚠ ${shell.LAST_ERR}`, 4 + ctx.measureText(stamp).width + 10, DH - 4);
}

function enterDesignSpace(): void {
  const { ctx, RS } = shell;
  ctx.resetTransform();
  ctx.save();
  ctx.scale(RS, RS);
}

function step(dt: number): void {
  audio.MUS_MENU_EKRAN = shell.SCREEN;
  musicTick();
  playNetProbe();
  updNagFetch();
  if (GATE.kapi) return;
  shownScreen().step?.(dt);
  for (const window of BOTTOM_UP) if (belongsHere(window)) window.step?.(dt);
}

function drawScreenAndWindows(): void {
  shownScreen().draw();
  for (const window of BOTTOM_UP) if (isOpen(window)) window.draw?.();
}

/** The last screen's picture stays for so many frames at most. */
const LONGEST_OPENING = 25;
/** Its first frames are long enough without work done ahead, ms. */
const RESTS_MS = 200;
/** The screen that is open or opens; how many frames that may yet take, and whether it has been on show. */
const opening = {
  screen: null as ScreenName | null,
  view: undefined as string | undefined,
  frames: 0,
  shown: false,
  job: rehearse(drawScreenAndWindows),
};

/** Whether the player still sees the last screen's picture, while the next one is being prepared. A gate covers both. */
export const isOpening = (): boolean =>
  !GATE.kapi && (shell.SCREEN === 'game' ? raceIsOpening() : opening.screen === shell.SCREEN && !opening.shown);

/** The canvas's pixels when it was last painted. A new size has cleared it, and left no picture to stay. */
let paintedPixels = 0;
/** The canvas has been allocated anew at its old size. */
export const loseLastPicture = (): unknown => (paintedPixels = -1);
onPicturesLost(loseLastPicture);

/** A race has the picture: whichever screen comes next opens anew. Tells whether a new size has cleared the last one. */
export function closeShell(): boolean {
  const cleared = paintedPixels !== canvasPixels();
  opening.screen = null;
  paintedPixels = canvasPixels();
  return cleared;
}

/** Whether the screen on show can be painted at once. If not, the last picture stays for one more frame. */
function prepared(): boolean {
  const view = shownScreen().view?.();
  if (opening.screen !== shell.SCREEN || opening.view !== view) {
    const job = rehearse(drawScreenAndWindows);
    Object.assign(opening, { screen: shell.SCREEN, view, frames: LONGEST_OPENING, shown: false, job });
  }
  if (paintedPixels !== 0 && paintedPixels !== canvasPixels()) opening.frames = 0;
  if (opening.frames === 0) return true;
  opening.frames = workInFrame(opening.job) ? 0 : opening.frames - 1;
  return opening.frames === 0;
}

/** One frame of any screen but the race, or of the gate that has risen over either. `keepsPicture` only steps it. */
export function drawShell(keepsPicture = false): void {
  const { ctx, DW, DH, SCREEN, FDT } = shell;
  try {
    step(FDT);
  } catch (error) {
    frameFailed('çizim: ', error);
  }
  // The next screen has had no step yet, so the last picture stays for one more frame.
  if (shell.SCREEN !== SCREEN || keepsPicture) return;
  if (!GATE.kapi && !prepared()) return;
  if (!opening.shown) restSpareTime(RESTS_MS);
  opening.shown = true;
  paintedPixels = canvasPixels();

  enterDesignSpace();
  ctx.fillStyle = '#0b0e13';
  ctx.fillRect(0, 0, DW, DH);
  try {
    if (GATE.kapi) drawKapi();
    else drawScreenAndWindows();
  } catch (error) {
    frameFailed('çizim: ', error);
    enterDesignSpace();
  }
  if (!GATE.kapi) drawVersionStamp();
  ctx.restore();
}
