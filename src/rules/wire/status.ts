/** The status server, which asks for no login and grants nothing, and the update manifest. */

import { type Static, Type } from '@sinclair/typebox';
import { Build, Uid } from './common';

/** The body of `/api/hello`, `/api/ping`, `/api/bye` and `/api/delete`. */
export const VisitBody = Type.Object({
  uid: Type.Optional(Type.Union([Uid, Type.Null()])),
  m: Type.Optional(Type.Union([Type.Literal('sp'), Type.Literal('mp')])),
});
export type VisitBody = Static<typeof VisitBody>;

export interface PingReply {
  /** False: the visit is not known. */
  ok: boolean;
  serverTime: number;
}

export interface HelloReply extends PingReply {
  uid: string;
}

/** Apps older than `minApk` are asked once to update. */
export interface GateCampaign {
  campaign: string;
  minApk: number;
  expiresAt: number;
}

export const GateQuery = Type.Object({ policy: Type.Literal('once-v1') });
export type GateReply = ({ ok: true; policy: 'once-v1' } & GateCampaign) | { ok: false };

export const GateHitBody = Type.Object({ apk: Build, vc: Build });
export type GateHitBody = Static<typeof GateHitBody>;

/** Maintenance ("bakım") and its expected end ("bitiş") in ms. */
export interface Maintenance {
  on: 1;
  bitis: number;
  id: string;
}

/** The oldest builds: of the game for online play; of the app for updating in place, for playing, and as advised. */
export interface OldestBuilds {
  mpmin?: number;
  minvc?: number;
  apkmin?: number;
  apkoner?: number;
}

/** `version.json`. */
export interface Manifest extends OldestBuilds {
  vc: number;
  sha256: string;
  size: number;
  bakim?: Maintenance;
  /** The 3D maps stay out of online races. */
  ag3d?: 0;
  /** Store, ad network and sign-in are stand-ins here, so the page may bring its own. */
  standIns?: 1;
}
