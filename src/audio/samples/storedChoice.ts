// Choices of version that can be stored on the device. No screen offers them, and while `ES.fixed` none is heard.
import { own } from '../../core/json';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { __ES_AILE, __ES_V7 } from './cars.data';
import { aileMi, aracMi, byName, words } from './keys';
import { __ES_GK } from './single/families.data';
import { ES } from './state';
import { AILE_SIRA, SIRA, SURUM } from './versions.data';

/** The default version, and the signature (imza) of the list to which a stored choice belongs. */
const VARSAYILAN = 'v4e';
const SIRA_IMZA = SIRA.join(',');
/** Cars whose sound has been decided (karar) since choices were last stored, and the stamp of that. */
const DECIDED = words('rs6c8 devriye sahin camaro69 demon170');
const KARAR_IMZA = 'karar-20261104a';

const AILE_SIRA_M = byName([[words('a6a a6b a6c ae a5'), 'A_SAHIN A_HONDA']]);

/** The versions that an engine can have, the default first. "oto" leaves the choice to the game. */
export function siraM(engine: string): readonly string[] {
  if (!aileMi(engine)) return SIRA;
  if (!aracMi(engine)) return AILE_SIRA_M.get(engine) ?? AILE_SIRA;
  return ['oto', ...(__ES_V7.has(engine) ? ['v7'] : []), ...(__ES_GK.has(engine) ? ['gk'] : []), 'a6a', 'a6b', 'a6c'];
}

/** What is stored for a car: a version, "oto", or "orj" for the synthesiser alone. */
export function storedCarChoice(car: string): string {
  const list = siraM(__ES_AILE.get(car) ?? 'A_');
  const stored = lsGet(`es_ses_${car}`) ?? '';
  return stored === 'orj' || list.includes(stored) ? stored : list[0];
}

/** The version of a shared engine: its own stored one, else the common one. */
export function sharedVersion(engine: string): string {
  return [lsGet(`es_ver_${engine}`) ?? '', ES.ver].find((version) => SIRA.includes(version)) ?? SIRA[0];
}

/** Switches the samples of the shared engines on or off. */
export function ayarla(on: boolean): void {
  ES.on = on;
  lsSet('es_motor_on', on ? '1' : '0');
}

/** Sets their common version, if there is one of that name. */
export function surumSec(version: string): boolean {
  if (!own(SURUM, version)) return false;
  ES.ver = version;
  lsSet('es_motor_ver', version);
  return true;
}

/** Stores a car's choice. */
export function aileAyarla(car: string, choice: string): void {
  if (!ES.fixed) lsSet(`es_ses_${car}`, choice);
}

/** A car's next (sonraki) choice, round and round. */
export function aileSonraki(choice: string, engine: string): string {
  const round = [...siraM(engine), 'orj'];
  return round[(round.indexOf(choice) + 1) % round.length];
}

/** A shared engine's next choice: each version in turn, then off. */
export function sonraki(on: boolean, ver: string, engine: string): { on: boolean; ver: string } {
  const list = siraM(engine);
  const next = list.at(on ? list.indexOf(ver) + 1 : 0);
  return { on: next !== undefined, ver: next ?? ver };
}

/** Reads the choices, and drops those that an older build has left. */
export function loadSampleChoices(): void {
  ES.goc = lsGet('es_motor_imza') !== SIRA_IMZA;
  if (ES.goc) {
    ayarla(true);
    surumSec(VARSAYILAN);
    lsSet('es_motor_imza', SIRA_IMZA);
  }
  ES.on = (lsGet('es_motor_on') ?? '1') === '1';
  const stored = lsGet('es_motor_ver') ?? '';
  ES.ver = own(SURUM, stored) ? stored : VARSAYILAN;

  if (lsGet('es_karar_imza') === KARAR_IMZA) return;
  for (const car of DECIDED) lsRemove(`es_ses_${car}`);
  lsRemove('es_ver_rs6');
  lsSet('es_karar_imza', KARAR_IMZA);
}
