/** Getting an account, and taking it to another device. */

import { type Static, Type } from '@sinclair/typebox';
import { Anchor, type Ok, Text } from './common';

export const RegisterBody = Type.Object({ ref: Type.Optional(Text(16)), anchor: Type.Optional(Anchor) });
export type RegisterBody = Static<typeof RegisterBody>;

export interface Credentials {
  uid: string;
  token: string;
}

/** Without an anchor, a cookie tells which account is meant. */
export const RecoverBody = Type.Object({ anchor: Type.Optional(Anchor) });
export type RecoverBody = Static<typeof RecoverBody>;

/** What has been bought with money or gems. */
export interface Entitlements {
  gems?: number;
  noads?: 0 | 1;
  cars?: string[];
  skins?: string[];
  /** Cars whose gems are paid, and whose share of `coins` is not. */
  gemBek?: { kind: string; id: string; coins: number }[];
  /** Open refunds; `ref` is the car to take back. */
  revoke?: { kind: 'car'; id: number; ref: string }[];
  /** They could not be read. */
  revokeErr?: 1;
}

/** All that a device needs to become an account's: the answer of `/recover`, `/link`, and `/gpg` with `take`. */
export interface Profile extends Credentials {
  money: number;
  rev: number;
  save: Record<string, unknown>;
  ents: Entitlements;
  gpg: 0 | 1;
}

export interface LinkCodeReply {
  code: string;
}

export const LinkBody = Type.Object({ code: Type.String({ pattern: '^[a-z0-9]{8}$' }) });
export type LinkBody = Static<typeof LinkBody>;

/** The stand-in's codes are a player of one's choice, a point, and random letters and digits. */
export const SignInBody = Type.Object({
  code: Type.String({ minLength: 1, maxLength: 512 }),
  take: Type.Optional(Type.Literal(1)),
});
export type SignInBody = Static<typeof SignInBody>;

export interface SignedIn extends Ok {
  already: boolean;
  /** Of the player's profile at the game services. */
  name: string;
}

export type SignInReply =
  | SignedIn
  /** The sign-in belongs to this other account. */
  | ({ linked: true; nick: string | null } & Pick<Profile, 'money'>)
  | Profile;
