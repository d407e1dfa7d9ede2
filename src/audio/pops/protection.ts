// Pops are dense bursts of new events, and make dropouts worse on a device that already falls behind. The protection
// (koruma) level, 0 to 3, thins them out. It is learnt in `dropoutWatch.ts` and kept across launches.
import { wallNow } from '../../core/clock';
import { finite, parseRecord } from '../../core/json';
import { lsGet, lsSet } from '../../shell/storage';
import { DAY_MS } from '../dropouts';
import { sesDusuk } from '../lightProfile';
import { sndTarget } from '../nodes';
import { audio, POPK } from '../state';

/** By level: the least gap between pops (s), the most pops in a second, and the longest lift salvo (s). 0: no limit. */
const POPK_AR = [0, 0.1, 0.16, 0.25];
const POPK_BUT = [0, 8, 5, 3];
const POPK_LFT = [0, 1.5, 0.8, 0.4];

const KEY = 'zq_pop_koru';
/** The stored record's version for levels 1 and 2, and for level 3, which carries its date and lapses to 2. */
const POPK_VER = 'f3';
const POPK_VER4 = 'f4';
const POPK_SKT = 14 * DAY_MS;

/** The factor on all pops while no protection has proved necessary. */
const EGZ_PAT_SEV = 1.2;

function storedLevel(text: string | null): number {
  const { v, l, t } = parseRecord(text);
  if (v === POPK_VER && (l === 1 || l === 2)) return l;
  if (v !== POPK_VER4 || l !== 3 || typeof t !== 'number') return 0;
  const age = wallNow() - finite(t);
  return age >= 0 && age < POPK_SKT ? 3 : 2;
}

/** The protection level (seviye). */
export function popkSeviye(): number {
  if (!POPK.init) {
    const text = lsGet(KEY);
    const stored = storedLevel(text);
    POPK.init = true;
    POPK.zorla0 = text === '0';
    POPK.uyar = stored > 0;
    POPK.lvl = POPK.zorla0 ? 0 : Math.max(stored, sesDusuk() ? 1 : 0);
  }
  return POPK.lvl;
}

/** Stores how far exhaust pops are thinned out on this device. */
export function popkKaydet(): void {
  const record = POPK.lvl === 3 ? { v: POPK_VER4, l: 3, t: Math.round(wallNow()) } : { v: POPK_VER, l: POPK.lvl };
  lsSet(KEY, JSON.stringify(record));
}

function roomForPop(level: number): boolean {
  const t = audio.AC?.currentTime ?? 0;
  const recent = POPK.kab;
  if (POPK.son >= 0 && t - POPK.son < POPK_AR[level]) return false;
  while (recent.length && t - recent[0] >= 1) recent.shift();
  if (recent.length >= POPK_BUT[level]) return false;
  recent.push(t);
  POPK.son = t;
  return true;
}

/** Permission (izin) for one pop now. Every source of pops asks before it makes anything. */
export function popkIzin(): boolean {
  const level = popkSeviye();
  const granted = level === 0 || roomForPop(level);
  POPK.d.den++;
  if (granted) POPK.d.kab++;
  else POPK.d.red++;
  return granted;
}

/** The longest duration (süre) of a lift salvo, s; 0 for no limit. */
export function popkLftSure(): number {
  return POPK_LFT[popkSeviye()];
}

/** The factor (çarpan) on the level of every pop. */
export function popkCarpan(): number {
  const level = popkSeviye();
  return level >= 2 || (level === 1 && POPK.uyar) ? 1 : EGZ_PAT_SEV;
}

/** At the highest level, other sounds shed work too. */
export function popkL3(): boolean {
  return popkSeviye() === 3;
}

/** Brings the pop voice's output (çıkış) to the present factor. */
export function popkCikis(): void {
  if (!audio.PV) return;
  const t = audio.PV.ctx.currentTime;
  audio.PV.out.gain.cancelScheduledValues(t);
  sndTarget(audio.PV.out.gain, popkCarpan(), t, 0.01);
}
