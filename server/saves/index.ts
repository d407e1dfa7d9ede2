/** The cloud save. */

import { dayAt } from '../../src/rules/day';
import { type LoadReply, PurchasesQuery, type PurchasesReply, SaveBody } from '../../src/rules/wire/saves';
import { keepsKey } from '../accounts/keptKey';
import { playerRoute } from '../frame/routes';
import type { Service } from '../frame/service';
import { entitlementsOf } from '../shop/holdings';
import { savedProfile, spendProof } from './profile';
import { acceptSave, MOST_SAVE_BYTES } from './save';
import { noteSize, sizeOf } from './sizes';
import { sumsOf } from './sums';
import { migrations, storedSave } from './tables';

const save = playerRoute({
  method: 'POST',
  path: 'save',
  body: SaveBody,
  mostBytes: MOST_SAVE_BYTES,
  // Every car tapped in a room is a save.
  perMinute: 60,
  bytesOf: sizeOf,
  handle: acceptSave,
});

const load = playerRoute({
  method: 'GET',
  path: 'load',
  perMinute: 30,
  bytesOf: sizeOf,
  async handle({ server, db, now, player }): Promise<LoadReply> {
    const row = await storedSave(db, player.uid);
    // Here and in `purchases` the size of the row is noted for `sizeOf`, through which the routes
    // learn at a later call how large this player's save is.
    noteSize(server, player.uid, row);
    const clock = { st: now, sg: dayAt(now) };
    // Before the first save there is no row, yet the clock still goes out. Revision 0 lies below
    // the 1 that a first save sent without `rev` is given.
    if (!row) return { updated_at: 0, money: 0, save: null, hjs: null, ...clock };
    return { updated_at: row.rev, money: row.money, save: savedProfile(row, player), hjs: spendProof(row), ...clock };
  },
});

const purchases = playerRoute({
  method: 'GET',
  path: 'purchases',
  query: PurchasesQuery,
  bytesOf: sizeOf,
  async handle({ server, db, player, query: { dev } }): Promise<PurchasesReply> {
    const stored = await storedSave(db, player.uid);
    noteSize(server, player.uid, stored);
    const { rev = 0, money = 0, sid = null } = stored ?? {};
    // Without `dev` no sums are looked up. An empty list is truthy and goes out as it is: the
    // balance holds none of this device's launches. Undefined means that this is not known.
    const sums = dev && sumsOf(stored, dev);
    return { ok: 1, rev, money, sid, sums: sums || undefined, ents: await entitlementsOf(db, player.uid, stored) };
  },
});

export const saves: Service = { name: 'saves', migrations, routes: [keepsKey(save), load, purchases] };
