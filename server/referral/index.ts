/** Inviting friends into the game. */

import { ReferralBody, type ReferralInfo, type ReferralReply } from '../../src/rules/wire/rewards';
import { accountOf } from '../accounts/records';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import type { Service } from '../frame/service';
import { enterCode, entryBar } from './entry';
import { BOX_TIERS, boxesOf, MILESTONE, MOST_BOXES, WELCOME } from './rewards';
import { inviterOf, migrations } from './tables';

/**
 * `canEnter` is 0 for any bar, but `referred` is 1 only if he has already entered a code. So a
 * player who is merely too late gets 0 for both.
 */
const info = playerRoute({
  method: 'GET',
  path: 'mp/refinfo',
  async handle(call): Promise<ReferralInfo> {
    const { db, player } = call;
    const bar = await entryBar(call, player.uid);
    return {
      ok: 1,
      code: (await accountOf(db, player.uid))?.code ?? '',
      invited: (await inviterOf(db, player.uid)).invited,
      done: await boxesOf(db, player.uid),
      cap: MOST_BOXES,
      milestone: MILESTONE,
      welcome: WELCOME,
      canEnter: bar ? 0 : 1,
      referred: bar === 'already' ? 1 : 0,
      tiers: BOX_TIERS,
    };
  },
});

const enter = playerRoute({
  method: 'POST',
  path: 'mp/refenter',
  body: ReferralBody,
  perMinute: 10,
  async handle(call): Promise<ReferralReply> {
    // A string is the reason for a refusal, an object means that the code has counted. It counts
    // even if the inviter's list is full: then `pending` tells that a friend request waits for his
    // answer, and the two are not friends yet.
    const outcome = await enterCode(call, call.player.uid, call.body.code);
    if (typeof outcome === 'string') throw new Refusal(409, outcome);
    return { ok: 1, inviter: outcome.inviter.nick, pending: outcome.areFriends ? undefined : 1 };
  },
});

export const referral: Service = { name: 'referral', migrations, routes: [info, enter] };
