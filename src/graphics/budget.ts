/** The canvas budget at work: it locks the pixel ratio, and weighs the off-screen canvases around every race. */

import { MEMORY_LOW, releaseRegistered, releaseScopes } from '../shell/cache';
import { gq4Ram } from '../shell/device';
import { menuBuyukTuval, TVK, tvkAcik } from '../shell/pixelRatio';
import { resize } from '../shell/resize';
import { shell } from '../shell/state';
import { lsGet } from '../shell/storage';
import { cvCensus } from '../shell/surface';
import { diagEvent } from './frameRate';
import { zqMemYarista } from './hooks';

let MENU_RS_ON = false;

/** The "limit" for all off-screen canvases together, in megapixels. */
export function tvkSinir(): number {
  return shell.GQUAL === 'lo' || gq4Ram() === 1 ? 12 : 18;
}

/** "Empties" caches: before a race only those of the menus. Tells how many entries went. */
export function tvkBosalt(entering: boolean, heavy: boolean): number {
  const menus = releaseScopes('menus');
  if (entering) return menus;
  const dear = heavy ? releaseScopes('lasting', 'offChip') : 0;
  return menus + dear + releaseScopes('drive', 'view') + releaseRegistered(MEMORY_LOW, false);
}

function tvkButce(entering: boolean): void {
  const { n, mpx } = cvCensus();
  const limit = tvkSinir();
  TVK.son = { n, mpx, sinir: limit, giris: Number(entering) };
  if (mpx <= limit) return;
  if (lsGet('zq_tvk_butce') !== '1') {
    TVK.asim++;
    return;
  }
  TVK.bos++;
  tvkBosalt(entering, !entering && !zqMemYarista() && mpx > 1.5 * limit);
  diagEvent(`tvk:${entering ? 'g' : 'm'}${mpx}`);
}

/** Holds the canvas to its budget of pixels when the screen changes. */
export function tvkTick(): void {
  const { SCREEN } = shell;
  if (!tvkAcik() || SCREEN === TVK.ekran) return;
  if (SCREEN !== 'menu' && SCREEN !== 'intro') TVK.dpr ||= shell.RES_DPR_NOW;
  const before = TVK.ekran;
  TVK.ekran = SCREEN;
  if (before && (SCREEN === 'game' || before === 'game')) tvkButce(SCREEN === 'game');
}

/** Without the budget, a tablet's menu has a cap of its own, which comes and goes with the menu. */
export function menuRsTick(): void {
  if ((shell.SCREEN === 'menu') === MENU_RS_ON) return;
  MENU_RS_ON = !MENU_RS_ON;
  if (shell.RES_MODE === 'auto' && !tvkAcik() && menuBuyukTuval()) resize();
}
