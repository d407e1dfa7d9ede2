/** The driver on the run: he dodges police and traffic, cuts himself loose, and at last flies away. */

import { middleOf } from '../../src/core/geometry';
import { LNS } from '../../src/drive/lanes';
import { trfPos } from '../../src/drive/traffic';
import { attachedHarpoon, cutTiming, kuEmpKesImlec } from '../../src/missions/cargo/harpoon/cut';
import { kuEmpKesBtn } from '../../src/missions/cargo/hud/harpoon';
import { kuRelease, kuTap } from '../../src/missions/cargo/hud/touches';
import { KU } from '../../src/missions/cargo/state';
import { flyPlane, type Yoke } from '../../src/missions/cargo/testKit';
import { S } from '../../src/vehicle/state';
import { cab } from './controls';
import { brakingLimit, carryOut, engineRuns } from './feet';
import { forTraffic } from './pace';

/** A lane that stays free for this long is as good as any, s. */
const SAFE_T = 3;
const CAR = 6;

/** Seconds until he would run into something in a lane. */
function clearFor(lane: number): number {
  let seconds = SAFE_T;
  for (const car of LNS.trf) {
    const ahead = trfPos(car) - S.dist;
    if (car.noHit || Math.abs(car.lane - lane) > 0.6 || ahead < -CAR) continue;
    seconds = Math.min(seconds, Math.max(0, ahead - CAR) / Math.max(1, S.speed - car.v));
  }
  return seconds;
}

function dodge(): void {
  if (S.laneCd > 0) return;
  let way = 0;
  for (const dir of [1, -1]) {
    const lane = S.lane + dir;
    if (lane < 0 || lane >= LNS.lanes || clearFor(lane) < 0.5) continue;
    if (clearFor(lane) > clearFor(S.lane + way) + 0.2) way = dir;
  }
  if (way) cab.controls.changeLane(way);
}

const FINGER = 904;

/** What the mission's own controls are worked with. */
export interface Getaway {
  /** Holds the button that cuts the harpoon's cable, or lets go of it. */
  cutCable(hold: boolean): void;
  /** Left out, the plane's controls are moved themselves. */
  yoke?: Yoke;
}

export const DIRECTLY: Getaway = {
  cutCable(hold) {
    if (hold) kuTap(middleOf(kuEmpKesBtn()), FINGER);
    else kuRelease({ pointerId: FINGER });
  },
};

/** Holds the button until the cursor is in the green. */
export function cutLoose({ cutCable }: Getaway): void {
  const emp = attachedHarpoon();
  if (!emp) return;
  const inGreen = Math.abs(kuEmpKesImlec(emp) - 0.5) < cutTiming().mukem;
  if (!emp.hold) cutCable(true);
  else if (inGreen) cutCable(false);
}

/** Works the controls for the coming step of a cargo mission. One who `givesUp` neither dodges nor flies. */
export function getawayStep(givesUp = false, hands = DIRECTLY): void {
  if (KU.oto) {
    if (!givesUp) flyPlane(hands.yoke);
    return;
  }
  if (!engineRuns()) return;
  if (!givesUp) {
    dodge();
    cutLoose(hands);
  }
  carryOut({ dir: 1, accel: givesUp ? 1 : Math.min(50, forTraffic(0.6 * brakingLimit())), shiftAt: 0.95 });
}
