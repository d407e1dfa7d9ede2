/** How far a new player has come: tutorial, first car, done. */

import { PROG } from '../career/state';
import { attempt } from '../core/guard';
import { own } from '../core/json';
import { CARS_OWN, UOWN } from '../garage/state';
import { navReset } from '../shell/navigation';
import { lsSet } from '../shell/storage';
import { CARS } from '../vehicle/cars';
import { firstrun, ONB } from './state';

/** Flags that a full storage has refused. They hold for this launch, or the tutorial would start over and over. */
const unsaved = new Set<string>();

// Without any storage nothing could be remembered, so nothing is offered.
/** Whether a stored flag of the first run is set. */
export function onbFlag(key: string): boolean {
  return unsaved.has(key) || attempt(() => localStorage.getItem(key) === '1', true);
}

/** `zq_onbt`: the tutorial is behind the player. `zq_secici`: the first car has been offered. `zq_onb`: all is done. */
export function onbSet(...keys: ('zq_onbt' | 'zq_secici' | 'zq_onb')[]): void {
  for (const key of keys) if (!lsSet(key, '1')) unsaved.add(key);
}

/** Whether the player owns a car. */
export const aracSahibiMi = (): boolean => Object.keys(CARS_OWN).some((car) => CARS_OWN[car] && own(CARS, car));

const positive = (count: number): boolean => count > 0;

/** A player with a history is no beginner, whatever the flags say. */
export function onbLegacy(): boolean {
  return Object.keys(CARS_OWN).length > 1 || Object.values(PROG).some(positive) || Object.values(UOWN).some(positive);
}

/** "State of the first opening": the tutorial is due, the choice of a car is, or nothing. */
export function ilkAcilisDurumu(): 'ogretici' | 'arac_secimi' | 'bitti' {
  if (firstrun.TEKRAR_OTURUMU) return 'bitti';
  if (firstrun.SECICI_OTURUMU) return 'arac_secimi';
  if (onbFlag('zq_onb')) return 'bitti';
  if (!onbFlag('zq_onbt')) return 'ogretici';
  return aracSahibiMi() || onbFlag('zq_secici') ? 'bitti' : 'arac_secimi';
}

/** Whether the player has yet to choose the first car. */
export function starterPending(): boolean {
  return ilkAcilisDurumu() !== 'bitti';
}

/** Whether this player is about to meet the tutorial. */
export const tutorialDue = (): boolean => ilkAcilisDurumu() === 'ogretici' && !onbLegacy();

/** "Open the first picker", if it is due; that is only ever once. */
export function ilkSeciciyiAc(): boolean {
  if (firstrun.SECICI_OTURUMU || ilkAcilisDurumu() !== 'arac_secimi') return false;
  onbSet('zq_secici');
  firstrun.SECICI_OTURUMU = true;
  ONB.sel = null;
  navReset('starter');
  return true;
}
