/** Ramps and raised decks off which the cars of a networked race fly. */

import { thunk } from '../../../audio/sfx/chimes';
import { clink } from '../../../audio/sfx/impacts';
import { smoothstep } from '../../../core/math';
import { between, mulberry32, spread } from '../../../core/random';
import { GROUND_DROP, HORIZON, OWN_MID_X } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { ownFx } from '../../lanes';
import { emitPuff } from '../emit';
import { JMP } from '../state';
import { impactFx } from './impact';

/** Whether a room may ask for jumps ("bridge open"). No room may. */
export const KOPRU_ACIK = false;
/** Length of the ramp and of the deck behind it, and the deck's height, m. */
export const JMP_RAMP = 14;
export const JMP_L = 26;
export const JMP_H = 1.4;
/** Other cars don't fly: they sink back to the road over this distance, m. */
const GLIDE = 12;
const GRAVITY = 9.81;
const SEED_MASK = 0x7a3c9e1d;

function clearDecks(): void {
  JMP.list.length = JMP.airH = JMP.airV = JMP.h = JMP.landT = 0;
  JMP.air = false;
}

/** Clears the road jumps. */
export function jmpReset(): void {
  JMP.on = false;
  clearDecks();
}

/** Places the decks of a race, alike on every device that has its seed. */
export function jmpSetup(raceLength: number, seed: number): void {
  clearDecks();
  if (!JMP.on) return;
  const draw = mulberry32(seed ^ SEED_MASK);
  const shares = raceLength < 1200 ? [0.42 + 0.16 * draw()] : [0.26 + 0.1 * draw(), 0.62 + 0.1 * draw()];
  for (const share of shares) {
    const d0 = Math.round(raceLength * share);
    JMP.list.push({ d0, end: d0 + JMP_RAMP + JMP_L });
  }
}

/** The road's height at a distance, m. */
export function jmpRoadH(distance: number): number {
  for (const { d0, end } of JMP.list)
    if (distance >= d0 && distance <= end) return JMP_H * smoothstep((distance - d0) / JMP_RAMP);
  return 0;
}

/** How high traffic flies at a road position, m. */
export function jmpNpcH(position: number): number {
  for (const { end } of JMP.list)
    if (position > end && position < end + GLIDE) return JMP_H * (1 - smoothstep((position - end) / GLIDE));
  return jmpRoadH(position);
}

/** The sparks of a landing. */
export function jmpSparks(x: number, groundY: number, scale: number, relative: number, lane: number): void {
  for (let left = shell.EQN === 0 ? 14 : 26; left > 0; left--) {
    const [vx, vy] = [relative - between(60, 230) * scale, between(30, -120) * scale];
    const colour = Math.random() < 0.5 ? '255,170,60' : '255,236,150';
    emitPuff(
      x + spread(60) * scale,
      groundY - 2 * scale,
      vx,
      vy,
      between(0.2, 0.5),
      between(1.5, 3.4) * scale,
      colour,
    ).ln = lane;
  }
}

function takeOff(): void {
  JMP.air = true;
  JMP.h = JMP.airH = JMP_H;
  JMP.airV = 0.07 * S.speed;
  S.pitchV -= 0.9;
}

function jmpLand(): void {
  JMP.air = false;
  JMP.landT = 0.3;
  S.shake = Math.max(S.shake, 0.9);
  S.joltV -= 0.28;
  S.pitchV += 0.8;
  S.speed *= 0.97;
  impactFx(0.45);
  thunk();
  clink();
  const { x, y, s } = ownFx(OWN_MID_X, HORIZON + GROUND_DROP);
  jmpSparks(x, y, s, 0, S.laneVis);
}

/** Flies the car over road jumps, once the physics step has moved it on from `before` (m). */
export function jmpTick(dt: number, before: number): void {
  JMP.h = JMP.on ? jmpRoadH(S.dist) : 0;
  if (!JMP.on) return;
  JMP.landT = Math.max(0, JMP.landT - dt);
  if (!JMP.air) {
    for (const { end } of JMP.list) if (before <= end && end < S.dist && S.speed > 3) takeOff();
    return;
  }
  JMP.airV -= GRAVITY * dt;
  JMP.airH += JMP.airV * dt;
  if (JMP.airH <= JMP.h) jmpLand();
  else JMP.h = JMP.airH;
}
