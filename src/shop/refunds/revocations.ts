/** After a refund the server takes a car back. The game removes it, says so, and keeps it out until that is confirmed. */

import { ev } from '../../account/events';
import { cloudHizli } from '../../account/hooks';
import { CLOUD, GEMS, REVK } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { entriesOf, fieldsOf, isRecord, listOf, own, textOf, type Unchecked } from '../../core/json';
import { garage } from '../../garage/state';
import { isKnownCar } from '../../rules/carTables';
import { BY_CAR, OF_DRIVEN_CAR } from '../../rules/save/withoutCar';
import type { Entitlements } from '../../rules/wire/accounts';
import type { SaveReply } from '../../rules/wire/saves';
import { onScreen } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { getS, lsGet, putS } from '../../shell/storage';
import { gemAracKilit } from '../buy/gemDelivery';
import { revkAracDusur, revkKalinti } from './removal';

type Save = Record<string, unknown>;

const MOST = { read: 10, remembered: 50, acknowledged: 8 };
const ACKNOWLEDGE_AGAIN_MS = 600_000;

/** Those that wait ("bekleyen") for a safe moment, by id; `tekrar` for a car that has come back. */
const REVK_BEK = new Map<number, { car: string; tekrar: boolean }>();
/** Those to send ("gönder") an acknowledgement for, each with the wall time from which it may go. */
const REVK_GON = new Map<number, number>();

const isId = (id: unknown): id is number => typeof id === 'number' && Number.isSafeInteger(id) && id > 0;
const isOurs = (): boolean => CLOUD.uid !== '' && REVK.uid === CLOUD.uid;

function reset(uid: string): void {
  Object.assign(REVK, { uid, ap: [], ac: {} });
  REVK_BEK.clear();
  REVK_GON.clear();
}

export function loadRevocations(): void {
  const { uid, ap, ac } = fieldsOf(getS('zq_revk'));
  reset(textOf(uid));
  if (!REVK.uid) return;
  REVK.ap = listOf(ap).filter(isId).slice(-MOST.remembered);
  for (const [id, car] of entriesOf(ac)) {
    if (/^[1-9]\d{0,14}$/.test(id) && isKnownCar(textOf(car))) REVK.ac[id] = textOf(car);
  }
}

function revkKaydet(): void {
  REVK.ap = REVK.ap.slice(-MOST.remembered);
  putS('zq_revk', REVK);
}

/** Until the server has closed its revocation, a car that was bought again would be taken away with its price. */
export function isBeingRevoked(car: string): boolean {
  const waiting = [...REVK_BEK.values()].map((revocation) => revocation.car);
  return isOurs() && [...Object.values(REVK.ac), ...waiting].includes(car);
}

type Revocation = NonNullable<Entitlements['revoke']>[number];

function carsListed(list: unknown): Map<number, string> {
  const cars = new Map<number, string>();
  for (const { kind, id, ref } of listOf(list)
    .slice(0, MOST.read)
    .map(fieldsOf<Revocation>)) {
    if (kind === 'car' && isId(id) && isKnownCar(textOf(ref))) cars.set(id, textOf(ref));
  }
  return cars;
}

function acknowledge(id: number): void {
  REVK_GON.set(id, REVK_GON.get(id) ?? 0);
  markUnsaved();
}

function takeListed(id: number, car: string): void {
  const tekrar = REVK.ap.includes(id);
  if (tekrar) REVK.ac[id] = car;
  if (tekrar && !revkKalinti(car)) acknowledge(id);
  else {
    REVK_GON.delete(id);
    if (!REVK_BEK.has(id)) REVK_BEK.set(id, { car, tekrar });
  }
}

/** Takes ("al") the server's list for the account `uid`. One that it could not read closes nothing. */
export function revkAl(list: unknown, uid: string | undefined, unreadable = false): void {
  if (!uid || uid !== CLOUD.uid) return;
  if (REVK.uid !== uid) reset(uid);
  const before = JSON.stringify(REVK.ac);
  const listed = carsListed(list);
  for (const id of [...Object.keys(REVK.ac).map(Number), ...REVK_GON.keys()]) {
    if (unreadable || listed.has(id)) continue;
    delete REVK.ac[id];
    REVK_GON.delete(id);
  }
  for (const [id, car] of listed) takeListed(id, car);
  if (JSON.stringify(REVK.ac) !== before) revkKaydet();
  revkUygula();
}

const accountLocked = (): boolean => lsGet('zq_kilit') === CLOUD.uid;

/** Something is bound to the driven car, or the save is about to be replaced. */
function mustWait(): boolean {
  if (CLOUD.kilit || shell.SAVE_KILIT || CLOUD.pend || accountLocked()) return true;
  return gemAracKilit() || onScreen('mplobby', 'mproom', 'mplb') || garage.BUY_CONF !== null || GEMS.busy;
}

/** What is only half ("yarım") done is tried again with the next list. */
function carryOut(id: number, car: string, tekrar: boolean): void {
  if (REVK.ap.includes(id) && !tekrar) return;
  revkAracDusur(car);
  REVK.ac[id] = car;
  REVK.ap = REVK.ap.filter((other) => other !== id);
  if (revkKalinti(car)) {
    REVK_GON.delete(id);
    ev('revoke_yarim');
  } else {
    REVK.ap.push(id);
    acknowledge(id);
    ev(tekrar ? 'revoke_tekrar' : 'revoke_car');
    cloudHizli();
  }
  revkKaydet();
}

/** Carries out ("uygula") the revocations that wait, if the moment is safe. */
export function revkUygula(): void {
  if (!isOurs()) REVK_BEK.clear();
  if (REVK_BEK.size === 0 || mustWait()) return;
  const waiting = [...REVK_BEK];
  REVK_BEK.clear();
  for (const [id, { car, tekrar }] of waiting) guard(carryOut, id, car, tekrar);
}

/** The revocations that the next push acknowledges. */
export function revkAckListe(): number[] {
  if (!isOurs()) return [];
  const due = [...REVK_GON].filter(([id, from]) => from <= wallNow() && !revkKalinti(own(REVK.ac, String(id)) ?? ''));
  return due.slice(0, MOST.acknowledged).map(([id]) => id);
}

/** Takes the server's confirmation ("onay") of the acknowledgements that were sent. */
export function revkOnay(sent: number[], { rvDone }: Unchecked<Pick<SaveReply, 'rvDone'>>): void {
  const closed = listOf(rvDone).filter(isId);
  for (const id of sent) REVK_GON.set(id, wallNow() + ACKNOWLEDGE_AGAIN_MS);
  for (const id of closed) {
    REVK_GON.delete(id);
    delete REVK.ac[id];
  }
  if (closed.length > 0) revkKaydet();
}

function keepLocal(car: string, local: Save, merged: Save): void {
  for (const field of BY_CAR) {
    const [ours, table] = [own(fieldsOf(local[field]), car), merged[field]];
    if (!isRecord(table)) continue;
    if (ours === undefined) delete table[car];
    else table[car] = structuredClone(ours);
  }
  if (!own(fieldsOf(fieldsOf(local.skins).eq), car)) delete fieldsOf(fieldsOf(merged.skins).eq)[car];
  if (merged.car === car) {
    merged.car = local.car;
    for (const field of OF_DRIVEN_CAR) if (local[field]) merged[field] = structuredClone(local[field]);
  }
  if (own(fieldsOf(local.cars), car)) return;
  if (merged.fav === car) merged.fav = local.fav && local.fav !== car ? local.fav : null;
  if (Array.isArray(merged.favs)) merged.favs = merged.favs.filter((favourite) => favourite !== car);
}

/** Filters ("süz") a merged save, so that the server's copy adds nothing about a refunded car. */
export function revkSuz(local: Save, merged: Save): void {
  if (isOurs()) for (const car of Object.values(REVK.ac)) keepLocal(car, local, merged);
}
