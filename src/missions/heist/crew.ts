/** The player and the bots that drive with him, in fixed order. */

import { trfPos } from '../../drive/traffic';
import { S } from '../../vehicle/state';
import { MSN3 } from './state';
import { MSN3_CFG as C } from './tuning.data';
import type { MemberNow } from './types';

/** Asked for many times a frame, so the records are used again. */
const now: MemberNow[] = [];

/** Where everyone is at this moment. The list is the same at every call. */
export function msn3Ekip(): readonly MemberNow[] {
  const { ekip } = MSN3;
  now.length = ekip.length;
  for (let i = 0; i < ekip.length; i++) {
    const { rol, ad, bot } = ekip[i];
    now[i] ??= { rol, ad, lane: 0, rear: 0, v: 0, stumble: 0 };
    const entry = now[i];
    entry.rol = rol;
    entry.ad = ad;
    entry.lane = bot ? bot.tr.lane : S.laneVis;
    entry.rear = bot ? trfPos(bot.tr) : S.dist;
    entry.v = bot ? bot.tr.v : Math.max(0, S.speed);
    entry.stumble = bot ? bot.stumble : 0;
  }
  return now;
}

export const msn3EkipN = (): number => MSN3.ekip.length || C.ekipN;

export const msn3Ropes = (out: number): number[] => Array(msn3EkipN()).fill(out);

/** The speed that the container is pulled to: the mean, but not much more than the slowest. */
export function msn3EkipAvgV(): number {
  let sum = 0;
  let slowest = Number.POSITIVE_INFINITY;
  const crew = msn3Ekip();
  for (const { v } of crew) {
    sum += v;
    slowest = Math.min(slowest, v);
  }
  return crew.length ? Math.min(sum / crew.length, slowest * C.avgCapK) : 0;
}
