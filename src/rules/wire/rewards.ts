/** The daily login reward, and the rewards for inviting friends. */

import { type Static, Type } from '@sinclair/typebox';
import { Build, type Ok, Text } from './common';

interface DailyState {
  /** Days claimed in this cycle. */
  idx: number;
  cycles: number;
  /** When the next day begins, ms. */
  next: number;
}

export interface DailyReply extends DailyState {
  can: boolean;
}

export const DailyClaimBody = Type.Object({ vc: Type.Optional(Build) });
export type DailyClaimBody = Static<typeof DailyClaimBody>;

/** A second claim on one day is refused with `done`. */
export interface DailyClaimReply extends DailyState {
  coin: number;
  gem: number;
  gift: { id: number; claim: 1 };
}

export interface ReferralInfo extends Ok {
  code: string;
  invited: number;
  done: number;
  cap: number;
  milestone: number;
  welcome: number;
  canEnter: 0 | 1;
  referred: 0 | 1;
  /** The boxes: key, coins, probability. */
  tiers: readonly { k: string; amt: number; p: number }[];
}

export const ReferralBody = Type.Object({ code: Text(16) });
export type ReferralBody = Static<typeof ReferralBody>;

export type ReferralRefusal = 'code' | 'already' | 'late' | 'self' | 'device_used';

export interface ReferralReply extends Ok {
  inviter: string | null;
  /** He has many friends, and has yet to say yes to one more. */
  pending?: 1;
}
