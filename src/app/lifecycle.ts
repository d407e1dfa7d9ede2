/** Going to the background, coming back, and the two restarts that the game asks for by itself. */

import { AD_RET, ADS } from '../account/ads';
import { ev } from '../account/events';
import { saveUnsent, yenilemeUygula } from '../account/restart';
import { cloudSonraYukle, KAYIT_BEKLE } from '../account/saveWait';
import { BILL, SV } from '../account/state';
import { rstKaydet } from '../account/telemetry';
import { adRetOnHidden } from '../ads/adReturn';
import { adRetOnVisible } from '../ads/levelBreak';
import { resumeGameAudio, suspendGameAudio } from '../audio/context';
import { monoNow, wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { MP } from '../drive/racers';
import { ONB } from '../firstrun/state';
import { garage } from '../garage/state';
import { fpsgReset } from '../graphics/frameRate';
import { gpuGuardReset } from '../graphics/gpuGuard';
import { gpuProbe } from '../graphics/gpuProbe';
import { gfxgReset } from '../graphics/settings';
import { bridges } from '../host/bridges';
import { cloudGizlendi } from '../online/cloud/pacing';
import { gateRelease } from '../online/gates/panel';
import { svBye, svPing } from '../online/presence/statusServer';
import { GATE } from '../online/state';
import { countActions, GENC } from '../online/youngPage';
import { ONAY } from '../profile/state';
import { askForAllAgain } from '../shell/assets';
import { tabMaySave } from '../shell/oneTab';
import { resetPacer } from '../shell/pacer';
import { nativeRestart, RST_BEKCI_MS, restartApp } from '../shell/restart';
import { shell } from '../shell/state';
import { lsGet, lsSet } from '../shell/storage';
import { sellConfirmOpen } from '../shop/state';
import { cancelAllDrags } from './input/pointer';
import { silenceDrive } from './silence';

const LONGEST_ABSENCE_MS = 5 * 60_000;
/** The cold restart's window after the page's start, and the least time between two. */
const COLD_RESTART = { from: 6000, until: 15_000, retry: 500, apart: 5 * 60_000 };

/** Wall time of going to the background; 0 in the foreground. */
let HIDDEN_T = 0;
let HIDE_TMR: ReturnType<typeof setTimeout> | undefined;

/** "Visible again". */
function gorunurDonus(): void {
  HIDDEN_T = 0;
  resetPacer();
  fpsgReset();
  gfxgReset();
  gpuGuardReset();
  SV.t = -Infinity;
  guard(svPing);
  guard(resumeGameAudio);
  setTimeout(() => gpuProbe(true), 1200);
  guard(adRetOnVisible);
}

function bgQuitBekci(): void {
  ev('rst_bekci');
  HIDDEN_T = 0;
  if (!document.hidden) gorunurDonus();
}

/** After a long absence the game starts afresh. A forgotten tab must not: it would take over from the one that is played. */
function bgQuit(): void {
  // Without a network a reload would swap the running game for the browser's error page.
  if (!nativeRestart() && !navigator.onLine) bgQuitBekci();
  else if (restartApp()) setTimeout(bgQuitBekci, RST_BEKCI_MS);
}

function goToBackground(): void {
  if (GATE.kapi) guard(gateRelease);
  HIDDEN_T = wallNow();
  guard(cloudGizlendi);
  if (AD_RET.on) guard(adRetOnHidden);
  else if (!ADS.busy) guard(svBye);
  cancelAllDrags();
  silenceDrive();
  guard(suspendGameAudio);
  HIDE_TMR = setTimeout(() => document.hidden && tabMaySave() && bgQuit(), LONGEST_ABSENCE_MS + 5000);
}

function visibilityChanged(): void {
  clearTimeout(HIDE_TMR);
  if (document.hidden) goToBackground();
  else if (HIDDEN_T && wallNow() - HIDDEN_T > LONGEST_ABSENCE_MS && tabMaySave()) bgQuit();
  else gorunurDonus();
}

function nobodyWouldNotice(): boolean {
  const asked = ONAY.ac || garage.BUY_CONF || sellConfirmOpen();
  const busy = AD_RET.on || ADS.busy || BILL.busy || ONB.on || MP.active;
  return monoNow() <= COLD_RESTART.until && shell.SCREEN === 'menu' && GENC.n === 0 && !asked && !busy;
}

function coldRestart(): void {
  // Without the stored time a loop of restarts could begin.
  if (!nobodyWouldNotice() || !lsSet('zq_rk_t', String(wallNow()))) return;
  rstKaydet('sogukac');
  yenilemeUygula(() => bridges.ZQUPD?.restart?.());
}

function tryColdRestart(): void {
  if (monoNow() > COLD_RESTART.until) return;
  if (!nobodyWouldNotice() || KAYIT_BEKLE.kilit) setTimeout(tryColdRestart, COLD_RESTART.retry);
  else if (saveUnsent()) cloudSonraYukle(coldRestart);
  else coldRestart();
}

/** In the native app: one restart shortly after a fresh start, while the player has not touched anything. */
function armColdRestart(): void {
  if (!bridges.ZQUPD?.restart || lsGet('zq_rk_kapali') === '1') return;
  if (wallNow() - Number(lsGet('zq_rk_t')) < COLD_RESTART.apart) return;
  setTimeout(tryColdRestart, Math.max(0, COLD_RESTART.from - monoNow()));
}

export function startLifecycle(): void {
  document.addEventListener('visibilitychange', visibilityChanged);
  window.addEventListener('online', askForAllAgain);
  countActions();
  armColdRestart();
}
