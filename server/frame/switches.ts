/** What the operator has set, in the database, so that it holds for every process at once. */

import type { GateCampaign, Maintenance, OldestBuilds } from '../../src/rules/wire/status';
import { createTable } from './database/columns';
import { prepared } from './database/prepared';
import type { Db, Migration } from './database/tables';

declare module './database/tables' {
  interface Tables {
    switches: { name: string; value: string };
  }
}

/** A service adds its own as it adds tables. */
export interface Switches {
  maintenance: Maintenance;
  /** Game builds below `game` are refused on the signed paths. */
  oldest: OldestBuilds & { game?: number };
  gate: GateCampaign;
  /** When a backup was last put in place, ms. */
  restored: number;
}

export const createSwitches: Migration = (db) =>
  createTable(db, 'switches', { name: 'text', value: 'text' }, { key: ['name'] });

const named = prepared((db, { name }: { name: string }) =>
  db.selectFrom('switches').select('value').where('name', '=', name),
);

export async function readSwitch<Name extends keyof Switches>(db: Db, name: Name): Promise<Switches[Name] | null> {
  const [row] = await named(db, { name });
  return row ? JSON.parse(row.value) : null;
}

export async function setSwitch<Name extends keyof Switches>(
  db: Db,
  name: Name,
  setting: Switches[Name] | null,
): Promise<void> {
  await db.deleteFrom('switches').where('name', '=', name).execute();
  if (setting === null) return;
  await db
    .insertInto('switches')
    .values({ name, value: JSON.stringify(setting) })
    .execute();
}
