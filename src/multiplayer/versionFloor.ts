/** The oldest builds that may play online. */

import { surkDurum } from '../account/signing';
import { SURK, UPDN } from '../account/state';
import { apkSurum } from '../host/appBuild';
import { _L, _T } from '../i18n/text';
import { GAME_VC } from '../rules/build';
import { mpRetDuyur } from './refusal';

const MP_MIN_APK = 397;

export const UPDATE_NEEDED = _T('🔄 Çevrimiçi için güncelleme şart');

/** Decided once: the installed build does not change while the app runs. */
let MP_APK_ESKI: boolean | undefined;

/** Whether the installed app is too old ("eski"). One whose build cannot be read is let in. */
export function mpApkEski(): boolean {
  MP_APK_ESKI ??= (apkSurum() ?? MP_MIN_APK) < MP_MIN_APK;
  return MP_APK_ESKI;
}

/** Whether online play needs a newer game or app. It only feeds the update banner, and refuses nothing. */
export const mpVerBlocked = (): boolean => GAME_VC < UPDN.mpmin || mpApkEski();

/** True when the app is too old for a queue or a room; the lobby then says so. */
export function mpApkKilitMesaj(): boolean {
  if (mpApkEski()) mpRetDuyur(_L('Yeni sürüm için Google Play’den güncelle.'));
  return mpApkEski();
}

/** Says why online play has failed. Where the server refuses this build, neither a better line nor a second try helps. */
export function sayFailure(reason: string): string {
  const isRefused = SURK.red !== null && surkDurum() !== 'surum_ag';
  return _L(isRefused ? UPDATE_NEEDED : reason);
}
