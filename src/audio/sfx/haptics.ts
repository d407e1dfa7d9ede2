// Vibration (titreşim), through the native shell where there is one.
import { monoNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { parseRecord } from '../../core/json';
import { clamp } from '../../core/math';
import { bridges } from '../../host/bridges';
import { lsGet, lsSet } from '../../shell/storage';
import { type HapticsStatus, TITRES } from './state';

/** One pulse, or pulses and pauses in turn; ms. */
type Vibration = number | readonly number[];

const KEY = 'zq_titres';
const MOST_PER_SECOND = 20;
const MOST_ENTRIES = 9;
const LONGEST_MS = 1200;
const STATUS_KEPT_MS = 3000;

const platformVibrates = (): boolean => typeof globalThis.navigator?.vibrate === 'function';

function nativeHaptics() {
  const bridge = bridges.ZQHAP;
  return bridge?.vib && bridge.desen ? bridge : null;
}

/** The request in whole ms within the limits, or null when it cannot be served. */
export function titresNorm(request: Vibration): number | number[] | null {
  const entries = typeof request === 'number' ? [request] : request;
  if (!entries.length || entries.length > MOST_ENTRIES || !entries.every(Number.isFinite)) return null;
  const pattern = entries.map((ms, i) => (i % 2 ? clamp(Math.round(ms), 0, 500) : clamp(Math.round(ms), 5, 200)));
  if (pattern.reduce((sum, ms) => sum + ms) > LONGEST_MS) return null;
  return pattern.length === 1 ? pattern[0] : pattern;
}

function withinRate(): boolean {
  const now = monoNow();
  while (TITRES.son.length && now - TITRES.son[0] >= 1000) TITRES.son.shift();
  if (TITRES.son.length >= MOST_PER_SECOND) return false;
  TITRES.son.push(now);
  return true;
}

function send(pattern: number | number[]): boolean {
  const bridge = nativeHaptics();
  if (bridge) return Boolean(typeof pattern === 'number' ? bridge.vib?.(pattern) : bridge.desen?.(pattern.join(',')));
  return platformVibrates() && navigator.vibrate(pattern);
}

/** Vibrates, and tells whether the device took the request. */
export function titres(request: Vibration): boolean {
  const pattern = TITRES.on ? titresNorm(request) : null;
  return pattern !== null && withinRate() && attempt(() => send(pattern), false);
}

/** Asks the device to vibrate. */
export function vib(request: Vibration): void {
  titres(request);
}

function askDevice(): HapticsStatus {
  const bridge = nativeHaptics();
  if (!bridge) return { n: 0, v: platformVibrates() ? 1 : 0, s: -1 };
  const { v, s } = parseRecord(attempt(() => bridge.durum?.(), null));
  return { n: 1, v: v === 0 ? 0 : 1, s: s === 0 || s === 1 ? s : -1 };
}

/** What the device can do (durum: status). */
export function titresDurum(): HapticsStatus {
  if (!TITRES.d || monoNow() - TITRES.dT >= STATUS_KEPT_MS) {
    TITRES.d = askDevice();
    TITRES.dT = monoNow();
  }
  return TITRES.d;
}

/** Whether there is (var) a vibrator. */
export function titresVar(): boolean {
  return titresDurum().v === 1;
}

/** Stops (dur) a pattern that is still running. */
export function titresDur(): void {
  const bridge = nativeHaptics();
  attempt(() => (bridge ? bridge.dur?.() : platformVibrates() && navigator.vibrate(0)), undefined);
}

/** The player's switch. Switching on answers with a short pulse. */
export function titresSet(on: boolean): void {
  TITRES.on = on;
  lsSet(KEY, on ? '1' : '0');
  if (on) titres(25);
  else titresDur();
}

export function loadHaptics(): void {
  TITRES.on = lsGet(KEY) !== '0';
}
