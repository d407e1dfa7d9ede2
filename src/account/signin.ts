/** Whether the account is linked to the game services' sign-in, by which another device finds it. */

import { attempt } from '../core/guard';
import { bridges } from '../host/bridges';
import { getS, putS } from '../shell/storage';
import { GL, GPG } from './state';

/** The build's switch: a player must sign in, or say that he is a guest. */
const GL_REQ = true;

export function loadSignIn(): void {
  GPG.linked = Boolean(getS('zq_gpg'));
  GL.guest = Boolean(getS('zq_guest'));
}

export const gpgReady = (): boolean => attempt(() => Boolean(bridges.ZQPGS?.ready?.()), false);

export function setGuest(guest: boolean): void {
  GL.guest = guest;
  putS('zq_guest', guest ? 1 : 0);
}

export function gpgSetLinked(linked: boolean): void {
  if (linked && GL.guest) setGuest(false);
  if (linked === GPG.linked) return;
  GPG.linked = linked;
  putS('zq_gpg', linked ? 1 : 0);
}

/** The same as `glGateOn`, by what is stored. Where it holds, the gate gives the name and nobody asks for one. */
export const glGateWouldShow = (): boolean => GL_REQ && !getS('zq_gpg') && !getS('zq_guest') && gpgReady();

/** Whether the menu's sign-in gate is on show. */
export const glGateOn = (): boolean => GL_REQ && !GL.guest && !GPG.linked && (GL.test || gpgReady());
