/** Estimates the sound's dropouts on weak phones whose platform does not count them. */

import { finite } from '../../core/json';
import { ML } from '../../drive/loading';
import { zyfCihaz } from '../../shell/device';
import { shell } from '../../shell/state';
import { lsGet } from '../../shell/storage';
import { audio } from '../state';

/** Long frames since the last reading; dropouts and their seconds so far; the last reading's context and clocks. */
const POPY = { k: 0, n: 0, d: 0, ctx: null as BaseAudioContext | null, w: -1, t: 0 };
const LEAST_LAG_SECONDS = 0.06;

/** Whether exhaust pops watch for a lagging sound: only on a weak device. */
export function popyAcik(): boolean {
  return zyfCihaz() && lsGet('zq_popy') !== '0';
}

/** Counts the race's slow frames for the watch on a lagging sound. */
export function popyKare(frameMs: number): void {
  if (frameMs >= 100 && frameMs < 500 && shell.SCREEN === 'game' && !ML.on) POPY.k++;
}

/** "Reads" the estimate at a monotonic time. */
export function popyOku(now: number): { n: number; d: number } {
  // A run of very long frames starves the sound.
  if (POPY.k >= 2) POPY.n += POPY.k;
  const soundClock = finite(audio.AC?.currentTime);
  const passedMs = now - POPY.w;
  const lag = passedMs / 1000 - (soundClock - POPY.t);
  if (POPY.ctx === audio.AC && POPY.w >= 0 && passedMs > 200 && passedMs < 1500 && lag >= LEAST_LAG_SECONDS) {
    POPY.d += lag;
    POPY.n++;
  }
  Object.assign(POPY, { k: 0, ctx: audio.AC, w: now, t: soundClock });
  return { n: POPY.n, d: POPY.d };
}
