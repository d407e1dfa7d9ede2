/** The viaducts that lead to the bridge. They stand on the near verge, behind the guard rail. */

import { keptGradient } from '../../render/bake';
import { scene } from '../../render/state';
import { box, standAt, verticalGradient } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { BOGAZ_YAKLASIM } from '../state';
import { drawGirder, drawPier, GIRDER, PIER } from './concrete';
import { bogazGeo, DECK_DROP, inSight, viewLeft, viewRight } from './geometry';

const LENGTH = BOGAZ_YAKLASIM * PXM;
/** Over so much of its length the parapet rises out of the guard rail. */
const LAND_END = 12 * PXM;
/** How far down the girder's shade reaches. */
const SHADE_REACH = 14;

/** That shade; it is 1 high and hangs from y 0. */
const girderShade = keptGradient('girderShade', () =>
  verticalGradient(0, 1, [
    [0, 'rgba(8,12,24,0.5)'],
    [0.3, 'rgba(8,12,24,0.24)'],
    [1, 'rgba(8,12,24,0)'],
  ]),
);

/** Leaves a clip round the viaduct and all below it. */
function clipToViaduct(landX: number, deck: number, towards: 1 | -1): void {
  const { ctx } = shell;
  const bridgeX = landX + towards * LENGTH;
  const foot = deck + GIRDER.bottom + 2 * PIER.height;
  ctx.beginPath();
  ctx.moveTo(landX, deck + GIRDER.bottom);
  ctx.lineTo(landX + towards * LAND_END, deck + GIRDER.top);
  ctx.lineTo(bridgeX, deck + GIRDER.top);
  ctx.lineTo(bridgeX, foot);
  ctx.lineTo(landX + towards * LAND_END, foot);
  ctx.clip();
}

/** Draws one from its land end towards the bridge, which lies to the right (`towards` 1) or to the left (-1). */
function drawViaduct(landX: number, horizon: number, towards: 1 | -1): void {
  const left = towards > 0 ? landX : landX - LENGTH;
  if (!inSight(left, left + LENGTH, 0)) return;
  const deck = horizon + DECK_DROP;
  const under = deck + GIRDER.bottom;
  shell.ctx.save();
  clipToViaduct(landX, deck, towards);
  // The nearer to the bridge, the taller they are.
  const piers = scene.LOQ ? 4 : 7;
  for (let i = 0; i < piers; i++) {
    const along = (i + 0.5) / piers;
    const x = landX + towards * along * LENGTH;
    if (inSight(x, x, PIER.shadow)) drawPier(x, under + 16 + 46 * along - PIER.height);
  }
  const ctx = standAt(0, under, SHADE_REACH);
  box(girderShade(), viewLeft(24) / SHADE_REACH, 0, (viewRight(24) - viewLeft(24)) / SHADE_REACH, 1);
  ctx.restore();
  const first = Math.max(0, Math.floor((viewLeft(24) - left) / GIRDER.w));
  const end = Math.min(left + LENGTH, viewRight(24));
  for (let x = left + first * GIRDER.w; x < end; x += GIRDER.w) drawGirder(x, deck);
  shell.ctx.restore();
}

export function drawViaducts(px: number, horizon: number): void {
  const { x0, x1 } = bogazGeo(px);
  drawViaduct(x0 - LENGTH, horizon, 1);
  drawViaduct(x1 + LENGTH, horizon, -1);
}
