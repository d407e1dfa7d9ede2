/** The suspension bridge in three layers: its far side, the deck under the road, and the near side over the cars. */

import { mod } from '../../core/math';
import { _nite } from '../../drive/weather/darkness';
import { keptGradient } from '../../render/bake';
import { scene } from '../../render/state';
import { box, disc, radialGradient, standAt, strokePath } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import type { BridgeColours } from './colours.data';
import { bridgeColours } from './colours.data';
import type { BridgeGeometry } from './geometry';
import {
  bogazCablePath,
  bogazCableY,
  bogazGeo,
  DECK_DROP,
  inSight,
  spanLeft,
  spanRight,
  viewLeft,
  viewRight,
} from './geometry';
import { bogazAnkraj, bogazTower } from './structures';

const HANGER_STEP = 10 * PXM;
/**
 * Half the hangers' spacing, counted from the same start, so every second lamp falls on a hanger's
 * place and the others midway.
 */
const LAMP_STEP = HANGER_STEP / 2;
const RAIL_POST_STEP = 36;
/** Low enough to leave the cars of the nearest lane in sight. */
const RAIL_HEIGHT = 16;
/** The far cable is seen this much to the right of the near one, and lower. */
const FAR_CABLE = { dx: 14, dy: 6 };

/** The first of marks that stand every `step` from the bridge's start and are in view. */
const firstMark = (bridge: BridgeGeometry, step: number): number =>
  bridge.x0 + Math.ceil((spanLeft(bridge) - bridge.x0) / step) * step;

/** Begins a path of the hangers, from the cable down to `foot`, where they are longer than `shortest`. */
function traceHangers(
  bridge: BridgeGeometry,
  horizon: number,
  dx: number,
  dy: number,
  foot: number,
  shortest: number,
): void {
  // Only the path is made here; the caller has to stroke it before another path is begun.
  const { ctx } = shell;
  ctx.beginPath();
  for (let x = firstMark(bridge, HANGER_STEP); x <= spanRight(bridge); x += HANGER_STEP) {
    const y = bogazCableY(x, bridge, horizon) + dy;
    // Near the lowest part of the cable a hanger would be a mere stub. With a foot at horizon + 46
    // and a shortest length of 6, none is drawn where the cable hangs at horizon + 40 or lower.
    if (y >= foot - shortest) continue;
    ctx.moveTo(x + dx, y);
    ctx.lineTo(x + dx, foot);
  }
}

/**
 * Called once for each side of the road, with `near` telling which. The anchorages are tested with
 * a margin of 200 and the towers with 100, so that a wide piece does not vanish while part of it
 * still shows.
 */
function drawMasonry({ x0, x1, tx0, tx1 }: BridgeGeometry, horizon: number, near: boolean): void {
  const night = _nite();
  const low = scene.LOQ;
  if (inSight(x0, x0, 200)) bogazAnkraj(x0, horizon, night, low, true, near);
  if (inSight(x1, x1, 200)) bogazAnkraj(x1, horizon, night, low, false, near);
  if (inSight(tx0, tx0, 100)) bogazTower(tx0, horizon, near, night, low);
  if (inSight(tx1, tx1, 100)) bogazTower(tx1, horizon, near, night, low);
}

/** The far cable, hangers and legs: the nearest of what stands behind the road. */
export function drawBridgeNear(px: number, horizon: number): void {
  const bridge = bogazGeo(px);
  if (!inSight(bridge.x0, bridge.x1, 100)) return;
  const { ctx } = shell;
  const { farCable, farHanger } = bridgeColours(_nite());
  ctx.save();
  // The path function tells whether there is anything to stroke, so the cable is skipped when it
  // answers false.
  if (bogazCablePath(bridge, horizon, FAR_CABLE.dx, FAR_CABLE.dy)) strokePath(farCable, scene.LOQ ? 3 : 4);
  if (!scene.LOQ) {
    // The marks are found along the near cable and then shifted by FAR_CABLE, which keeps the far
    // hangers on the far cable.
    traceHangers(bridge, horizon, FAR_CABLE.dx, FAR_CABLE.dy, horizon + 46, 6);
    strokePath(farHanger, 1.5);
  }
  // Comes last, so that the masonry covers the cable and hangers where they meet.
  drawMasonry(bridge, horizon, false);
  ctx.restore();
}

export function drawBridgeDeck(px: number, horizon: number): void {
  const bridge = bogazGeo(px);
  if (!inSight(bridge.x0, bridge.x1, 24)) return;
  const { ctx } = shell;
  const colours = bridgeColours(_nite());
  const deck = horizon + DECK_DROP;
  const left = Math.max(bridge.x0, viewLeft(24));
  const right = Math.min(bridge.x1, viewRight(24));
  const step = scene.LOQ ? 96 : 48;
  // Ties the pattern to the road and not to the screen: x + px stays a multiple of the step, so
  // posts and truss scroll with the bridge. With left + px = 100 and a step of 48 the remainder is
  // 4, and the pattern begins 4 before the left edge.
  const first = left - mod(left + px, step);
  ctx.save();
  box(colours.kerb, left, horizon - 15, right - left, 3);
  box(colours.kerb, left, horizon - 6, right - left, 2);
  // Starts one step on, because the first mark may lie left of the deck's end.
  for (let x = first + step; x < right; x += step) box(colours.kerbPost, x - 1, horizon - 15, 2, 15);
  box(colours.waterLine, left, deck + 12, right - left, 6);
  // The girder fills the 12 pixels below the deck line, the light strip covers its top 3, and the
  // water line joins on directly beneath.
  box(colours.girder, left, deck, right - left, 12);
  box(colours.girderLight, left, deck, right - left, 3);
  if (!scene.LOQ) {
    ctx.beginPath();
    // A zigzag within the girder's height. The first lineTo on an empty path acts as a moveTo, so
    // no separate start is needed.
    for (let x = first; x < right + step; x += step) {
      ctx.lineTo(x, deck + 11);
      ctx.lineTo(x + step / 2, deck + 3);
    }
    strokePath(colours.truss, 1.5);
  }
  ctx.restore();
}

function drawRailing(bridge: BridgeGeometry, deck: number, colours: BridgeColours): void {
  const { ctx } = shell;
  const left = spanLeft(bridge);
  const right = spanRight(bridge);
  ctx.save();
  // Multiplied, not set, so that a fade already in force is kept; the restore below undoes it.
  ctx.globalAlpha *= 0.55;
  box(colours.topRail, left, deck - RAIL_HEIGHT, right - left, 3);
  box(colours.lowerRail, left, deck - RAIL_HEIGHT / 2, right - left, 2);
  for (let x = firstMark(bridge, RAIL_POST_STEP); x <= right; x += RAIL_POST_STEP)
    box(colours.railPost, x - 1, deck - RAIL_HEIGHT, 2, RAIL_HEIGHT + 2);
  ctx.restore();
}

/**
 * Drawn about the origin with a radius of 1, so one gradient serves every lamp wherever it stands.
 */
const lampGlow = keptGradient('bridgeLamp', () =>
  radialGradient(0, 0, 0, 1, [
    [0, '#fff8e6'],
    [0.18, 'rgba(255,226,170,0.85)'],
    [0.45, 'rgba(255,170,90,0.25)'],
    [1, 'rgba(255,150,70,0)'],
  ]),
);

/** The string of lamps that makes the cable shine at night. */
function drawCableLamps(bridge: BridgeGeometry, horizon: number): void {
  for (let x = firstMark(bridge, LAMP_STEP); x <= spanRight(bridge); x += LAMP_STEP) {
    // Paired with the restore below; each lamp needs its own placement, or the next would be set
    // relative to this one.
    const ctx = standAt(x, bogazCableY(x, bridge, horizon) - 4, 13);
    disc(lampGlow(), 0, 0, 1);
    ctx.restore();
  }
}

/**
 * Painted from back to front: railing, hangers, cable, its highlight, lamps. The line cap set on
 * the way is undone by the restore in drawBridgeFront.
 */
function drawNearSpan(bridge: BridgeGeometry, horizon: number): void {
  const colours = bridgeColours(_nite());
  const deck = horizon + DECK_DROP;
  const low = scene.LOQ;
  drawRailing(bridge, deck, colours);
  if (!low) {
    traceHangers(bridge, horizon, 0, 0, deck, 4);
    strokePath(colours.hanger, 2);
  }
  shell.ctx.lineCap = 'round';
  if (bogazCablePath(bridge, horizon, 0, 0)) strokePath(colours.cable, low ? 5 : 7);
  // Raised by 2 and 2 wide, the highlight covers 1 to 3 above the cable's middle, inside the 3.5
  // that its width of 7 reaches.
  if (!low && bogazCablePath(bridge, horizon, 0, -2)) strokePath(colours.cableLight, 2);
  if (!low && _nite()) drawCableLamps(bridge, horizon);
}

export function drawBridgeFront(px: number, horizon: number): void {
  const { ctx } = shell;
  const bridge = bogazGeo(px);
  ctx.save();
  // An empty span has its left end at or beyond its right one. The masonry is drawn regardless,
  // since it has its own test of what is in view.
  if (spanLeft(bridge) < spanRight(bridge)) drawNearSpan(bridge, horizon);
  drawMasonry(bridge, horizon, true);
  ctx.restore();
}
