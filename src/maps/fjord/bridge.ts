/** The fjord's cable-stayed bridges ("köprü"): behind the road, the deck under it, and what passes in front of the cars. */

import { hash } from '../../render/hash';
import { isikPisir, texel } from '../../render/lights/textures';
import { scene } from '../../render/state';
import { clipToDeck, tiltWithGrade } from '../../render/world/road/roadway';
import { box, fillPath, strokePath } from '../../shell/draw/shapes';
import { PXM, ROAD_H, ROAD_Y } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { DECK_DROP } from '../bosphorus/geometry';
import { inView, view } from '../pictures/draw';
import { drawRipples } from '../pictures/finishes';
import { isDark, SNOW } from '../pictures/mode';
import { clipAround } from '../pictures/nearest';
import { drawRailing, NEAR_RAIL, RAIL_ON_SNOW } from '../pictures/railing';
import { fjordPalette, fjordPictures, fjSpr, lowTier } from './pictures';
import { FAR_LEG, fjKopruPilon, type Leg, NEAR_LEG, tracePilon } from './pylons';
import { fjKopruX } from './route';

/**
 * Lengths along the road: the pylons' distance from the ends, the spacing of stays and of piers, half an abutment,
 * an embankment's slope, and the guardrail that leads onto the bridge.
 */
const FJ_KP = { pilon: 125 * PXM, aski: 10 * PXM, ayak: 60 * PXM, abut: 8 * PXM, viya: 24 * PXM, bar: 30 * PXM };
/** Stays on either side of a pylon; the topmost leaves it at `top`, the others lower by `gap` each. */
const STAYS = { count: 12, top: 24, gap: 4.5 };
const LAMPS = { every: 18 * PXM, w: 44, h: 30 };
const FAR_RAIL = { top: -15, lower: -7, foot: 0 };
const GIRDER_JOINTS = 5 * PXM;
const BOTTOM = ROAD_Y + ROAD_H + 14;

/** The x of the bridge's ends and pylons, and what is in view of the deck with its abutments. */
const FJ_KG = { x0: 0, x1: 0, pylons: [0, 0], left: 0, right: 0 };
type Bridge = Readonly<typeof FJ_KG>;

/** The nearest bridge, unless it is far out of view. */
export function fjKopruGeo(px: number): Bridge | null {
  const { x0, x1 } = fjKopruX(px);
  // Embankments and guardrails come into view before the bridge does.
  if (!inView(x0, x1, FJ_KP.abut + FJ_KP.bar)) return null;
  FJ_KG.x0 = x0;
  FJ_KG.x1 = x1;
  FJ_KG.pylons[0] = x0 + FJ_KP.pilon;
  FJ_KG.pylons[1] = x1 - FJ_KP.pilon;
  FJ_KG.left = Math.max(view.vL, x0 - FJ_KP.abut);
  FJ_KG.right = Math.min(view.vR, x1 + FJ_KP.abut);
  return FJ_KG;
}

/** Fills a shape with upright ends. */
function wedge(colour: string, xa: number, topA: number, footA: number, xb: number, topB: number, footB: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(xa, topA);
  ctx.lineTo(xb, topB);
  ctx.lineTo(xb, footB);
  ctx.lineTo(xa, footA);
  fillPath(colour);
}

/** The stays ("askı") of one side of the deck, down to `anchorY`. */
function fjKopruAskilar({ pylons }: Bridge, leg: Leg, anchorY: number): void {
  const { ctx } = shell;
  const stride = lowTier() ? 2 : 1;
  ctx.beginPath();
  for (const pylonX of pylons) {
    for (let stay = stride; stay <= STAYS.count; stay += stride) {
      for (let side = -1; side <= 1; side += 2) {
        const from = pylonX + leg.dx + (side * leg.w) / 2;
        const to = pylonX + leg.dx + side * stay * FJ_KP.aski;
        if (inView(Math.min(from, to), Math.max(from, to))) {
          traceStay(from, STAYS.top + (STAYS.count - stay) * STAYS.gap, to, anchorY);
        }
      }
    }
  }
  const { halatU, halatY } = fjordPalette();
  strokePath(leg.near ? halatY : halatU, leg.near ? 2 : 1.5);
}

/** Adds what is in view of a stay to the path. */
function traceStay(xa: number, ya: number, xb: number, yb: number): void {
  const slope = (yb - ya) / (xb - xa);
  const left = Math.max(view.vL, Math.min(xa, xb));
  const right = Math.min(view.vR, Math.max(xa, xb));
  shell.ctx.moveTo(left, ya + slope * (left - xa));
  shell.ctx.lineTo(right, ya + slope * (right - xa));
}

function drawPylons({ pylons }: Bridge, horizon: number, leg: Leg): void {
  for (const x of pylons) if (inView(x + leg.dx, x + leg.dx, 40)) fjKopruPilon(x, horizon, leg);
}

/** An embankment at the bridge's end `x`; the water lies in the direction `seaward`. */
function drawEmbankment(x: number, seaward: number, top: number): void {
  const { abut, viya } = FJ_KP;
  if (!inView(x, x, abut + viya)) return;
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(x - seaward * (abut + viya), BOTTOM);
  ctx.lineTo(x - seaward * abut, top);
  ctx.lineTo(x + seaward * abut, top);
  ctx.lineTo(x + seaward * (abut + 0.6 * viya), BOTTOM);
  fillPath(fjordPalette().kirisA);
}

export function fjordKopruArka(px: number, horizon: number): void {
  const bridge = fjKopruGeo(px);
  if (!bridge) return;
  const { kSu, kSuK, kSuC } = fjordPalette();
  const from = Math.max(view.vL, bridge.x0);
  const to = Math.min(view.vR, bridge.x1);
  if (to > from) {
    box(kSu, from, horizon + 60, to - from, BOTTOM - horizon - 60);
    box(kSuK, from, horizon + 108, to - from, BOTTOM - horizon - 108);
    box(kSuC, from, horizon + 106, to - from, 2);
    if (!lowTier()) drawRipples(0.8 * px, BOTTOM, 0.8, from, to);
  }
  drawEmbankment(bridge.x0, 1, horizon + DECK_DROP);
  drawEmbankment(bridge.x1, -1, horizon + DECK_DROP);
  // On a slope they lean with the deck that they carry.
  const { ctx } = shell;
  ctx.save();
  tiltWithGrade();
  fjKopruAskilar(bridge, FAR_LEG, horizon - 6);
  drawPylons(bridge, horizon, FAR_LEG);
  ctx.restore();
}

const fjPaintKLamba = () =>
  isikPisir(LAMPS.w, LAMPS.h, (u, v) => {
    const r = Math.hypot(2 * u - 1, ((v + 1) / 2 - 0.35) / 0.65);
    return texel(255, 205, 130, Math.min(1, 0.9 * Math.exp(-5 * r) + 0.35 * Math.max(0, 1 - r)));
  });

/** The lamps on a railing, at night. */
function fjKopruLambalar({ x0, x1, left, right }: Bridge, y: number, alpha: number, s: number): void {
  if (!isDark(fjordPictures.mode)) return;
  const { ctx } = shell;
  const { every, w, h } = LAMPS;
  const first = x0 + every * (Math.max(0, Math.ceil((left - x0) / every - 0.5)) + 0.5);
  const glow = lowTier() ? null : fjSpr('kLamba', fjPaintKLamba);
  ctx.save();
  // Snow is so bright that light added to it would leave a white ball.
  if (fjordPictures.mode !== 'w') ctx.globalCompositeOperation = 'lighter';
  ctx.globalAlpha = alpha;
  for (let x = first; x <= Math.min(right, x1); x += every) {
    if (glow) ctx.drawImage(glow, x - (w / 2) * s, y - 10 * s, w * s, h * s);
    box('#ffe2a8', x - 1.5 * s, y - 1.5 * s, 3 * s, 3 * s);
  }
  ctx.restore();
}

/** The guardrail that rises from the land to the railing's end at `x`. */
function drawTransition(x: number, landward: number, y: number, withPosts: boolean): void {
  const outer = x + landward * FJ_KP.bar;
  if (!inView(Math.min(x, outer), Math.max(x, outer))) return;
  const { betonG, betonK } = fjordPalette();
  for (let post = 1; withPosts && post < 15; post++) {
    const height = (8 * post) / 15;
    box(betonK, outer - (landward * FJ_KP.bar * post) / 15 - 1, y - 1 - height, 2, height + 2);
  }
  wedge(betonG, outer, y - 4, y - 1, x, y - 14, y - 9);
}

function drawEndBlock(x: number, horizon: number): void {
  if (!inView(x, x + 12)) return;
  box(fjordPalette().betonK, x, horizon - 20, 12, 20);
  box(fjordPalette().betonG, x, horizon - 20, 12, 3);
}

/** The corner of an abutment, from which the land's verge and guard rail reach no further. */
function drawCorner(x: number, deck: number): void {
  if (!inView(x, x, 14)) return;
  const { betonG, betonK, kirisA } = fjordPalette();
  const top = deck - 1;
  box(betonK, x - 10, top, 20, BOTTOM - top);
  box('rgba(255,255,255,0.14)', x - 10, top, 2, BOTTOM - top);
  box(kirisA, x + 4, top, 6, BOTTOM - top);
  for (let joint = top + 20; joint < BOTTOM; joint += 16) box('rgba(6,12,22,0.3)', x - 10, joint, 20, 1);
  box('rgba(6,12,22,0.35)', x - 10, top + 5, 20, 3);
  box(fjordPictures.mode === 'w' ? SNOW : betonG, x - 13, top, 26, 5);
}

function drawGirder({ x0, x1 }: Bridge, top: number): void {
  const { kiris, kirisU, kirisA } = fjordPalette();
  const from = Math.max(view.vL, x0 - FJ_KP.abut - FJ_KP.viya);
  const width = Math.min(view.vR, x1 + FJ_KP.abut + FJ_KP.viya) - from;
  if (width <= 0) return;
  box(kiris, from, top, width, 15);
  box(kirisU, from, top, width, 2);
  box(kirisA, from, top + 14, width, 5);
  if (lowTier()) return;
  box('rgba(6,12,22,0.3)', from, top + 2, width, 2.5);
  // It is cast in segments, no two of quite the same tone.
  for (let i = Math.ceil((from - x0) / GIRDER_JOINTS); x0 + i * GIRDER_JOINTS < from + width; i++) {
    const x = x0 + i * GIRDER_JOINTS;
    box(kirisA, x, top + 2, 1, 12);
    if (hash(i) < 0.5) box('rgba(255,255,255,0.035)', x + 1, top + 2, GIRDER_JOINTS - 1, 12);
  }
}

function drawPiers({ x0, x1 }: Bridge, top: number): void {
  const { betonK, kirisA } = fjordPalette();
  for (let x = x0 + FJ_KP.ayak / 2; x <= x1 - FJ_KP.ayak / 3; x += FJ_KP.ayak) {
    if (!inView(x, x)) continue;
    box(betonK, x - 16, top, 32, BOTTOM - top);
    box(kirisA, x + 8, top, 8, BOTTOM - top);
    box('rgba(6,12,22,0.35)', x - 16, top, 32, 5);
  }
}

const postStep = (): number => (lowTier() ? 72 : 36);

export function fjordKopruDeck(px: number, horizon: number): void {
  const bridge = fjKopruGeo(px);
  if (!bridge) return;
  const { x0, x1, left, right } = bridge;
  const palette = fjordPalette();
  if (right > left) {
    drawRailing(palette, FAR_RAIL, horizon, left, right, x0, postStep());
    box(palette.beton, left, horizon - 3, right - left, 3);
  }
  drawTransition(x0 - FJ_KP.abut, -1, horizon, true);
  drawTransition(x1 + FJ_KP.abut, 1, horizon, true);
  fjKopruLambalar(bridge, horizon - 16, 0.9, 0.7);
  drawEndBlock(x0 - FJ_KP.abut - 4, horizon);
  drawEndBlock(x1 + FJ_KP.abut - 8, horizon);
  drawGirder(bridge, horizon + DECK_DROP);
  drawPiers(bridge, horizon + DECK_DROP + 18);
}

const PAVED: number[] = [];

/** The bridge and its abutments have a pavement. */
export function fjordPaved(): readonly number[] {
  const bridge = fjKopruGeo(scene.px);
  PAVED.length = 0;
  if (bridge) PAVED.push(bridge.x0 - FJ_KP.abut, bridge.x1 + FJ_KP.abut);
  return PAVED;
}

/** Over the open span the road ends at the girder; on the abutments it is whole. */
export function fjordKopruKlip(px: number): void {
  const bridge = fjKopruGeo(px);
  if (bridge) clipToDeck(bridge.x0 + FJ_KP.abut, bridge.x1 - FJ_KP.abut);
}

export function fjordKopruOn(px: number, horizon: number): void {
  const bridge = fjKopruGeo(px);
  if (!bridge) return;
  const { ctx } = shell;
  const { x0, x1, left, right } = bridge;
  const deck = horizon + DECK_DROP;
  ctx.save();
  tiltWithGrade();
  drawCorner(x0 + FJ_KP.abut, deck);
  drawCorner(x1 - FJ_KP.abut, deck);
  ctx.globalAlpha = 0.45;
  drawTransition(x0 - FJ_KP.abut, -1, deck, false);
  drawTransition(x1 + FJ_KP.abut, 1, deck, false);
  ctx.globalAlpha = 0.5;
  const rail = fjordPictures.mode === 'w' ? RAIL_ON_SNOW : fjordPalette();
  if (right > left) drawRailing(rail, NEAR_RAIL, deck, left, right, x0, postStep());
  ctx.globalAlpha = 0.85;
  if (!lowTier()) fjKopruAskilar(bridge, NEAR_LEG, deck);
  ctx.globalAlpha = 1;
  drawPylons(bridge, horizon, NEAR_LEG);
  fjKopruLambalar(bridge, deck - 27, 0.75, 1);
  ctx.restore();
}

export function fjordClipFront(px: number): void {
  const bridge = fjKopruGeo(px);
  if (!bridge) return;
  const [left, right] = bridge.pylons;
  if (inView(left, left, 40) || inView(right, right, 40)) clipAround(() => bridge.pylons.forEach(tracePilon));
}
