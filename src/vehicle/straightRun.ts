import { KMH_PER_MS, WHEEL_R } from './constants';
import {
  airDrag,
  boostGain,
  boostRamp,
  driveLaunch,
  engineFriction,
  fxClutchMax,
  fxTorque,
  mixPower,
  rollingDrag,
  torqueCurve,
  tractionAt,
  wheelRpm,
} from './factors';
import { carFinal, forwardGears, gearRatio } from './gears';
import { ceilingWatts, powerCapF } from './power';
import { RTOP } from './revs';
import type { CarSetup } from './setup';

/** Time step of the estimator's simulations, s. */
export const SIM_DT = 1 / 60;
/** The scripted driver slips the clutch to keep these revs. */
const LOWEST_RPM = 1400;

/**
 * A car at full throttle on a dry, level road: the race's force model without heat, damage or nitro.
 * Whoever drives it decides when to change up.
 */
export class StraightRun {
  /** m/s. */
  speed = 0;
  /** Index into `ratios`. */
  gear = 0;
  /** Seconds left of the gear change. */
  shifting = 0;
  rpm = LOWEST_RPM;
  /** Nm that the engine gave in the last `pull`. */
  torque = 0;

  readonly ceiling: number;
  /** Total ratio of each forward gear. */
  readonly ratios: number[];
  readonly watts: number;
  private readonly torqueFactor: number;
  private readonly boost: number;
  private readonly clutchHolds: number;
  private readonly rolling: number;

  constructor(private readonly setup: CarSetup) {
    this.ceiling = RTOP(setup);
    this.ratios = forwardGears(setup).map((gear) => gearRatio(gear, setup) * carFinal(setup));
    this.watts = ceilingWatts(setup);
    this.torqueFactor = fxTorque(setup) * mixPower(setup);
    this.boost = boostGain(setup);
    this.clutchHolds = 1.8 * fxClutchMax(setup);
    this.rolling = rollingDrag(setup);
  }

  get inTopGear(): boolean {
    return this.gear === this.ratios.length - 1;
  }

  /** Nm before friction, with a share of the full boost. */
  grossTorque(rpm: number, boostShare: number): number {
    return torqueCurve(rpm, this.ceiling) * this.torqueFactor * (1 + this.boost * boostShare);
  }

  /** Nm after friction; nothing beyond the limiter. */
  netTorque(rpm: number): number {
    return rpm > this.ceiling ? 0 : this.grossTorque(rpm, boostRamp(rpm)) - engineFriction(rpm);
  }

  /** Begins a step: the drive force in N. */
  pull(): number {
    const ratio = this.ratios[this.gear];
    this.rpm = Math.max(LOWEST_RPM, wheelRpm(this.speed, ratio));
    this.torque = 0;
    if (this.shifting > 0) {
      this.shifting -= SIM_DT;
      return 0;
    }
    this.torque = Math.min(this.netTorque(this.rpm), this.clutchHolds);
    const kmh = this.speed * KMH_PER_MS;
    const traction = tractionAt(this.speed, this.setup) * driveLaunch(kmh, this.setup.car);
    let force = (this.torque * ratio) / WHEEL_R;
    if (force > traction) force = kmh < 90 ? traction * 0.72 : traction;
    return powerCapF(force, this.rpm, this.speed, this.watts, this.ceiling);
  }

  changeUp(seconds: number): void {
    this.gear++;
    this.shifting = seconds;
    this.torque = 0;
  }

  /** Ends a step with the force that reached the road. */
  roll(force: number, slowest = 0): void {
    const resistance = airDrag(this.speed) + (this.speed > 0.05 ? this.rolling : 0);
    this.speed = Math.max(slowest, this.speed + ((force - resistance) / this.setup.car.mass) * SIM_DT);
  }
}
