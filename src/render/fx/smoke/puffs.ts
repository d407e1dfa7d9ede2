/** The pool of tyre-smoke puffs and the fog bank behind the car: birth and motion. */

import { lerp, TAU } from '../../../core/math';
import { between, randomBelow, spread } from '../../../core/random';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { CARWHL, render } from '../../state';
import type { SmokeStyle } from './smoke.data';
import { BILLOW, PUFF_KINDS, SMOKE_STYLES, TS3_CFG } from './smoke.data';
import { retire, smkV, smkYon } from './version';

function newPuff() {
  return {
    /** Position in camera space, the car's scale at birth, and the push it got then (units/s). */
    x: 0,
    y: 0,
    s: 1,
    bvx: 0,
    bvy: 0,
    age: 0,
    life: 1,
    /** Radius at birth and at the end, and peak opacity. */
    r0: 1,
    r1: 1,
    a0: 1,
    /** Rotation and its rate, and height over width at birth. */
    rot: 0,
    vr: 0,
    flat: 1,
    kind: 0,
    /** 0 behind the cars, 1 in front. */
    layer: 1,
    /** Texture variant, and the phase of the sideways wobble. */
    tex: 0,
    ph: 0,
  };
}

/** The puffs of tyre smoke. */
export const TS3 = {
  /** The first `n` are alive. */
  pool: Array.from({ length: Math.max(...SMOKE_STYLES[5].cap) }, newPuff),
  n: 0,
  /** Fractions of a puff that are still owed: wheelspin by kind, engine drag, braking, and the trail (iz). */
  acc: [0, 0, 0, 0],
  dragAcc: 0,
  brkAcc: 0,
  izAcc: 0,
  /** The next hard wheelspin starts with a burst. */
  burstArmed: true,
  /** Counts the turns of the two wheels. */
  wheel: 0,
};

/** The fog bank: density 0..1, anchor in camera space, and scale. */
export const TS4 = { hz: 0, hx: 0, hy: 0, hs: 1 };

export const smokeStyle = (): SmokeStyle => SMOKE_STYLES[smkV()];
/** The most puffs of tyre smoke at this effects level. */
export const ts3Cap = (): number => smokeStyle().cap[shell.EQN];

/** Whether the car has been drawn lately enough for `CARWHL` to hold. */
export const wheelsKnown = (): boolean => S.time - CARWHL.t < 0.25;
export const skidding = (): boolean => S.lockup && Math.abs(S.speed) > 2;
/** Where the fog bank gathers: behind the car, or ahead of it when it reverses. */
export const bankHome = (): number => (smkYon() < 0 ? CARWHL.fx + 230 * CARWHL.s : CARWHL.bx - 40 * CARWHL.s);

const within = (range: readonly [number, number]): number => between(range[0], range[1]);
/** Smoke of dragged wheels is this much smaller and thinner. */
const DRAG_SHARE = 0.6;

/** Adds a puff of tyre smoke, if there is room. */
export function ts3Spawn(x: number, y: number, s: number, power: number, kind: number, drag = false): void {
  if (TS3.n >= ts3Cap()) return;
  const style = smokeStyle();
  const of = PUFF_KINDS[kind];
  const forward = smkYon();
  const share = drag ? DRAG_SHARE : 1;
  const p = TS3.pool[TS3.n++];
  p.kind = kind;
  p.s = s;
  p.age = 0;
  p.ph = between(0, TAU);
  p.tex = randomBelow(TS3_CFG.variants);
  p.rot = spread(0.4);
  p.vr = spread(of.turn);
  p.x = x + within(of.dx) * s * forward;
  p.y = y + within(of.dy) * s;
  p.bvx = within(of.vx) * s * forward;
  p.bvy = within(of.vy) * s;
  p.r0 = within(of.r0) * s * share;
  p.r1 = within(of.r1) * s * share * (1 - of.byPower * (1 - power));
  p.life = within(of.life) * (kind === BILLOW ? share : 1);
  p.a0 = (of.opacity[0] + of.opacity[1] * power) * share;
  p.flat = within(of.flat);
  p.layer = Math.random() < of.front ? 1 : 0;
  if (!style.bank) return;
  p.life *= of.dense[0] * style.life;
  p.r1 *= of.dense[1] * style.radius;
  p.a0 = Math.min(0.97, Math.min(0.95, 1.22 * p.a0) * style.opacity);
}

function moveBank(dt: number, air: number): void {
  const { bank } = smokeStyle();
  const spinning = S.spinVis > 0.3;
  if (bank && !spinning && !skidding()) TS4.hz = Math.max(0, TS4.hz - bank.clears * dt);
  TS4.hx += air * TS4.hs * dt;
  if (spinning && Math.abs(S.speed) < 3 && wheelsKnown()) TS4.hx = lerp(TS4.hx, bankHome(), Math.min(1, 0.8 * dt));
  if (!bank || TS4.hx < -400 - render.FOVL) TS4.hz = 0;
}

/** Moves and ages the puffs of tyre smoke. */
export function ts3Update(dt: number): void {
  const air = -S.speed * PXM;
  if (TS4.hz > 0) moveBank(dt, air);
  TS3.n = Math.min(TS3.n, ts3Cap());
  for (let i = TS3.n - 1; i >= 0; i--) {
    const p = TS3.pool[i];
    p.age += dt;
    if (p.age >= p.life || p.x < -160 - render.FOVL) {
      retire(TS3, i);
      continue;
    }
    // The push of its birth dies away while the passing air takes it up.
    const push = Math.exp(-1.6 * p.age);
    const carried = 1 - Math.exp(-2.2 * p.age);
    p.x += (p.bvx * push + (air * carried + 9 * Math.sin(p.ph + 3.1 * p.age)) * p.s) * dt;
    p.y += (p.bvy * push - PUFF_KINDS[p.kind].lift * p.s * p.age) * dt;
    p.rot += p.vr * dt;
  }
}

/** Clears the tyre smoke. */
export function ts3Reset(): void {
  TS3.n = TS3.dragAcc = TS3.brkAcc = TS3.izAcc = TS3.wheel = TS4.hz = 0;
  TS3.acc.fill(0);
  TS3.burstArmed = true;
}
