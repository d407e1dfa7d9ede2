/** The oldest builds that may play online. */

import { UPDN } from '../account/state';
import { apkSurum } from '../host/appBuild';
import { _L } from '../i18n/text';
import { GAME_VC } from '../rules/build';
import { mpRetDuyur } from './refusal';

const MP_MIN_APK = 397;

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
