/** What the driver decides reaches the car through one of these: directly, or by way of fingers or keys. */

import { trySetGear } from '../../src/physics/controls/gearChange';
import { tryStart } from '../../src/physics/ignition';
import { changeLane } from '../../src/physics/lanes/laneChange';
import { fireNitro } from '../../src/physics/nitro';
import type { Gear } from '../../src/vehicle/state';
import { S } from '../../src/vehicle/state';

/** Each is asked for again in every frame until the car shows that it is done. */
export interface Controls {
  /** Travels, 0..1. */
  pedals(clutch: number, gas: number, brake: number): void;
  /** Treads the clutch and selects a gear. */
  shift(gear: Gear): void;
  turnKey(): void;
  /** One lane up (1) or down (−1). */
  changeLane(way: number): void;
  nitro(): void;
  toggleChains(): void;
}

/** Wired straight to the car. */
export const WIRES: Controls = {
  pedals(clutch, gas, brake) {
    S.clutch = clutch;
    S.gas = gas;
    S.brake = brake;
  },
  shift(gear) {
    S.clutch = 1;
    trySetGear(gear);
  },
  turnKey: tryStart,
  changeLane,
  nitro: fireNitro,
  toggleChains() {
    S.chain = !S.chain;
  },
};

export const cab = { controls: WIRES };
