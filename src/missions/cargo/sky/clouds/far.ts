/** The clouds of the sky itself: cirrus, a storm's ceiling, and the bands along the horizon. */

import { PXM } from '../../../../shell/raceLayout';
import { shell } from '../../../../shell/state';
import { kuAtmHv } from '../current';
import { kuAtmHash as H } from '../noise';
import { KU_ATM, type SkySet } from '../state';
import { type Cell, cellAt } from './kinds.data';

/** How many layers there are by effects level. */
const LAYERS = [1, 2, 3];
/** The sky's height at which sizes are as written. */
const FULL_SIZE = 600;

const CIRRUS = { spacing: 760, parallax: 0.03, margin: 200 };
const CEILING = { spacing: 400, margin: 300 };
const BANDS = { spacing: 640, margin: 300 };

/** The horizon's bands from the farthest: height above it, opacity, and share of the road's speed. */
// biome-ignore format: a table
const BAND_DEPTHS = [
  { rise: 8, alpha: 0.62, parallax: 0.012 },
  { rise: 20, alpha: 0.5, parallax: 0.022 },
  { rise: 36, alpha: 0.4, parallax: 0.036 },
];

/** The sky as it is drawn just now. */
const view = { yH: 0, F: 0, scale: 1, dist: 0 };

function drawCloud({ c }: Cell, x: number, y: number, w: number, h: number, alpha: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = alpha;
  ctx.drawImage(c, x - w / 2, y - h / 2, w, h);
}

/** Goes through the places of an endless row that may show; tells how many have drawn a cloud. */
function inRow(
  { spacing, margin }: { spacing: number; margin: number },
  shift: number,
  draw: (i: number, x: number) => boolean,
): number {
  const last = Math.ceil((shift + shell.DW + margin) / spacing) + 1;
  let drawn = 0;
  for (let i = Math.floor((shift - margin) / spacing) - 1; i <= last; i++) if (draw(i, i * spacing - shift)) drawn++;
  return drawn;
}

function drawCirrus(cells: readonly (Cell | null)[], night: boolean): number {
  const { yH, F, scale, dist } = view;
  return inRow(CIRRUS, dist * PXM * CIRRUS.parallax, (i, x) => {
    const cell = H(i, 301) < 0.35 ? null : cellAt(cells, H(i, 302) * cells.length);
    if (!cell) return false;
    const w = (520 + 260 * H(i, 303)) * Math.max(0.8, scale);
    const alpha = (night ? 0.2 : 0.4) * (0.7 + 0.3 * H(i, 306));
    drawCloud(cell, x + 500 * H(i, 304), yH - F * (0.38 + 0.4 * H(i, 305)), w, (w * cell.h) / cell.w, alpha);
    return true;
  });
}

function drawCeiling(cells: readonly (Cell | null)[], k: number): number {
  const { yH, F, dist } = view;
  return inRow(CEILING, dist * PXM * (0.014 + 0.012 * k), (i, x) => {
    const cell = cellAt(cells, H(i, 500 + k) * cells.length);
    if (!cell) return false;
    const w = 560 + 260 * H(i, 510 + k);
    const y = yH - F * (0.12 + 0.2 * k) - 40 * H(i, 530 + k);
    drawCloud(cell, x + 200 * H(i, 520 + k), y, w, (w * cell.h) / cell.w, 0.92 - 0.12 * k);
    return true;
  });
}

function drawBand(cells: readonly (Cell | null)[], k: number, rainy: boolean): number {
  const { yH, scale, dist } = view;
  const { rise, alpha, parallax } = BAND_DEPTHS[k];
  return inRow(BANDS, dist * PXM * parallax, (i, x) => {
    const empty = H(i, 400 + k) < (rainy ? 0.05 : 0.3);
    const cell = empty ? null : cellAt(cells, H(i, 410 + k) * cells.length);
    if (!cell) return false;
    const w = (520 + 320 * H(i, 420 + k)) * Math.max(0.8, scale);
    const h = (0.9 * w * cell.h) / cell.w;
    drawCloud(cell, x + 400 * H(i, 430 + k), yH - rise * scale - 0.3 * h, w, h, rainy ? alpha : 0.9 * alpha);
    return true;
  });
}

/** Tells how many clouds it has drawn, on a sky of height `F` above the horizon at `yH`. */
export function kuAtmSkyBulut({ bulut }: SkySet, yH: number, F: number, dist: number): number {
  Object.assign(view, { yH, F, scale: F / FULL_SIZE, dist });
  const { yag, gece } = kuAtmHv();
  const layers = LAYERS[shell.EQN];
  let drawn = !yag && shell.EQN >= 1 && bulut.s.length ? drawCirrus(bulut.s, gece) : 0;
  for (let k = 0; k < layers && yag && bulut.c.length; k++) drawn += drawCeiling(bulut.c, k);
  for (let k = 0; k < layers && bulut.b.length; k++) drawn += drawBand(bulut.b, k, yag);
  shell.ctx.globalAlpha = 1;
  KU_ATM.say.cizN += drawn;
  return drawn;
}
