/** What the performance log knows of the device. */

import { monoNow } from '../../core/clock';
import { attempt, errorText } from '../../core/guard';
import { fieldsOf } from '../../core/json';
import { roundTo } from '../../core/math';
import { rendererOf } from '../../graphics/gpuProbe';
import { bridges } from '../../host/bridges';
import { DIAG } from '../../shell/diagnostics';
import { shell } from '../../shell/state';
import { newSurface, tvkSifirla } from '../../shell/surface';

const REPEATS = 20;

/** What only some browsers tell. */
type Device = Navigator & { deviceMemory?: number; getBattery?(): Promise<{ level: number; charging: boolean }> };

/** Asks the native shell for its facts; null where it does not answer. */
export function diagNative(): Record<string, unknown> | null {
  if (!bridges.ZQDIAG?.probe) return null;
  try {
    DIAG.nat = fieldsOf(JSON.parse(bridges.ZQDIAG.probe()));
    return DIAG.nat;
  } catch (error) {
    DIAG.nat = { err: errorText(error).slice(0, 60) };
    return null;
  }
}

/** The times, in ms, of filling a canvas as large as the game's and of copying the game's onto it. */
function benchmark(): { fill20: number; blit20: number } {
  const { cv } = shell;
  const test = newSurface(cv.width, cv.height);
  const timed = (paint: () => void) => {
    const began = monoNow();
    for (let i = 0; i < REPEATS; i++) paint();
    // Reading a pixel waits until all is really painted.
    test.getImageData(0, 0, 1, 1);
    return roundTo(monoNow() - began, 1);
  };
  const times = {
    fill20: timed(() => test.fillRect(0, 0, cv.width, cv.height)),
    blit20: timed(() => test.drawImage(cv, 0, 0)),
  };
  tvkSifirla(test.canvas);
  return times;
}

function graphicsChip(): { gpu: string; gpuV?: string } {
  const chip = rendererOf();
  return chip ? { gpu: chip.name.slice(0, 60), gpuV: chip.vendor.slice(0, 30) } : { gpu: 'webgl-yok' };
}

/** Gathered once, since it takes some 40 ms. The battery's level comes later. */
export function diagDevice(): Record<string, unknown> {
  if (DIAG.dev) return DIAG.dev;
  const device: Device = navigator;
  const facts: Record<string, unknown> = {
    cores: device.hardwareConcurrency || -1,
    devMem: device.deviceMemory ?? -1,
    dprLim: shell.DPR_LIM,
    ...attempt(graphicsChip, { gpu: 'err' }),
    ...attempt(benchmark, { fill20: -1, blit20: -1 }),
    nat: diagNative() ?? undefined,
  };
  DIAG.dev = facts;
  attempt(() => device.getBattery?.(), undefined)?.then(
    ({ level, charging }) => (facts.bat = `${Math.round(level * 100)}${charging ? '+' : ''}`),
    () => {},
  );
  return facts;
}
