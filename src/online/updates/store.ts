/** The installed app, and the way to a newer one. */

import { attempt } from '../../core/guard';
import { apkSurum } from '../../host/appBuild';
import { bridges } from '../../host/bridges';
import { STORE_LINK } from '../../shell/build';

/** So long after the call the game must have gone to the background, or the store has not opened. */
const STORE_OPENS_MS = 3000;

/** A press ("bas") on an update button, at a wall time or 0, and whether the game was hidden ("gizlendi") since. */
interface StoreVisit {
  basT: number;
  gizlendi: boolean;
}

export const hasStore = (): boolean => Boolean(bridges.ZQUPD?.store);

/** Asks the native shell for the store's page; false when it cannot. */
export function callStore(): boolean {
  return attempt(() => {
    bridges.ZQUPD?.store?.();
    return hasStore();
  }, false);
}

export function updOpenStore(): void {
  if (!callStore()) attempt(() => window.open(STORE_LINK, '_blank', 'noopener'), null);
}

export function watchStoreVisit(visit: StoreVisit): void {
  document.addEventListener('visibilitychange', () => {
    if (document.hidden && visit.basT) visit.gizlendi = true;
  });
}

export const storeStayedShut = ({ basT, gizlendi }: StoreVisit, now: number): boolean =>
  basT > 0 && !gizlendi && !document.hidden && now - basT > STORE_OPENS_MS;

/** Whether the page runs from inside ("içi") the app's package. */
export const gateApkIci = (): boolean => globalThis.location?.protocol === 'file:';

/** Whether the app counts as older ("eski") than a build. One that cannot tell its own is, but a browser is not. */
export function gateEski(minApk: number): boolean {
  const installed = apkSurum();
  return installed === null ? gateApkIci() : installed < minApk;
}

/** Whether the app is known to be older than a build, and can be sent to its store. */
export const canUpdateTo = (build: number): boolean => build > 0 && (apkSurum() ?? build) < build && hasStore();
