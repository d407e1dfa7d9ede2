import { silenceEngine } from '../../audio/silence';
import { audio, DYSND } from '../../audio/state';
import { updateAudio } from '../../audio/update';
import { guard } from '../../core/guard';
import { shell } from '../../shell/state';
import { type Gear, S } from '../../vehicle/state';

// The replay is heard through the race's own sound: it writes the car's state, and the audio update reads that.

const CUT_THROTTLE = 0.15;
/** How quickly the heard revs follow the record, per second. */
const REV_EASE = 21;

/** The sound also reads these, and would go on squealing with what the last drive left in them. */
function forgetLastDrive(): void {
  S.speed = 0;
  S.brake = 0;
  S.lockup = false;
  S.spinVis = 0;
  S.dragVis = 0;
  S.misCut = 0;
}

export function dynoSndTick(rpm: number, running: boolean, gear: Gear, cut: boolean): void {
  if (!running || !audio.AC) {
    dynoSndStop();
    return;
  }
  if (!DYSND.on) forgetLastDrive();
  DYSND.on = 1;
  S.running = true;
  S.rpm += (rpm - S.rpm) * Math.min(1, shell.FDT * REV_EASE);
  S.gas = cut ? CUT_THROTTLE : 1;
  S.clutch = 0;
  S.gear = gear;
  guard(updateAudio);
}

export function dynoSndStop(): void {
  if (!DYSND.on) return;
  DYSND.on = 0;
  S.running = false;
  S.rpm = 0;
  S.gas = 0;
  S.gear = 'N';
  guard(silenceEngine);
}
