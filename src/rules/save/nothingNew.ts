/** Whether a save that waits on the server is stale. Whatever is malformed counts as new: in doubt it is applied. */

import { entriesOf, fieldsOf, finite, isRecord, listOf, numberFrom, own } from '../../core/json';

/** Whether `theirs` holds nothing of value that `ours` lacks. */
type Covered = (theirs: unknown, ours: unknown) => boolean;

const isAbsent = (value: unknown): boolean => value === undefined || value === null;
const optional = (covered: Covered, theirs: unknown, ours: unknown) => isAbsent(theirs) || covered(theirs, ours);

/** Theirs is a record, and each of its entries is covered by ours of the same key. */
const eachEntry =
  (covered: Covered): Covered =>
  (theirs, ours) =>
    isRecord(theirs) && entriesOf(theirs).every(([key, value]) => covered(value, own(fieldsOf(ours), key)));

const flag: Covered = (theirs, ours) =>
  (isAbsent(theirs) || typeof theirs === 'number' || typeof theirs === 'boolean') && (!theirs || Boolean(ours));

const numbers: Covered = (theirs, ours) => {
  const held = new Set(listOf(ours).map((entry) => numberFrom(entry, Number.NaN)));
  held.delete(Number.NaN);
  return Array.isArray(theirs) && theirs.every((entry) => held.has(numberFrom(entry, Number.NaN)));
};

const owned = eachEntry((theirs, ours) => !theirs || Boolean(ours));
const noneSold = eachEntry((soldAt, ownedHere) => !soldAt || !ownedHere);
const progress = eachEntry((theirs, ours) => numberFrom(theirs, Number.NaN) <= Math.max(0, numberFrom(ours)));
const wonLevels = eachEntry(numbers);
const slots = eachEntry((theirs, ours) => isRecord(theirs) && optional(numbers, theirs.own, fieldsOf(ours).own));

const garages = eachEntry((theirs, ours) => {
  const { o, u, b } = fieldsOf(ours);
  const ownedHere = (part: string) => Math.max(0, finite(own(fieldsOf(o), part)), finite(own(fieldsOf(u), part)));
  const levels = (table: unknown) =>
    isAbsent(table) ||
    (isRecord(table) &&
      entriesOf(table).every(([part, level]) => isAbsent(level) || finite(level, Number.NaN) <= ownedHere(part)));
  return isRecord(theirs) && levels(theirs.o) && levels(theirs.u) && optional(slots, theirs.b, b);
});

/** Whether their save holds no car, sale, part, skin, entitlement or won level that ours lacks. Grades don't count. */
export function holdsNothingNew(theirs: unknown, ours: unknown): boolean {
  return (
    isRecord(theirs) &&
    isRecord(ours) &&
    owned(theirs.cars, ours.cars) &&
    optional(noneSold, theirs.sold, ours.cars) &&
    garages(theirs.gar, ours.gar) &&
    isRecord(theirs.skins) &&
    optional(owned, theirs.skins.own, fieldsOf(ours.skins).own) &&
    isRecord(theirs.neon) &&
    flag(theirs.neon.own, fieldsOf(ours.neon).own) &&
    flag(theirs.noads, ours.noads) &&
    progress(theirs.prog, ours.prog) &&
    wonLevels(theirs.done, ours.done)
  );
}
