/** Steps and draws the screen on show, unless it is the race, with the windows over it. */

import { musicTick } from '../audio/sfx/music/scheduler';
import { audio } from '../audio/state';
import { apkVc } from '../host/appBuild';
import { playNetProbe } from '../online/gates/reachability';
import { drawKapi } from '../online/gates/window';
import { serverTimeTr } from '../online/presence/statusServer';
import { GATE } from '../online/state';
import { updNagFetch } from '../online/updates/manifest';
import { GAME_VC } from '../rules/build';
import { BUILD_TAG, GAME_VER } from '../shell/build';
import { font } from '../shell/fonts';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { frameFailed } from './errors';
import { shownScreen } from './screens';
import { BOTTOM_UP, belongsHere, isOpen } from './windows';

const ERROR_SHOWN_SECONDS = 8;

function drawVersionStamp(): void {
  const { ctx, DH } = shell;
  const stamp = `${BUILD_TAG}  v${GAME_VER} vc${GAME_VC} · apk ${apkVc() || '?'} · Server Time: ${serverTimeTr()}`;
  ctx.font = font(9);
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

/** One frame of any screen but the race, or of the gate that has risen over either. */
export function drawShell(): void {
  const { ctx, DW, DH, SCREEN, FDT } = shell;
  try {
    step(FDT);
  } catch (error) {
    frameFailed('çizim: ', error);
  }
  // The next screen has had no step yet, so the last picture stays for one more frame.
  if (shell.SCREEN !== SCREEN) return;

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
