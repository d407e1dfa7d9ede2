/** Which devices get the light menu, and which frames it leaves out. */

import { cihazBellekDusuk, zyfCihaz } from '../shell/device';
import { menuBuyukTuval } from '../shell/pixelRatio';
import { shell } from '../shell/state';
import { MLITE } from './state';

const AWAKE_MS = 1000;
const IDLE_RATE = { usual: 12, weak: 30 };
/** A frame that comes this little early still counts as due. */
const SLACK_MS = 2;

/** Whether the menu shows its light scene, for slow devices. */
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
