import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { inSpareTime } from '../shell/spareTime';
import { loadVolumes } from './buses';
import { loadEcho } from './echo';
import { airkHornStop } from './horn/ownHorn';
import { airkPrevStop } from './horn/preview';
import { guardCurve } from './layers/equaliser';
import { usualClipper } from './outputChain';
import { sar } from './samples';
import { loadSampleChoices } from './samples/storedChoice';
import { fetchWrench } from './sfx/wrench';
import { loadRainSwitches } from './weather/rainSound';
import './engine/activeProfile';
import { loadHaptics } from './sfx/haptics';
import { musicBackupTick } from './sfx/music/scheduler';
import { acBekciSifirla, acBekciTik } from './watchdog';

const WATCHDOG_MS = 500;
const MUSIC_BACKUP_MS = 250;

/** Reads the player's choices of volume, music and haptics, and the switches of rain and echo. */
export function loadAudio(): void {
  loadVolumes();
  loadHaptics();
  loadRainSwitches();
  loadEcho();
  loadSampleChoices();
}

function stopHornsWhenHidden(): void {
  if (!document.hidden) return;
  airkHornStop();
  airkPrevStop();
}

/** Arms the timers and fetches what must be heard at once. The context itself waits for the first tap or key. */
export function startAudio(): void {
  sar();
  fetchWrench();
  inSpareTime(() => !usualClipper());
  inSpareTime(() => !guardCurve());
  setInterval(() => guard(acBekciTik, monoNow()), WATCHDOG_MS);
  setInterval(() => guard(musicBackupTick), MUSIC_BACKUP_MS);
  document.addEventListener('visibilitychange', acBekciSifirla);
  document.addEventListener('visibilitychange', stopHornsWhenHidden);
}
