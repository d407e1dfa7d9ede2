/** What each region of the USA shows, from far to near. */

import {
  dilimM,
  drawBank,
  drawShuttles,
  expectBand,
  karoSec,
  openAt,
  type Shuttles,
  single,
  type TileRule,
  tek,
  tileKey,
} from '../routes/layers';
import type { Region } from '../routes/routeMap';
import { bothRows, kirKenar } from '../routes/rows';
import type { Span } from '../routes/stage';
import { drawMoonlight, drawWater, SEA, waterColumn } from '../routes/water';
import { usKopruYol } from './bridge';
import {
  US_LAYERS as L,
  US_ARKA_M,
  US_GGUZ_M,
  US_K_X,
  US_LA_M,
  US_NY_M,
  US_TAKSI,
  US_TRAM,
  US_YAK_M,
} from './layers.data';
import { US_SRC } from './pictures';
import { usKentKenar, usKirBariyer } from './roadside';
import { US_ROWS } from './rows';

/**
 * One shared column: `usGgUzak` draws it and `US_MAP` lists it among its sprites. Its colours are
 * worked out when it is painted, not here.
 */
export const usSu = waterColumn(SEA);

/** Whether a run distance lies where San Francisco opens towards the bay. */
const usYakMi = (metre: number, B: Span): boolean => metre >= B.b - US_YAK_M - 1 && metre < B.b + 400;

/**
 * Takes the waterfront tile of the same number only if its first picture is in `US_SRC`; otherwise
 * the layer's own tile stays, so the band has no hole there.
 */
const waterfront: TileRule = (layer, n, B) =>
  tileKey(L.sfP.keys[0] in US_SRC && usYakMi(dilimM(layer, n), B) ? L.sfP : layer, n);
/**
 * In a region 1800 m long the tiles stop from 1800 - 700 - 1 = 1099 m on.
 */
const openToBay: TileRule = (layer, n, B) => (usYakMi(dilimM(layer, n), B) ? null : tileKey(layer, n));

/** New York's nearer houses give way as its bridge comes to the middle of the screen. */
const MIDDLE_OPENING = openAt(US_NY_M.bk - 39);
/**
 * The two openings are given at 661 m and 586 m because the layers move at different speeds, 0.16
 * and 0.45, and have to open for the same bridge.
 */
const NEAR_OPENING = openAt(US_NY_M.bk - 114);

const TRAMS: Shuttles = {
  ...single('tramvay', 0.45, 2),
  loop: 6000,
  runs: US_TRAM,
  faces: 'both',
  // Tested 30 m to either side, so a cable car is already gone 30 m before its own position
  // reaches the opening.
  absent: (metre, B) => usYakMi(metre - 30, B) || usYakMi(metre + 30, B),
};
const TAXIS: Shuttles = { ...single('taksi', 0.45, 9), loop: 4000, runs: US_TAKSI, faces: 'left' };

function usSfUzak(B: Span): void {
  // Both bands are announced with the very rules that `karoSec` draws them with below; change a
  // rule in both places, or other tiles are expected than are drawn.
  expectBand(L.sfO, B, waterfront);
  expectBand(L.sfY, B, openToBay);
  karoSec(L.sfU, B);
  tek(L.ggUz, B.b - US_GGUZ_M, B);
  karoSec(L.sfO, B, waterfront);
  karoSec(L.sfY, B, openToBay);
  drawShuttles(TRAMS, B);
  kirKenar(US_ROWS.pr, B);
}

function usGgUzak(B: Span): void {
  drawWater(usSu, B);
  drawBank(L.ggK, US_K_X, 1400, B);
  // Comes after the shores, so the moon's strokes lie over them as well as over the water.
  drawMoonlight();
}

function usMrUzak(B: Span): void {
  karoSec(L.mrU, B);
  karoSec(L.mrO, B);
  tek(L.ggArka, B.a + US_ARKA_M, B);
  bothRows(US_ROWS.mr, B);
}

function usColUzak(B: Span): void {
  expectBand(L.colO, B);
  karoSec(L.colU, B);
  karoSec(L.colO, B);
  bothRows(US_ROWS.col, B);
}

function usLaUzak(B: Span): void {
  expectBand(L.laO, B);
  expectBand(L.laY, B);
  karoSec(L.laU, B);
  tek(L.hwd, B.a + US_LA_M.hwd, B);
  tek(L.ladt, B.a + US_LA_M.ladt, B);
  karoSec(L.laO, B);
  // The interchange goes between the middle and the near houses, as its parallax of 0.3 lies
  // between their 0.16 and 0.45.
  tek(L.kavsak, B.a + US_LA_M.kavsak, B);
  karoSec(L.laY, B);
  kirKenar(US_ROWS.la, B);
}

function usKrsUzak(B: Span): void {
  expectBand(L.krsO, B);
  karoSec(L.krsU, B);
  karoSec(L.krsO, B);
  bothRows(US_ROWS.krs, B);
}

function usNyUzak(B: Span): void {
  expectBand(L.nyO, B, MIDDLE_OPENING);
  expectBand(L.nyY, B, NEAR_OPENING);
  karoSec(L.nyU, B);
  tek(L.bk, B.a + US_NY_M.bk, B);
  karoSec(L.nyO, B, MIDDLE_OPENING);
  karoSec(L.nyY, B, NEAR_OPENING);
  drawShuttles(TAXIS, B);
  kirKenar(US_ROWS.ny, B);
}

/**
 * The keys are the region names of `US_ROTA` and `US_BOLGE`, but the type takes any string, so a
 * misspelt one is not caught by the compiler. `gg` has no ground: its far view is water, and its
 * edge is the bridge itself.
 */
export const US_REGIONS: Readonly<Record<string, Region>> = {
  sf: { far: usSfUzak, edge: usKentKenar, ground: '#b69f80' },
  gg: { far: usGgUzak, edge: usKopruYol },
  mr: { far: usMrUzak, edge: usKirBariyer, ground: '#a08e56', rural: true },
  col: {
    far: usColUzak,
    edge: usKirBariyer,
    ground: '#ad8459',
    rural: true,
    sand: { g: 'rgba(190,146,98,0.74)', d: 'rgba(122,100,76,0.74)', n: 'rgba(58,54,64,0.74)', w: 'rgba(0,0,0,0)' },
  },
  la: { far: usLaUzak, edge: usKentKenar, ground: '#bca27f' },
  krs: { far: usKrsUzak, edge: usKirBariyer, ground: '#92924a', rural: true },
  ny: { far: usNyUzak, edge: (B) => usKentKenar(B, true), ground: '#a99883' },
};
