/** What is known of newer builds: the manifest as it was at the launch, and the native updater's state. */

import { LONG_WAIT_MS } from '../../account/server';
import { UPDN } from '../../account/state';
import { monoNow } from '../../core/clock';
import { attempt, guard } from '../../core/guard';
import { parseRecord, textOf, wholeFrom } from '../../core/json';
import { clamp } from '../../core/math';
import { bridges } from '../../host/bridges';
import { bringStandIns } from '../../shop';
import { bakimOku } from '../gates/maintenance';
import { type ManifestFields, readManifest, takeMapSwitch } from './mirrors';

const LAST_APP_BUILD = 100_000;
/** Bridge calls are slow, and the menu asks in every frame. */
const STATE_KEPT_MS = 250;

const UPDST_C = { fn: undefined as unknown, t: Number.NEGATIVE_INFINITY, o: {} as Record<string, unknown> };

/** The updater's phase `p`, percentage and new version; empty without one. */
export function updStOku(): Record<string, unknown> {
  const fn = bridges.ZQUPD?.state;
  if (fn !== UPDST_C.fn || monoNow() - UPDST_C.t >= STATE_KEPT_MS) {
    Object.assign(UPDST_C, { fn, t: monoNow(), o: parseRecord(attempt(() => bridges.ZQUPD?.state?.(), null)) });
  }
  return UPDST_C.o;
}

export const updFaz = (): string => textOf(updStOku().p) || 'none';

/** The download's percentage ("yüzde"). */
export const updYuzde = (): number => wholeFrom(updStOku().pct);

function takeManifest(manifest: ManifestFields): void {
  for (const build of ['vc', 'minvc', 'mpmin'] as const) UPDN[build] = wholeFrom(manifest[build]) | 0;
  for (const app of ['apkmin', 'apkoner'] as const) UPDN[app] = clamp(wholeFrom(manifest[app]), 0, LAST_APP_BUILD);
  guard(bakimOku, manifest);
  takeMapSwitch(manifest);
  if (manifest.standIns === 1) bringStandIns();
}

/** Reads the manifest, once a launch. */
export function updNagFetch(): void {
  if (UPDN.checked) return;
  UPDN.checked = true;
  if (!bridges.ZQUPD?.state) return;
  UPDN.t0 = monoNow();
  void readManifest(LONG_WAIT_MS).then((manifest) => manifest && takeManifest(manifest));
}
