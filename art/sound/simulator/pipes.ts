// The parts that carry sound: pipes, places where they meet, mouths, ringing metal.
// Waves are pressures in pascals. Everything steps at FS; `n` is the number of the step.

import { TAU } from '../../../src/core/math';
import { mulberry32 } from '../../../src/core/random';

export const RATE = 48000; // samples a second of what comes out
export const FS = 2 * RATE; // steps of the simulation
export const DT = 1 / FS;
export const P0 = 101325; // air pressure
export const GAMMA = 1.33; // heat ratio and gas constant of exhaust gas
export const R = 287;

/** Repeatable random numbers: 0 to 1. */
export const random = (seed: number): Chance => mulberry32(seed >>> 0 || 1);
export type Chance = () => number;

/** Nearly normal, with a deviation of 1. */
export const gauss = (r: Chance): number => (r() + r() + r() + r() - 2) * 1.732;

/** A slow, irregular motion between about -1 and 1 that comes back after `period` samples. */
export function drift(period: number, seed: number): (sample: number) => number {
  const r = random(seed),
    waves: number[][] = [];
  for (let hz = 0.8; hz < 14; hz *= 1.6) {
    const turns = Math.max(1, Math.round((hz * (0.8 + 0.4 * r()) * period) / RATE));
    waves.push([(TAU * turns) / period, 0.38 / hz ** 0.25, TAU * r()]);
  }
  return (i) => waves.reduce((sum, [speed, size, start]) => sum + size * Math.sin(speed * i + start), 0);
}

/** Noise of rushing gas, strongest from 300 Hz to 3 kHz, that closes on itself after `length` steps. */
export function gasNoise(length: number, seed: number): Float32Array {
  const r = random(seed),
    out = new Float32Array(length),
    white = Float32Array.from(out, () => gauss(r));
  const high = 1 - Math.exp(-TAU * 2600 * DT),
    low = 1 - Math.exp(-TAU * 260 * DT);
  let x = 0,
    y = 0,
    z = 0,
    sum = 0;
  for (let i = 0; i < 2 * length; i++) {
    // the second round starts as it will end
    x += (white[i % length] - x) * high;
    y += (x - y) * high * 1.6;
    z += (y - z) * low;
    if (i >= length) {
      out[i - length] = y - z;
      sum += (y - z) ** 2;
    }
  }
  return out.map((v) => v / Math.sqrt(sum / length));
}

/**
 * A pipe: one travelling wave each way. `clear` is the frequency whose power one metre halves, `loss` what
 * a metre takes from all. With `steep` strong waves outrun weak ones, so that their fronts grow steeper on
 * the way: the rasp of an engine under load.
 */
export class Pipe {
  /** The forward and the backward wave, by step. */
  readonly f: Float64Array;
  readonly b: Float64Array;
  readonly mask: number;
  /** What arrives at the far and at the near end. */
  fo = 0;
  bo = 0;
  /** Flow (m3/s) for each pascal, and pressure lost at an end for each flow squared. */
  y = 0;
  edge = 0;
  private front = 0;
  private delay = 1;
  /** Steps that a wave gains for each pascal. */
  private ahead = 0;
  private readonly steep: boolean;
  private readonly keep: number;
  private readonly pole: number;

  /** Metres, square metres, and the speed of sound in it before the engine has warmed it. */
  constructor(
    readonly length: number,
    readonly area: number,
    readonly cold: number,
    { clear = 20000, loss = 0.1, steep = true } = {},
  ) {
    this.steep = steep;
    this.keep = Math.exp(-loss * length);
    this.pole = 1 - Math.exp((-TAU * clear) / length / FS);
    const size = 2 ** Math.ceil(Math.log2((length / 250) * FS * 1.35 + 8));
    this.mask = size - 1;
    this.f = new Float64Array(size);
    this.b = new Float64Array(size);
    this.fill(cold);
  }

  /** Sets the speed of sound (m/s) and the mean pressure of the gas. */
  fill(c: number, p = P0): void {
    this.delay = Math.max(1, (this.length / c) * FS);
    this.y = (this.area * c) / (GAMMA * p);
    this.edge = (0.5 * GAMMA * p) / (c * this.area) ** 2;
    this.ahead = this.steep ? (this.delay * (GAMMA + 1)) / (2 * GAMMA * p) : 0;
  }

  read(n: number): void {
    const { f, b, mask, pole, keep, delay } = this,
      at = n - delay;
    let i = Math.floor(at),
      t = at - i,
      x = b[i & mask] + (b[(i + 1) & mask] - b[i & mask]) * t;
    this.bo += (x * keep - this.bo) * pole;
    if (this.ahead !== 0) {
      const to = Math.min(n - 1, Math.max(at - 0.3 * delay, at + this.ahead * this.front));
      i = Math.floor(to);
      t = to - i;
    }
    x = f[i & mask] + (f[(i + 1) & mask] - f[i & mask]) * t;
    this.front += (x - this.front) * 0.3; // a front has some thickness
    this.fo += (x * keep - this.fo) * pole;
  }
}

/** Pipes that end here (`ins`) and begin here (`outs`) share one pressure, and perhaps an air volume (m3). */
export class Joint {
  private readonly ends: { pipe: Pipe; far: boolean; y: number; flow: number }[];
  private p = 0;
  private store = 0;

  constructor(
    ins: Pipe[],
    outs: Pipe[],
    private readonly volume = 0,
  ) {
    this.ends = [
      ...ins.map((pipe) => ({ pipe, far: true, y: 0, flow: 0 })),
      ...outs.map((pipe) => ({ pipe, far: false, y: 0, flow: 0 })),
    ];
    this.fill(P0);
  }

  fill(p: number): void {
    this.store = (this.volume * FS) / (GAMMA * p);
  }

  step(n: number): void {
    const { ends, store } = this;
    let sum = store * this.p,
      y = store;
    for (let i = 0; i < ends.length; i++) {
      const e = ends[i],
        q = e.pipe;
      e.y = 1 / (1 / q.y + q.edge * Math.abs(e.flow)); // fast flow loses pressure at the edges
      sum += 2 * e.y * (e.far ? q.fo : q.bo);
      y += e.y;
    }
    const p = sum / y;
    this.p = p;
    for (let i = 0; i < ends.length; i++) {
      const e = ends[i],
        q = e.pipe,
        wave = e.far ? q.fo : q.bo;
      e.flow = e.y * (2 * wave - p);
      (e.far ? q.b : q.f)[n & q.mask] = wave - e.flow / q.y;
    }
  }
}

/** A narrow place from pipe a to pipe b (turbine, catalyst, baffle, throttle): `resist` pascals for each m3/s. */
export class Narrow {
  private flow = 0;

  constructor(
    readonly a: Pipe,
    readonly b: Pipe,
    public resist: number,
  ) {}

  step(n: number): void {
    const { a, b } = this,
      edge = (a.edge + b.edge) * 0.5 * Math.abs(this.flow);
    const flow = (2 * (a.fo - b.bo)) / (1 / a.y + 1 / b.y + this.resist + edge);
    this.flow = flow;
    a.b[n & a.mask] = a.fo - flow / a.y;
    b.f[n & b.mask] = b.bo + flow / b.y;
  }
}

/** The open end of a pipe: low notes turn back, high notes leave. `heard` is the sound a metre away. */
export class Mouth {
  flow = 0;
  heard = 0;
  private back = 0;
  private readonly turn: number;
  private readonly aside: number;

  constructor(readonly pipe: Pipe) {
    const radius = Math.sqrt(pipe.area / Math.PI);
    this.turn = 1 - Math.exp((-0.9 * pipe.cold * DT) / radius);
    this.aside = 1 - Math.exp((-0.8 * 343 * DT) / radius); // high notes go straight ahead, past the listener
  }

  step(n: number): void {
    const q = this.pipe;
    this.back += (-0.95 * q.fo - this.back) * this.turn;
    q.b[n & q.mask] = this.back;
    const flow = q.y * (q.fo - this.back),
      sound = ((flow - this.flow) * FS * 1.2) / (4 * Math.PI); // air density, sphere
    this.heard += (sound - this.heard) * this.aside;
    this.flow = flow;
  }
}

export type Mode = readonly [hz: number, ringsFor: number, loudness: number];

/** Metal that rings. */
export class Ringing {
  private readonly modes: { a: number; b: number; g: number; y: number; z: number }[];

  constructor(list: readonly Mode[]) {
    this.modes = list.map(([hz, time, loud]) => {
      const r = Math.exp(-DT / time),
        w = TAU * hz * DT;
      return { a: 2 * r * Math.cos(w), b: -r * r, g: loud * Math.sin(w), y: 0, z: 0 };
    });
  }

  step(x: number): number {
    let sum = 0;
    for (let i = 0; i < this.modes.length; i++) {
      const m = this.modes[i],
        y = m.a * m.y + m.b * m.z + m.g * x;
      m.z = m.y;
      m.y = y;
      sum += y;
    }
    return sum;
  }
}

const HALF = Float64Array.from({ length: 47 }, (_, k) => {
  // low-pass at half the band
  const i = k - 23,
    s = i === 0 ? 0.5 : Math.sin((Math.PI * i) / 2) / (Math.PI * i);
  return s * (0.42 + 0.5 * Math.cos((Math.PI * i) / 24) + 0.08 * Math.cos((Math.PI * i) / 12));
});
/** From steps to samples. */
export function halve(x: Float32Array): Float32Array {
  const out = new Float32Array(x.length >> 1);
  for (let i = 0; i < out.length; i++) {
    let s = 0;
    for (let k = 0; k < 47; k++) s += (x[2 * i + k - 23] || 0) * HALF[k];
    out[i] = s;
  }
  return out;
}
