/** Hold the button, and let go while the cursor is on green. */

import { vib } from '../../../audio/sfx/haptics';
import { TAU } from '../../../core/math';
import { _L, _T } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Ropes } from '../crew';
import { msn3Ev, msn3Hint, msn3Log } from '../log';
import { msn3Fail } from '../outcome';
import { msn3Horn, msn3Tone } from '../sound/cues';
import { msn3SirenStart } from '../sound/siren';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { HookCond, Throw } from '../types';
import { msn3HookCond } from './condition';

/**
 * Runs the timing game that throws the hook. msn3HookPress opens a press in MSN3.hook,
 * msn3HookTick moves its cursor every frame, and msn3HookRelease or a timeout ends it. The outcome
 * goes through msn3HookOk, which opens 'fren', or msn3HookMiss, which counts the miss and starts
 * the cooldown. A hook that tears during braking comes back through msn3HookMiss as well.
 */
const LEFT_WINDOW = _T('✗ ISKA — pencereden çıktın');
const MISSED = _T('✗ ISKA — kanca sarılıyor');

const inLog = (cursor: number | null): string => cursor?.toFixed(2) ?? '-';

/** The cursor, 0 to 1, of a press held for so long. */
export const msn3HookCursor = ({ t }: { t: number }): number => 0.5 - 0.5 * Math.cos((TAU * t) / C.hookBarT);

/** Only people throw, and who presses first keeps the timing until a miss. */
export function msn3HookCanOwn(who: number): boolean {
  if (!C.hookRule) return who === 0;
  const human = MSN3.ekip[who] !== undefined && MSN3.ekip[who].rol !== 'bot';
  // A null owner means that the timing is free. msn3HookMiss clears it; a hit leaves it set, and
  // the brake sync reads it later.
  return human && (MSN3.hookOwner === null || MSN3.hookOwner === who);
}

/** True when the press is accepted. */
export function msn3HookPress(id: number | 'x' = 'x', who = 0): boolean {
  // One press at a time: an open one must end before the next, and a miss blocks new ones until
  // the cooldown has run out.
  if (!MSN3.on || MSN3.ph !== 'kanca' || MSN3.hook || MSN3.hookCool > 0) return false;
  if (!msn3HookCanOwn(who)) {
    msn3Ev(`hook_red:${who}`);
    return false;
  }
  if (MSN3.gyzBek || !msn3HookCond().ok) return false;
  MSN3.hookOwner = who;
  MSN3.hook = { t: 0, x: 0, id, who, badT: 0 };
  msn3Ev(`hook_press:${who}`);
  msn3Tone(880, 0.05, 0.05, 'square');
  vib(15);
  return true;
}

function startThrow(st: Throw['st']): void {
  MSN3.hk = { st, t: 0 };
  if (C.hookDual && MSN3.bots.length) MSN3.hkB = { st, t: 0 };
}

function speedUpLorry(): void {
  MSN3.tirBoosted = true;
  showMsg(_L('⚠ TIR HIZLANDI!'), CHASE_COL.bad, 1.8);
  msn3Horn();
}

/** `cursor` is null for a hook whose rope has torn. */
export function msn3HookMiss(text: string, cursor: number | null): void {
  // A null cursor means that nobody mistimed anything: the rope tore, and the hook snaps back
  // instead of flying short.
  startThrow(cursor === null ? 'snap' : 'miss');
  MSN3.hookOwner = null;
  MSN3.miss++;
  MSN3.hookCool = C.hookCool;
  MSN3.press = null;
  msn3Ev(`hook_miss:${inLog(cursor)}`);
  msn3Tone(220, 0.16, 0.06, 'sawtooth');
  vib([30, 30, 30]);
  showMsg(`${_L(text)} ${MSN3.miss}/${C.hookMissFail}`, CHASE_COL.warn, 1.6);
  // Failing comes first, so the miss that ends the heist doesn't speed up the lorry too.
  // tirBoosted limits the boost to once.
  if (MSN3.miss >= C.hookMissFail) msn3Fail('iska');
  else if (MSN3.miss >= C.hookMissBoost && !MSN3.tirBoosted) speedUpLorry();
}

export function msn3HookOk(perfect: boolean, cursor: number | null): void {
  if (perfect) MSN3.perfect++;
  MSN3.press = null;
  msn3Ev(`hook_ok:${perfect ? 'perfect' : 'ok'}:${inLog(cursor)}`);
  msn3Log('hooked');
  showMsg(perfect ? `${_L('PERFECT!')} ${_L('TUTTU!')}` : _L('TUTTU!'), CHASE_COL.good, 1.4);
  vib([40, 30, 60]);

  // Must come before the ropes are set, because hkB decides whether the second one is tied.
  startThrow('fly');
  if (MSN3.K) {
    MSN3.K.ropes = msn3Ropes(0);
    MSN3.K.ropes[0] = 1;
    if (MSN3.hkB) MSN3.K.ropes[1] = 1;
  }
  if (MSN3.hkB) msn3Ev('hook_dual');
  MSN3.fren = { t: 0, hold: 0 };
  MSN3.ph = 'fren';
  msn3Log('fren');
  MSN3.catchOn = false;
  msn3Hint('fren', _T('🛑 FRENE BAS — konteyner kaysın!'), 1.6);
  msn3SirenStart();
}

/** True when the hook holds. */
export function msn3HookRelease(who?: number): boolean {
  const { hook } = MSN3;
  if (!hook || (who !== undefined && who !== hook.who)) return false;
  // Cleared before judging, so a second release finds no press and returns false.
  MSN3.hook = null;
  const off = Math.abs(hook.x - 0.5);
  // Green lies around 0.5, edges included. If hookGreen were 0.1, a cursor at 0.42 would be 0.08
  // off and hold.
  const holds = off <= C.hookGreen;
  if (holds) msn3HookOk(off <= C.hookPerfect, hook.x);
  else msn3HookMiss(MISSED, hook.x);
  return holds;
}

function endPress(text: string): void {
  // Read before the press is cleared, or the log would lose where the cursor stood.
  const cursor = MSN3.hook?.x ?? null;
  MSN3.hook = null;
  msn3HookMiss(text, cursor);
}

export function msn3HookTick(dt: number, condition: HookCond): void {
  MSN3.hookWin = condition;
  const { hook } = MSN3;
  if (!hook) return;
  hook.t += dt;
  // Swings there and back: 0 at the start, 0.5 after a quarter of hookBarT, 1 after half, and 0
  // again after the whole.
  hook.x = msn3HookCursor(hook);
  // One good frame resets it, so only an unbroken spell outside the window aborts the press.
  hook.badT = condition.ok ? 0 : hook.badT + dt;
  if (C.hookAbortMiss && hook.badT >= C.hookAbortT) endPress(LEFT_WINDOW);
  else if (hook.t >= C.hookHoldMax) endPress(MISSED);
}
