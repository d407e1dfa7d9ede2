/** The build numbers of the installed native app. */
import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { bridges, deviceProbe } from './bridges';

const ASK_AGAIN_MS = 5000;

/** Whether a value can be an app's build code ("sürüm": version). */
export function apkSurumValid(value: unknown): value is number {
  return typeof value === 'number' && Number.isSafeInteger(value) && value > 0 && value <= 100_000;
}

/** Keeps a number once it is known. Bridge calls are slow, so a missing one is not asked for in every frame. */
function remembered(ask: () => unknown): () => number {
  let known = 0;
  let askedAt = Number.NEGATIVE_INFINITY;
  return () => {
    if (known || Math.abs(wallNow() - askedAt) < ASK_AGAIN_MS) return known;
    askedAt = wallNow();
    const answer = ask();
    if (apkSurumValid(answer)) known = answer;
    return known;
  };
}

/** The app's build code by the device probe; 0 when unknown. */
export const apkVc = remembered(() => deviceProbe().apkVc);

/** The native build that opens car packs and maps; 0 when unknown. */
export const zqKbuild = remembered(() => deviceProbe().kbuild);

const updaterBuild = remembered(() => attempt(() => bridges.ZQUPD?.apkVc?.(), 0));

/** The app's build code by the updater, else by the probe; null when unknown. */
export function apkSurum(): number | null {
  return updaterBuild() || apkVc() || null;
}
