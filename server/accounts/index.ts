/** Accounts: made without a name or a password, found again by an anchor or a cookie, locked and deleted. */

import { isOneOf } from '../../src/core/json';
import { type Credentials, type Profile, RecoverBody, RegisterBody } from '../../src/rules/wire/accounts';
import { LOCK_REASONS, type Ok } from '../../src/rules/wire/common';
import { schedule } from '../frame/jobs';
import { Refusal } from '../frame/refusal';
import { openRoute } from '../frame/routes';
import type { Command, Service } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { disconnection } from '../frame/sockets';
import { inTurn } from '../frame/turns';
import { inTransaction } from '../frame/work';
import { enterCode } from '../referral/entry';
import { handOver } from '../saves/profile';
import { deleteAccount, erasure, finishDeletion, repeatDeletions } from './deletion';
import { dropsKey, ownerOfKeptKey } from './keptKey';
import { addAnchor, issueToken, ownerOfAnchor, wasDeleted } from './keys';
import { authenticate, credentialsIn, refuseLocked } from './login';
import { createAccount, newUid, uidMeant, updateAccount } from './records';
import { migrations } from './tables';

const register = openRoute({
  method: 'POST',
  path: 'register',
  body: RegisterBody,
  perMinute: 1000,
  perDay: 3000,
  async handle(call): Promise<Credentials> {
    const { anchor, ref } = call.body;
    const known = anchor && (await ownerOfAnchor(call.db, anchor));
    if (known) return { uid: known, token: await issueToken(call, known) };
    const uid = newUid(call);
    await createAccount(call, uid);
    if (anchor) await addAnchor(call, anchor, uid);
    // A link with a wrong code must not cost the player his account.
    if (ref) await enterCode(call, uid, ref);
    return { uid, token: await issueToken(call, uid) };
  },
});

const noAccount = () => new Refusal(404, 'unknown');

const recover = openRoute({
  method: 'POST',
  path: 'recover',
  body: RecoverBody,
  // A town behind one address: every new app asks, and every browser that has been emptied. Even to guess one of a million
  // anchors of only eight signs would take decades.
  perMinute: 1000,
  perDay: 10_000,
  // A login is proved outside of any.
  transaction: false,
  async handle({ server, db, headers, address, socket, body: { anchor } }): Promise<Profile> {
    const uid = await (anchor ? ownerOfAnchor(db, anchor) : ownerOfKeptKey(server, headers));
    if (!uid) throw noAccount();
    const answer = async () => (socket.destroyed ? null : inTransaction(server, (work) => handOver(work, uid)));
    // Each is sent a whole save. Those behind one address wait for each other before they wait with all others.
    const withAll = () => inTurn(server, answer, 'recoveries');
    const profile = await inTurn(server, withAll, `recoveries of ${address}`);
    if (!profile) throw noAccount();
    return profile;
  },
});

/**
 * It checks the login itself: asked again after a lost answer, it must agree although the account is gone. Until nothing is
 * left of it, it says nothing; the game waits for half a minute, and can ask again.
 */
const deleteMe = openRoute({
  method: 'DELETE',
  path: 'me',
  transaction: false,
  async handle({ server, headers }): Promise<Ok> {
    const credentials = credentialsIn(headers.authorization);
    if (await wasDeleted(server, credentials)) {
      await finishDeletion(server, credentials.uid);
      return { ok: 1 };
    }
    const player = await authenticate(server, headers.authorization);
    refuseLocked(player);
    await deleteAccount(server, player.uid);
    return { ok: 1 };
  },
});

const commands: Command[] = [
  {
    usage: 'lock <account> <reason>',
    about: `locks a player out; the reason is one of ${LOCK_REASONS.join(', ')}`,
    async run({ db, now }, [account, locked]) {
      if (!isOneOf(LOCK_REASONS, locked)) throw new OperatorError(`The reason is one of ${LOCK_REASONS.join(', ')}.`);
      const uid = await uidMeant(db, account);
      await updateAccount(db, uid, { locked });
      await schedule(db, disconnection, uid, now);
      return `${uid} is locked.`;
    },
  },
  {
    usage: 'unlock <account>',
    about: "lets a player in again, from the game's next start",
    async run({ db }, [account]) {
      const uid = await uidMeant(db, account);
      await updateAccount(db, uid, { locked: null });
      return `${uid} is unlocked.`;
    },
  },
  {
    usage: 'delete <account>',
    about: 'deletes an account for good, for a player who cannot do it in the game',
    transaction: false,
    async run({ db, now, server }, [account]) {
      const uid = await uidMeant(db, account);
      await deleteAccount(server, uid);
      await schedule(db, disconnection, uid, now);
      return `${uid} is deleted.`;
    },
  },
];

export const accounts: Service = {
  name: 'accounts',
  migrations,
  routes: [register, recover, dropsKey({ ...deleteMe, access: 'player' })],
  jobs: [disconnection, erasure],
  commands,
  start: repeatDeletions,
};
