/** The player's side of an elimination race: gates to pass in time, and the end for whoever is late. */

import { dragBeep, thunk, upgradeBlip } from '../../audio/sfx/chimes';
import { silenceEngine } from '../../audio/silence';
import { LNS } from '../../drive/lanes';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { laneTick } from '../../physics/lanes/laneChange';
import { mpPvpTick } from '../../physics/lanes/peerContact';
import { rfnTick } from '../../physics/lanes/reflexNitro';
import { trafficTick } from '../../physics/lanes/traffic';
import { showMsg } from '../../vehicle/message';
import { shakeAtLeast } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { openUnansweredGates, putOut, reportGate, timeLeftFor } from './gates';
import { ownRaceEnded } from './pay';
import { eliminationDraft } from './slipstream';

/** The countdown's last seconds beep. */
const BEEPS_FROM = 3;

/** The player is out at a gate. */
function mpEliminate(gi: number): void {
  MPR.elim = 1;
  MPR.elimT = S.time;
  putOut(MP.you, gi);
  MP.send({ t: 'elim', gi });
  ownRaceEnded();
  LNS.trfA = -1;
  S.gas = 0;
  S.brake = 1;
  S.running = false;
  S.rpm = 0;
  silenceEngine();
  shakeAtLeast(0.6);
  thunk();
  showMsg(`${_L('ELENDİN! Kapı ')}${gi + 1}${_L(' süresine yetişemedin.')}`, TONE.danger, 3);
}

function passGates(): void {
  for (; MPR.gi < MPR.gates.length && S.dist >= MPR.gates[MPR.gi].d; MPR.gi++) {
    reportGate(MPR.gi);
    showMsg(`${_L('KAPI ')}${MPR.gi + 1} ✓`, TONE.go, 1.2);
    upgradeBlip();
  }
}

/** Counts down to the next gate's closing; true when it has closed before the player. */
function isTooLate(): boolean {
  const left = timeLeftFor(MPR.gi);
  const second = Math.ceil(left);
  if (left > 0 && left <= BEEPS_FROM && second < MPR.gates[MPR.gi].beep) {
    MPR.gates[MPR.gi].beep = second;
    dragBeep();
  }
  return left <= 0;
}

/** A frame of an elimination race. */
export function elimTick(dt: number, racing: boolean): void {
  laneTick(dt);
  openUnansweredGates();
  if (racing) {
    passGates();
    if (isTooLate()) {
      mpEliminate(MPR.gi);
      return;
    }
    trafficTick(dt);
    mpPvpTick();
    rfnTick(dt);
  }
  eliminationDraft(racing);
}
