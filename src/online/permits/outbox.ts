/** Keeps the results of races until the server has acknowledged each. The storage is the caller's. */

import { attempt } from '../../core/guard';
import { fieldsOf, isCount, isRecord } from '../../core/json';
import { isAccountId, isPermitId } from './formats';

const MOST_ROWS = 128;
const LONGEST_ROW = 8192;

interface Row extends Record<string, unknown> {
  uid: string;
  epoch: number;
  /** The race's permit. */
  id: string;
  result: Record<string, unknown>;
}

interface Options {
  load(): unknown;
  /** Throws when it cannot store. */
  persist(rows: Row[]): void;
}

function isRow(value: unknown): value is Row {
  const { uid, epoch, id, result } = fieldsOf(value);
  const fits = attempt(() => JSON.stringify(value).length <= LONGEST_ROW, false);
  return isAccountId(uid) && isCount(epoch) && isPermitId(id) && isRecord(result) && fits;
}

const keyOf = ({ uid, epoch, id }: Record<string, unknown>): string => [uid, epoch, id].join(':');
const copyOf = (rows: Row[]): Row[] => JSON.parse(JSON.stringify(rows));

function readRows(stored: unknown): Row[] {
  const sound = Array.isArray(stored) && stored.length <= MOST_ROWS && stored.every(isRow);
  if (!sound || new Set(stored.map(keyOf)).size < stored.length) throw new Error('outbox_corrupt');
  return copyOf(stored);
}

export function createResultOutbox(options: Options) {
  if (typeof options?.load !== 'function' || typeof options.persist !== 'function') {
    throw new Error('outbox storage required');
  }
  let rows = readRows(options.load() ?? []);

  function commit(next: Row[]): true {
    options.persist(copyOf(next));
    rows = copyOf(next);
    return true;
  }

  return {
    /** False when that very record is waiting already. */
    put(record: unknown): boolean {
      if (!isRow(record)) throw new Error('result_invalid');
      const waiting = rows.find((row) => keyOf(row) === keyOf(record));
      if (waiting && JSON.stringify(waiting) !== JSON.stringify(record)) throw new Error('result_changed');
      if (waiting) return false;
      if (rows.length >= MOST_ROWS) throw new Error('outbox_full');
      return commit([...rows, record]);
    },

    pending: (uid: string): Row[] => copyOf(rows.filter((row) => row.uid === uid)),

    /** Only a receipt that accepts a row by name settles it; true when one was removed. */
    acknowledge(receipt: unknown): boolean {
      const named = fieldsOf(receipt);
      const rest = rows.filter((row) => keyOf(row) !== keyOf(named));
      return named.accepted === true && rest.length < rows.length && commit(rest);
    },

    size: (): number => rows.length,
  };
}
