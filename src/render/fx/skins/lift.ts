/** The front lift of a launch: how far it can go, how the car is drawn, and the bumper's sparks and sound. */

import { sfxOut } from '../../../audio/buses';
import type { Seconds } from '../../../audio/nodes';
import { ALMOST_SILENT, chain, filter, gain, jump, release, runningNoise, sndTarget } from '../../../audio/nodes';
import { audio } from '../../../audio/state';
import { wheelGeo } from '../../../carart/ownCar';
import { guard } from '../../../core/guard';
import { clamp, clamp01 } from '../../../core/math';
import { between } from '../../../core/random';
import { airkOfs } from '../../../garage/air/rideHeight';
import { shell } from '../../../shell/state';
import { LIFT_GEOMETRY } from '../../../vehicle/carGeometry.data';
import type { Car } from '../../../vehicle/cars';
import { CAR_UNIT } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { ownFx } from '../../lanes';
import { GROUND_DROP, HORIZON } from '../../layout';
import { emitSpark } from '../emit';
import { kfxSnd } from '../hooks';
import { smkYon } from '../smoke/version';
import type { ScrapeVoice } from '../state';
import { KFX_L, KFX_Q } from '../state';

/** Below this angle the car is drawn level, rad. */
const LEVEL = 0.0008;
/** A silent voice is kept this long for the next scrape. */
const LINGER: Seconds = 1.5;

const squatAt = (angle: number): number => Math.min(1, angle / KFX_L.max) * KFX_L.sq;
const kfxSq = (): number => squatAt(S.fxL);

/** How far below the road the rear bumper would be at an angle, in picture pixels. */
function kfxDepth(angle: number): number {
  const [bumperX, bumperY, hubX, hubY, groundY] = LIFT_GEOMETRY;
  return (hubX - bumperX) * Math.sin(angle) + (bumperY - hubY) * Math.cos(angle) + squatAt(angle) - (groundY - hubY);
}

/** The last ceiling found, and the air suspension's drop that it holds for. */
const ceiling = { drop: Number.NaN, angle: 0 };

/** The front lift's angle at which the rear bumper touches the road, rad. */
export function kfxTavan(): number {
  const drop = airkOfs() / CAR_UNIT;
  if (drop === ceiling.drop) return ceiling.angle;
  let low = 0;
  let high = KFX_L.max;
  for (let i = 0; i < 14; i++) {
    const middle = (low + high) / 2;
    if (kfxDepth(middle) + drop >= 0) high = middle;
    else low = middle;
  }
  ceiling.drop = drop;
  ceiling.angle = high;
  return high;
}

/** Tilts the context by a skin's front lift, about the car's rear hub. */
export function kfxRot(C: Car, scale: number): void {
  if (S.fxL <= LEVEL) return;
  const { ctx } = shell;
  const rear = wheelGeo()[0];
  const x = (rear.cx - C.ox) * scale;
  const y = (rear.cy - C.oy) * scale;
  ctx.translate(x, y + kfxSq() * scale);
  ctx.rotate(-S.fxL);
  ctx.translate(-x, -y);
}

/** Puts the front hub (x, y), moved by the front lift, into `KFX_Q`. */
export function kfxFront(
  wheels: readonly { cx: number; cy: number }[],
  C: Car,
  scale: number,
  x: number,
  y: number,
): void {
  const hubX = (wheels[0].cx - C.ox) * scale;
  const hubY = (wheels[0].cy - C.oy) * scale;
  const cos = Math.cos(S.fxL);
  const sin = Math.sin(S.fxL);
  KFX_Q.x = hubX + (x - hubX) * cos + (y - hubY) * sin;
  KFX_Q.y = hubY - (x - hubX) * sin + (y - hubY) * cos + kfxSq() * scale;
}

let sparksOwed = 0;

/** Sparks and sound of the scraping bumper. */
export function kfxScr(dt: number): void {
  sparksOwed += dt * KFX_L.hz[shell.EQN === 0 ? 0 : 1];
  for (; sparksOwed >= 1; sparksOwed--) {
    const { x, y, s } = ownFx(between(96, 104), HORIZON + GROUND_DROP);
    const colour = Math.random() < 0.55 ? '255,240,170' : '255,190,80';
    emitSpark(
      x,
      y - s,
      -between(90, 290) * s * smkYon(),
      -between(10, 70) * s,
      between(0.12, 0.32),
      between(1.4, 3) * s,
      colour,
    );
  }
  kfxSnd(dt, 0.45 + 0.55 * Math.min(1, Math.abs(S.speed) / 8));
}

function buildScrape(ac: AudioContext): ScrapeVoice | null {
  const out = sfxOut();
  if (!out) return null;
  const src = runningNoise(ac);
  const [rough, ring] = [filter(ac, 'bandpass', 900, 0.65), filter(ac, 'bandpass', 2800, 22)];
  const [tick, g] = [gain(ac, 0), gain(ac, 0)];
  chain(src, rough, g, out);
  chain(src, ring, tick, g);
  return { src, rough, ring, tick, g, wait: 0, idle: 0, on: false };
}

function scrape(voice: ScrapeVoice, t: Seconds, dt: Seconds, strength: number): void {
  voice.idle = 0;
  voice.g.gain.cancelScheduledValues(t);
  sndTarget(voice.g.gain, KFX_L.sg * strength, t, 0.025);
  sndTarget(voice.rough.frequency, 900 + 1700 * strength, t, 0.045);
  voice.wait -= clamp(dt, 0, 0.05);
  if (voice.wait > 0) return;
  voice.wait = 0.075 - Math.log(1 - Math.random()) / (2 + 10 * strength);
  sndTarget(voice.ring.frequency, between(1900, 4500), t, 0.003);
  const tick = voice.tick.gain;
  jump(tick, 0, t);
  tick.linearRampToValueAtTime(between(0.5, 1.1), t + 0.002);
  tick.exponentialRampToValueAtTime(ALMOST_SILENT, t + 0.055);
  tick.setValueAtTime(0, t + 0.065);
}

function rest(voice: ScrapeVoice, t: Seconds, dt: Seconds): void {
  if (voice.on) {
    voice.g.gain.cancelScheduledValues(t);
    sndTarget(voice.g.gain, 0, t, 0.02);
    voice.g.gain.setValueAtTime(0, t + 0.15);
    return;
  }
  voice.idle += dt;
  if (voice.idle <= LINGER) return;
  release(voice.src, voice.g);
  KFX_L.sx = null;
}

kfxSnd.define(function kfxSnd(dt: number, level: number): void {
  const { AC } = audio;
  if (!AC) return;
  const strength = S.muted ? 0 : clamp01(level);
  if (strength > 0) KFX_L.sx ??= guard(buildScrape, AC) ?? null;
  const voice = KFX_L.sx;
  if (!voice) return;
  if (strength > 0) scrape(voice, AC.currentTime, dt, strength);
  else rest(voice, AC.currentTime, dt);
  voice.on = strength > 0;
});
