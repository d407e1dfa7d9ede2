/** Where each field of a save from the server goes in the storage. The next start checks what it reads there. */

import { onayKayitAl } from '../../account/consent';
import { loadStats, statMerge } from '../../account/stats';
import { SP_ECON_VER, SP_RETRO_CAMPAIGN } from '../../career/progress/backPay';
import { lvrAl } from '../../career/progress/ranks';
import { isReplayClaim } from '../../career/progress/replays';
import { SP_REPLAY, SP_REPLAY_PENDING } from '../../career/state';
import { wallNow } from '../../core/clock';
import {
  entriesOf,
  fieldsOf,
  isOneOf,
  isRecord,
  listOf,
  numberFrom,
  own,
  textOf,
  textsOf,
  wholeFrom,
} from '../../core/json';
import { clamp } from '../../core/math';
import { career } from '../../drive/level';
import { airkPrefAl } from '../../garage/air/choices';
import { readDamage } from '../../garage/damageStore';
import { favAl } from '../../garage/favourites';
import type { AccessoryChoices } from '../../garage/state';
import { isKnownCar } from '../../rules/carTables';
import { LONGEST_NAME } from '../../rules/names';
import { SKINS } from '../../rules/skins.data';
import { getS, lsRemove, lsSet, putS, removeS } from '../../shell/storage';
import type { SignedKey } from '../../shell/storedKeys';

type Save = Record<string, unknown>;

const MOST_LEVELS = 1000;

/** What a save may leave out. */
// biome-ignore format: a table
const OPTIONAL_KEYS: readonly SignedKey[] = [
  'zq_prog', 'zq_done', 'zq_cars', 'zq_sold', 'zq_gar', 'zq_skin', 'zq_gt', 'zq_gtp', 'zq_neon', 'zq_dmg', 'zq_dmgs',
  'zq_nick', 'zq_ava', 'zq_stat', 'zq_gems', 'zq_spd', 'zq_ligtop',
];

/** Where another account's save is silent, this player's entries must not speak for it. */
export function forgetProfile(): void {
  for (const key of OPTIONAL_KEYS) removeS(key);
  // He has chosen that account: no earlier one shall ever replace it.
  removeS('zq_earlier');
  lsRemove('zq_airk');
}

function storeRecord(key: SignedKey, value: unknown): void {
  if (isRecord(value)) putS(key, value);
}

function claimsWith(saved: unknown, sameAccount: boolean) {
  const claims = sameAccount ? structuredClone(SP_REPLAY_PENDING) : [];
  for (const claim of listOf(saved).map((entry) => ({ mul: 1, ...fieldsOf(entry) }))) {
    if (!isReplayClaim(claim)) continue;
    const known = claims.find(({ id }) => id === claim.id);
    if (known) known.mul = Math.max(known.mul, claim.mul);
    else claims.push(claim);
  }
  return claims;
}

/** The levels won before the rewards were raised, by chapter. */
function backPayLists(save: Save, sameAccount: boolean): Record<string, unknown[]> {
  const lists = new Map<string, unknown[]>();
  const add = (source: unknown) => {
    for (const [key, list] of entriesOf(source)) {
      if (Array.isArray(list)) lists.set(key, [...new Set([...(lists.get(key) ?? []), ...list])]);
    }
  };
  const underOldRewards = numberFrom(save.econ) < SP_ECON_VER;
  add(underOldRewards ? save.done : save.spBaseline);
  for (const [key, count] of underOldRewards ? entriesOf(save.prog) : []) {
    if (!lists.has(key)) lists.set(key, [...Array(clamp(wholeFrom(count), 0, MOST_LEVELS)).keys()]);
  }
  const retro = fieldsOf(save.retro);
  if (retro.c === SP_RETRO_CAMPAIGN) add(retro.done);
  if (sameAccount) add(career.SP_RETRO?.done);
  return Object.fromEntries(lists);
}

/** Of two counts of paid replays the later day's holds, and on the same day the higher. */
function replayCounter(saved: unknown, sameAccount: boolean): typeof SP_REPLAY {
  const ours = sameAccount ? SP_REPLAY : { day: '', used: 0 };
  const theirs = { day: textOf(fieldsOf(saved).day), used: wholeFrom(fieldsOf(saved).used) };
  return theirs.day > ours.day || (theirs.day === ours.day && theirs.used > ours.used) ? theirs : ours;
}

export function storeCareer(save: Save, uid: string, sameAccount: boolean): void {
  putS('zq_spr_pending', { uid, claims: claimsWith(save.sprClaims, sameAccount) });
  putS('zq_spretro2', { c: SP_RETRO_CAMPAIGN, done: backPayLists(save, sameAccount) });
  putS('zq_econ2', 1);
  putS('zq_spr2', replayCounter(save.spr, sameAccount));
  storeRecord('zq_prog', save.prog);
  storeRecord('zq_done', save.done);
  lvrAl(save.lvr, sameAccount);
}

function storeDamage({ dmg, dmgs, car }: Save): void {
  if (isRecord(dmg)) putS('zq_dmg', readDamage(dmg));
  if (isRecord(dmgs)) putS('zq_dmgs', dmgs);
  else if (isRecord(dmg) && typeof car === 'string') putS('zq_dmgs', { [car]: readDamage(dmg) });
}

export function storeGarage(save: Save): void {
  const { cars, airk, skins, neon } = save;
  if (isRecord(cars)) {
    putS('zq_cars', cars);
    putS('zq_sold', fieldsOf(save.sold));
  }
  storeRecord('zq_gar', save.gar);
  if (isRecord(airk)) {
    const choices: AccessoryChoices = { lvl: {}, hornSel: {} };
    airkPrefAl(choices, airk);
    lsSet('zq_airk', JSON.stringify({ lvl: choices.lvl, horn: choices.hornSel }));
  }
  if (isRecord(skins)) putS('zq_skin', { own: skins.own || {}, eq: skins.eq || null });
  putS('zq_noads', save.noads ? 1 : 0);
  if (isKnownCar(textOf(save.car))) lsSet('zq_car', textOf(save.car));
  storeRecord('zq_gt', save.gt);
  storeRecord('zq_gtp', save.gtp);
  if (isRecord(neon)) putS('zq_neon', { own: Boolean(neon.own), on: Boolean(neon.on), col: wholeFrom(neon.col) });
  storeDamage(save);
}

export function storePlayer(save: Save, sameAccount: boolean): void {
  const t = wallNow();
  if (textOf(save.nick)) putS('zq_nick', { n: textOf(save.nick).slice(0, LONGEST_NAME), t });
  if (save.ava !== undefined && save.ava !== null) putS('zq_ava', { i: wholeFrom(save.ava), t });
  onayKayitAl(save.tos);
  favAl(save.fav, save.favs);
  // Another account's statistics start from the entry that has just been forgotten, and so replace this player's.
  if (!sameAccount) loadStats();
  statMerge(save.stat);
  if (isOneOf(['seq', 'h'], save.shift)) lsSet('zq_shift', save.shift);
}

/** What was bought with money or gems comes on top of the save. */
export function storeEntitlements(ents: Save, save: Save): void {
  if (ents.noads) putS('zq_noads', 1);
  if (typeof ents.gems === 'number') putS('zq_gems', wholeFrom(ents.gems));

  const cars = textsOf(ents.cars).filter(isKnownCar);
  if (cars.length > 0) {
    const owned = { ...fieldsOf(getS('zq_cars')) };
    for (const car of cars) owned[car] ||= 1;
    putS('zq_cars', owned);
  }

  const skins = textsOf(ents.skins).filter((id) => own(SKINS, id));
  if (skins.length > 0) {
    const saved = fieldsOf(save.skins);
    const entry = { own: { ...fieldsOf(saved.own) }, eq: { ...fieldsOf(saved.eq) } };
    for (const id of skins) {
      entry.own[id] = 1;
      entry.eq[SKINS[id].car] ||= id;
    }
    putS('zq_skin', entry);
  }
}
