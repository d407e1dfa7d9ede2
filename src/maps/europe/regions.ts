/** What each region of Europe shows, from far to near. */

import { hexA } from '../../core/color';
import { mod } from '../../core/math';
import { box, verticalGradient } from '../../shell/draw/shapes';
import { HORIZON } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { layerX } from '../pictures/draw';
import { USUAL_TINTS } from '../pictures/mode';
import { tint } from '../pictures/sheet';
import { drawGround } from '../routes/ground';
import {
  dilimM,
  drawBank,
  drawBetween,
  drawShuttles,
  expectBand,
  karoSec,
  openAt,
  type Shuttles,
  single,
  type TileRule,
  tek,
  tileHolds,
  tileKey,
} from '../routes/layers';
import type { Region } from '../routes/routeMap';
import { atOnce, canvasOf, type Sprite } from '../routes/sprites';
import { type Span, stage } from '../routes/stage';
import { drawMoonlight, drawWater, waterColumn } from '../routes/water';
import { euKopruYol } from './bridge';
import { EU_K_X, EU_M, EU_META, EU_TEKNE, EU_LAYERS as L } from './layers.data';
import { EU_EDGES } from './roadside';
import { euBothRows, euKirKenar } from './rows';

/** The Rhine is greener than the sea. */
// biome-ignore format: a table
export const euSu = waterColumn([[0.52, 0.62, 0.62], [0.34, 0.47, 0.48], [0.27, 0.41, 0.43], [0.16, 0.29, 0.31]]);

const CANAL = '#5f7c80';
const CANAL_EDGE_H = 12;
const RUNNING_OUT = [0, 0.25, 0.5, 0.75, 1].map((y) => [y, hexA(CANAL, y * y)] as const);

/** A column of the canal's colour, which comes over the last rows of the pictures. */
export const canalEdge: Sprite = {
  key: 'kanal',
  left: 0,
  top: -L.amsY.tab - CANAL_EDGE_H,
  w: 1,
  h: CANAL_EDGE_H,
  paint: atOnce(() => {
    box(verticalGradient(0, CANAL_EDGE_H, RUNNING_OUT), 0, 0, 1, CANAL_EDGE_H);
    const colour = USUAL_TINTS[stage.store.mode];
    if (colour) tint(shell.ctx, colour);
  }),
  ownLight: true,
};

/** Under its bridges the canal mirrors the sky. That would end in a pale edge where a rising road lays more water bare. */
function drawCanalEdge({ xa, xb }: Span): void {
  const edge = S.grade !== 0 && canvasOf(canalEdge);
  if (edge) shell.ctx.drawImage(edge, xa, HORIZON + canalEdge.top, xb - xa, canalEdge.h);
}

const withCanalBridge: TileRule = (layer, n, B) =>
  tileHolds(layer, n, B.a + EU_M.kopru - 60) ? 'kopru' : tileKey(layer, n);

const BEFORE_VIADUCT = openAt(EU_M.vya - 52);
/** The village begins after the lake's shore, and leaves the view of the viaduct free. */
const village: TileRule = (layer, n, B) => (dilimM(layer, n) < B.a + EU_M.alpKoy ? null : BEFORE_VIADUCT(layer, n, B));

const BOATS: Shuttles = { ...single('tekne', 0.45, 3.6), loop: 4000, runs: EU_TEKNE, faces: 'right' };

/** Units a second, and how far the train runs unseen before it comes again. */
const TRAIN = { speed: 46, pause: 360 };

/** The train comes out of the viaduct's left tunnel and goes into its right one; `left` is that picture's edge. */
function euTren(left: number): void {
  const train = stage.store.kat('tren');
  if (!train) return;
  const { from, to, height } = EU_META;
  const x = left + from - train.w + mod(TRAIN.speed * S.time, to - from + train.w + TRAIN.pause);
  drawBetween('tren', train, x, HORIZON - height + 0.5, left + from, left + to);
}

function euAmsUzak(B: Span): void {
  expectBand(L.amsO, B);
  expectBand(L.amsY, B, withCanalBridge);
  karoSec(L.amsU, B);
  karoSec(L.amsO, B);
  karoSec(L.amsY, B, withCanalBridge);
  drawCanalEdge(B);
  drawShuttles(BOATS, B);
  euKirKenar(B);
}

function euPldUzak(B: Span): void {
  expectBand(L.pldO, B);
  karoSec(L.pldU, B);
  karoSec(L.pldO, B);
  tek(L.dgr, B.a + EU_M.dgr, B);
  euBothRows(B);
}

function euObnUzak(B: Span): void {
  expectBand(L.obnO, B);
  karoSec(L.obnU, B);
  tek(L.mtr, B.a + EU_M.mtr, B);
  karoSec(L.obnO, B);
  euBothRows(B);
}

function euRkpUzak(B: Span): void {
  drawWater(euSu, B);
  drawBank(L.rkpK, EU_K_X, 1300, B);
  drawMoonlight();
}

function euRenUzak(B: Span): void {
  expectBand(L.renO, B);
  karoSec(L.renU, B);
  // The river lies between the far hills and the road.
  drawGround('#61838d', true, B, L.renO.tab);
  karoSec(L.renO, B);
  tek(L.sato, B.a + EU_M.sato, B);
  euKirKenar(B);
}

function euBavUzak(B: Span): void {
  expectBand(L.bavO, B);
  expectBand(L.bavY, B);
  karoSec(L.bavU, B);
  karoSec(L.bavO, B);
  karoSec(L.bavY, B);
  euKirKenar(B);
}

function euAlpUzak(B: Span): void {
  expectBand(L.alpO, B);
  expectBand(L.alpY, B, village);
  karoSec(L.alpU, B);
  karoSec(L.alpO, B);
  const viaduct = tek(L.vya, B.a + EU_M.vya, B);
  if (viaduct) euTren(layerX(B.a + EU_M.vya, L.vya.p, stage.px) - viaduct.w / 2);
  karoSec(L.alpY, B, village);
  euBothRows(B);
}

export const EU_REGIONS: Readonly<Record<string, Region>> = {
  ams: { far: euAmsUzak, edge: EU_EDGES.ams, ground: CANAL, water: true },
  pld: { far: euPldUzak, edge: EU_EDGES.pld, ground: '#6f943f', rural: true },
  obn: { far: euObnUzak, edge: EU_EDGES.obn, ground: '#82903f', rural: true },
  rkp: { far: euRkpUzak, edge: euKopruYol },
  ren: { far: euRenUzak, edge: EU_EDGES.ren },
  bav: { far: euBavUzak, edge: EU_EDGES.bav, ground: '#a5937a' },
  alp: { far: euAlpUzak, edge: EU_EDGES.alp, ground: '#6b8d3f', rural: true },
};
