import { gunSunucu, gunYeni, nitroGun } from '../account/serverDay';
import { finite, isRecord, parseRecord } from '../core/json';
import { clamp } from '../core/math';
import { career } from '../drive/level';
import { modeHas } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { getS, lsGet, lsSet, putS } from '../shell/storage';
import { NITROD, SUP } from './state';

// What every server day gives: shots for the nitro bag, and fuel cans.

/** The most shots that the nitro bag holds. */
export const NITRO_MAX = 15;
/** Shots that each day adds. */
export const NITRO_DAILY = 10;
/** Nitro ads a day. */
export const NITRO_AD_MAX = 10;
/** Shots for one ad. */
export const NITRO_AD_GAIN = 8;

/** Each day tops the fuel cans up to so many. */
export const SUP_DAILY_CANS = 10;
/** The most fuel cans that can be held. */
export const SUP_MAX_CANS = 25;
/** Litres in a can. */
export const CAN_L = 2;

const whole = (value: unknown): number => Math.trunc(finite(value));
const dayOf = (value: unknown): string => (typeof value === 'string' ? value : '');

/** Stores the nitro bag. */
export function saveNitroD(): void {
  lsSet('zq_nitrod', JSON.stringify(NITROD));
}

/** Stores the fuel cans. */
export function saveSup(): void {
  putS('zq_sup', SUP);
}

function loadCans(): void {
  const entry = getS('zq_sup');
  const stored = isRecord(entry) ? entry : { c: SUP_DAILY_CANS };
  // Older builds kept litres.
  const cans = typeof stored.c === 'number' ? whole(stored.c) : Math.round(finite(stored.l) / CAN_L);
  SUP.day = dayOf(stored.day);
  SUP.c = clamp(cans, 0, SUP_MAX_CANS);
  SUP.adF = whole(stored.adF);
  SUP.use = finite(stored.use, 1) > 0 ? 1 : 0;
}

export function loadAllowances(): void {
  const { day, left, ad } = parseRecord(lsGet('zq_nitrod'));
  Object.assign(NITROD, { day: dayOf(day), left: Math.max(0, whole(left)), ad: whole(ad) });
  loadCans();
  nitroDailyCheck();
}

/** Tops up the nitro stock on a new server day. */
export function nitroDailyCheck(): void {
  const change = gunYeni(NITROD, nitroGun());
  if (change === 1) {
    NITROD.left += NITRO_DAILY;
    NITROD.ad = 0;
  }
  if (!change && NITROD.left <= NITRO_MAX) return;
  NITROD.left = Math.min(NITROD.left, NITRO_MAX);
  saveNitroD();
}

/** Takes one shot from the nitro stock (`NITROD.left`, never below 0) and saves it. */
export function spendNitro(): void {
  NITROD.left = Math.max(0, NITROD.left - 1);
  saveNitroD();
}

/** Whether this run's nitro comes from the daily stock. */
export function spNitroPaid(): boolean {
  return career.LEVEL !== null && !MPR.on && !modeHas('freeNitro');
}

/** Tops the cans up to the daily level; what was saved beyond it stays. */
export function supDaily(): void {
  const change = gunYeni(SUP, gunSunucu());
  if (change === 1) {
    SUP.adF = 0;
    SUP.c = Math.max(SUP.c, SUP_DAILY_CANS);
  }
  if (change) saveSup();
}
