/** The hook holds: the crew brakes as one, and the container slides off the lorry. */

import { _L, _T } from '../../../i18n/text';
import { PXM } from '../../../shell/raceLayout';
import { showMsg } from '../../../vehicle/message';
import { S } from '../../../vehicle/state';
import { CHASE_COL } from '../../chase/helpers';
import { msn3Ropes } from '../crew';
import { MSN3_G0 } from '../geometry';
import { msn3Ev, msn3Log } from '../log';
import { msn3Kv } from '../rating';
import { msn3CrashBuf } from '../sound/crash';
import { msn3Horn } from '../sound/cues';
import { msn3SparksBack } from '../sparks';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy, CrewEvent } from '../types';
import { msn3HookMiss } from './press';

/**
 * Decides whether a hooked container comes off the lorry. Each frame msn3FrenTick weighs the
 * player's braking in MSN3.fren. It then either calls msn3DropStart, which unloads the container
 * and opens 'drop', or lets the hook tear and falls back to 'kanca'. msn3FrenSyncTick puts the
 * same braking in MSN3.syncB, where it lasts until the next tick. During 'fren' neither counts the
 * brake before the hook has landed.
 */
const EVENTS_KEPT = 32;
const HORN = 1.2;

/** The partner's car does it in the same frame. */
function msn3SyncApply(event: CrewEvent): void {
  if (event.k === 'fren') MSN3.syncB = event;
}

function msn3SyncEmit(event: Omit<CrewEvent, 't'>): void {
  const { sync } = MSN3;
  const stamped = { ...event, t: Math.round(S.time * 1000) / 1000 };
  sync.q.push(stamped);
  // Drops the oldest event, while `n` goes on counting those that have left the queue.
  if (sync.q.length > EVENTS_KEPT) sync.q.shift();
  sync.n++;
  msn3SyncApply(stamped);
}

/** The player's hook is on its way. */
const hookFlies = (): boolean => MSN3.hk?.st === 'fly';

function brakesTogether(): boolean {
  if (MSN3.ph === 'drop') return MSN3.K?.drop != null && MSN3.K.drop.st !== 'ground';
  return MSN3.ph === 'fren' && !hookFlies() && S.brake >= C.frenNeed;
}

/** Passes the player's braking on to his partner. */
export function msn3FrenSyncTick(dt: number): void {
  const change = S.speed - (MSN3.vPrevP ?? S.speed);
  // Stored before the early return, so that `change` spans one tick even when braking starts after
  // a long pause.
  MSN3.vPrevP = S.speed;
  MSN3.syncB = null;
  if (!C.frenSync || dt <= 0 || (MSN3.hookOwner ?? 0) !== 0 || !brakesTogether()) return;
  msn3SyncEmit({ k: 'fren', who: 0, b: MSN3.ph === 'drop' ? 1 : S.brake, dv: Math.min(0, change) });
}

function tearLoose(K: Convoy): void {
  MSN3.fren = null;
  K.ropes = msn3Ropes(0);
  // Set before the miss is booked: msn3HookMiss may end the heist, and nothing here may overwrite
  // what that sets.
  MSN3.ph = 'kanca';
  msn3Log('kanca');
  MSN3.ropeTaut = 0;
  msn3HookMiss(_T('✗ KANCA KOPTU — frene basmadın'), null);
}

export function msn3FrenTick(dt: number): void {
  const { fren, K } = MSN3;
  if (!fren || !K) return;
  if (hookFlies()) {
    MSN3.ropeTaut = 0;
    return;
  }
  const braking = S.brake >= C.frenNeed;
  fren.t += dt;
  // Letting go drains the hold but not `t`: 0.5 s of braking and 0.2 s without leave a hold of 0.3
  // at t = 0.7.
  fren.hold = Math.max(0, fren.hold + (braking ? dt : -dt));
  MSN3.ropeTaut = braking ? 1 : 0;
  if (fren.hold >= C.frenHold) {
    MSN3.fren = null;
    msn3DropStart(K);
  } else if (fren.t >= msn3Kv('frenMaxT')) tearLoose(K);
}

function unload(K: Convoy): void {
  const { konteyner, dorse } = MSN3_G0;
  const tirPos = K.pos;
  // From here K.pos is the container's middle, converted from pixels to metres; the lorry's own
  // place lives on in tirPos.
  const pos = tirPos + (konteyner.x + konteyner.w / 2) / PXM;
  // biome-ignore format: one concern a line
  Object.assign(K, {
    attached: false, load: true, free: false, tirPos, tirV: K.v, pos,
    h: dorse.postUst, rot: 0, latV: 0, laneQ: [], dLane: K.lane, dLaneVis: K.lane,
    drop: { t: 0, st: 'slide', h0: dorse.postUst, x0: pos - tirPos },
    ropes: msn3Ropes(0), horn: HORN,
  } satisfies Partial<Convoy>);
  // Only the player's rope is tied at first, so this must follow the reset of all ropes above.
  K.ropes[0] = 1;
}

export function msn3DropStart(K: Convoy): void {
  const { dorse } = MSN3_G0;
  unload(K);
  msn3Horn();
  MSN3.cine = { t: 0, lane: S.lane };
  MSN3.ph = 'drop';
  msn3Log('drop');
  msn3Ev('drop');
  MSN3.noTrf = C.noTrfAfterHook;
  if (C.sndCache) msn3CrashBuf();
  if (C.sparkBack) msn3SparksBack(10, dorse.bbox.x0, dorse.postUst, MSN3.fx.sd);
  showMsg(_L('📦 KONTEYNER KAYIYOR!'), CHASE_COL.caution, 1.6);
}
