/** Nitro flames are set while physics and opponents are worked out, and drawn with the road's particles. */

import { clamp, clamp01, lerp, smoothstep } from '../../../core/math';
import { between, spread } from '../../../core/random';
import { onlyWatching } from '../../../drive/watching';
import { stopKaranlik } from '../../../drive/weather/darkness';
import { GRADE_TILT } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { pitchScale } from '../../../vehicle/rating';
import { RTOP } from '../../../vehicle/revs';
import { S } from '../../../vehicle/state';
import { hash } from '../../hash';
import type { RoadPass } from '../emit';
import { dropStale, emitSpark, inPass } from '../emit';
import { kfxFront } from '../skins/lift';
import { KFX_Q, NFX } from '../state';
import { egzYanList, onOwnCar, ownSideExits, ownTailPipe, tailPipeOf, underOwnCar } from './mouths';
import type { NitroFlame } from './nitroPicture';
import { nfxCiz } from './nitroPicture';

/** A flame's intensity, whether it burned in the last step, and the seconds left of its flare. */
type Burn = typeof NFX;

const FLARE_SECONDS = 0.18;
const OUT = 0.01;
/** A flame that has not been set for this long is not drawn, s. */
const STALE_SECONDS = 0.07;
const NEVER = -9;
const FULL_STRETCH_KMH = 260;
/** A side exit's flame points this much below the horizontal, rad. */
const SIDE_DIP = 0.2;
const MOST_FLAMES = 40;
const MOST_BURNERS = 24;
const OWN_KEYS = ['o0', 'o1'];

/** By car and exit: "o0" is the own car's first, "p7_1" the second of opponent 7. */
export const nitroFlames = new Map<string, NitroFlame>();
const burners = new Map<string, Burn & { phase: number; t: number; keys: string[] }>();

function nfxVer(burn: Burn, on: boolean, dt: number): void {
  if (on && !burn.was) burn.pop = FLARE_SECONDS;
  burn.a = clamp01(burn.a + (on ? 10 : -4.5) * dt);
  burn.was = on;
  burn.pop = Math.max(0, burn.pop - dt);
}

/** Smooth noise, 0..1. */
export function nfxN(t: number): number {
  const whole = Math.floor(t);
  return lerp(hash(whole), hash(whole + 1), smoothstep(t - whole));
}

const flicker = (phase: number): number =>
  0.55 * nfxN(31 * S.time + phase) + 0.3 * nfxN(83 * S.time + 7.3 + phase) + 0.15 * Math.random();

function newFlame(key: string): NitroFlame {
  const sd = key.charCodeAt(key.length - 1) % 3;
  return {
    x: 0,
    y: 0,
    ang: Math.PI,
    L: 0,
    H: 0,
    a: 0,
    nz: 0.5,
    pf: 0,
    gy: Number.NaN,
    dk: 0,
    rv: 0,
    ln: undefined,
    t: NEVER,
    sd,
  };
}

function nfxE(key: string): NitroFlame {
  let flame = nitroFlames.get(key);
  if (!flame) {
    if (nitroFlames.size > MOST_FLAMES) dropStale(nitroFlames, 1);
    flame = newFlame(key);
    nitroFlames.set(key, flame);
  }
  return flame;
}

/** Gives a flame its size and heading for this frame; the caller places it. `size` 1 is a full flame in lane 0. */
export function nfxSet(
  key: string,
  burn: Burn,
  size: number,
  side: boolean,
  tilt: number,
  kmh: number,
  nz: number,
): NitroFlame {
  const flame = nfxE(key);
  const pace = Math.min(1, kmh / FULL_STRETCH_KMH);
  flame.pf = burn.pop / FLARE_SECONDS;
  flame.L = 48 * size * (0.8 + 0.4 * nz) * (1 + 0.25 * pace) * (1 + 0.7 * flame.pf) * (side ? 0.9 : 1);
  flame.H = flame.L * 0.72 * (1 - 0.1 * pace) * (1 + 0.2 * flame.pf);
  flame.ang = Math.PI + tilt - (side ? SIDE_DIP : 0);
  flame.a = burn.a;
  flame.nz = nz;
  flame.dk = stopKaranlik();
  flame.t = S.time;
  return flame;
}

function bodyTilt(): number {
  const dive = Math.abs(S.speed) > 1 ? 1.5 * S.brake : 0;
  const pitch = dive - Math.max(0, S.accVis) * 0.425 * pitchScale() - 1.2 * S.spinVis;
  return 0.012 * clamp(pitch, -2.5, 2.5) - GRADE_TILT * S.grade;
}

function spit(x: number, y: number, s: number, side: boolean): void {
  const speed = between(90, 210) * s;
  const colour = Math.random() < 0.5 ? '255,176,80' : '170,205,255';
  emitSpark(x, y, -speed, side ? 0.15 * speed : spread(20) * s, between(0.14, 0.28), between(1, 1.9) * s, colour);
}

/** One step of the own nitro flame. */
export function nosFlame(): void {
  const on = S.nosOn > 0 && S.nosDelay <= 0;
  nfxVer(NFX, on, shell.FDT);
  if (NFX.a <= OUT || onlyWatching()) return;
  const strength = (0.62 + 0.22 * Math.min(1, S.gas) + 0.16 * Math.min(1, S.rpm / RTOP())) * Math.min(1, 1.15 * NFX.a);
  const nz = flicker(0);
  const tilt = bodyTilt();
  const cos = Math.cos(tilt);
  const sin = Math.sin(tilt);
  const exits = ownSideExits();
  const mouths = exits ?? ownTailPipe();
  for (let i = 0; i < mouths.length; i++) {
    kfxFront(mouths[i][0], mouths[i][1]);
    const { x: qx, y: qy } = KFX_Q;
    const { x, y, s } = onOwnCar(qx * cos - qy * sin, qx * sin + qy * cos);
    const flame = nfxSet(OWN_KEYS[i], NFX, strength * s, !!exits, tilt - S.fxL, Math.abs(S.speed) * KMH_PER_MS, nz);
    flame.x = x;
    flame.y = y;
    flame.gy = underOwnCar();
    if (on && shell.EQN > 0 && Math.random() < 18 * shell.FDT) spit(x, y, s, !!exits);
  }
}

/** An opponent's nitro flame. Called every frame: does nothing while it is off and no flame is left. */
export function nfxPeer(
  uid: string,
  on: boolean,
  x: number,
  y: number,
  k: number,
  lane: number,
  groundY: number,
  relative: number,
  carKey: string,
  angle: number,
  kmh: number,
): void {
  let burn = burners.get(uid);
  if (!burn) {
    if (!on) return;
    if (burners.size > MOST_BURNERS) dropStale(burners, 2);
    burn = { a: 0, was: false, pop: 0, phase: between(0, 60), t: 0, keys: [] };
    burners.set(uid, burn);
  }
  nfxVer(burn, on, shell.FDT);
  if (burn.a <= OUT) {
    burners.delete(uid);
    return;
  }
  burn.t = S.time;
  const exits = egzYanList(carKey, 0, false);
  const pipe = tailPipeOf(carKey);
  const nz = flicker(burn.phase);
  for (let i = 0; i < (exits?.length ?? 1); i++) {
    const mouth = exits?.[i] ?? pipe;
    burn.keys[i] ??= `p${uid}_${i}`;
    const flame = nfxSet(burn.keys[i], burn, 0.82 * Math.min(1, 1.15 * burn.a) * k, !!exits, angle, kmh, nz);
    flame.x = x + (mouth[0] - pipe[0]) * k;
    flame.y = y + (mouth[1] - pipe[1]) * k;
    flame.gy = groundY;
    flame.rv = relative;
    flame.ln = lane;
  }
}

const sceneFlame = newFlame('m');

/** Draws a flame at once (ani), for a mission that draws a car of its own. */
export function nfxAni(x: number, y: number, length: number, nz: number): void {
  sceneFlame.x = x;
  sceneFlame.y = y;
  sceneFlame.L = length;
  sceneFlame.H = 0.72 * length;
  sceneFlame.a = 1;
  sceneFlame.nz = nz;
  nfxCiz(sceneFlame);
}

/** Draws the nitro's flames. */
export function nfxDraw(pass: RoadPass): void {
  for (const flame of nitroFlames.values()) {
    const age = S.time - flame.t;
    // The back pass comes before this frame's opponents: their flames go to where the cars will be.
    if (age >= 0 && age <= STALE_SECONDS && inPass(flame, pass)) nfxCiz(flame, flame.rv * age);
  }
}
