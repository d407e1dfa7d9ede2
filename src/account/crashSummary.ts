/** The native shell's report on a crash of the last run, as a few event keys that name no single device. */

import { attempt } from '../core/guard';
import { finite, isOneOf, isRecord, own, textOf } from '../core/json';

const LONGEST_REPORT = 4096;
const MOST_MB = 1_048_576;
/** Free memory: the key of each class, by its upper end in MB. */
// biome-ignore format: a table
const MEMORY_CLASSES = [[256, '0'], [512, '256'], [1024, '512'], [2048, '1g'], [4096, '2g']] as const;

/** The maker ("marka") by the first word of the device's model. */
// biome-ignore format: a table
const CR_MARKA: Record<string, string> = {
  samsung: 'samsung', xiaomi: 'xiaomi', redmi: 'xiaomi', poco: 'xiaomi', huawei: 'huawei', honor: 'honor', oppo: 'oppo',
  realme: 'realme', oneplus: 'oneplus', vivo: 'vivo', iqoo: 'vivo', motorola: 'motorola', google: 'google',
  tecno: 'transsion', infinix: 'transsion', itel: 'transsion', zte: 'zte', nubia: 'zte', nokia: 'nokia', hmd: 'nokia',
  lenovo: 'lenovo', sony: 'sony', lge: 'lg', lg: 'lg', asus: 'asus', tcl: 'tcl', nothing: 'nothing',
};

const flag = (value: unknown): number | 'u' => (typeof value === 'boolean' ? Number(value) : 'u');

function memoryClass(mb: number): string {
  if (mb < 0 || mb > MOST_MB) return 'u';
  return MEMORY_CLASSES.find(([end]) => mb < end)?.[1] ?? '4g';
}

function makerOf(model: string): string {
  const [word] = model.trim().slice(0, 64).toLowerCase().split(/\s/);
  return word ? (own(CR_MARKA, word) ?? 'diger') : 'unknown';
}

/** The summary's inner ("iç") work, which throws on a text that is no JSON. */
function crashOzetIc(report: unknown): string[] | null {
  const facts: unknown = typeof report === 'string' && report.length <= LONGEST_REPORT && JSON.parse(report);
  if (!isRecord(facts)) return null;
  return [
    'cr_v1',
    `cr_d${flag(facts.crash)}`,
    `cr_p${isOneOf([0, 1, 2], facts.prio) ? facts.prio : 'u'}`,
    `cr_l${flag(facts.low)}`,
    `cr_m${memoryClass(finite(facts.availMb, -1))}`,
    `cr_b_${makerOf(textOf(facts.model))}`,
  ];
}

/** The summary ("özet"); a report that cannot be read is still reported, as broken. */
export const crashOzet = (report: unknown): string[] => attempt(() => crashOzetIc(report), null) ?? ['cr_bozuk'];
