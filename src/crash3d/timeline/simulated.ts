/** A crash whose poses are read from a rigid body. */

import type { Body, Hit } from '../body/body';
import { KZF, kerbsOf, skidOf } from '../body/simulator';
import type { Pose } from '../pose';
import { Timeline } from './timeline';

export interface Simulation {
  seed?: number;
  m?: number;
  v0?: number;
  kilit2D?: boolean;
  geo?: Hit;
  /** The lane that it starts in, and its kerbs: as lanes, or in metres. */
  lane0?: number;
  laneMin?: number;
  laneMax?: number;
  zMin?: number;
  zMax?: number;
}

export const randomSeed = (rnd: () => number = Math.random): number => Math.floor(rnd() * 2 ** 32);

export class Simulated extends Timeline {
  readonly tip = 'fizik';
  readonly TK = { T0: 0.12, T1: 0.12, T2: KZF.CFG.tavanT, T3: KZF.CFG.tavanT + 0.5, flashD: 0.12 };
  readonly B: Body;
  readonly lane0: number;
  /** The time that the body has been moved to. */
  private tSim = 0;

  constructor(options: Simulation, rnd: () => number) {
    super();
    const { lane0 = 0, laneMin = Number.NEGATIVE_INFINITY, laneMax = Number.POSITIVE_INFINITY } = options;
    this.lane0 = lane0;
    this.B = KZF.kur({ ...kerbsOf(lane0, laneMin, laneMax), ...options, seed: options.seed ?? randomSeed(rnd) });
    if (options.geo) KZF.darbe(this.B, options.geo);
  }

  /** Its landings come with each pose. */
  temaslar(): number[] {
    return [];
  }

  fizikLane(): number {
    return KZF.lane(this.B, this.lane0);
  }

  protected fill(pose: Pose, t: number): void {
    const { B } = this;
    KZF.adim(B, t - this.tSim);
    this.tSim = Math.max(t, this.tSim);
    KZF.poz2D(B, pose);
    pose.ileriM = B.x;
    pose.temas = B.ev.yeni;
    pose.sid = B.ev.sid;
    pose.kayma = skidOf(B);
    pose.flash = this.flashSince(t);
  }
}
