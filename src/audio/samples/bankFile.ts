// A bank file holds the length of its head (32 bits, low byte first), the head as JSON, the bytes with which all its
// Ogg streams begin, and the rest of each stream. `art/sound/banks` writes them.
import { errorText } from '../../core/guard';
import { entriesOf, fieldsOf, finite, listOf, parseRecord, textOf } from '../../core/json';
import { downloadAsset } from '../../shell/assets';
import type { BankRecord, Correction, Loop } from './bank';
import { anahtar } from './keys';
import { __ES_VERI, ES } from './state';

const LENGTH_BYTES = 4;

/** Registers (ekle) a bank. A family's goes under the version "gk" and the family's id. */
export function __ES_EK(version: string, engine: string, bank: BankRecord): void {
  __ES_VERI.set(anahtar(engine, version), bank);
}

const optional = (value: unknown): number | undefined => (typeof value === 'number' ? value : undefined);

function loopOf(row: Record<string, unknown>, ogg: Uint8Array[]): Loop {
  const ls = finite(row.ls);
  const le = finite(row.le, ls + finite(row.sure));
  const [rms, cev, sdb, gdb, hedef, bas] = [row.rms, row.cev, row.sdb, row.gdb, row.hedef, row.bas].map(optional);
  const ayni = textOf(row.ayni) || undefined;
  return {
    ad: textOf(row.ad),
    rpm: finite(row.rpm),
    gaz: finite(row.gaz),
    ls,
    le,
    rms,
    cev,
    sdb,
    gdb,
    hedef,
    bas,
    ayni,
    ogg,
  };
}

function correctionOf(row: unknown): Correction {
  const [firing, double, trim] = listOf(row);
  return typeof firing === 'number' && typeof double === 'number' ? [firing, double, finite(trim)] : [0, 0, 0];
}

/** Registers the bank under each version that the file names. Throws for what is no whole bank file. */
export function readBankFile(file: ArrayBuffer): void {
  let at = LENGTH_BYTES;
  const next = (length: number) => {
    at += length;
    return new Uint8Array(file, at - length, length);
  };
  const head = parseRecord(new TextDecoder().decode(next(new DataView(file).getUint32(0, true))));
  const shared = next(finite(head.shared));
  const [low, high] = listOf(head.kapsam).map(optional);
  const bank: BankRecord = {
    dongu: listOf(head.dongu)
      .map(fieldsOf)
      .map((row) => loopOf(row, [shared, next(finite(row.bytes))])),
    kor: Object.fromEntries(entriesOf(head.kor).map(([node, row]) => [node, correctionOf(row)])),
    kapsam: low && high ? [low, high] : undefined,
  };
  for (const version of listOf(head.versions)) __ES_EK(textOf(version), textOf(head.engine), bank);
}

/** The work's result, unless that takes too long. */
export function inTime<T>(work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('zaman asimi')), ES.zamanAsimi);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}

/** How the text of a file's failure begins. */
export const FILE_FAILURE = 'dis ';

/** Loads a bank file. One that comes too late is still registered, for the next time that it is wanted. */
export async function disYukle(path: string): Promise<void> {
  const download = downloadAsset(`${path}.bank`, 0, ES.zamanAsimi).then(readBankFile);
  const named = download.catch(() => Promise.reject(new Error(`yuklenemedi ${path}`)));
  try {
    await inTime(named);
    console.debug(`ES dis yuklendi ${path}`);
  } catch (error) {
    console.debug(`ES dis HATA ${path}`);
    throw new Error(FILE_FAILURE + errorText(error));
  }
}
