/** A rollover: the car wobbles, turns sideways, and rolls with a hop for each roll. */

import { smoothstep, TAU } from '../../core/math';
import { flatScale, type Pose } from '../pose';
import { Timeline } from './timeline';

/** With the largest turn (rad), and the heights of the first hop and of later ones (m). */
export const TK = { T0: 0.6, T1: 1.4, T2: 3.4, T3: 3.9, flashD: 0.14, yawMax: 0.62, hopM: [1.15, 0.8] } as const;
/** How far it leans, and how high it is, as the rolls begin. */
const TIPPING = { roll: 0.35, h: 0.12 };

export class SideRoll extends Timeline {
  readonly tip = 'yan';
  readonly TK = TK;

  /** `n` rolls; `yon` and `yaw` are the senses of roll and turn. */
  constructor(
    readonly n: number,
    readonly yon: number,
    readonly yaw: number,
  ) {
    super();
  }

  temaslar(): number[] {
    const landings = Array.from({ length: this.n }, (_, i) => TK.T1 + ((TK.T2 - TK.T1) * (i + 1) * 0.94) / this.n);
    return [TK.T1 + 0.05, ...landings, TK.T2 + 0.12];
  }

  protected fill(pose: Pose, t: number): void {
    if (t < TK.T0) this.wobble(pose, t);
    else if (t < TK.T1) this.turn(pose, smoothstep((t - TK.T0) / (TK.T1 - TK.T0)));
    else if (t < TK.T2) this.roll(pose, t);
    else this.bounce(pose, Math.min(1, (t - TK.T2) / (TK.T3 - TK.T2)), t >= TK.T3);
    flatScale(pose);
  }

  private wobble(pose: Pose, t: number): void {
    const share = t / TK.T0;
    pose.faz = 'yalpa';
    pose.yaw = this.yaw * TK.yawMax * 0.45 * share * Math.sin(17 * t);
    pose.rot = 0.05 * Math.sin(23 * t) * share;
    pose.duman = 0.25 + 0.2 * share;
  }

  private turn(pose: Pose, share: number): void {
    pose.faz = 'yan';
    pose.yaw = this.yaw * TK.yawMax * (0.45 + 0.55 * share);
    pose.roll = this.yon * TIPPING.roll * share;
    pose.rot = this.yon * 0.1 * share;
    pose.h = TIPPING.h * share;
    pose.duman = 0.6 + 0.2 * share;
  }

  private roll(pose: Pose, t: number): void {
    const share = (t - TK.T1) / (TK.T2 - TK.T1);
    const eased = 0.35 * smoothstep(share) + 0.65 * share;
    const rolls = eased * this.n;
    pose.faz = 'takla';
    pose.yaw = this.yaw * TK.yawMax * 0.9 * (1 - share);
    pose.roll = this.yon * (TIPPING.roll + (TAU * this.n - TIPPING.roll) * eased);
    pose.rot = this.yon * 0.18 * Math.sin(TAU * rolls);
    pose.h = TIPPING.h + TK.hopM[rolls < 1 ? 0 : 1] * Math.sin(Math.PI * (rolls % 1)) * (1 - 0.35 * share);
    pose.duman = 1;
    pose.flash = this.flashSince(t - TK.T1);
  }

  private bounce(pose: Pose, share: number, over: boolean): void {
    pose.faz = over ? 'bitti' : 'otur';
    pose.roll = this.yon * TAU * this.n;
    pose.rot = this.yon * 0.05 * Math.sin(14 * share) * (1 - share);
    pose.h = 0.22 * Math.abs(Math.sin(11 * share)) * (1 - share) ** 2;
    pose.duman = over ? 0.6 : 1 - 0.25 * share;
  }
}
