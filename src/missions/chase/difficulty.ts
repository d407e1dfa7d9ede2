/** A difficulty (seviye) or a career level overwrites keys of `MSN_CFG` for one chase. */

import { _L } from '../../i18n/text';
import { missions } from '../state';
import { type ChaseTuning, MSN_CFG } from './tuning';

type Overrides = Partial<ChaseTuning>;

/** Easy. */
// biome-ignore format: the keys of one rule share a line
export const MSN_KOLAY: Overrides = {
  thAccM: 4.5,
  thRel: [[-14, 1.02], [-9, 1.01], [-7, 1], [-3, 0.995], [0, 0.985], [10, 0.968], [22, 0.952], [40, 0.942], [60, 0.915]],
  thBurstK: 1.12, thBurstMin: 14, thBurstMax: 22, nitroMax: { 1: 1 }, evadeP: 0.45,
  nudgeMax: 5, loseT: 18, chaseCap: 40, followNeed: 125, hitCivil: 12, kafaDv: 19,
};

/** Hard is the table as it stands. */
export const MSN_ZOR: Overrides = {};

/** The difficulties that the daily mission's screen offers. */
export const GOREV_SEVLER = [0, 2] as const;

export const msnSevKopya = <T>(value: T): T => structuredClone(value);

/** Writes over the table. A key keeps its first backup, so that one restore undoes preset and level together. */
export function msnSpOver(overrides: Overrides): void {
  missions.MSN_SEV_YEDEK ??= new Map();
  const backup = missions.MSN_SEV_YEDEK;
  for (const key of Object.keys(overrides)) {
    if (!backup.has(key)) backup.set(key, Reflect.get(MSN_CFG, key));
  }
  Object.assign(MSN_CFG, msnSevKopya(overrides));
}

/** Puts the table back. */
export function msnSevGeriAl(): void {
  for (const [key, value] of missions.MSN_SEV_YEDEK ?? []) {
    if (value === undefined) Reflect.deleteProperty(MSN_CFG, key);
    else Reflect.set(MSN_CFG, key, value);
  }
  missions.MSN_SEV_YEDEK = null;
  missions.MSN_SEV = -1;
}

/** Applies 0 easy, 1 normal or 2 hard; anything else leaves the table as it stands. */
export function msnSevUygula(sev: number): void {
  msnSevGeriAl();
  if (sev !== 0 && sev !== 1 && sev !== 2) return;
  missions.MSN_SEV = sev;
  if (sev !== 1) msnSpOver(sev === 0 ? MSN_KOLAY : MSN_ZOR);
}

/** A difficulty's badge; normal has none. */
export function msnSevAd(sev: number): string {
  if (sev === 0) return _L('KOLAY');
  return sev === 2 ? _L('ZOR') : '';
}

export function msnSevRenk(sev: number): string {
  if (sev === 0) return '#54c47a';
  return sev === 2 ? '#ff6b6b' : '#ff8a3d';
}
