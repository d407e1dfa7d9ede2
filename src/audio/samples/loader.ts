// Banks are loaded when a car needs them, and only the last few are kept.
import { errorText, guard } from '../../core/guard';
import { own } from '../../core/json';
import { IDLE_RPM } from '../../vehicle/constants';
import { assemble, type Bank, type BankRecord, decodeLoop, dugumler, normla, rolantiEsle } from './bank';
import { disYukle, FILE_FAILURE, inTime } from './bankFile';
import { enginesInUse } from './choice';
import { anahtar, engineOf } from './keys';
import { upsample } from './single/upsample';
import { __ES_VERI, ES, type LoadState } from './state';
import { SURUM, type Version } from './versions.data';

/** The keys that failed because their file did not come. */
const missedFiles = new Set<string>();

const isFamily = (key: string): boolean => key.startsWith('gk:');

/** Runs one load for a key, and notes how it ends. While it runs and once it is ready, nothing more is started. */
export function loadOnce(key: string, load: () => Promise<Bank>, then?: (key: string) => void): Promise<LoadState> {
  const running = ES.yukP.get(key);
  if (running && ES.durum.get(key) !== 'hata') return running;
  const ready = (bank: Bank): LoadState => {
    ES.tampon.set(key, bank);
    ES.durum.set(key, 'hazir');
    if (then) guard(then, key);
    return 'hazir';
  };
  const failed = (error: unknown): LoadState => {
    ES.hata = errorText(error);
    ES.durum.set(key, 'hata');
    if (ES.hata.startsWith(FILE_FAILURE)) missedFiles.add(key);
    return 'hata';
  };
  ES.durum.set(key, 'yukleniyor');
  const result = load().then(ready, failed);
  ES.yukP.set(key, result);
  return result;
}

/** The key is as if it had never been asked for. */
export function forget(key: string): void {
  ES.durum.delete(key);
  ES.tampon.delete(key);
  ES.yukP.delete(key);
}

/** Gives the banks whose download failed another chance. */
export function forgetMissedFiles(): void {
  for (const key of missedFiles) {
    forget(key);
    ES.disDenendi.delete(key);
  }
  missedFiles.clear();
}

async function recordOf(engine: string, version: string): Promise<BankRecord | undefined> {
  const key = anahtar(engine, version);
  const aliasKey = anahtar(ES.VERI_ALIAS.get(engine) ?? engine, version);
  const registered = () => __ES_VERI.get(key) ?? __ES_VERI.get(aliasKey);
  const path = ES.DIS.get(key) ?? ES.DIS.get(aliasKey);
  if (path && !registered()?.dongu.length && !ES.disDenendi.has(key)) {
    ES.DIS.set(key, path);
    ES.disDenendi.add(key);
    await disYukle(path);
  }
  return registered();
}

async function decodeBank(ac: BaseAudioContext, record: BankRecord, { esle }: Version): Promise<Bank> {
  const nodes = esle ? rolantiEsle(dugumler(record), IDLE_RPM) : dugumler(record);
  normla(nodes);
  const loops = [...new Set(nodes.flatMap(({ a, k }) => [a, k]))];
  const buffers = await Promise.all(loops.map((loop) => decodeLoop(ac, loop)));
  return assemble(nodes, (loop) => buffers[loops.indexOf(loop)]);
}

/** Loads an engine's own bank in one version. It never fails, but ends in "hazir" or "hata". */
export function loadBank(engine: string, ac: BaseAudioContext, version: string): Promise<LoadState> {
  const key = anahtar(engine, version);
  const load = async () => {
    const [record, settings] = [await recordOf(engine, version), own(SURUM, version)];
    if (!settings || !record?.dongu.length) throw new Error(`veri yok ${key}`);
    const bank = await inTime(decodeBank(ac, record, settings));
    if (settings.v7t) await upsample(bank, ac);
    return bank;
  };
  return loadOnce(key, load, budama);
}

/** Lets go (bırak) of an engine's compressed data, but not of a file that a kept or a loading bank shares. */
export function veriBirak(engine: string, kept: ReadonlySet<string>): void {
  const entries = [...ES.DIS].filter(([key]) => !isFamily(key));
  const files = new Set(entries.filter(([key]) => engineOf(key) === engine).map(([, path]) => path));
  for (const [key, path] of entries) {
    if (kept.has(engineOf(key)) || ES.durum.get(key) === 'yukleniyor') files.delete(path);
  }
  for (const [key, path] of entries) {
    if (!files.has(path) || ES.tampon.has(key)) continue;
    if (__ES_VERI.delete(key)) ES.veriN++;
    ES.disDenendi.delete(key);
  }
}

/** Prunes (budama) the banks of engines that have not been used lately, after a load. Tells how many went. */
export function budama(loaded: string): number {
  if (!ES.TUT_ON) return 0;
  const needed = new Set([...enginesInUse(), engineOf(loaded)]);
  const earlier = ES.sonM.filter((engine) => !needed.has(engine));
  ES.sonM = [...needed, ...earlier.slice(0, Math.max(0, ES.TUT))];
  const kept = new Set(ES.sonM);
  const dropped = [...ES.tampon.keys()].filter((key) => !isFamily(key) && !kept.has(engineOf(key)));
  dropped.forEach(forget);
  if (ES.TUT_VERI) for (const key of dropped) veriBirak(engineOf(key), kept);
  ES.budN += dropped.length;
  return dropped.length;
}
