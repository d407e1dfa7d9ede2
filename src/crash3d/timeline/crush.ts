/** The front is crushed, and the car slides on its nose; at high speed the front wheels roll away. */

import { smoothstep } from '../../core/math';
import type { Pose } from '../pose';
import { Timeline, type Timing } from './timeline';

/** The impact's length (s); for each front wheel how far it rolls (m), for how long (s), and its first bounce (m). */
const SHARED = { Tc: 0.2, tekD: [8, 11], tekT: [1.7, 2], tekH: [0.9, 0.7] };

/** Crush, the bonnet's fold, the slide's end (s) and length (m), the nose's drop, sparks, smoke, and wheels lost. */
export const EZ = {
  V1: { ...SHARED, ezil: 0.22, kaput: 0.12, T2: 2.2, slide: 9, pitch: 0.035, kiv: 0.9, duman: 0.3, tekAyri: 0 },
  V1N: { ...SHARED, ezil: 0.4, kaput: 0.26, T2: 2.5, slide: 11, pitch: 0.06, kiv: 1, duman: 0.45, tekAyri: 2 },
};
export type CrushName = keyof typeof EZ;

export const EZ_ESIK_KMH = 200;
/** A front wheel's radius, m: 0.135 mesh units. */
export const EZ_TEKER_R = 0.354;
const BOUNCE_DECAY = [1, 0.38, 0.14, 0.05];
const SETTLE_TIME = 0.5;

export const ezSec = (v0 = 0): CrushName => (Number.isFinite(v0) && v0 * 3.6 > EZ_ESIK_KMH ? 'V1N' : 'V1');

const flightTime = (height: number): number => 2 * Math.sqrt((2 * height) / 9.81);

function bouncing(firstHeight: number, seconds: number): number {
  let left = seconds;
  for (const decay of BOUNCE_DECAY) {
    const flight = flightTime(firstHeight * decay);
    if (left < flight) return firstHeight * decay * 4 * (left / flight) * (1 - left / flight);
    left -= flight;
  }
  return 0;
}

/** Metres ahead of its place on the car and above the road, and its turn. */
type LooseWheel = { on: boolean; x: number; y: number; spin: number };

export class Crush extends Timeline {
  readonly tip = 'ezil';
  readonly TK: Timing;
  readonly V: (typeof EZ)[CrushName];
  private readonly wheels = [0, 1].map((): LooseWheel => ({ on: false, x: 0, y: 0, spin: 0 }));

  constructor(readonly vary: CrushName) {
    super();
    this.V = EZ[vary];
    this.TK = { T0: this.V.Tc, T1: 0, T2: this.V.T2, T3: this.V.T2 + SETTLE_TIME, flashD: 0.12 };
  }

  temaslar(): number[] {
    return [0.05, ...this.V.tekH.map((height) => this.V.Tc + flightTime(height))].sort((a, b) => a - b);
  }

  /** Front wheel 0 or 1 at `t`. */
  ezTeker(t: number, i: number): LooseWheel {
    const { V } = this;
    const wheel = this.wheels[i];
    wheel.on = V.tekAyri > 0 && t >= V.Tc;
    const loose = wheel.on ? t - V.Tc : 0;
    wheel.x = V.tekD[i] * (1 - (1 - Math.min(1, loose / V.tekT[i])) ** 2);
    wheel.y = bouncing(V.tekH[i], loose);
    wheel.spin = wheel.x / EZ_TEKER_R + 2.4 * Math.min(loose, 0.4);
    return wheel;
  }

  protected fill(pose: Pose, t: number): void {
    const { V } = this;
    const crushed = smoothstep(t / V.Tc);
    pose.flash = 0.5 * this.flashSince(t);
    pose.ezil = V.ezil * crushed;
    pose.rot = V.pitch * crushed;
    // The bonnet overshoots, and falls back a little.
    pose.kaput = V.kaput * crushed * (1.15 - 0.15 * smoothstep((t - V.Tc) / 0.35));
    pose.tek = t < V.Tc ? 0 : V.tekAyri;
    if (t < V.Tc) this.hit(pose, crushed);
    else if (t < V.T2) this.slide(pose, t);
    else {
      const over = t >= this.TK.T3;
      pose.faz = over ? 'bitti' : 'otur';
      pose.ileri = 1;
      pose.duman = V.duman * (over ? 0.6 : 1 - (0.3 * (t - V.T2)) / SETTLE_TIME);
    }
  }

  private hit(pose: Pose, share: number): void {
    pose.faz = 'carpma';
    pose.h = 0.1 * Math.sin(Math.PI * share);
    pose.ileri = 0.04 * share;
    pose.kivilcim = this.V.kiv * share;
    pose.duman = 0.35 + 0.3 * share;
  }

  private slide(pose: Pose, t: number): void {
    const { V } = this;
    const left = 1 - (t - V.Tc) / (V.T2 - V.Tc);
    pose.faz = 'surt';
    pose.rot += 0.01 * Math.sin(37 * t) * left;
    pose.h = 0.012 * Math.abs(Math.sin(29 * t)) * left;
    pose.ileri = 1 - 0.96 * left ** 2;
    pose.kivilcim = V.kiv * left ** 0.6;
    pose.duman = V.duman * (0.8 + 0.2 * left);
  }
}
