/** A stored save as it goes out again. */

import { parseRecord } from '../../src/core/json';
import type { Profile } from '../../src/rules/wire/accounts';
import type { SpendProof } from '../../src/rules/wire/saves';
import { issueToken } from '../accounts/keys';
import { accountOf } from '../accounts/records';
import type { Player, Work } from '../frame/service';
import { entitlementsOf } from '../shop/holdings';
import { type SaveRow, storedSave } from './tables';

/** With the name that has been accepted: the one in a save is only a wish. */
export const savedProfile = (row: SaveRow, { nick }: Player): Record<string, unknown> => ({
  ...parseRecord(row.save),
  nick,
});

export const spendProof = (row: SaveRow): SpendProof => ({ r: row.rev, l: JSON.parse(row.spends) });

/** An account for another device, with a new token. Null before its first save: the device would start with nothing. */
export async function handOver(work: Work, uid: string): Promise<Profile | null> {
  const { db } = work;
  const account = await accountOf(db, uid);
  const row = await storedSave(db, uid);
  if (!account || !row) return null;
  return {
    uid,
    token: await issueToken(work, uid, account.nick),
    money: row.money,
    rev: row.rev,
    save: savedProfile(row, account),
    ents: await entitlementsOf(db, uid, row),
    gpg: account.gpg ? 1 : 0,
  };
}
