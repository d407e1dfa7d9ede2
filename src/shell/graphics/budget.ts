/** The canvas budget at work: it locks the pixel ratio, and weighs the off-screen canvases around every race. */

import { releaseCarSprites } from '../../carart/memory';
import { diagEvent } from '../frameRate';
import { resize } from '../resize';
import { shell } from '../state';
import { lsGet } from '../storage';
import { cvCensus } from '../surface';
import { gq4Ram } from './device';
import { MEMORY_LOW, releaseDrawingCaches, releaseMenuCaches, releaseRegistered, zqMemYarista } from './memory';
import { menuBuyukTuval, TVK, tvkAcik } from './pixelRatio';

let MENU_RS_ON = false;

/** The "limit" for all off-screen canvases together, in megapixels. */
export function tvkSinir(): number {
  return shell.GQUAL === 'lo' || gq4Ram() === 1 ? 12 : 18;
}

/** "Empties" caches: before a race only those of the menus. Tells how many entries went. */
export function tvkBosalt(entering: boolean, heavy: boolean): number {
  const menus = releaseMenuCaches();
  if (entering) return menus;
  return menus + releaseDrawingCaches() + releaseRegistered(MEMORY_LOW, false) + (heavy ? releaseCarSprites() : 0);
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
