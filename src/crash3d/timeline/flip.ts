/** A flip end over end, with ever lower hops. */

import { lerp, smoothstep, TAU } from '../../core/math';
import type { Pose } from '../pose';
import { Timeline, type Timing } from './timeline';

/** The nose digs in for so long (s), and by so much (rad); the last bounce takes `settle`. */
const DIG = { time: 0.28, angle: 0.28, settle: 0.55 };
/** For one turn and for two: the first hop's height (m), and where in the flight each hop ends. */
const HOPS = [
  { height: 2.3, ends: [0.5, 0.8, 1] },
  { height: 2.9, ends: [0.4, 0.66, 0.86, 1] },
];
const HOP_DECAY = [1, 0.42, 0.18, 0.07];

export class Flip extends Timeline {
  readonly tip = 'dik';
  readonly TK: Timing;
  /** The whole turn, the first hop's height, and where the hops end. */
  readonly Theta: number;
  readonly H: number;
  readonly sinir: readonly number[];

  constructor(
    readonly n: number,
    onRoof: boolean,
    light: boolean,
  ) {
    super();
    const landed = DIG.time + 1.05 + 0.8 * n;
    this.TK = { T0: DIG.time, T1: DIG.time, T2: landed, T3: landed + DIG.settle, flashD: 0.12 };
    this.Theta = TAU * n + (onRoof ? Math.PI : 0);
    const { height, ends } = HOPS[n === 1 ? 0 : 1];
    this.H = light ? 0.7 * height : height;
    this.sinir = ends;
  }

  temaslar(): number[] {
    return [0.05, ...this.sinir.map((end) => lerp(this.TK.T0, this.TK.T2, end === 1 ? 0.97 : end))];
  }

  protected fill(pose: Pose, t: number): void {
    const { T0, T2, T3 } = this.TK;
    pose.dik = 1;
    pose.flash = this.flashSince(t);
    if (t < T0) this.dig(pose, smoothstep(t / T0));
    else if (t < T2) this.fly(pose, (t - T0) / (T2 - T0));
    else this.bounce(pose, Math.min(1, (t - T2) / DIG.settle), t >= T3);
  }

  private dig(pose: Pose, share: number): void {
    pose.faz = 'carpma';
    pose.rot = DIG.angle * share;
    pose.h = 0.1 * Math.sin(Math.PI * share);
    pose.duman = 0.5 + 0.4 * share;
    pose.ileri = 0.04 * share;
  }

  private fly(pose: Pose, share: number): void {
    let hop = 0;
    while (hop < this.sinir.length - 1 && this.sinir[hop] <= share) hop++;
    const from = hop ? this.sinir[hop - 1] : 0;
    const inHop = (share - from) / (this.sinir[hop] - from);
    pose.faz = 'uc';
    pose.rot = lerp(DIG.angle, this.Theta, share * (1.3 - 0.3 * share));
    pose.h = this.H * HOP_DECAY[hop] * 4 * inHop * (1 - inHop) + 0.1;
    pose.duman = 1;
    pose.ileri = 0.04 + 0.86 * (1 - (1 - share) ** 1.7);
  }

  private bounce(pose: Pose, share: number, over: boolean): void {
    const left = 1 - share;
    pose.faz = over ? 'bitti' : 'otur';
    pose.rot = this.Theta + 0.04 * Math.sin(13 * share) * left;
    pose.h = 0.2 * Math.abs(Math.sin(10 * share)) * left ** 2;
    pose.duman = over ? 0.6 : 1 - 0.25 * share;
    pose.ileri = 1 - 0.1 * left ** 2;
  }
}
