/** Decides once for each device whether it is weak ("zayıf"): slow frames, and a hint that the hardware is why. */

import { ev } from '../account/events';
import { sesDusuk } from '../audio/lightProfile';
import { popyKare } from '../audio/pops/soundLag';
import { wallNow } from '../core/clock';
import { ML } from '../drive/loading';
import { DEVICE, roughMemoryGb, stillLoading, zyfKayit, zyfOto } from '../shell/device';
import type { ScreenName } from '../shell/state';
import { BOOT, shell } from '../shell/state';
import { lsSet } from '../shell/storage';
import { diagEvent, panelState } from './frameRate';
import { zyfUygula } from './ladder';
import { zyoTick } from './slowness';

/** Not before `BAS` ms after the start; a window's least length and frames; the median above which it is weak. */
const ZYFA = { BAS: 10_000, PENC: 10_000, MIN_KARE: 30, ESIK: 55 };
const WEAK_CHIPS =
  /mali-?g\s*(31|51|52|57|71|72)(?![a-z\d])|mali-?t\d|mali-?4\d\d|adreno\D*([2-5]\d\d|6[01]\d)(?![a-z\d])|powervr|videocore/i;
const MEASURED_MENUS: readonly ScreenName[] = ['menu', 'garage', 'cars'];

const ZYF = {
  w0: 0,
  a: [] as number[],
  /** The window is a race's. */
  g: false,
  /** A menu was fast, which proves nothing: only a race can decide now. */
  mh: false,
  /** The weak mode "waits" for the race's end. */
  bekle: false,
};

/** The "hints": low sound, little memory, few cores, a weak graphics chip. */
export function zyfIpucu(): string {
  const few = (count: number) => count > 0 && count <= 4;
  const hints = {
    s: sesDusuk(),
    m: few(roughMemoryGb()),
    c: few(navigator.hardwareConcurrency),
    g: WEAK_CHIPS.test(shell.GPU_NAME),
  };
  return Object.entries(hints)
    .flatMap(([letter, holds]) => (holds ? [letter] : []))
    .join('');
}

function clearWindow(): void {
  ZYF.w0 = 0;
  ZYF.a.length = 0;
}

function decide(): void {
  const median = ZYF.a.sort((a, b) => a - b)[ZYF.a.length >> 1];
  const hints = zyfIpucu();
  const z = median > ZYFA.ESIK && hints ? 1 : 0;
  clearWindow();
  if (!z && !ZYF.g) {
    ZYF.mh = true;
    return;
  }
  DEVICE.weak = z ? 1 : -1;
  lsSet('zq_zyf', JSON.stringify({ v: 1, z, ms: Math.round(median), ip: hints, t: wallNow() }));
  diagEvent(`zyf:${z}:${Math.round(median)}:${hints}`);
  ev(`zyf_${z}${hints || 'x'}`);
  ZYF.bekle = zyfOto();
}

function measure(now: number, frameMs: number): void {
  if (zyfKayit() !== 0 || now - BOOT.t0 < ZYFA.BAS || stillLoading(now)) return;
  const racing = shell.SCREEN === 'game';
  const telling = racing || (!ZYF.mh && MEASURED_MENUS.includes(shell.SCREEN));
  if (!telling || ML.on || !(frameMs > 0 && frameMs < 500) || panelState().psave) {
    clearWindow();
    return;
  }
  if (!ZYF.w0 || ZYF.g !== racing) {
    clearWindow();
    ZYF.w0 = now;
    ZYF.g = racing;
    return;
  }
  ZYF.a.push(frameMs);
  if (now - ZYF.w0 >= ZYFA.PENC && ZYF.a.length >= ZYFA.MIN_KARE) decide();
}

/** One frame of the watches for a weak ("zayıf") device. */
export function zyfTick(now: number, frameMs: number): void {
  popyKare(frameMs);
  zyoTick(now, frameMs);
  measure(now, frameMs);
  if (ZYF.bekle && shell.SCREEN !== 'game' && !ML.on) {
    ZYF.bekle = false;
    zyfUygula();
  }
}
