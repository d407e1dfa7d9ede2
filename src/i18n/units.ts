/** Speeds and distances as the player reads them. The game itself always counts in km/h and km. */
import { roundTo } from '../core/math';
import { _Lraw } from './lookup';
import { i18n, type Language } from './state';

export const KMH_PER_MPH = 1.609344;

/** The languages that write a decimal comma ("virgül"). */
export const SPD_DEC_VIRGUL: readonly Language[] = ['tr', 'de', 'fr', 'es', 'pt', 'it', 'ru', 'pl', 'id'];

export const writesComma = (): boolean => SPD_DEC_VIRGUL.includes(i18n.LANG);

/** The label of the speed unit. */
export function spdU(): string {
  return i18n.SPD_MPH ? 'mph' : _Lraw('km/s');
}

/** A speed in the display unit. */
export function spdF(kmh: number): number {
  return i18n.SPD_MPH ? kmh / KMH_PER_MPH : kmh;
}

/** A speed in the player's unit, as a whole number. */
export function spdN(kmh: number): number {
  return Math.round(spdF(kmh)) || 0;
}

/** A limit in km/h, moved so that the game acts exactly at the figure that it shows. */
export function spdK(kmh: number): number {
  return i18n.SPD_MPH ? spdN(kmh) * KMH_PER_MPH : kmh;
}

/** Writes a number in the language's way. */
export function spdFmt(value: number | string): string {
  return writesComma() ? String(value).replace('.', ',') : String(value);
}

/** Reads a number in the language's way: "1.200" is 1200 in Turkish and 1.2 in English. */
export function spdNum(text: string): number {
  const thousands = writesComma() ? /^\d{1,3}\.\d{3}$/ : /^\d{1,3},\d{3}$/;
  return Number(thousands.test(text) ? text.replace(/[.,]/, '') : text.replace(',', '.'));
}

/** A distance in the display unit; miles keep a decimal below ten. */
export function distF(km: number): number {
  if (!i18n.SPD_MPH) return km;
  const miles = km / KMH_PER_MPH;
  return roundTo(miles, miles < 10 ? 1 : 0);
}

/** A distance in the player's unit as a text, for the placeholder "{km}". */
export function distN(km: number): string {
  return i18n.SPD_MPH ? spdFmt(distF(km)) : String(km);
}
