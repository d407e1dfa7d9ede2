/** Notices, and the gifts that they carry. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, type Refused, Whole } from './common';

export interface Notice {
  /** Grows with time, and needs more than 32 bits. */
  id: number;
  ts: number;
  until: number;
  tr: string;
  en: string;
  /** An invitation: the room's code, its password, and who invites. */
  room?: string;
  pw?: string;
  frm?: string;
  gift_id?: number;
  gift_taken?: 1;
}

/** The body of `/noticeack`, `/giftack` and `/giftclaim`. */
export const IdBody = Type.Object({ id: Whole() });
export type IdBody = Static<typeof IdBody>;

export interface GiftClaimReply extends Ok {
  id: number;
}

/** 409 `taken`: claimed before. 404 `unknown`: there is no such gift for this player. */
export interface GiftRefused extends Refused, Pick<GiftClaimReply, 'id'> {}
