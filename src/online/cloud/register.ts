/** Getting an account: the stored one, the one that an anchor or a cookie leads back to, or a new one. */

import { ev } from '../../account/events';
import { cloudRegister, entsSenkron } from '../../account/hooks';
import { type Answer, askServer, hasAccount } from '../../account/server';
import { account, CLOUD, REC } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { fieldsOf, numberFrom, textOf } from '../../core/json';
import { host } from '../../host/bridges';
import { keptKeyMark } from '../../rules/keptKey';
import type { RecoverBody, RegisterBody } from '../../rules/wire/accounts';
import { shell } from '../../shell/state';
import { getS, keepRoom, lsGet, lsRemove, lsSet, putS } from '../../shell/storage';
import { releaseHung, takeOff } from './flight';
import { storedRevision } from './receipts';
import { applyLinkedSave } from './restore';

/** An attempt's time-out, the pause that grows with each, and the age at which a pass counts as hung, ms. */
const RECOVERY = { timeout: 12_000, pause: 1500, hung: 45_000 };
const FIRST_PASS_ATTEMPTS = 3;
const BACKOFF = { first: 30_000, longest: 600_000 };
const LONGEST_RETRY_S = 3600;
/** The statuses that say for certain that no account is found. */
const NO_PROFILE = [400, 404, 405];

/** Takes credentials if both are there. */
function adopt(uid: unknown, token: unknown): boolean {
  if (!textOf(uid) || !textOf(token)) return false;
  Object.assign(CLOUD, { uid, token });
  return true;
}

function adoptStored(): boolean {
  const { u, t } = fieldsOf(getS('zq_cloud'));
  return adopt(u, t);
}

function readStartLink(): void {
  const invited = /[?&]ref=([a-z0-9]{6})/i.exec(shell.ZQQ)?.[1].toUpperCase();
  if (invited) lsSet('zq_ref', invited);
  account.REF_PEND = invited ?? /^[A-Z0-9]{6}$/.exec(lsGet('zq_ref') ?? '')?.[0] ?? '';
  // Whoever knows an anchor can fetch its account, so none is taken from a link that a stranger may have written.
  account.ANCHOR = (host.native && /[?&]anchor=([\w.-]{8,64})/.exec(shell.ZQQ)?.[1]) || '';
}

const hasKeptKey = (): boolean => attempt(() => document.cookie.split('; ').includes(keptKeyMark(location)), false);

export function loadCredentials(): void {
  if (lsGet('zq_cloud_kirli') === '1') {
    lsRemove('zq_cloud_kirli');
    markUnsaved();
  }
  if (adoptStored() && lsGet('zq_gone') === CLOUD.uid) account.lost = 'gone';
  CLOUD.rev = storedRevision();
  readStartLink();
  // A browser that stores nothing could not take the account in, and needs a new one for each launch.
  account.wayBack = account.ANCHOR !== '' || (!hasAccount() && hasKeptKey() && keepRoom());
}

/** The search for the account has not ended: a second account must not be made ("kilit": lock). */
export const recKilit = (): boolean => account.wayBack && !hasAccount() && (REC.st === 'bekle' || REC.st === 'ucuyor');

/** That search has met a busy server, and is waiting ("bekliyor") to try again. */
export const recBekliyor = (): boolean => recKilit() && (REC.st === 'bekle' || REC.n > 0);

/** The next wait, ms: longer each time, and spread so that a crowd does not return at once. */
function recGeriCekil(): number {
  const base = Math.min(BACKOFF.longest, BACKOFF.first * 2 ** REC.n++);
  return Math.round(base * (0.8 + 0.4 * Math.random()));
}

/** Ends a pass without a verdict. `asked` is the wait that a busy server has asked for, ms. */
function backOff(asked = 0): void {
  REC.st = 'bekle';
  REC.next = wallNow() + Math.max(asked, recGeriCekil());
  CLOUD.busy = false;
  ev(asked ? 'rst_rec429' : 'rst_rec5xx');
}

/** False for an answer that decides nothing. */
function takeVerdict({ status, body }: Answer<'/recover'>, whenNone: () => void): boolean {
  if (status === 429) {
    REC.r429 = REC.k;
    const seconds = numberFrom(body?.retry);
    backOff(seconds > 0 ? Math.min(seconds, LONGEST_RETRY_S) * 1000 : BACKOFF.longest);
  } else if (NO_PROFILE.includes(status)) {
    REC.st = '404';
    CLOUD.busy = false;
    whenNone();
  } else if (status === 200 && body?.uid && body.token) {
    REC.st = 'bulundu';
    CLOUD.busy = false;
    account.RST_SEBEP = 'recover';
    applyLinkedSave(body);
  } else return false;
  return true;
}

/** One pass of the search, if one is due. A profile that is found ends in a restart. */
function cloudRecover(whenNone: () => void): void {
  if (REC.st !== 'yok' && (REC.st !== 'bekle' || REC.next > wallNow())) return;
  const attempts = REC.st === 'yok' ? FIRST_PASS_ATTEMPTS : 1;
  const pass = ++REC.k;
  REC.st = 'ucuyor';
  REC.t0 = wallNow();
  takeOff();

  async function ask(made: number): Promise<void> {
    if (REC.k !== pass) return;
    const json: RecoverBody = { anchor: account.ANCHOR || undefined };
    const answer = await askServer('/recover', { json, anonymous: true, ms: RECOVERY.timeout });
    if (REC.k !== pass || takeVerdict(answer, whenNone)) return;
    if (made < attempts) setTimeout(ask, RECOVERY.pause * made, made + 1);
    else backOff();
  }
  void ask(1);
}

/** A sleeping phone stops the time-outs too. What the pass still brings is ignored. */
function abandonHungPass(): void {
  if (REC.st !== 'ucuyor' || wallNow() - REC.t0 <= RECOVERY.hung) return;
  backOff(REC.r429 === REC.k ? BACKOFF.longest : 0);
  REC.k++;
}

async function register(): Promise<void> {
  takeOff();
  const json: RegisterBody = { ref: account.REF_PEND || undefined, anchor: account.ANCHOR || undefined };
  const { body } = await askServer('/register', { json, anonymous: true });
  // The late answer to an earlier try must not swap the account in the middle of play.
  if (hasAccount() || CLOUD.kilit) return;
  CLOUD.busy = false;
  account.unreachable = !adopt(body?.uid, body?.token);
  if (account.unreachable) return;
  putS('zq_cloud', { u: CLOUD.uid, t: CLOUD.token });
  // Where no cookie leads to another account, this one's may lead back to it.
  account.fleeting = hasKeptKey() && getS('zq_cloud') === null;
  markUnsaved();
  lsRemove('zq_ref');
  account.REF_PEND = '';
  entsSenkron();
}

cloudRegister.define(() => {
  releaseHung();
  if (hasAccount() || CLOUD.busy || CLOUD.kilit || adoptStored()) return;
  abandonHungPass();
  if (account.wayBack && REC.st !== '404') cloudRecover(cloudRegister);
  else void register();
});
