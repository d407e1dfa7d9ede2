import { wallNow } from '../core/clock';
import { attempt } from '../core/guard';
import { bridges } from '../host/bridges';
import { lsGet, lsRemove, lsSet } from './storage';

/** Still alive so long after asking for a restart: it is not coming. */
export const RST_BEKCI_MS = 3000;

const LOGO_MARK = 'zq_logo_atla';
const LOGO_ATLA_MS = 20_000;
const RESTART_OVERDUE_MS = 5000;

/** Whether a native shell can restart the game; a plain browser can only load the page again. */
export function nativeRestart(): boolean {
  return Boolean(bridges.ZQDIAG?.hardRestart || bridges.ZQUPD?.restart);
}

/** Restarts through the native shell (true), or reloads the page (false). */
export function restartApp(): boolean {
  const { ZQDIAG, ZQUPD } = bridges;
  const asked = (restart: () => void) =>
    attempt(() => {
      restart();
      return true;
    }, false);
  if (ZQDIAG?.hardRestart && asked(() => ZQDIAG.hardRestart?.())) return true;
  if (ZQUPD?.restart && asked(() => ZQUPD.restart?.())) return true;
  location.reload();
  return false;
}

/** Marks the coming start as the game's own restart, which skips the logo. */
export function logoAtlaIsaretle(): void {
  lsSet(LOGO_MARK, String(wallNow()));
}

const reload = (): void => location.reload();

/** Restarts a game that is locked by now, and must not stay so if the native shell lets the request drop. */
export function restartLocked(): void {
  logoAtlaIsaretle();
  setTimeout(reload, RESTART_OVERDUE_MS);
  try {
    if (bridges.ZQUPD?.restart) bridges.ZQUPD.restart();
    else reload();
  } catch {
    reload();
  }
}

/** Lets the next start show the logo after all. */
export function logoAtlaSil(): void {
  lsRemove(LOGO_MARK);
}

/** "Skip the logo": whether the game restarted itself a moment ago. The mark serves once. */
export function logoAtlaOku(): boolean {
  const age = wallNow() - Number(lsGet(LOGO_MARK));
  lsRemove(LOGO_MARK);
  return age >= 0 && age < LOGO_ATLA_MS;
}
