import { markUnsaved } from '../account/unsaved';
import { isOneOf, own } from '../core/json';
import { _L, _T } from '../i18n/text';
import { AIRK_HORN_CLS } from '../rules/carTables';
import { vehicle } from '../vehicle/state';
import { airkSave } from './air/choices';
import { AIRK } from './state';

/** The horns in the picker's order; peers are sent the position in this list, plus 1. */
export const AIRK_HORN_IDS = ['kucuk', 'sedan', 'spor', 'super', 'avrupa', 'kamyon', 'bipbip', 'melodi'] as const;
export type HornId = (typeof AIRK_HORN_IDS)[number];

const NAMES: Record<HornId, string> = {
  kucuk: _T('İNCE'),
  sedan: _T('NORMAL'),
  spor: _T('SERT'),
  super: _T('KALIN'),
  avrupa: _T('ÇİFT TON'),
  kamyon: _T('KAMYON'),
  bipbip: _T('BİP'),
  melodi: _T('MELODİ'),
};

/** The level of all horns. */
export const AIRK_HORN_VOL = 1.25;

export const isHornId = (id: unknown): id is HornId => isOneOf(AIRK_HORN_IDS, id);

/** A horn's name ("ad"). */
export const airkHornAd = (id: string): string => (isHornId(id) ? _L(NAMES[id]) : id);

/** The horn that a car comes with. */
export function airkHornCls(car: string): HornId {
  const id = own(AIRK_HORN_CLS, car);
  return isHornId(id) ? id : 'sedan';
}

/** The horn that a car sounds: the player's choice, else its own. */
export function airkHornId(car = vehicle.CAR): HornId {
  const chosen = AIRK.hornSel[car];
  return isHornId(chosen) ? chosen : airkHornCls(car);
}

/** Gives the active car a horn, for free. */
export function airkHornPick(id: string): boolean {
  if (!AIRK.on || !isHornId(id)) return false;
  AIRK.hornSel[vehicle.CAR] = id;
  airkSave();
  markUnsaved();
  return true;
}
