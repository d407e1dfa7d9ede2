/** Which devices get the light menu, and which frames it leaves out. */

import { attempt } from '../../core/guard';
import { finite } from '../../core/json';
import { deviceProbe } from '../../host/bridges';
import { roughMemoryGb, zyfCihaz } from '../../shell/graphics/device';
import { menuBuyukTuval } from '../../shell/graphics/pixelRatio';
import { shell } from '../../shell/state';
import { MLITE } from '../state';

/** At or below these a device is short of memory: by the native probe in MB, by the browser's figure in GB. */
const LOW_MEMORY = { MB: 4400, GB: 3 };
const AWAKE_MS = 1000;
const IDLE_RATE = { usual: 12, weak: 30 };
/** A frame that comes this little early still counts as due. */
const SLACK_MS = 2;

function memoryIsLow(): boolean {
  const { memTot, lowMem } = deviceProbe();
  if (finite(memTot) > 0) return finite(memTot) <= LOW_MEMORY.MB || Boolean(lowMem);
  const gigabytes = roughMemoryGb();
  return gigabytes > 0 && gigabytes <= LOW_MEMORY.GB;
}

/** Whether the "device's memory is low". */
export function cihazBellekDusuk(): boolean {
  if (MLITE.mem < 0) MLITE.mem = attempt(memoryIsLow, false) ? 1 : 0;
  return MLITE.mem === 1;
}

export function menuLiteOn(): boolean {
  const { GQN, RES_MODE } = shell;
  if (MLITE.force === '1' || MLITE.force === '0') return MLITE.force === '1';
  return GQN <= 0 || (GQN < 2 && cihazBellekDusuk()) || zyfCihaz() || (RES_MODE === 'auto' && menuBuyukTuval());
}

/** Gives the frame that is drawn the time of those skipped before it, so that animations keep their pace. */
function handOnSkippedTime(): void {
  shell.FDT += MLITE.acc;
  shell.FDT60 = Math.min(3, 60 * shell.FDT);
  MLITE.acc = 0;
}

/** Whether an idle frame is due; if so, the next one is set. */
function takeIdleFrame(now: number): boolean {
  const interval = 1000 / (zyfCihaz() ? IDLE_RATE.weak : IDLE_RATE.usual);
  MLITE.nxt ||= now;
  if (now < MLITE.nxt - SLACK_MS) return false;
  MLITE.nxt += interval;
  // After a long pause there is nothing to catch up on.
  if (MLITE.nxt < now - interval) MLITE.nxt = now + interval;
  return true;
}

/** Whether the light menu skips drawing this frame. */
export function menuLiteAtla(now: number): boolean {
  if (shell.SCREEN !== 'menu' || !menuLiteOn()) {
    MLITE.nxt = MLITE.acc = 0;
    return false;
  }
  if (MLITE.gec.length > 0 || now - MLITE.wake < AWAKE_MS || now >= MLITE.next) MLITE.nxt = 0;
  else if (!takeIdleFrame(now)) {
    MLITE.acc += shell.FDT;
    MLITE.skip++;
    return true;
  }
  handOnSkippedTime();
  return false;
}
