import { wallNow } from '../core/clock';
import { logoAtlaIsaretle, logoAtlaSil } from '../shell/restart';
import { lsSet } from '../shell/storage';
import { CHZ, CLOUD } from './state';

const YENILEME_KILIT_MS = 15_000;

/** The game is about to restart, in which a push would lose its reply. */
export const yenilemeKilitli = (): boolean =>
  CHZ.yenilemeKilit > 0 && wallNow() - CHZ.yenilemeKilit < YENILEME_KILIT_MS;

/** Whether the account has progress that the server has not confirmed. */
export function saveUnsent(): boolean {
  return CLOUD.uid !== '' && (CLOUD.dirty || CLOUD.busy);
}

/** "Apply the refresh": leaves the marks that the next start reads, then restarts. False if `restart` throws. */
export function yenilemeUygula(restart: () => void): boolean {
  if (saveUnsent()) lsSet('zq_cloud_kirli', '1');
  CHZ.yenilemeKilit = wallNow();
  logoAtlaIsaretle();
  try {
    restart();
    return true;
  } catch {
    CHZ.yenilemeKilit = 0;
    logoAtlaSil();
    return false;
  }
}
