// What keeps an engine's note from standing still: a shimmer after each upshift, and a slow drift at low speeds.

import { lerp, smoothstep, TAU } from '../../core/math';
import { mulberry32 } from '../../core/random';
import type { EngineFrame } from '../engine/frame';
import { heardGear } from '../engine/heardGear';
import type { Seconds } from '../nodes';
import type { SoundProfile } from '../profiles/profile';
import { type HeardCar, KTM, VD } from '../state';

/** Depths are those of intensity 2. */
const SHIMMER = { depth: 0.06, length: 0.4, cycles: 1.5 };
const DRIFT = { pitch: 0.015, levelDb: 0, fadesFromN: 0.5, goneAtN: 0.75, slowestHz: 0.5, fastestHz: 2 };

const ktmRnd = mulberry32(0x2f0a5eed);

/** The factor of an intensity on the layer's depths and gains. */
export const ktmSk = (intensity = KTM.sid): number => (intensity === 1 ? 0.5 : intensity === 3 ? 1.5 : 1);

const nextValue = (): number => 2 * ktmRnd() - 1;
const ktmAralik = (): Seconds => 1 / lerp(DRIFT.slowestHz, DRIFT.fastestHz, ktmRnd());

/** A value in -1..1 that eases from one random point to the next. */
const newWander = () => ({ from: 0, to: 0, since: 0, length: 1 });
type Wander = ReturnType<typeof newWander>;

const pitch = newWander();
const level = newWander();
let drifting = false;

function beginDrift(t: Seconds): void {
  drifting = true;
  pitch.from = level.from = 0;
  pitch.since = level.since = t;
  pitch.to = nextValue();
  level.to = nextValue();
  pitch.length = ktmAralik();
  level.length = ktmAralik();
}

function wander(path: Wander, t: Seconds): number {
  const age = t - path.since;
  if (age >= path.length) {
    // After a long pause it goes on from now instead of catching up.
    path.since = age > path.length + 2 ? t : path.since + path.length;
    path.from = path.to;
    path.to = nextValue();
    path.length = ktmAralik();
  }
  return lerp(path.from, path.to, smoothstep((t - path.since) / path.length));
}

function drift({ t, n }: EngineFrame): void {
  if (!drifting) beginDrift(t);
  const left = 1 - smoothstep((n - DRIFT.fadesFromN) / (DRIFT.goneAtN - DRIFT.fadesFromN));
  KTM.fMul *= 1 + DRIFT.pitch * ktmSk() * left * wander(pitch, t);
  KTM.gMul *= 10 ** ((DRIFT.levelDb * ktmSk() * wander(level, t)) / 20);
}

function shimmer(t: Seconds): void {
  const progress = (t - KTM.t0) / SHIMMER.length;
  if (progress < 0 || progress >= 1) KTM.t0 = -1;
  else
    KTM.fMul *=
      1 +
      SHIMMER.depth * ktmSk() * Math.sin(TAU * SHIMMER.cycles * progress) * 0.5 * (1 + Math.cos(Math.PI * progress));
}

/** Sets this frame's factors in `KTM`, and whether the equaliser should be heard. */
export function ktmTick(P: SoundProfile, car: HeardCar, now: EngineFrame): void {
  if (P.ktm) KTM.sid = P.ktm.sid;
  const row = now.running ? P.ktm : undefined;
  const gear = heardGear(car.gear);
  // While a gear drop runs the shimmer waits; the drop starts it when it ends.
  if (KTM.gSon > 0 && gear > KTM.gSon) KTM.t0 = VD.on ? -1 : now.t;
  if (car.gear !== 'N') KTM.gSon = gear;

  KTM.fMul = KTM.gMul = 1;
  KTM.mixHedef = row?.eq ? 1 : 0;
  if (!row?.vit) KTM.t0 = -1;
  if (KTM.t0 >= 0) shimmer(now.t);
  if (row?.can) drift(now);
  else drifting = false;
}

export function stopLiveliness(): void {
  KTM.t0 = -1;
  drifting = false;
}
