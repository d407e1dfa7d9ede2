/** Two saves of one account become one: what either owns or has won stays, and the incoming one's choices hold. */

import { entriesOf, fieldsOf, finite, isRecord, listOf, numberFrom, own, wholeFrom } from '../../core/json';
import { rules } from '../state';
import { favsBirlesim, favsGocDuz } from './favourites';
import { lvrBirlesim } from './ranks';

/** A saved profile as it arrives: any field may hold anything. */
type Save = Record<string, unknown>;

const LAST_CONSENT_VERSION = 1000;

const ascending = (numbers: number[]): number[] => [...new Set(numbers)].sort((a, b) => a - b);

/** Joins two records key by key. A key for which `join` gives nothing is left out. */
function joinRecords<T>(a: unknown, b: unknown, join: (a: unknown, b: unknown) => T | undefined): Record<string, T> {
  const [first, second] = [fieldsOf(a), fieldsOf(b)];
  const joined: Record<string, T> = {};
  for (const [key] of entriesOf({ ...first, ...second })) {
    const value = join(own(first, key), own(second, key));
    if (value !== undefined) joined[key] = value;
  }
  return joined;
}

/** The union ("birleşim") of two records ("nesne"), without their falsy entries; the second wins. */
export function zqBirlesimNesne(a: unknown, b: unknown): Record<string, unknown> {
  return joinRecords(a, b, (first, second) => second || first || undefined);
}

/** The union of two lists ("dizi") of numbers, ascending. */
export function zqBirlesimDizi(a: unknown, b: unknown): number[] {
  return ascending([...listOf(a), ...listOf(b)].map((entry) => finite(entry, Number.NaN)).filter(Number.isFinite));
}

/** Whether a value is a valid ("geçerli") consent to the terms: its version `v`, and its time `t` in ms. */
export function tosGecerli(consent: unknown): consent is { v: number; t: number } {
  const { v, t } = fieldsOf(consent);
  return typeof v === 'number' && Number.isInteger(v) && v >= 1 && v <= LAST_CONSENT_VERSION && finite(t, -1) >= 0;
}

function mergeConsent({ tos: ours }: Save, out: Save): void {
  const { tos: theirs } = out;
  if (tosGecerli(ours) && (!tosGecerli(theirs) || theirs.v < ours.v)) out.tos = { v: ours.v, t: ours.t };
  else if (!tosGecerli(theirs)) delete out.tos;
}

/** An owned car's time of purchase, 1 when that is unknown, and 0 for a car that is not owned. */
const ownershipStamp = (value: unknown): number => (value ? Math.max(1, finite(value)) : 0);

/** Merges owned cars and the marks of their sale into `out`: of a purchase and a sale, the later holds. */
export function zqCarsBirlesim(base: Save, incoming: Save, out: Save): void {
  const selling = rules.CARSELL_ON;
  if (!isRecord(base.cars) && !(selling && isRecord(base.sold))) return;
  const laterSale = (a: unknown, b: unknown) => Math.max(0, numberFrom(a), numberFrom(b)) || undefined;
  const laterPurchase = (a: unknown, b: unknown) => Math.max(ownershipStamp(a), ownershipStamp(b)) || undefined;
  const sold = selling ? joinRecords(base.sold, incoming.sold, laterSale) : {};
  const cars = joinRecords(base.cars, incoming.cars, laterPurchase);
  for (const [car, soldAt] of Object.entries(sold)) {
    if ((own(cars, car) ?? 0) > soldAt) delete sold[car];
    else delete cars[car];
  }
  out.cars = cars;
  if (Object.keys(sold).length) out.sold = sold;
  else delete out.sold;
}

function joinSkins(ours: Save, theirs: Save): Save {
  return { own: zqBirlesimNesne(ours.own, theirs.own), eq: theirs.eq ?? ours.eq };
}

function joinSlot(a: unknown, b: unknown): Save {
  const [ours, theirs] = [fieldsOf(a), fieldsOf(b)];
  return { eq: wholeFrom(theirs.eq ?? ours.eq), own: zqBirlesimDizi(ours.own, theirs.own) };
}

function joinGarage(ours: unknown, incoming: unknown): unknown {
  if (incoming === undefined) return ours;
  if (!isRecord(ours)) return incoming;
  const theirs = fieldsOf(incoming);
  return {
    u: theirs.u || ours.u,
    o: joinRecords(ours.o, theirs.o, (a, b) => (a || b ? Math.max(finite(a), finite(b)) : undefined)),
    b: joinRecords(ours.b, theirs.b, joinSlot),
  };
}

function joinNeon(a: unknown, b: unknown): Save {
  const [ours, theirs] = [fieldsOf(a), fieldsOf(b)];
  return {
    own: Boolean(ours.own || theirs.own),
    on: Boolean(isRecord(b) ? theirs.on : ours.on),
    col: wholeFrom(theirs.col ?? ours.col),
  };
}

const furtherProgress = (a: unknown, b: unknown): number => Math.max(wholeFrom(a), wholeFrom(b));

function joinWonLevels(a: unknown, b: unknown): number[] | undefined {
  if (!Array.isArray(a) && !Array.isArray(b)) return undefined;
  // What is no number is dropped: counted as 0, it would win a chapter's first level.
  const indices = [...listOf(a), ...listOf(b)].map((entry) => numberFrom(entry, Number.NaN));
  return ascending(indices.filter(Number.isFinite).map(wholeFrom));
}

/**
 * Merges `base` into `incoming`, which is changed and returned; `base` stays as it is, but may share records with the
 * result. The server's base is the stored save; the game's, after a conflict, is its own.
 */
export function zqSaveMerge(base: unknown, incoming: Save): Save;
export function zqSaveMerge(base: Save, incoming: unknown): Save;
export function zqSaveMerge(base: unknown, incoming: unknown): unknown;
export function zqSaveMerge(base: unknown, incoming: unknown): unknown {
  if (!isRecord(base)) {
    favsGocDuz(incoming);
    return incoming;
  }
  if (!isRecord(incoming)) return base;

  const out = incoming;
  mergeConsent(base, out);
  zqCarsBirlesim(base, incoming, out);
  favsBirlesim(base, incoming, out);
  if (isRecord(base.skins)) out.skins = joinSkins(base.skins, fieldsOf(incoming.skins));
  if (isRecord(base.gar)) out.gar = joinRecords(base.gar, incoming.gar, joinGarage);
  if (isRecord(base.neon) || isRecord(incoming.neon)) out.neon = joinNeon(base.neon, incoming.neon);
  lvrBirlesim(base, incoming, out);
  if (isRecord(base.prog)) out.prog = joinRecords(base.prog, incoming.prog, furtherProgress);
  if (isRecord(base.done)) out.done = joinRecords(base.done, incoming.done, joinWonLevels);
  return out;
}
