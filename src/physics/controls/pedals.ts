/** From fingers and keys to the three pedals of `S`. */

import { clamp01 } from '../../core/math';
import { modeFactor, modeHas } from '../../drive/mode';
import { pedgTick } from '../../render/controls/pedalGuide';
import { keys, PEDG, pointerMap, shell } from '../../shell/state';
import { lsGet, lsSet } from '../../shell/storage';
import type { PedalKey } from '../../vehicle/controlLayout';
import { PED_H, PED_Y, PEDALS } from '../../vehicle/controlLayout';
import { S } from '../../vehicle/state';

const ORDER: readonly PedalKey[] = ['clutch', 'brake', 'gas'];
/** How fast a pedal that nothing holds comes up, in travels a second. The brake has no spring. */
const SPRUNG = { clutch: 6.2, gas: 15.15 };
export const SPRUNG_KEY: Record<PedalKey, string> = { clutch: 'a', brake: 's', gas: 'd' };
const KEY_PRESS_RATE = 3.2;
const REACH = { x: 6, y: 20 };

/** The car itself works the pedal just now. */
const isLocked = (key: PedalKey): boolean => modeHas('pedalsLocked') || (key !== 'clutch' && modeHas('selfPropelled'));

/** The pedal's value under a finger at this height: the knob's top follows the finger. */
function pedalTravelAt(y: number): number {
  return clamp01((y - PED_Y - 12) / (PED_H - 48));
}

export function pedalHit(x: number, y: number): PedalKey | null {
  if (y < PED_Y - REACH.y || y > PED_Y + PED_H + REACH.y) return null;
  return ORDER.find((key) => x >= PEDALS[key].x - REACH.x && x <= PEDALS[key].x + PEDALS[key].w + REACH.x) ?? null;
}

export function setPedalFromY(key: PedalKey, y: number): void {
  if (isLocked(key)) return;
  S[key] = pedalTravelAt(y);
  if (key !== 'brake') return;
  PEDG.brkEl = 1;
  PEDG.brkSon = S.brake;
}

/** Whether its key or a finger holds a pedal, not counting the finger `except`. */
function isHeld(key: PedalKey, except?: number): boolean {
  if (keys[SPRUNG_KEY[key]]) return true;
  for (const id of pointerMap.keys()) if (id !== except && pointerMap.get(id)?.key === key) return true;
  return false;
}

/** "Brake is being held". */
export function pedgFrenTutuluyor(): boolean {
  return isHeld('brake');
}

/** "Let the brake go": in the hold mode, once nothing but the lifting finger holds what the player has set. */
export function pedgFrenBirak(liftingFinger?: number): void {
  if (shell.FREN_MOD !== 'tut' || !PEDG.brkEl || isHeld('brake', liftingFinger) || isLocked('brake')) return;
  S.brake = 0;
  PEDG.brkEl = 0;
  PEDG.brkSon = 0;
}

export function grabPedal(key: PedalKey, y: number, pointerId: number): void {
  let fingerY = y;
  pointerMap.set(pointerId, {
    type: 'pedal',
    key,
    move(g) {
      fingerY = g.y;
      setPedalFromY(key, fingerY);
    },
    resume: () => setPedalFromY(key, fingerY),
    release: key === 'brake' ? () => pedgFrenBirak(pointerId) : undefined,
  });
  setPedalFromY(key, y);
}

/** After the car has worked these pedals itself: each goes where its finger is, or comes up. */
export function takeHeldPedals(pedals = ORDER): void {
  for (const key of pedals) S[key] = 0;
  for (const { resume } of pointerMap.values()) resume?.();
}

export function keyboardPedals(dt: number): void {
  for (const key of ORDER) {
    if (!keys[SPRUNG_KEY[key]] || isLocked(key)) continue;
    S[key] = Math.min(key === 'gas' ? modeFactor('keyThrottle') : 1, S[key] + KEY_PRESS_RATE * dt);
  }
}

/** Keeps track of whose the brake's value is: a level that sets it is not the player leaving it on. */
function traceBrake(): void {
  const held = pedgFrenTutuluyor();
  PEDG.brkHeld = held;
  if (held) PEDG.brkEl = 1;
  else if (Math.abs(S.brake - PEDG.brkSon) > 1e-9) PEDG.brkEl = 0;
  if (PEDG.kbHeld) pedgFrenBirak();
  PEDG.kbHeld = keys[SPRUNG_KEY.brake] === true;
  if (S.brake <= 0.01) PEDG.brkEl = 0;
  PEDG.brkSon = S.brake;
}

export function springPedals(dt: number): void {
  if (!isLocked('clutch') && !isHeld('clutch')) S.clutch = Math.max(0, S.clutch - SPRUNG.clutch * dt);
  if (isLocked('gas')) return;
  if (!isHeld('gas')) S.gas = Math.max(0, S.gas - SPRUNG.gas * dt);
  traceBrake();
  pedgTick(dt);
}

/** Sets and stores whether the brake holds ("tut") when it is let go. */
export function frenModSet(mode: string): void {
  shell.FREN_MOD = mode === 'tut' ? 'tut' : 'acik';
  lsSet('zq_frenmod', shell.FREN_MOD);
  pedgFrenBirak();
}

export function loadBrakeMode(): void {
  shell.FREN_MOD = lsGet('zq_frenmod') === 'tut' ? 'tut' : 'acik';
}
