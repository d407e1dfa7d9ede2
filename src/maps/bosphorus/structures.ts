/** The bridge's masonry and steel: towers, anchorages and the viaducts that lead to it. */

import { keptGradient } from '../../render/bake';
import { box, fillPath, standAt, verticalGradient } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { BOGAZ_YAKLASIM } from '../state';
import { type BridgeColours, bridgeColours } from './colours.data';
import { drawLeg, drawWedge } from './concrete';
import { BOGAZ_FAR_DX, BOGAZ_TOWER_W, DECK_DROP, inSight, SADDLE_HEIGHT } from './geometry';

const FAR_TOWER_W = 0.7 * BOGAZ_TOWER_W;
const NEAR_TOP = -12;
const FAR_TOP = 6;
const FLOOD_REACH = 130;
const LAND_END = 12 * PXM;

/** The light that a tower's lower belt throws up its face at night; it is 1 high and stands on y 0. */
const floodlight = keptGradient('towerFlood', () =>
  verticalGradient(-1, 0, [
    [0, 'rgba(255,214,150,0)'],
    [1, 'rgba(255,214,150,0.5)'],
  ]),
);

function drawFloodlight(x: number, y: number, width: number): void {
  const ctx = standAt(x, y, FLOOD_REACH);
  box(floodlight(), 0, -1, width / FLOOD_REACH, 1);
  ctx.restore();
}

function quad(
  colour: string,
  ax: number,
  ay: number,
  bx: number,
  by: number,
  cx: number,
  cy: number,
  dx: number,
  dy: number,
): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(ax, ay);
  ctx.lineTo(bx, by);
  ctx.lineTo(cx, cy);
  ctx.lineTo(dx, dy);
  fillPath(colour);
}

/** The two beams over the road, from the near leg to the far one. */
function drawPortal(towerX: number, horizon: number, colour: string): void {
  const near = towerX + BOGAZ_TOWER_W / 2;
  const far = towerX + BOGAZ_FAR_DX + FAR_TOWER_W / 2;
  quad(colour, near, NEAR_TOP + 6, far, FAR_TOP + 6, far, FAR_TOP + 18, near, NEAR_TOP + 18);
  quad(colour, near, horizon - 36, far, horizon - 34, far, horizon - 27, near, horizon - 27);
}

export function bogazTower(towerX: number, horizon: number, near: boolean, night: boolean, low: boolean): void {
  const colours = bridgeColours(night);
  const { belt } = near ? colours.near : colours.far;
  const w = near ? BOGAZ_TOWER_W : FAR_TOWER_W;
  const middle = near ? towerX : towerX + BOGAZ_FAR_DX;
  const x = middle - w / 2;
  const top = near ? NEAR_TOP : FAR_TOP;
  drawLeg(middle, top, w / BOGAZ_TOWER_W);
  box(belt, x - 6, top + 6, w + 12, 18);
  box(belt, x - 5, horizon - 38, w + 10, 14);
  if (near) drawPortal(towerX, horizon, colours.portal);
  if (night) {
    if (!low) drawFloodlight(x, horizon - 38, w);
    box('rgba(255,90,90,0.55)', middle - 6, top - 5.5, 12, 11);
    box('#ffe9b0', x + 4, horizon - 30, w - 8, 2);
  }
  box('#f04a4a', middle - 3, top - 2.5, 6, 5);
}

/** A viaduct's land end, where its parapet rises out of the guard rail. */
function drawLandEnd(landX: number, deck: number, colours: BridgeColours, towards: 1 | -1): void {
  const rail = deck + 8;
  const x = landX + towards * LAND_END;
  // It reaches under the girder, so that no gap shows between them.
  const end = x + towards;
  quad(colours.viaduct, landX, rail, x, deck, end, deck, end, rail);
  quad(colours.viaductUnder, landX, rail, end, rail, end, deck + 12, x, deck + 12);
  quad(colours.viaductRail, landX, rail, x, deck - 3, x, deck, landX, rail);
}

/** A viaduct from its land end at `landX` towards the bridge, which lies to the right (`towards` 1) or left (−1). */
export function bogazViyaduk(landX: number, horizon: number, night: boolean, low: boolean, towards: 1 | -1): void {
  const colours = bridgeColours(night);
  const length = BOGAZ_YAKLASIM * PXM;
  const bridgeX = landX + towards * length;
  if (!inSight(Math.min(landX, bridgeX), Math.max(landX, bridgeX), 60)) return;
  const deck = horizon + DECK_DROP;
  const girderX = landX + towards * LAND_END;
  if (inSight(Math.min(landX, girderX), Math.max(landX, girderX), 0)) drawLandEnd(landX, deck, colours, towards);
  const left = Math.min(girderX, bridgeX);
  box(colours.viaduct, left, deck, length - LAND_END, 9);
  box(colours.viaductUnder, left, deck + 8, length - LAND_END, 4);
  const piers = low ? 4 : 7;
  for (let i = 0; i < piers; i++) {
    const along = (i + 0.5) / piers;
    const x = landX + towards * along * length;
    box(colours.pier, x - 9, deck + 12, 18, 16 + 46 * along);
    if (!low) box(colours.pierShade, x + 4, deck + 12, 5, 16 + 46 * along);
  }
  box(colours.viaductRail, left, deck - 3, length - LAND_END, 3);
}

/** The block that holds a cable's end; its long slope faces the bridge. */
export function bogazAnkraj(
  endX: number,
  horizon: number,
  night: boolean,
  low: boolean,
  facesRight: boolean,
  near: boolean,
): void {
  const colours = bridgeColours(night);
  const { body } = near ? colours.near : colours.far;
  const s = near ? 1 : 0.72;
  const x = near ? endX : endX + BOGAZ_FAR_DX;
  const top = horizon + DECK_DROP - SADDLE_HEIGHT * s;
  const ctx = standAt(x, top);
  ctx.scale(facesRight ? 1 : -1, 1);
  drawWedge(0, 0, s);
  ctx.restore();
  box(body, x - 17 * s, top - 11 * s, 34 * s, 16 * s);
  box(colours.saddle, x - 8 * s, top - 5 * s, 16 * s, 10 * s);
  if (night) box('rgba(255,170,90,0.5)', x - 5 * s, top - 16 * s, 10 * s, 5 * s);
  if (!low) box(colours.capLight, x - 17 * s, top - 11 * s, 34 * s, 2);
}
