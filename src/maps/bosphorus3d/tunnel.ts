/** The undersea tunnel: whether the view is in it, its walls and mouths, its light, and the lean of the cars. */

import { mod } from '../../core/math';
import { hash } from '../../render/hash';
import { LeaningStrip } from '../../render/leaningStrip';
import { shadeTunnel } from '../../render/world/night';
import { leanBy } from '../../render/world/road/roadway';
import { box } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { bogazSX } from '../bosphorus/geometry';
import { inView, view } from '../pictures/draw';
import { B3 } from '../state';
import { B3_KANOPI, b3Kanopi } from './canopy';
import { B3_AGIZ, B3_TUNEL } from './layers.data';
import { b3Kat } from './pictures';
import { B3_CIK, B3_HGS_M, B3_INIS, b3DipW, b3Yakin } from './route';
import {
  B3_TUN_H,
  b3HGS,
  drawAtEnd,
  drawStrips,
  drawTile,
  FLOOR_Y,
  LAMP_STEP,
  LAMPS_IN_A_TILE,
  NICHE,
  nicheSprite,
  PORTAL_W,
  SIGN,
  TILE_W,
  wallColours,
} from './tunnelSprites';

/** Sets `ici` and `deniz`, the tunnel's state ("durum"), for the distance in view. */
export function b3TunelDurum(vd: number): void {
  const { a, b } = b3Yakin(vd, 'tunel');
  B3.ici = vd >= a && vd < b ? 1 : 0;
  B3.deniz = B3.ici && b3DipW(vd - a, b - a);
}

const WALL_COLUMNS = 11;
/** The plain wall, and the undersea one. */
const WALLS = new LeaningStrip({
  columns: WALL_COLUMNS,
  limit: 2 * WALL_COLUMNS,
  columnW: TILE_W / WALL_COLUMNS,
  opaque: true,
  height: B3_TUN_H,
  source: (undersea) => b3Kat(B3_TUNEL[undersea]),
  paint: (undersea) => drawTile(undersea === 1),
});

/** A band of the wall's tiles from `left` to `right`; the first of all tiles begins at `mouthX`. */
export function b3KaroBant(undersea: boolean, mouthX: number, left: number, right: number, horizon: number): void {
  WALLS.draw(Number(undersea), mouthX, left, right, horizon);
  drawStrips(undersea, left, right, horizon);
}

/** Two jet fans with their end caps. */
const FANS_W = 125;

function drawJetFan(x: number, top: number): void {
  box('#3a414a', x, top + 50, 52, 14);
  box('#5a636d', x, top + 50, 52, 2);
  box('#5a636d', x + 8, top + 50, 2, 14);
  box('#5a636d', x + 42, top + 50, 2, 14);
  box('rgba(6,12,22,0.35)', x, top + 60, 52, 4);
  box('#20252b', x - 3, top + 52, 4, 10);
  box('#20252b', x + 51, top + 52, 4, 10);
}

/** What sets tile `i` apart ("ek"): a tone of its own, a niche, jet fans, a dark lamp. None stands across the exit. */
function b3TunelEk(x: number, i: number, horizon: number, exit: number, undersea: boolean): void {
  const top = horizon - FLOOR_Y;
  const colours = wallColours(undersea);
  const h1 = hash(7.31 * i + 3);
  const h2 = hash(3.17 * i + 11);
  const h3 = hash(5.71 * i + 29);
  const shows = (left: number, w: number) => left + w <= exit && inView(left, left + w);
  if (h3 < 0.5) {
    const left = Math.max(x, view.vL);
    const right = Math.min(x + TILE_W, exit, view.vR);
    box(h3 < 0.25 ? 'rgba(0,0,0,0.05)' : 'rgba(255,255,255,0.05)', left, top + 100, right - left, 70);
  }
  const nicheX = x + 300 + Math.round(300 * h1);
  const niche = mod(i, 5) === 2 && shows(nicheX, NICHE.w) && nicheSprite(undersea);
  if (niche) shell.ctx.drawImage(niche, nicheX, top + 104, NICHE.w, NICHE.h);
  const fanX = x + 560 + Math.round(260 * h2);
  if (mod(i, 3) === 1 && shows(fanX, FANS_W)) {
    drawJetFan(fanX, top);
    drawJetFan(fanX + 70, top);
  }
  const lampX = x + LAMP_STEP * Math.floor(LAMPS_IN_A_TILE * h1) + 22;
  if (h2 >= 0.25 || !shows(lampX, 66)) return;
  box(colours.band, lampX, top + 89, 66, 11);
  box('rgba(120,120,110,0.6)', lampX + 8, top + 92, 50, 5);
}

function drawWall(x0: number, x1: number, horizon: number): void {
  const left = Math.max(view.vL, x0);
  const right = Math.min(view.vR, x1);
  if (right <= left) return;
  const floorFrom = x0 + B3_INIS * PXM;
  const floorTo = x1 - B3_CIK.L * PXM;
  b3KaroBant(false, x0, left, Math.min(right, floorFrom), horizon);
  b3KaroBant(true, x0, Math.max(left, floorFrom), Math.min(right, floorTo), horizon);
  b3KaroBant(false, x0, Math.max(left, floorTo), right, horizon);

  for (let x = left - mod(left - x0, TILE_W); x < right; x += TILE_W) {
    b3TunelEk(x, Math.round((x - x0) / TILE_W), horizon, x1, x >= floorFrom && x + TILE_W <= floorTo);
  }
}

/** A leaning portal reaches so far beyond its foot. */
const LEANING = 22;
const PORTALS = new LeaningStrip({
  columns: 1,
  limit: 2,
  columnW: PORTAL_W + 2 * LEANING,
  takesTurns: true,
  height: B3_TUN_H,
  source: () => b3Kat(B3_AGIZ),
  paint: (exit) => drawAtEnd(B3_AGIZ, exit === 1, LEANING),
});

function drawPortal(exit: boolean, x: number, horizon: number): void {
  if (inView(x, x + PORTAL_W)) PORTALS.draw(Number(exit), x - LEANING, x - LEANING, x + PORTAL_W + LEANING, horizon);
}

/** What shows of the tunnel at its first sight, for the warm-up. */
export const tunnelSprites = (): (() => HTMLCanvasElement)[] => [
  ...Array.from({ length: 2 * WALL_COLUMNS }, (_, i) => () => WALLS.prepare(i % 2, i >> 1)),
  ...[0, 1].map((exit) => () => PORTALS.prepare(exit, 0)),
];

export function b3TunelArka(px: number, horizon: number): void {
  const { a, b } = b3Yakin(px / PXM, 'tunel');
  const x0 = bogazSX(a, px);
  const x1 = bogazSX(b, px);
  // The sign is placed like the roadside's props, which know nothing of the car's own x.
  const signX = (a - B3_HGS_M) * PXM - px;
  const sign = inView(signX, signX, 60) && b3HGS();
  if (sign) shell.ctx.drawImage(sign, signX - SIGN.w / 2, horizon - SIGN.h, SIGN.w, SIGN.h);
  if (inView(x0 - B3_KANOPI, x0)) b3Kanopi(x0, -1, horizon);
  if (inView(x1, x1 + B3_KANOPI)) b3Kanopi(x1, 1, horizon);
  drawWall(x0, x1, horizon);
  drawPortal(false, x0 - 40, horizon);
  drawPortal(true, x1 - 80, horizon);
}

/** Covers ("ört") the tunnel with its shade, and with the blue of its floor. */
export function b3TunelOrt(px: number): void {
  const { ctx } = shell;
  const { a, b } = b3Yakin(px / PXM, 'tunel');
  ctx.globalAlpha = 0.16;
  shadeTunnel('rgb(4,8,18)', bogazSX(a, px), bogazSX(b, px));
  ctx.globalAlpha = 0.1 * B3.deniz;
  if (B3.deniz > 0.01) shadeTunnel('rgb(20,70,170)', bogazSX(a, px), bogazSX(b, px));
  ctx.globalAlpha = 1;
}

/** Leans the cars ("araç") with the tunnel's ramps; when it answers true, the caller restores the context. */
export function b3AracEgim(): boolean {
  if (B3.egA === 0) return false;
  shell.ctx.save();
  leanBy(B3.egA);
  return true;
}
