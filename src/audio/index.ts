import { monoNow } from '../core/clock';
import { guard } from '../core/guard';
import { loadVolumes } from './buses';
import './engine/activeProfile';
import './engine/tick';
import './pops/downshift';
import './pops/voice';
import { loadHaptics } from './sfx/haptics';
import { musicBackupTick } from './sfx/music/scheduler';
import './update';
import { acBekciSifirla, acBekciTik } from './watchdog';

const WATCHDOG_MS = 500;
const MUSIC_BACKUP_MS = 250;

/** Reads the player's choices of volume, music and haptics. */
export function loadAudio(): void {
  loadVolumes();
  loadHaptics();
}

/** Arms the timers. The context itself waits for the first tap or key. */
export function startAudio(): void {
  setInterval(() => guard(acBekciTik, monoNow()), WATCHDOG_MS);
  setInterval(() => guard(musicBackupTick), MUSIC_BACKUP_MS);
  document.addEventListener('visibilitychange', acBekciSifirla);
}
