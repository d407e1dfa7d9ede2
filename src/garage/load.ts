import { loadGems } from '../account/gems';
import { STAT } from '../account/state';
import { isRecord, numberFrom } from '../core/json';
import { isKnownCar } from '../rules/carTables';
import { START_MONEY } from '../rules/money';
import { shell } from '../shell/state';
import { getS, keepRoom, lsGet, lsSet } from '../shell/storage';
import { GAR_ALL, type GarageRecord } from '../vehicle/fitted';
import { loadAccessoryChoices } from './air/choices';
import { loadAllowances } from './allowances';
import { earnRebase } from './earnings';
import { loadFavourites } from './favourites';
import { isLevelKey } from './keys';
import { oyunIziVar } from './legacyPlayer';
import { loadNeon } from './neon';
import { balanceLost, loadBalance, loadMoneyAnchor, loadReceipts, readOwned } from './receipts';
import { garApply, garSnap, numbersOf, readRecord, readSlots } from './record';
import { saveShop, saveUpg } from './saves';
import { loadSkins } from './skins';
import { CARS_OWN, garage, SOLD } from './state';
import { loadSums } from './sums';
import { loadTuning } from './tuning';
import { earnCoins } from './wallet';

/** The start money of earlier builds ("eski"). */
const START_MONEY_ESKI = 10_000;

function loadOwnedCars(): void {
  const stored = readOwned('zq_cars');
  if (isRecord(stored)) {
    for (const [car, stamp] of Object.entries(stored)) {
      if (stamp) CARS_OWN[car] = typeof stamp === 'number' && stamp > 1 ? stamp : 1;
    }
  } else if (oyunIziVar()) {
    garage.CARS_ESKI_KAYIT = true;
    CARS_OWN.hatch = 1;
  }
}

function loadSoldCars(): void {
  const stored = getS('zq_sold');
  if (!isRecord(stored)) return;
  for (const [car, time] of Object.entries(stored)) {
    if (isKnownCar(car) && numberFrom(time) > 0) SOLD[car] = numberFrom(time);
  }
}

function startEarnings(): void {
  earnRebase();
  if (STAT.earn === 0 && garage.MONEY > 0) STAT.earn = garage.MONEY;
}

/** The one set of parts that saves had before each car got a garage of its own. */
function singleSetRecord(): GarageRecord {
  const levels = numbersOf(getS('zq_upg'));
  const slots = getS('zq_body');
  const record: GarageRecord = {
    u: Object.fromEntries(Object.entries(levels).filter(([key]) => isLevelKey(key))),
    b: readSlots(slots),
  };
  if (!isRecord(slots) && levels.rims > 0) {
    const rims = Math.min(3, Math.trunc(levels.rims));
    record.b.wheels = { eq: rims, own: Array.from({ length: rims + 1 }, (_, variant) => variant) };
  }
  return record;
}

function loadGarages(): void {
  const stored = getS('zq_gar');
  shell.GAR_ALL_REF = GAR_ALL;
  if (!isRecord(stored)) {
    garage.GAR_LEGACY = true;
    GAR_ALL[garage.GARCUR] = singleSetRecord();
    return;
  }
  for (const [car, record] of Object.entries(stored)) {
    if (!isRecord(record)) continue;
    if (isKnownCar(car)) GAR_ALL[car] = readRecord(record);
    else shell.GAR_YABANCI = { ...shell.GAR_YABANCI, [car]: record };
  }
}

/** The body shell is no longer offered. What was paid for it is not credited. */
function removeShells(): void {
  garSnap();
  for (const record of Object.values(GAR_ALL)) {
    if (record?.b.shell) record.b.shell = { eq: 0, own: [0] };
  }
  garApply(garage.GARCUR);
}

function noteTampering(): void {
  if (!shell.TAMPER) return;
  lsSet('zq_tamper', '1');
  console.warn('[Torvessa] Kayıt imzası doğrulanamadı — ilgili ilerleme sıfırlandı.');
}

function grantStartMoney(): void {
  if (!lsGet('zq_start10k')) {
    if (lsGet('zq_grant_100k') || lsGet('zq_grant_250k')) return;
    earnCoins(START_MONEY);
    lsSet('zq_start10k', '1');
  } else if (!lsGet('zq_start25k')) {
    earnCoins(START_MONEY - START_MONEY_ESKI);
  } else return;
  lsSet('zq_start25k', '1');
  saveShop();
}

/** Once per device: forgets the parts that used to be drawn as vectors. */
function removeDrawnParts(): void {
  if (lsGet('zq_vecref')) return;
  for (const record of Object.values(GAR_ALL)) {
    for (const key of ['splitter', 'skirt', 'diffuser']) delete record?.b[key];
  }
  garApply(garage.GARCUR);
  lsSet('zq_vecref', '1');
  saveShop();
}

/** Reads the whole economy from storage. The cars must be registered before; the active car is restored after. */
export function loadGarage(): void {
  garage.NOADS = getS('zq_noads') === 1;
  loadFavourites();
  loadOwnedCars();
  loadSoldCars();
  loadBalance();
  loadSums(balanceLost());
  loadReceipts();
  loadMoneyAnchor();
  startEarnings();
  loadGarages();
  garApply(garage.GARCUR);
  removeShells();
  noteTampering();
  // Turns the unsigned entries of older builds into signed ones.
  saveShop();
  saveUpg();

  // Damage to what follows costs the player too little to be reported as tampering.
  loadTuning();
  grantStartMoney();
  removeDrawnParts();
  loadSkins();
  loadNeon();
  loadAccessoryChoices();
  loadGems();
  loadAllowances();
  shell.NO_ROOM = !keepRoom();
}
