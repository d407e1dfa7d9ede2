import { career } from '../career/state';
import { finite, isRecord, parseRecord } from '../core/json';
import { clamp } from '../core/math';
import { MSN } from '../missions/state';
import { MPR } from '../multiplayer/state';
import { getS, lsGet, lsSet, putS } from '../shell/storage';
import { gunSunucu, gunYeni, nitroGun } from './serverDay';
import { NITROD, SUP } from './state';

// What every server day gives: shots for the nitro bag, and fuel cans.

export const NITRO_MAX = 15;
export const NITRO_DAILY = 10;
/** Nitro ads a day, and the shots that each gives. */
export const NITRO_AD_MAX = 10;
export const NITRO_AD_GAIN = 8;

export const SUP_DAILY_CANS = 10;
export const SUP_MAX_CANS = 25;
/** Litres in a can. */
export const CAN_L = 2;

const whole = (value: unknown): number => Math.trunc(finite(value));
const dayOf = (value: unknown): string => (typeof value === 'string' ? value : '');

export function saveNitroD(): void {
  lsSet('zq_nitrod', JSON.stringify(NITROD));
}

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
  return career.LEVEL !== null && !MPR.on && !(MSN.on && MSN.sp);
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
