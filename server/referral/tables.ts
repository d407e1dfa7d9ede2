import { createTable } from '../frame/database/columns';
import type { Migration } from '../frame/database/tables';

declare module '../frame/database/tables' {
  interface Tables {
    /** Who has joined with whose code; `device` is the hash of his anchor, `reached` 1 from the milestone on. */
    referrals: { uid: string; inviter: string | null; device: string | null; entered: number; reached: number };
  }
}

export const migrations: Migration[] = [
  (db) =>
    createTable(
      db,
      'referrals',
      { uid: 'account', inviter: 'formerAccount', device: 'text?', entered: 'whole', reached: 'whole' },
      { key: ['uid'], unique: [['device']], indexes: [['inviter']] },
    ),
];
