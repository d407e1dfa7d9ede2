/** The suspension bridges ("köprü") in three layers: the far side, the deck under the road, the near side over the cars. */

import { clipToDeck, tiltWithGrade } from '../../render/world/road/roadway';
import { box, strokePath } from '../../shell/draw/shapes';
import { HORIZON, PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { BRIDGE_COLOURS, type BridgeColours, bridgeColours } from '../bosphorus/colours.data';
import { type BridgeGeometry, bogazCableAt, bogazGeo, DECK_DROP, SADDLE_HEIGHT, SIDE_SAG } from '../bosphorus/geometry';
import { inView, view } from '../pictures/draw';
import { clipAround } from '../pictures/nearest';
import { drawRailing, NEAR_RAIL, RAIL_ON_SNOW } from '../pictures/railing';
import { b3KP, b3LedRenk, type Design } from './designs';
import { atNight, bosphorusPictures, lowTier } from './pictures';
import { b3Ankraj, b3Kule, traceAnkraj, traceKule } from './towers';

const DECK = HORIZON + DECK_DROP;
/** The cable is so flat a curve that chords of this length follow it to a hair. */
const CABLE_STEP = 60;
const HANGER_STEP = 10 * PXM;
const LIGHT_STEP = 18 * PXM;
const FAR_RAIL = { top: -15, lower: -6, foot: 0 };
/** The anchorages reach this far beyond the span. */
const REACH = 200;

/** One side of the bridge. Pairs are by day and at night, or for the full and the low tier. */
// biome-ignore format: a table
const NEAR = {
  near: true, dx: 0, dy: 0, hangerFoot: DECK + NEAR_RAIL.top, hangerWidth: 2,
  hanger: ['rgba(60,74,86,0.55)', 'rgba(160,168,184,0.4)'], cable: ['#3e4c58', '#39455a'], cableWidth: [7, 5],
  glowAlpha: 0.1, glowWidth: 11, coreAlpha: 0.5, coreWidth: 2,
};
// biome-ignore format: a table
const FAR: typeof NEAR = {
  near: false, dx: 14, dy: 6, hangerFoot: HORIZON + 46, hangerWidth: 1.5,
  hanger: ['rgba(80,96,110,0.32)', 'rgba(130,140,160,0.25)'], cable: ['rgba(80,96,110,0.55)', '#2e394c'], cableWidth: [4, 3],
  glowAlpha: 0.07, glowWidth: 7, coreAlpha: 0.35, coreWidth: 1.5,
};
type Side = typeof NEAR;

const railsOf = ({ kerb, kerbPost, topRail, lowerRail, railPost }: BridgeColours) => ({
  far: { ray: kerb, ray2: kerb, dik: kerbPost },
  near: { ray: topRail, ray2: lowerRail, dik: railPost },
});
const RAILS = BRIDGE_COLOURS.map(railsOf);
const railsNow = () => RAILS[BRIDGE_COLOURS.indexOf(bridgeColours(atNight()))];

const leftOf = ({ x0 }: BridgeGeometry): number => Math.max(view.vL, x0);
const rightOf = ({ x1 }: BridgeGeometry): number => Math.min(view.vR, x1);
/** Of marks that stand every `step` from the start of the bridge, the last before the view. */
const markBefore = (bridge: BridgeGeometry, step: number): number =>
  bridge.x0 + step * Math.floor((leftOf(bridge) - bridge.x0) / step);

export function b3CableY(x: number, { x0, x1, tx0, tx1 }: BridgeGeometry, { top, sag }: Design): number {
  const saddle = DECK - SADDLE_HEIGHT;
  const sideMiddle = (saddle + top) / 2 + SIDE_SAG;
  if (x < tx0) return bogazCableAt(x, x0, tx0, saddle, top, sideMiddle);
  if (x > tx1) return bogazCableAt(x, tx1, x1, top, saddle, sideMiddle);
  return bogazCableAt(x, tx0, tx1, top, top, HORIZON + sag);
}

/** Its points are fixed to the bridge, and both towers fall on one, so that the kinks there stay sharp. */
function b3CablePath(bridge: BridgeGeometry, design: Design, dx: number, dy: number): void {
  const { ctx } = shell;
  const right = rightOf(bridge);
  ctx.beginPath();
  for (let x = markBefore(bridge, CABLE_STEP); x < right; x += CABLE_STEP) {
    ctx.lineTo(x + dx, b3CableY(x, bridge, design) + dy);
  }
  ctx.lineTo(right + dx, b3CableY(right, bridge, design) + dy);
}

/** Lights the cable that is the current path. */
function lightCable(bridge: BridgeGeometry, design: Design, side: Side): void {
  const { ctx } = shell;
  const colour = b3LedRenk(design);
  ctx.globalAlpha = side.glowAlpha;
  strokePath(colour, side.glowWidth);
  ctx.globalAlpha = side.coreAlpha;
  strokePath(colour, side.coreWidth);
  ctx.globalAlpha = 1;
  if (lowTier()) return;
  for (let x = markBefore(bridge, LIGHT_STEP); x <= rightOf(bridge); x += LIGHT_STEP) {
    box('#fffbe8', x + side.dx - 1.5, b3CableY(x, bridge, design) + side.dy - 1.5, 3, 3);
  }
}

function b3KabloCiz(bridge: BridgeGeometry, design: Design, side: Side): void {
  b3CablePath(bridge, design, side.dx, side.dy);
  strokePath(side.cable[Number(atNight())], side.cableWidth[Number(lowTier())]);
  if (atNight()) {
    lightCable(bridge, design, side);
    return;
  }
  if (!side.near || lowTier()) return;
  b3CablePath(bridge, design, 0, -2);
  strokePath('rgba(255,255,255,0.35)', 2);
}

/** The hangers ("askılar"). In a zigzag each even one leans forward and meets the next at the deck. */
function b3Askilar(bridge: BridgeGeometry, design: Design, side: Side): void {
  if (lowTier()) return;
  const { ctx } = shell;
  const lean = design.aski === 'egik' ? HANGER_STEP / 2 : 0;
  const last = (Math.min(view.vR + HANGER_STEP, bridge.x1) - bridge.x0) / HANGER_STEP;
  ctx.beginPath();
  for (let i = Math.max(0, Math.floor((view.vL - bridge.x0) / HANGER_STEP)); i <= last; i++) {
    const x = bridge.x0 + i * HANGER_STEP;
    const y = b3CableY(x, bridge, design) + side.dy;
    const footX = x + (i % 2 ? -lean : lean);
    if (y > side.hangerFoot - 6 || footX > bridge.x1) continue;
    ctx.moveTo(x + side.dx, y);
    ctx.lineTo(footX + side.dx, side.hangerFoot);
  }
  strokePath(side.hanger[Number(atNight())], side.hangerWidth);
}

function drawMasonry({ x0, x1, tx0, tx1 }: BridgeGeometry, design: Design, { near }: Side): void {
  if (inView(x0, x0, REACH)) b3Ankraj(x0, true, near);
  if (inView(x1, x1, REACH)) b3Ankraj(x1, false, near);
  if (inView(tx0, tx0, 100)) b3Kule(tx0, design, near);
  if (inView(tx1, tx1, 100)) b3Kule(tx1, design, near);
}

export function b3KopruArka(px: number): void {
  const bridge = bogazGeo(px);
  if (!inView(bridge.x0, bridge.x1, REACH)) return;
  const { ctx } = shell;
  const design = b3KP(px);
  ctx.save();
  tiltWithGrade();
  if (rightOf(bridge) > leftOf(bridge)) {
    b3KabloCiz(bridge, design, FAR);
    b3Askilar(bridge, design, FAR);
  }
  drawMasonry(bridge, design, FAR);
  ctx.restore();
}

function drawTruss(bridge: BridgeGeometry, step: number, height: number, colour: string): void {
  const { ctx } = shell;
  ctx.beginPath();
  for (let x = markBefore(bridge, step); x < rightOf(bridge); x += step) {
    ctx.lineTo(x, DECK + height - 1);
    ctx.lineTo(x + step / 2, DECK + 3);
  }
  strokePath(colour, 1.5);
}

export function b3KopruDeck(px: number): void {
  const bridge = bogazGeo(px);
  const left = leftOf(bridge);
  const width = rightOf(bridge) - left;
  if (width <= 0) return;
  const { ctx } = shell;
  const design = b3KP(px);
  const colours = bridgeColours(atNight());
  const step = lowTier() ? 96 : 48;
  drawRailing(railsNow().far, FAR_RAIL, HORIZON, left, left + width, bridge.x0, step);
  box(colours.waterLine, left, DECK + design.kiris, width, 6);
  box(colours.girder, left, DECK, width, design.kiris);
  box('rgba(6,12,22,0.25)', left, DECK + 3, width, 2.5);
  box(colours.girderLight, left, DECK, width, 3);
  if (atNight()) {
    ctx.globalAlpha = 0.75;
    box(b3LedRenk(design), left, DECK + design.kiris - 3, width, 2);
    ctx.globalAlpha = 1;
  }
  if (!lowTier()) drawTruss(bridge, step, design.kiris, colours.truss);
}

/** The road ends at the girder wherever the span is drawn. */
export function b3KopruKlip(px: number): void {
  const { x0, x1 } = bogazGeo(px);
  if (inView(x0, x1)) clipToDeck(x0, x1);
}

export function b3KopruOn(px: number): void {
  const { ctx } = shell;
  const bridge = bogazGeo(px);
  if (!inView(bridge.x0, bridge.x1, REACH)) return;
  const design = b3KP(px);
  ctx.save();
  // A level's slope may reach onto the bridge, which must lean with the road that it carries.
  tiltWithGrade();
  if (rightOf(bridge) > leftOf(bridge)) {
    ctx.globalAlpha = 0.55;
    const rail = bosphorusPictures.mode === 'w' ? RAIL_ON_SNOW : railsNow().near;
    drawRailing(rail, NEAR_RAIL, DECK, leftOf(bridge), rightOf(bridge), bridge.x0, 36);
    ctx.globalAlpha = 1;
    b3Askilar(bridge, design, NEAR);
    b3KabloCiz(bridge, design, NEAR);
  }
  drawMasonry(bridge, design, NEAR);
  ctx.restore();
}

export function b3ClipFront(px: number): void {
  const { x0, x1, tx0, tx1 } = bogazGeo(px);
  const anchorageShows = inView(x0, x0, REACH) || inView(x1, x1, REACH);
  if (!anchorageShows && !inView(tx0, tx0, 100) && !inView(tx1, tx1, 100)) return;
  const design = b3KP(px);
  clipAround(() => {
    traceAnkraj(x0, true);
    traceAnkraj(x1, false);
    traceKule(tx0, design);
    traceKule(tx1, design);
  });
}
