/** The red trail (iz) that stretches behind tail lamps with speed, brake and nitro. */

import { clamp01, lerp, smoothstep } from '../../core/math';
import { curModule } from '../../drive/maps/current';
import { isikYagis, stopKaranlik } from '../../drive/weather/darkness';
import { GRADE_TILT } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { S } from '../../vehicle/state';
import { render } from '../state';
import { drawKeptLight, LIGHT_IDS, type Light } from './keptLight';
import { easeLight, type TailLamp, tailRx, tailRy, tailX, tailY } from './tailLamp';
import { drawLight } from './textures';

/** The trail's curve (eğri). */
export const IZ_EGRI = {
  /** km/h at which it begins, has faded in, and stops growing. */
  vMin: 20,
  vTam: 110,
  vUst: 220,
  /** Length in car units and opacity, from the least to the most. */
  L0: 8,
  L1: 220,
  a0: 0.05,
  a1: 0.5,
  /** Factors on length, opacity and height under nitro, and while braking (fren). */
  nosL: 1.75,
  nosA: 1.6,
  nosH: 1.45,
  frenA: 1.7,
  frenL: 0.85,
  /** What daylight (gündüz) leaves of the opacity, without and with braking. */
  gunduz: 0.15,
  gunduzFren: 0.7,
  aMax: 0.95,
  /** Rates per second at which length and opacity rise. */
  hizL: 1.6,
  hizA: 2.2,
} as const;

/** Length, opacity and height factor. */
interface Trail {
  L: number;
  a: number;
  h: number;
}

/** How dark it counts as in dry weather, rain and snow. */
const WEATHER_DARKNESS = [0, 0.55, 0.35];
const SWEEP_EVERY = 2;
const FORGET_AFTER = 5;

const IZ_H: Trail = { L: 0, a: 0, h: 1 };
const ownTrail: Trail = { L: 0, a: 0, h: 1 };
/** The opponents' trails with the game time at which each was last drawn, and that of the last sweep. */
export const IZ_PEER = { m: new Map<string, Trail & { t: number }>(), sup: 0 };

/** The trail that a car should have now (hedef: target), written into `out`. */
export function izHedef(
  kmh: number,
  nitro: boolean,
  braking: boolean,
  darkness: number,
  tier: number,
  out: Trail,
): Trail {
  const E = IZ_EGRI;
  const shown = tier > 0 && kmh > E.vMin;
  const fadeIn = shown ? smoothstep((kmh - E.vMin) / (E.vTam - E.vMin)) : 0;
  const growth = clamp01((kmh - E.vMin) / (E.vUst - E.vMin)) || 0;
  const daylight = lerp(braking ? E.gunduzFren : E.gunduz, 1, clamp01(darkness));
  out.L = lerp(E.L0, E.L1, growth ** 0.9) * fadeIn * (braking ? E.frenL : 1) * (nitro ? E.nosL : 1);
  out.a = Math.min(
    E.aMax,
    lerp(E.a0, E.a1, growth) * fadeIn * (braking ? E.frenA : 1) * (nitro ? E.nosA : 1) * daylight,
  );
  out.h = shown && nitro ? E.nosH : 1;
  return out;
}

/** The trail being drawn, in whole units, and how far it reaches past the lamp. */
const shown = { length: 0, ahead: 0, height: 0 };
/** A trail fades out towards its far end, so nobody sees it grow in steps of so many units. */
const LENGTH_STEP = 8;

const TRAIL: Light = {
  id: () => LIGHT_IDS.trails + (64 * (shown.length / LENGTH_STEP) + shown.ahead) * 64 + shown.height,
  extent: () => ({ x: -shown.length, y: -shown.height / 2, w: shown.length + shown.ahead, h: shown.height }),
  paint: () => drawLight('iz', 1, -shown.length, -shown.height / 2, shown.length + shown.ahead, shown.height),
};

/**
 * Draws a trail that ends `ahead` units past (x, y), `k` times as large. It lies along the road (düz: straight), not along
 * the body.
 */
export function izDuzCiz(
  x: number,
  y: number,
  length: number,
  ahead: number,
  height: number,
  alpha: number,
  k: number,
): void {
  const { ctx } = shell;
  const { globalAlpha } = ctx;
  const { a, b, c, d, e, f } = ctx.getTransform();
  const scale = Math.hypot(a, b);
  const mirror = a < 0 ? -1 : 1;
  const lean = -mirror * (S.grade + curModule().state.egA) * GRADE_TILT;
  const along = scale * Math.cos(lean);
  const up = scale * Math.sin(lean);
  shown.length = LENGTH_STEP * Math.max(1, Math.round(length / LENGTH_STEP));
  shown.ahead = Math.round(ahead);
  shown.height = Math.round(height);
  ctx.setTransform(mirror * along, up, -mirror * up, along, a * x + c * y + e, b * x + d * y + f);
  ctx.globalAlpha = globalAlpha * Math.min(1, alpha);
  drawKeptLight(TRAIL, 0, 0, k);
  ctx.globalAlpha = globalAlpha;
  ctx.setTransform(a, b, c, d, e, f);
}

function stepTrail(trail: Trail, speed: number, nitro: boolean, braking: boolean): void {
  const darkness = Math.max(stopKaranlik(), WEATHER_DARKNESS[isikYagis()]);
  const target = izHedef(Math.abs(speed) * KMH_PER_MS, nitro, braking, darkness, shell.EQN, IZ_H);
  trail.L = easeLight(trail.L, target.L, IZ_EGRI.hizL, 5);
  trail.a = easeLight(trail.a, target.a, IZ_EGRI.hizA, 4);
  trail.h = easeLight(trail.h, target.h, 6, 6);
}

function drawTrail(trail: Trail, lamp: TailLamp, scale: number): void {
  if (trail.a < 0.01 || trail.L < 3) return;
  const height = Math.max(7, 3.6 * tailRy(lamp.tailP)) * trail.h;
  izDuzCiz(tailX(lamp) * scale, tailY(lamp) * scale, trail.L, tailRx(lamp.tailP), height, trail.a, scale);
}

/** Steps and draws the own car's trail, in its frame; `lamp` is its lamp view. */
export function stopIzCiz(lamp: TailLamp): void {
  if (!render.ISIK_ON || shell.SCREEN !== 'game' || !S.running || shell.EQN === 0) {
    ownTrail.L = ownTrail.a = 0;
    return;
  }
  stepTrail(ownTrail, S.speed, !!S.nosOn && S.nosDelay <= 0, S.brake > 0.1);
  drawTrail(ownTrail, lamp, 1);
}

function sweepTrails(): void {
  if (Math.abs(S.time - IZ_PEER.sup) < SWEEP_EVERY) return;
  IZ_PEER.sup = S.time;
  for (const [uid, { t }] of IZ_PEER.m) {
    if (t > S.time || S.time - t > FORGET_AFTER) IZ_PEER.m.delete(uid);
  }
}

/** Draws an opponent's light trail from its origin: `n` is 1 under nitro, `br` above 0 while it brakes. */
export function peerIzCiz(
  uid: string,
  peer: { v: number; n?: number; br?: number },
  lamp: TailLamp,
  scale: number,
): void {
  if (!render.ISIK_ON || shell.EQN === 0) return;
  sweepTrails();
  let trail = IZ_PEER.m.get(uid);
  if (!trail) {
    trail = { L: 0, a: 0, h: 1, t: 0 };
    IZ_PEER.m.set(uid, trail);
  }
  trail.t = S.time;
  stepTrail(trail, peer.v, peer.n === 1, (peer.br ?? 0) > 0);
  drawTrail(trail, lamp, scale);
}
