/** The ropes between the crew and the container. */

import { trfPos } from '../../../drive/traffic';
import { S } from '../../../vehicle/state';
import { msn3Hit } from '../outcome';
import { msn3Kv } from '../rating';
import { msn3Creak } from '../sound/cues';
import { MSN3 } from '../state';
import { msn3Sync } from '../traffic';
import { MSN3_CFG as C } from '../tuning.data';
import type { Convoy } from '../types';

const CREAK_EVERY = 1.4;
const HIT_EVERY = 2;
/** The container bounces off the player: lanes a second, and m/s that he gains. */
const BOUNCE = { across: 1.2, push: 1.5 };
/** A bot's tail stays this far ahead of the container, m. */
const BOT_LEAD = 2;

/** A taut rope holds the player to hardly more than the container's speed. */
function holdBack(K: Convoy, dt: number): void {
  const most = K.v + msn3Kv('ropeHoldK');
  if (S.speed > most) {
    S.speed = most;
    MSN3.ropeTaut = 1;
    MSN3.creakT -= dt;
    if (MSN3.creakT <= 0) {
      MSN3.creakT = CREAK_EVERY;
      msn3Creak();
    }
  }
  K.pos = Math.max(K.pos, S.dist - C.ropeMax - 0.5);
}

/** The container catches up with the player and runs into him. */
function runInto(K: Convoy): void {
  if (K.v - S.speed > msn3Kv('dorseHitDv') && S.time - MSN3.lastDorseHit > HIT_EVERY) {
    MSN3.lastDorseHit = S.time;
    msn3Hit('dorsePull', C.dorseHitPlayer);
    K.latV += Math.random() < 0.5 ? -BOUNCE.across : BOUNCE.across;
    S.speed += BOUNCE.push;
  }
  K.v = Math.min(K.v, S.speed);
  K.pos = Math.min(K.pos, S.dist - C.ropeMin);
}

export function holdRopes(K: Convoy, dt: number): void {
  MSN3.ropeTaut = 0;
  const gap = S.dist - K.pos;
  if (gap > C.ropeMax) holdBack(K, dt);
  else if (gap < C.ropeMin) runInto(K);
}

export function leadBots(K: Convoy): void {
  for (const { tr } of MSN3.bots) {
    const least = K.pos + BOT_LEAD;
    if (trfPos(tr) < least) msn3Sync(tr, least, tr.v);
  }
}
