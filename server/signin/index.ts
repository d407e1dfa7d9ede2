/** Linking an account to a sign-in, by which another device finds it. Of the sign-in only a hash is kept. */

import { SignInBody, type SignInReply } from '../../src/rules/wire/accounts';
import { lockedPlayer } from '../accounts/login';
import { updateAccount } from '../accounts/records';
import { MINUTE } from '../frame/clock';
import { lockAccounts } from '../frame/database/transaction';
import { Refusal } from '../frame/refusal';
import { playerRoute } from '../frame/routes';
import { hashOf } from '../frame/secrets';
import type { Server, Service, Work } from '../frame/service';
import { inTransaction } from '../frame/work';
import { handOver } from '../saves/profile';
import { storedSave } from '../saves/tables';
import { gameServicesOf } from './gameServices';

const REMEMBER_MS = 10 * MINUTE;

interface Proof {
  gpg: string;
  name: string;
}

/** A code is good only once, yet it comes again when the player has chosen to switch accounts. */
async function proofOf(server: Server, uid: string, code: string): Promise<Proof> {
  const services = gameServicesOf(server);
  if (!services) throw new Refusal(403, 'disabled');
  const key = `sign-in:${uid}:${hashOf(code)}`;
  const remembered = await server.live.get(key);
  if (remembered) return { gpg: remembered, name: '' };
  const identity = await services.prove(code);
  if (!identity) throw new Refusal(403, 'verify');
  const gpg = hashOf(identity.id);
  await server.live.set(key, gpg, REMEMBER_MS);
  return { gpg, name: identity.name };
}

async function link(work: Work, uid: string, { gpg, name }: Proof, take: boolean): Promise<SignInReply> {
  const { db } = work;
  const owner = await db.selectFrom('accounts').select(['uid', 'nick']).where('gpg', '=', gpg).executeTakeFirst();
  if (owner?.uid === uid) return { ok: 1, already: true, name };
  await lockAccounts(db, [uid, owner?.uid ?? uid]);
  const saved = owner && (await storedSave(db, owner.uid));
  if (owner && saved) {
    const profile = take && (await handOver(work, owner.uid));
    return profile || { linked: true, nick: owner.nick, money: saved.money };
  }
  if ((await lockedPlayer(db, uid)).gpg) throw new Refusal(409, 'other');
  // An account that has never saved has nothing to come back to.
  if (owner) await updateAccount(db, owner.uid, { gpg: null });
  await updateAccount(db, uid, { gpg });
  return { ok: 1, already: false, name };
}

const signInRoute = playerRoute({
  method: 'POST',
  path: 'gpg',
  body: SignInBody,
  perMinute: 10,
  // No account stays locked while the platform is asked.
  transaction: false,
  async handle({ server, player: { uid }, body }) {
    const proof = await proofOf(server, uid, body.code);
    return inTransaction(server, (work) => link(work, uid, proof, body.take === 1));
  },
});

export const signIn: Service = { name: 'sign-in', routes: [signInRoute] };
