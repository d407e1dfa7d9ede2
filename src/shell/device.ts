/** What kind of device this is, and whether the game may pick its graphics for it. */

import { attempt } from '../core/guard';
import { finite, isOneOf, parseRecord } from '../core/json';
import { deviceProbe } from '../host/bridges';
import { BOOT, shell } from './state';
import { lsGet } from './storage';
import type { PlainKey } from './storedKeys';

/** At or below these a phone is short of memory: by the native probe in MB, by the browser's rough figure in GB. */
const GQ4A = { MB: 4608, DM: 2 };
const MID4_DPR = 1.5;

/** 1 yes, −1 no, 0 not known. */
type Verdict = -1 | 0 | 1;

/** The verdicts, each read once: `weak` ("zayıf"), and the memory with its size and its source ("kaynak"). */
export const DEVICE = {
  weak: null as Verdict | null,
  memory: null as Verdict | null,
  mb: -1,
  kay: '',
  /** By the wider measure of the light menu and the light sound. */
  low: null as boolean | null,
  capMid: null as boolean | null,
};

/** A stored switch for testing devices. */
function forced(key: PlainKey): Verdict {
  const value = lsGet(key);
  return value === '1' ? 1 : value === '0' ? -1 : 0;
}

/** The browser's rough figure for the memory in GB; 0 when it has none. */
export function roughMemoryGb(): number {
  return finite(Reflect.get(navigator, 'deviceMemory'));
}

function storedWeakness(): Verdict {
  const record = parseRecord(lsGet('zq_zyf'));
  return record.v !== 1 ? 0 : record.z === 1 ? 1 : -1;
}

/** The "record" of whether the device is weak. */
export function zyfKayit(): Verdict {
  DEVICE.weak ??= forced('zq_zayif') || storedWeakness();
  return DEVICE.weak;
}

/** "Weak device". */
export function zyfCihaz(): boolean {
  return zyfKayit() === 1;
}

function judgeMemory(): Verdict {
  const override = forced('zq_gq4');
  if (override) {
    DEVICE.kay = override === 1 ? 'zorla' : 'kapali';
    return override;
  }
  const total = finite(deviceProbe().memTot);
  if (total > 0) {
    DEVICE.kay = 'nat';
    DEVICE.mb = Math.round(total);
    return total <= GQ4A.MB ? 1 : -1;
  }
  if (roughMemoryGb() <= 0) return 0;
  DEVICE.kay = 'dm';
  return roughMemoryGb() <= GQ4A.DM ? 1 : -1;
}

/** Whether the phone is short of memory. */
export function gq4Ram(): Verdict {
  DEVICE.memory ??= judgeMemory();
  return DEVICE.memory;
}

export function tierChosenByHand(): boolean {
  return shell.GFX_OZEL || lsGet('zq_gfxman') === '1' || Boolean(lsGet('zq_gfx2'));
}

const neverChosen = () => !tierChosenByHand() && lsGet('zq_gfx') !== 'lo';

/** The "automatic" low tier of a weak device. */
export function zyfOto(): boolean {
  return zyfCihaz() && neverChosen();
}

/** Whether the tier was lowered for a phone short of memory; a chosen resolution counts as the player's own choice. */
export function gq4Oto(): boolean {
  return gq4Ram() === 1 && neverChosen() && !isOneOf(['1', '1.5', '2', 'max'], lsGet('zq_res'));
}

export function mid4Acik(): boolean {
  DEVICE.capMid ??= (forced('zq_mid4') || gq4Ram()) === 1;
  return DEVICE.capMid;
}

/** Caps the middle tier's pixel ratio on a phone short of memory. */
export function mid4Dpr(ratio: number): number {
  return shell.GQN === 1 && mid4Acik() ? Math.min(ratio, MID4_DPR) : ratio;
}

/** Whether pictures are still arriving early in the launch, which makes frames look slower than they are. */
export function stillLoading(now: number): boolean {
  return BOOT.img < BOOT.imgN && now - BOOT.t0 < 20_000;
}

/** At or below these a device is short of memory: by the native probe in MB, by the browser's figure in GB. */
const LOW_MEMORY = { MB: 4400, GB: 3 };

function memoryIsLow(): boolean {
  const { memTot, lowMem } = deviceProbe();
  if (finite(memTot) > 0) return finite(memTot) <= LOW_MEMORY.MB || Boolean(lowMem);
  const gigabytes = roughMemoryGb();
  return gigabytes > 0 && gigabytes <= LOW_MEMORY.GB;
}

/** Whether the "device's memory is low". */
export function cihazBellekDusuk(): boolean {
  DEVICE.low ??= attempt(memoryIsLow, false);
  return DEVICE.low;
}
