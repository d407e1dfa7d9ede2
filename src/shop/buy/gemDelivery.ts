import { ev } from '../../account/events';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { modeHas } from '../../drive/mode';
import { MP } from '../../drive/racers';
import { tellCarShop } from '../../garage/feedback';
import { ownsCar } from '../../garage/keys';
import { bodyPart, upgMax, upgradePart } from '../../garage/levels';
import { lansmanTeslim } from '../../garage/paint';
import { gemGarKaydi, storedLevels } from '../../garage/record';
import { carOwnStamp, saveCars, saveShop, saveUpg } from '../../garage/saves';
import { CARS_OWN, garage, NEON, type PurchaseItem, UOWN } from '../../garage/state';
import { buyWithGemWorth, cutBackTo, spendCoins } from '../../garage/wallet';
import { _L } from '../../i18n/text';
import { LIG_ONAY, LIG3Q, PRIZE } from '../../league/state';
import { isKnownCar, KIT_MAX } from '../../rules/carTables';
import { shell } from '../../shell/state';
import { C_LABEL } from '../../vehicle/cars';
import { BODY, GAR_ALL } from '../../vehicle/fitted';
import { UPG } from '../../vehicle/state';
import { airkTeslim } from './airDelivery';
import { celebrate, levelLabel, variantLabel } from './partTexts';

// Delivering ("teslim") what gems have paid for. The answer may come on any screen, so the item goes to the car it
// was bought for, and nothing is fitted in the middle of a race.

/** Each of these returns the toast, or null when the item cannot be delivered. `fit` is false during a race. */
function deliverLevel(key: string, level: number, car: string, fit: boolean): string | null {
  const part = upgradePart(key);
  if (!part || level < 1 || level > upgMax(key)) return null;
  const live = car === garage.GARCUR;
  const owned = live ? UOWN[part.key] : storedLevels(GAR_ALL[car], part.key).owned;
  if (owned !== level - 1) return null;
  const { u, o } = live ? { u: UPG, o: UOWN } : gemGarKaydi(car);
  o[part.key] = level;
  if (fit) u[part.key] = level;
  return _L('YÜKSELTİLDİ: ') + levelLabel(part, level);
}

function deliverVariant(key: string, index: number, car: string, fit: boolean): string | null {
  const part = bodyPart(key);
  const variant = part?.variants[index];
  if (!part || !variant || index < 1 || (variant.cars && !variant.cars.includes(car))) return null;
  if (key === 'kit' && index > (KIT_MAX[car] ?? 10)) return null;
  const slot = car === garage.GARCUR ? BODY[part.key] : gemGarKaydi(car).b[key];
  if (!slot || slot.own.includes(index)) return null;
  slot.own.push(index);
  if (fit) slot.eq = index;
  return _L('SATIN ALINDI: ') + variantLabel(part, index);
}

/** Delivers an upgrade level or a body variant ("parça": part) to a car and takes the coin share; false if refused. */
export function gemTeslimParca(meta: PurchaseItem, car: string, coin: number): boolean {
  const { kind, id = '', lvl = 0 } = meta;
  const live = car === garage.GARCUR;
  if (!isKnownCar(car) || !(live || ownsCar(car)) || !(coin >= 0 && coin <= garage.MONEY)) return false;
  if (kind !== 'upg' && kind !== 'body') return false;
  const fit = !live || shell.SCREEN !== 'game';
  const message = (kind === 'upg' ? deliverLevel : deliverVariant)(id, Math.trunc(lvl), car, fit);
  if (message === null) return false;

  spendCoins(kind === 'upg' ? 'gem_parca' : 'gem_kasa', coin, { ...meta, car });
  if (!live) ev('gem_teslim_bsk');
  else if (kind === 'upg') saveUpg();
  saveShop();
  celebrate(coin, message, live && fit);
  return true;
}

/** The active car ("araç") must not change now. */
export function gemAracKilit(): boolean {
  return (
    shell.SCREEN === 'game' || MP.active || MP.searching || modeHas('lesson') || LIG3Q.on || LIG_ONAY.on || PRIZE.active
  );
}

/** Adds a car to the garage without making it the active one. */
function deliverCarOnly(car: string, coin: number): void {
  spendCoins('gem_arac', coin, { kind: 'car', id: car });
  CARS_OWN[car] = carOwnStamp(car);
  if (lansmanTeslim(car)) saveUpg();
  saveCars();
  saveShop();
  upgradeBlip();
  tellCarShop(C_LABEL(car) + _L(' garajına katıldı! 🎉'), 3);
}

function deliver(meta: PurchaseItem, car: string, price: number, coin: number, run: () => void): boolean {
  const { kind, id = '' } = meta;
  if (kind === 'upg' || kind === 'body') return gemTeslimParca(meta, car, coin);
  if (kind === 'air') return airkTeslim(car, coin);
  if ((kind === 'car' ? ownsCar(id) : NEON.own) || garage.MONEY < coin) return false;
  if (kind === 'car' && isKnownCar(id) && gemAracKilit()) deliverCarOnly(id, coin);
  else buyWithGemWorth(`gem_${kind}`, price - coin, run, meta);
  return true;
}

/** Delivers any item. Coins never rise through it: a delivery that leaves more than before did not take place. */
export function deliverGemItem(meta: PurchaseItem, car: string, price: number, coin: number, run: () => void): boolean {
  const before = garage.MONEY;
  const delivered = guard(deliver, meta, car, price, coin, run) === true;
  return !cutBackTo(before) && delivered;
}
