/** Makes smoke where the tyres spin, drag or brake. */

import { between } from '../../../core/random';
import type { Drive } from '../../../rules/carSpecs.data';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { ownFx } from '../../lanes';
import { CARWHL } from '../../state';
import { bankHome, skidding, smokeStyle, TS3, TS4, ts3Spawn, wheelsKnown } from './puffs';
import { BILLOW, CARPET, CORE, PUFF_KINDS, REAR_FOG, TRAIL, TS3_CFG } from './smoke.data';
import { beyond, DRAG_FROM, frontSmokes, SPIN_FROM, smkYon, USUAL_WHEEL_X } from './version';

/**
 * Reads the wheels' places as they stand, so callers check wheelsKnown() first.
 */
function spawnAtWheel(front: boolean, power: number, kind: number, drag = false): void {
  ts3Spawn(front ? CARWHL.fx : CARWHL.rx, front ? CARWHL.fy : CARWHL.ry, CARWHL.s, power, kind, drag);
}

function ts3Birth(drive: Drive, power: number, kind: number, drag = false): void {
  const front = frontSmokes(drive, TS3);
  if (!wheelsKnown()) {
    const { x, y, s } = ownFx((front ? USUAL_WHEEL_X.front : USUAL_WHEEL_X.rear) + between(0, 10), ROAD_Y + 229);
    ts3Spawn(x, y, s, power, kind, drag);
  } else if (kind === REAR_FOG) {
    const { s } = CARWHL;
    const x = smkYon() < 0 ? CARWHL.fx + between(40, 80) * s : CARWHL.bx - between(0, 40) * s;
    ts3Spawn(x, CARWHL.ry - 2 * s, s, power, kind);
  } else spawnAtWheel(front, power, kind, drag);
}

function burstSmoke(drive: Drive): void {
  // Two thresholds keep a spin that hovers about one value from firing again and again: a burst
  // comes above 0.75, and the next must wait until the spin has dropped below 0.4.
  if (S.spinVis < 0.4) TS3.burstArmed = true;
  if (S.spinVis <= 0.75 || !TS3.burstArmed) return;
  TS3.burstArmed = false;
  for (let i = 0; i < 2 + 2 * shell.EQN; i++) {
    ts3Birth(drive, 1, CORE);
    ts3Birth(drive, 1, BILLOW);
  }
  ts3Birth(drive, 1, CARPET);
}

/** Thickens the fog bank; one that is thin or has been left behind starts anew at the car. */
function feedBank(amount: number): void {
  const { s } = CARWHL;
  const home = bankHome();
  const leftBehind = wheelsKnown() && (home - TS4.hx) * smkYon() > 220 * s;
  // The cut comes before the addition, so a dense bank does not carry its density to the new
  // place: 0.6 fed with 0.01 becomes 0.09.
  if (leftBehind) TS4.hz = Math.min(TS4.hz, 0.08);
  TS4.hz = Math.min(1, TS4.hz + amount);
  // A bank below 0.1 keeps moving with the car; once thicker, it stays put until left behind.
  // While the wheels are unknown it thickens without moving.
  if (!wheelsKnown() || (TS4.hz >= 0.1 && !leftBehind)) return;
  TS4.hx = home;
  TS4.hy = CARWHL.ry;
  TS4.hs = s;
}

function spinSmoke(dt: number, drive: Drive): void {
  if (S.spinVis <= SPIN_FROM) {
    TS3.acc.fill(0);
    return;
  }
  const { bank, spinRate } = smokeStyle();
  const power = beyond(S.spinVis, SPIN_FROM);
  if (bank) feedBank(dt * power * bank.gathers);
  // Relies on the kinds from CORE to REAR_FOG being consecutive whole numbers, as they index the
  // rates, `acc` and PUFF_KINDS.
  for (let kind = CORE; kind <= REAR_FOG; kind++) {
    const rate = TS3_CFG.rate[shell.EQN][kind] * spinRate * (bank ? PUFF_KINDS[kind].dense[2] : 1);
    // Kinds after BILLOW go by the square, so a mild spin makes little of them: at power 0.5 they
    // get a quarter of their rate, the others half. Fractions of a puff wait in `acc` for later
    // frames.
    TS3.acc[kind] += rate * (kind <= BILLOW ? power : power * power) * dt;
    for (; TS3.acc[kind] >= 1; TS3.acc[kind]--) ts3Birth(drive, power, kind);
  }
}

function dragSmoke(dt: number, drive: Drive): void {
  if (S.dragVis <= DRAG_FROM) {
    TS3.dragAcc = 0;
    return;
  }
  TS3.dragAcc +=
    TS3_CFG.rate[shell.EQN][BILLOW] * 0.4 * beyond(S.dragVis, DRAG_FROM) * (S.spinVis > SPIN_FROM ? 0.3 : 1) * dt;
  // The accumulator is lowered before its rest picks the kind: 1.7 leaves 0.7 and makes CORE, 1.2
  // leaves 0.2 and makes BILLOW.
  while (TS3.dragAcc >= 1) ts3Birth(drive, S.dragVis, --TS3.dragAcc > 0.5 ? CORE : BILLOW, true);
}

function brakeSmoke(dt: number): void {
  const speed = Math.abs(S.speed);
  const power = skidding() ? 1 : speed > 4 ? 0.55 * beyond(S.brake, 0.6) : 0;
  if (power <= 0 || !wheelsKnown()) {
    TS3.brkAcc = TS3.izAcc = 0;
    return;
  }
  const { bank, brakeRate, trailGap } = smokeStyle();
  const rates = TS3_CFG.rate[shell.EQN];
  TS3.brkAcc += (0.7 * rates[CORE] + 0.6 * rates[BILLOW]) * power * brakeRate * Math.min(1, speed / 12) * dt;
  for (; TS3.brkAcc >= 1; TS3.brkAcc--)
    spawnAtWheel(frontSmokes('awd', TS3), power, Math.random() < 0.45 ? CORE : BILLOW);
  // Counts distance, not time: at power 1 one TRAIL puff falls per `trailGap` travelled, at 0.5
  // one per two gaps.
  TS3.izAcc += ((speed * dt) / trailGap) * power;
  for (; TS3.izAcc >= 1; TS3.izAcc--) spawnAtWheel(frontSmokes('awd', TS3), power, TRAIL);
  // Only the density rises here; the bank's place stays as feedBank left it.
  if (bank) TS4.hz = Math.min(1, TS4.hz + 0.12 * power * dt);
}

/** Makes this frame's tyre smoke. */
export function ts3StepEmit(dt: number, drive: Drive): void {
  burstSmoke(drive);
  spinSmoke(dt, drive);
  dragSmoke(dt, drive);
  brakeSmoke(dt);
}
