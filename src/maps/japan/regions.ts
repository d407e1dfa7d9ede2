/** What each region of Japan shows, from far to near. */

import { shell } from '../../shell/state';
import { ANCHOR_X, layerX } from '../pictures/draw';
import type { Section } from '../routes/course';
import { drawBank, expectBand, KW, karoSec, type Layer, type TileRule, tek, tileKey } from '../routes/layers';
import type { Region } from '../routes/routeMap';
import { bothRows, kirKenar } from '../routes/rows';
import type { Span } from '../routes/stage';
import { drawMoonlight, drawWater, SEA, waterColumn } from '../routes/water';
import { jpKopruYol } from './bridge';
import { JP_FUJI_M, JP_GOK_M, JP_KOY_X, JP_KULE_M, JP_TKUZ_M, JP_LAYERS as L } from './layers.data';
import { jpKentKenar } from './roadside';
import { JP_ROWS } from './rows';

export const jpSu = waterColumn(SEA);

/** A near tile is judged at the moment at which its middle stands here; a landmark then shows between these two x. */
const JUDGED = { x: 800, left: 60, right: 1560 };

function shows({ p }: Layer, metre: number, px: number): boolean {
  const x = layerX(metre, p, px);
  return x > JUDGED.left && x < JUDGED.right;
}

/** Whether a near tile of Tokyo must be low ("alçak"), so as not to hide the tower or the skyscraper. */
function jpTkYAlcak(n: number, B: Section): boolean {
  const px = (ANCHOR_X + KW * n + KW / 2 - JUDGED.x) / L.tkY.p;
  return shows(L.kule, B.a + JP_KULE_M, px) || shows(L.gokagaci, B.a + JP_GOK_M, px);
}

const jpFnTkY: TileRule = (layer, n, B) => tileKey(jpTkYAlcak(n, B) ? L.tkYa : layer, n);

function jpKentUzak(B: Span): void {
  expectBand(L.tkO, B);
  expectBand(L.tkY, B, jpFnTkY);
  karoSec(L.tkU, B);
  karoSec(L.tkO, B);
  tek(L.gokagaci, B.a + JP_GOK_M, B);
  tek(L.kule, B.a + JP_KULE_M, B);
  karoSec(L.tkY, B, jpFnTkY);
}

function jpKopruUzak(B: Span): void {
  drawWater(jpSu, B);
  drawBank(L.koy, JP_KOY_X, 1600, B);
  drawMoonlight();
}

function jpKirUzak(B: Span): void {
  expectBand(L.kirO, B);
  tek(L.fuji, B.a + JP_FUJI_M, B);
  karoSec(L.kirU, B);
  if (shell.GQUAL !== 'lo') tek(L.tkUz, B.a + JP_TKUZ_M, B);
  karoSec(L.kirO, B);
  kirKenar(JP_ROWS.kir, B, true);
  karoSec(L.tarla, B);
  kirKenar(JP_ROWS.kir, B);
}

function jpKyotoUzak(B: Span): void {
  expectBand(L.kyO, B);
  karoSec(L.kirU, B);
  karoSec(L.kyO, B);
  bothRows(JP_ROWS.kyoto, B);
}

export const JP_REGIONS: Readonly<Record<string, Region>> = {
  kent: { far: jpKentUzak, edge: jpKentKenar, ground: '#8c8678' },
  kopru: { far: jpKopruUzak, edge: jpKopruYol },
  kir: { far: jpKirUzak, ground: '#62883e', rural: true },
  kyoto: { far: jpKyotoUzak, ground: '#88785f', rural: true },
};
