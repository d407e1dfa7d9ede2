/**
 * The accounts that this device has left because the server did not know them: its records were missing, and may be back.
 * Each is kept with what device and server know of each other. So whoever returns to one is as a player who has had no line
 * since, and the ordinary ways of the save bring along all that he has won, spent and chosen meanwhile.
 */

import { bakimAktif } from '../../account/maintenance';
import { askServer } from '../../account/server';
import { account, CLOUD } from '../../account/state';
import { spReplayStore } from '../../career/progress/replays';
import { fieldsOf, listOf, own, textOf } from '../../core/json';
import { balanceLost } from '../../garage/receipts';
import { loadSums, storeBalance, takeUpSums } from '../../garage/sums';
import { _L } from '../../i18n/text';
import type { Credentials } from '../../rules/wire/accounts';
import { INK } from '../../shell/palette';
import { restartLocked } from '../../shell/restart';
import { allOrNothing, getS, hasS, lsGet, lsRemove, lsSet, putS } from '../../shell/storage';
import { showToast } from '../../shell/toast';
import { lockProfile } from '../cloud/flight';
import { restartWouldDisturb } from '../cloud/moments';
import { SETTLED_MARKS } from '../cloud/restore';

interface EarlierAccount extends Credentials {
  /** The entries of `KEPT`, and the marks that were set, as they were stored. */
  entries: Record<string, unknown>;
}

const MOST_ACCOUNTS = 4;

/** What its server has of this device's saves, and the name by which its friends know it. */
const KEPT = ['zq_rev', 'zq_pend2', 'zq_cap2', 'zq_sums2', 'zq_told2', 'zq_nick2'] as const;

const VERDICTS = { auth: 'unknown', gone: 'deleted', kilit: 'known' } as const;

/** Newest first. */
const earlierAccounts = (): EarlierAccount[] =>
  listOf(getS('zq_earlier')).map((stored) => {
    const { uid, token, entries } = fieldsOf<EarlierAccount>(stored);
    return { uid: textOf(uid), token: textOf(token), entries: fieldsOf(entries) };
  });

const accountsWithout = (...uids: string[]): EarlierAccount[] =>
  earlierAccounts().filter(({ uid }) => !uids.includes(uid));

export const hasEarlierAccounts = (): boolean => hasS('zq_earlier');

/** Keeps the present account for later, and no longer the one that follows it. */
export function keepPresentAccount(successor: string): void {
  const { uid, token } = CLOUD;
  storeBalance();
  const entries = Object.fromEntries([...KEPT, ...SETTLED_MARKS].map((key) => [key, lsGet(key) ?? undefined]));
  putS('zq_earlier', [{ uid, token, entries }, ...accountsWithout(uid, successor)].slice(0, MOST_ACCOUNTS));
}

/** Restarts as another account, which takes over all that is here. `leave` stores what belongs to the two accounts alone. */
export function restartAs({ uid, token }: Credentials, leave: () => void): boolean {
  const stored = allOrNothing(() => {
    leave();
    putS('zq_cloud', { u: uid, t: token });
    spReplayStore(uid);
    lsSet('zq_cloud_kirli', '1');
  });
  if (stored) {
    lockProfile();
    restartLocked();
  } else showToast(_L('Kayıt bu cihaza yazılamadı — depolama alanını kontrol et.'), INK.red);
  return stored;
}

function returnTo(earlier: EarlierAccount): void {
  const { uid, entries } = earlier;
  const returned = restartAs(earlier, () => {
    keepPresentAccount(uid);
    for (const key of KEPT) lsRemove(key);
    for (const key of [...KEPT, ...SETTLED_MARKS]) if (entries[key]) lsSet(key, textOf(entries[key]));
    takeUpSums(balanceLost() && !entries.zq_money_lost);
  });
  if (!returned) loadSums(balanceLost());
}

/** What the server says of an account; nothing if its answer tells neither that it knows it nor that it does not. */
async function verdictOn(as?: Credentials): Promise<'known' | 'unknown' | 'deleted' | undefined> {
  const { status, ok, body } = await askServer('/gems', { as });
  if (ok && body?.ok) return 'known';
  return status === 401 ? own(VERDICTS, body?.error) : undefined;
}

/**
 * Whether the server knows neither the present account nor an earlier one. The present one is asked for first, since the
 * records may be back. To the newest that is known the game returns.
 */
export async function noneIsKnown(): Promise<boolean> {
  for (const earlier of [undefined, ...earlierAccounts()]) {
    const verdict = await verdictOn(earlier);
    if (account.lost === 'gone') return true;
    if (!verdict || !account.lost || CLOUD.kilit || bakimAktif()) return false;
    if (earlier && verdict === 'deleted') putS('zq_earlier', accountsWithout(earlier.uid));
    if (earlier && verdict === 'known') {
      if (!restartWouldDisturb()) returnTo(earlier);
      return false;
    }
  }
  return true;
}
