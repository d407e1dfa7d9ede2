/** The one description of a player's profile that leaves the device. */

import { onayKayitSave } from '../../account/consent';
import { AVA, account, CLOUD, NICK, type SavedRecord } from '../../account/state';
import { statsForSave } from '../../account/stats';
import { SP_ECON_VER } from '../../career/progress/backPay';
import { spDailyNeedSync } from '../../career/progress/daily';
import { progressForSave } from '../../career/progress/progress';
import { lvrKayit, lvrPendBirles } from '../../career/progress/ranks';
import { claimsForSave } from '../../career/progress/replays';
import { x5sKayit } from '../../career/result/adReward';
import { SP_REPLAY } from '../../career/state';
import { guard } from '../../core/guard';
import { fieldsOf, own } from '../../core/json';
import { career } from '../../drive/level';
import { ONB } from '../../firstrun/state';
import { airkKayit } from '../../garage/air/choices';
import { dmgSnap, readDamage } from '../../garage/damageStore';
import { FAV, favGocKayit, favKayit } from '../../garage/favourites';
import { ownsCar, SLOT_KEYS } from '../../garage/keys';
import { chosenCar } from '../../garage/loan';
import { garSnap } from '../../garage/record';
import { CARS_OWN, DMGS, GTP, garage, NEON, SKIN, SOLD } from '../../garage/state';
import { holdsNothingNew } from '../../rules/save/nothingNew';
import { rules } from '../../rules/state';
import { garTam, lsGet } from '../../shell/storage';
import { GAR_ALL, GT } from '../../vehicle/fitted';
import { vehicle } from '../../vehicle/state';

function garageFields() {
  guard(garSnap);
  dmgSnap();
  const chosen = chosenCar();
  // The tutorial's car is not the player's.
  const car = ownsCar(chosen) ? chosen : ONB.carPrev || 'hatch';
  // Not the live records, which may be a lent car's.
  const { u = {}, b = {} } = GAR_ALL[car] ?? {};
  return {
    upg: u,
    car,
    cars: CARS_OWN,
    sold: rules.CARSELL_ON ? SOLD : {},
    body: Object.fromEntries(SLOT_KEYS.map((key) => [key, b[key]])),
    gar: garTam(GAR_ALL),
    skins: SKIN,
    noads: garage.NOADS ? 1 : 0,
    airk: guard(airkKayit),
    gt: GT,
    gtp: GTP,
    neon: NEON,
    dmg: readDamage(own(DMGS, car)),
    dmgs: DMGS,
  };
}

function careerFields() {
  const retro = career.SP_RETRO;
  return {
    ...progressForSave(),
    lvr: guard(lvrKayit),
    econ: SP_ECON_VER,
    retro: retro ? { c: retro.c, done: retro.done } : undefined,
    spr: { day: SP_REPLAY.day, used: Math.trunc(SP_REPLAY.used) },
    sprClaims: claimsForSave(),
    x5s: guard(x5sKayit),
  };
}

const playerFields = () => ({
  nick: NICK.n || null,
  ava: AVA.i,
  fav: FAV.k || null,
  favs: favKayit(),
  favsGoc: favGocKayit(),
  stat: statsForSave(),
  shift: vehicle.SHIFT_MODE,
  tos: onayKayitSave(),
});

/** The player's own profile, also while a mission has lent a car. */
export function buildSave(): SavedRecord {
  return {
    money: garage.MONEY,
    tamper: lsGet('zq_tamper') === '1' ? 1 : 0,
    anchor: account.ANCHOR || undefined,
    rev: CLOUD.rev || undefined,
    spdq: spDailyNeedSync() ? 1 : undefined,
    save: { ...garageFields(), ...careerFields(), ...playerFields() },
  };
}

/** Whether a profile from the server holds nothing of value that this device lacks; its grades are then taken in. */
export function pendG4({ save }: { save?: unknown }): boolean {
  const addsNothing = guard(() => holdsNothingNew(save, buildSave().save)) === true;
  if (addsNothing) guard(lvrPendBirles, fieldsOf(save).lvr);
  return addsNothing;
}
