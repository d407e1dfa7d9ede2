// Whether the sample player sounds for the active car, and with which engine in which version.
import { UPG, vehicle } from '../../vehicle/state';
import { __ES_AILE, __ES_TURBO, __ES_V7, HEDEF, V7T } from './cars.data';
import { aileMi, anahtar, aracMi } from './keys';
import { modMu, playsRs6, secim, sel, veriM } from './modes';
import { GK } from './single/state';
import { ES } from './state';
import { sharedVersion, siraM, storedCarChoice } from './storedChoice';

const hasFailed = (engine: string, version: string): boolean => ES.durum.get(anahtar(engine, version)) === 'hata';

const hasCleanBank = (engine: string): boolean =>
  V7T.has(engine) && ES.DIS.has(anahtar(engine, 'v7t')) && !hasFailed(engine, 'v7t');

const usesPlayer = (mode: string): boolean => mode !== 'orj' && !modMu(mode);

/** Whether the car plays the shared `rs6` bank. */
export const rs6Oto = (car: string): boolean => playsRs6(car, sel(car)) && !hasFailed('rs6', 'v5e');

/** The name (ad) of the active car's engine. */
export function motorAd(): string | undefined {
  const { CAR } = vehicle;
  return rs6Oto(CAR) ? 'rs6' : (__ES_AILE.get(CAR) ?? HEDEF.get(CAR));
}

/** The engines whose banks the active car needs: its own, and the one that it borrows for a hybrid mode. */
export function enginesInUse(): string[] {
  const borrowed = secim() && veriM(vehicle.CAR);
  return [borrowed, motorAd()].flatMap((engine) => engine ?? []);
}

/** A car's choice: "oto" for the automatic version, "orj" for no sample player, or a version. */
export function aileSec(car: string): string {
  if (!ES.fixed) return storedCarChoice(car);
  return usesPlayer(sel(car)) ? 'oto' : 'orj';
}

/** The automatic version of a car's own engine. */
export function otoSec(car: string): string {
  const engine = __ES_AILE.get(car) ?? '';
  if (hasCleanBank(engine)) return 'v7t';
  if (__ES_V7.has(engine)) return 'v7';
  return __ES_TURBO.has(car) || UPG.turbo > 0 ? 'a6b' : 'a6a';
}

/** The version in which the active car plays an engine. */
export function verM(engine: string): string {
  const { CAR } = vehicle;
  if (!aileMi(engine)) return engine === 'rs6' && rs6Oto(CAR) ? 'v5e' : sharedVersion(engine);
  const choice = aileSec(CAR);
  if (!aracMi(engine)) return choice === 'orj' ? siraM(engine)[0] : choice;
  const familyGivesWay = choice === 'gk' && (GK.devir || hasFailed(engine, 'gk'));
  return choice === 'oto' || choice === 'orj' || familyGivesWay ? otoSec(CAR) : choice;
}

/** Whether the bank of a mode that uses the sample player has failed. */
export function kararHata(car: string, mode: string): boolean {
  if (!usesPlayer(mode)) return false;
  if (playsRs6(car, mode)) return hasFailed('rs6', 'v5e');
  const engine = __ES_AILE.get(car) ?? HEDEF.get(car);
  if (!engine) return true;
  return mode === 'v7t' ? !hasCleanBank(engine) : hasFailed(engine, verM(engine));
}

/** Whether the sample player stays closed (kapat) for the car. */
export function kapat(car: string): boolean {
  const mode = sel(car);
  return !usesPlayer(mode) || kararHata(car, mode);
}

/** Whether the engine's samples are wanted (istek). */
export function istek(engine: string): boolean {
  const { CAR } = vehicle;
  if (kapat(CAR)) return false;
  return aileMi(engine) ? aileSec(CAR) !== 'orj' : ES.on || rs6Oto(CAR);
}

/** Whether they are wanted and ready. */
export const aktif = (engine: string): boolean =>
  istek(engine) && ES.durum.get(anahtar(engine, verM(engine))) === 'hazir';
