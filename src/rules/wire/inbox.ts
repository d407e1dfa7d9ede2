/** Notices, and the gifts that they carry. */

import { type Static, Type } from '@sinclair/typebox';
import { type Ok, Whole } from './common';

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

/** A gift claimed before is answered with 409 `taken` and its `id`. */
export interface GiftClaimReply extends Ok {
  id: number;
}
