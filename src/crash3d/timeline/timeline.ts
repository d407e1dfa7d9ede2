/** What the four kinds of crash have in common. */

import { type Pose, REST_POSE } from '../pose';

/** Seconds: the ends of the first phase, of what comes before the flight, of the motion, and of the bounce; the flash. */
export type Timing = Readonly<Record<'T0' | 'T1' | 'T2' | 'T3' | 'flashD', number>>;

export abstract class Timeline {
  abstract readonly tip: 'yan' | 'dik' | 'ezil' | 'fizik';
  abstract readonly TK: Timing;
  /** The name of the model that draws it. */
  ad = 'suclu';
  t = 0;
  bitti = false;
  private readonly pose = { ...REST_POSE };

  /** The pose at `t` seconds; the record is used again by the next call. */
  poz(t: number): Pose {
    const pose = Object.assign(this.pose, REST_POSE);
    this.t = t;
    if (t > 0) this.fill(pose, t);
    pose.bitti = this.bitti = pose.faz === 'bitti';
    return pose;
  }

  /** When the car hits the road, in ascending seconds. */
  abstract temaslar(): number[];

  /** Changes a rest pose into that at `t`. */
  protected abstract fill(pose: Pose, t: number): void;

  protected flashSince(seconds: number): number {
    return Math.max(0, 1 - seconds / this.TK.flashD);
  }
}
