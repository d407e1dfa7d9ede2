// One running engine: cylinders with valves and fire, between an intake and an exhaust made of pipes.
import type { EngineSpec } from './engines.data';
import {
  DT,
  drift,
  FS,
  GAMMA,
  gasNoise,
  gauss,
  halve,
  Joint,
  Mouth,
  Narrow,
  P0,
  Pipe,
  R,
  Ringing,
  random,
} from './pipes';

/** Speed and throttle (0 to 1) at a time in seconds. */
export type Path = (t: number) => readonly [rpm: number, gas: number];

/** A sound that closes on itself after so many samples and cycles; `wander` is how far its speed strays, and with another `chance` all chance falls differently. */
export interface Loop {
  samples: number;
  cycles: number;
  wander: number;
  chance: number;
}

/** The three places from which an engine is heard. */
export type Sources = Record<'exhaust' | 'intake' | 'body', Float32Array>;

type Cylinder = ReturnType<typeof newCylinder>;

function newCylinder(fire: number, header: Pipe, runner: Pipe, strength: number, carry: number, m: number) {
  return {
    fire,
    header,
    runner,
    strength,
    carry, // no two are alike; how well the block carries its knock
    p: P0,
    m,
    volume: 0,
    round: -1,
    heat: 0,
    start: 0,
    takes: 50,
    burnt: 1, // of the present fire: J, degree, degrees, share done
    exhausting: false,
    filling: false,
    landing: 1,
    bang: 0,
    bangAge: 0,
  };
}

const STEPS = 5760; // of the valve tables, for a cycle
const AIR = 315; // warmth of the intake air, K

/** Opening of a valve over the cycle, 0 to 1. `flank` above 1: opens faster and stays open. */
function lift(from: number, to: number, flank: number, cycle: number): Float64Array {
  return Float64Array.from({ length: STEPS + 1 }, (_, i) => {
    let angle = (i / STEPS) * cycle;
    if (angle < from && angle + cycle < to) angle += cycle;
    const x = (angle - from) / (to - from);
    return x > 0 && x < 1 ? Math.min(1, Math.sin(Math.PI * x) ** 1.4 * flank) : 0;
  });
}

// Flow through a valve between a cylinder (pressure pc, warmth tc) and a pipe. The pipe's pressure is `still`
// without flow and rises by z for each m3/s. Answers the flow into the pipe and leaves two more figures:
let mass = 0,
  jet = 0; // kg/s out of the cylinder; force of the jet behind the valve, N
const CHOKE = 0.456; // pressure drop, as a share of the higher pressure, from which the flow grows no more
const rush = (x: number): number => (x < CHOKE ? Math.sqrt(x * (2 - x / CHOKE)) : 0.675);
function valve(area: number, pc: number, tc: number, still: number, z: number, tp: number, pp: number): number {
  const out = pc > still,
    high = out ? pc : still,
    t = out ? tc : tp;
  const whole = Math.abs(pc - still) / high,
    k = (z * area * Math.sqrt(R / t) * tp) / pp;
  const h = k * Math.SQRT1_2,
    s = Math.sqrt(h * h + whole) - h; // exact for slow flow; then one step towards the truth
  let x = s * s,
    w = rush(x);
  if (x < 1e-12) {
    mass = jet = 0;
    return 0;
  }
  x = Math.max(0, x - (x + k * w - whole) / (1 + (x < CHOKE ? (k * (1 - x / CHOKE)) / w : 0)));
  w = rush(x);
  const m = (area * high * w) / Math.sqrt(R * t);
  mass = out ? m : -m;
  jet = 1.4 * m * w * Math.sqrt(R * t);
  return (mass * R * tp) / pp;
}

export class Engine {
  /** Degrees of the crankshaft in one cycle. */
  readonly cycle: number;
  /** The step within the noise's period. */
  clock = 0;

  private readonly random: () => number;
  private readonly n: number;
  private readonly swept: number;
  private readonly bore: number;
  private readonly dead: number;
  private readonly rod: number;
  private readonly exhaustLift: Float64Array;
  private readonly intakeLift: Float64Array;
  private readonly exhaustArea: number;
  private readonly intakeArea: number;
  private readonly block: Ringing;
  private readonly valveGear: Ringing;
  private readonly cylinders: Cylinder[];
  private readonly pipes: Pipe[] = [];
  private readonly parts: (Joint | Narrow | Mouth)[] = [];
  private headers: Pipe[] = [];
  private runners: Pipe[] = [];
  private tails: Mouth[] = [];
  private mouths: Mouth[] = [];
  private throttle: Narrow | null = null;
  private plenum: Joint | null = null;

  private mood: (sample: number) => number = () => 0;
  private step = 8192;
  private angle = 0;
  private laps = 0;
  private rpm: number;
  private gas = 0;
  /** Pressure in the manifold, and the one that its pipes were last filled with. */
  private man = P0;
  private thin = P0;
  /** Speed of sound and warmth in the headers. */
  private c = 0;
  private tHead = 900;
  /** The turbine's speed (0 to 1) and angle. */
  private spin = 0;
  private blade = 0;
  private hum = 0;
  private rattle = 0;
  private lastNoise = 0;

  constructor(
    private readonly e: EngineSpec,
    seed = 1,
  ) {
    this.random = random(seed);
    this.cycle = e.rotary ? 1080 : 720;
    const n = e.fire.length;
    this.n = n;
    this.swept = (e.litres * 1e-3) / (e.rotary ? 2 : n); // m3 of one chamber
    this.bore = (Math.PI / 4) * Math.cbrt((4 * this.swept) / (Math.PI * e.stroke)) ** 2; // m2
    this.dead = this.swept / (e.squeeze - 1); // m3 left at the top
    this.rod = e.rotary ? 1000 : 3.3; // length of the rod over the crank's radius

    const k = this.cycle / 720,
      size = e.rotary ? 1.5 : 1;
    this.exhaustLift = lift((180 - e.exhaustOpens) * k, (360 + e.overlap / 2) * k, e.rotary ? 2.6 : 1.15, this.cycle);
    this.intakeLift = lift((360 - e.overlap / 2) * k, (540 + e.intakeCloses) * k, e.rotary ? 2 : 1.15, this.cycle);
    this.exhaustArea = this.bore * 0.17 * size;
    this.intakeArea = this.bore * 0.23 * size;

    this.layExhaust();
    this.layIntake();
    this.block = new Ringing(e.block);
    this.valveGear = new Ringing(e.valveGear);

    this.cylinders = e.fire.map((fire, i) => {
      const [strength, carry] = [1 + gauss(this.random) * e.uneven, 1 + 0.3 * (((i * 7) % 3) - 1)];
      return newCylinder(fire, this.headers[i], this.runners[i], strength, carry, (P0 * this.dead) / (R * 400));
    });
    this.rpm = e.idle;
  }

  private pipe(...all: ConstructorParameters<typeof Pipe>): Pipe {
    const q = new Pipe(...all);
    this.pipes.push(q);
    return q;
  }

  /** Headers, collectors, turbine or catalyst, mufflers, tail pipes. */
  private layExhaust(): void {
    const { e, n } = this,
      groups = Math.max(...e.bank) + 1,
      narrow = this.bore * 0.2 * e.pipe;
    const wide = narrow * Math.min(2.6, 0.9 + (0.35 * n) / groups);
    this.headers = e.bank.map((_, i) =>
      this.pipe(e.header * (1 + 1.5 * e.uneven * gauss(this.random)) + e.unequal[i % e.unequal.length], narrow, 620),
    );
    let ends = Array.from({ length: groups }, (_, g) => {
      const q = this.pipe(0.4 + 0.025 * g, wide, 580);
      this.parts.push(
        new Joint(
          this.headers.filter((_, i) => e.bank[i] === g),
          [q],
        ),
      );
      return q;
    });
    const after = (q: Pipe) => {
      const next = this.pipe(0.25, q.area * (e.turbo ? 1.5 : 1), 540);
      this.parts.push(new Narrow(q, next, (e.turbo ? e.turbo * 1.3 : e.catalyst * 0.3) / q.y));
      return next;
    };
    const meet = (list: Pipe[]) => {
      const q = this.pipe(0.3, wide * 1.25, 560);
      this.parts.push(new Joint(list, [q]));
      return q;
    };
    if (e.tails === 2 || e.turbos === 2) ends = ends.map(after);
    if (e.tails === 1) ends = [groups > 1 ? meet(ends) : ends[0]];
    if (e.tails === 1 && e.turbos !== 2) ends = ends.map(after);
    if (ends.length === 2 && e.cross) {
      const next = ends.map((q) => this.pipe(0.3, q.area, 530)),
        bridge = this.pipe(0.3, ends[0].area * e.cross, 530);
      this.parts.push(new Joint([ends[0]], [next[0], bridge]), new Joint([ends[1], bridge], [next[1]]));
      ends = next;
    }
    this.tails = ends.map((q, side) => {
      const m = e.muffler,
        long = e.length * (1 + 0.05 * side),
        soft = { clear: 400 / (e.wool + 0.02), loss: 0.05 + 0.3 * m };
      const line = [
        q,
        this.pipe(long * 0.45, q.area, 500),
        this.pipe(0.28, q.area * (1 + 5 * m), 480, soft),
        this.pipe(long * 0.4, q.area, 460),
        this.pipe(0.21, q.area * (1 + 11 * m), 440, soft),
        this.pipe(0.12, q.area * 0.9, 440),
        this.pipe(0.32, q.area * (1 + 11 * m), 430, soft),
        this.pipe(e.tail * (1 + 0.05 * side), q.area * 1.05, 420),
      ];
      for (let i = 1; i < line.length; i++)
        this.parts.push(new Narrow(line[i - 1], line[i], (i > 1 ? 0.07 + 0.2 * m : 0.03) / q.y));
      const mouth = new Mouth(line[line.length - 1]);
      this.parts.push(mouth);
      return mouth;
    });
  }

  /** A runner for each cylinder; then either open mouths or plenum, throttle and air duct. */
  private layIntake(): void {
    const { e, n, bore } = this,
      air = { clear: 9000, loss: 0.1, steep: false };
    this.runners = e.fire.map((_, i) => this.pipe(e.runner * (1 + 0.03 * (i % 3)), bore * 0.24 * e.pipe, 345, air));
    let ends = this.runners;
    if (!e.itb) {
      const body = this.pipe(0.12, bore * 0.5 * Math.sqrt(n), 345, air),
        duct = this.pipe(0.5, bore * 0.32 * Math.sqrt(n), 345, { clear: 3000, loss: 0.3, steep: false });
      this.throttle = new Narrow(body, duct, 0);
      this.plenum = new Joint(this.runners, [body], this.swept * n * 0.8);
      this.parts.push(this.plenum, this.throttle);
      ends = [duct];
    }
    this.mouths = ends.map((q) => new Mouth(q));
    this.parts.push(...this.mouths);
  }

  /**
   * Runs for `count` samples and answers the three sources. `drive(t)` gives [rpm, gas from 0 to 1] at time t.
   * In a loop every chance event repeats, so that the sound closes on itself.
   */
  run(count: number, drive: Path, loop?: Loop): Sources {
    const { e, n, cycle, cylinders, pipes, parts, tails, mouths } = this,
      N = 2 * count;
    const exhaust = new Float32Array(N),
      intake = new Float32Array(N),
      body = new Float32Array(N);
    const period = loop ? 2 * loop.samples : 1 << 18,
      third = Math.floor(period / 3),
      lap = loop ? loop.cycles * cycle : 0;
    const chance = loop?.chance ?? 0;
    this.mood = drift(period / 2, 3 + chance);
    const noise = gasNoise(period, 5 + chance),
      whole = (x: number, unit: number) => (loop ? Math.round(x * unit) / unit : x); // whole turns in a loop
    const whines = e.whine.map(([order, ...rest]) => [whole(order, lap / 360), ...rest]);

    for (let s = 0; s < N; s++) {
      if (s % 8 === 0) this.control(drive(s * DT), 8 * DT);
      const now = this.step + s,
        at = this.clock,
        n1 = noise[at],
        n2 = noise[(at + third) % period];
      for (let i = 0; i < pipes.length; i++) pipes[i].read(now);
      if (loop) {
        const u = (2 * Math.PI * at) / period;
        this.angle =
          lap *
          (this.laps +
            at / period +
            (loop.wander / 9) *
              (Math.sin(u + 1 + chance) + 0.5 * Math.sin(3 * u + 2 * chance) + 0.22 * Math.sin(7 * u + 2)));
      } else this.angle += this.rpm * 6 * DT;
      if (++this.clock === period) {
        this.clock = 0;
        this.laps++;
      }

      let knock = 0,
        landing = 0;
      for (let i = 0; i < n; i++) {
        const cyl = cylinders[i],
          before = cyl.p;
        landing += this.stroke(cyl, i, now, n1, n2, loop);
        knock += (cyl.p - before) * cyl.carry;
      }
      for (let i = 0; i < parts.length; i++) parts[i].step(now);

      let out = 0,
        air = 0;
      for (let i = 0; i < tails.length; i++) {
        const t = tails[i],
          speed = t.flow / t.pipe.area;
        out += t.heard * (i ? e.far : 1) + 1e-4 * Math.abs(speed) ** 3 * t.pipe.area * (i ? n1 : n2);
      }
      for (let i = 0; i < mouths.length; i++) air += mouths[i].heard;
      exhaust[s] = out;
      intake[s] = e.itb ? air * (0.1 + 0.9 * this.gas) : air; // single throttles also close the runners' mouths

      this.hum += (knock - this.hum) * 0.03; // the block carries only what is quick
      this.rattle = this.rattle * 0.985 + 0.3 * landing; // each landing valve rattles on for a moment, never twice alike
      const taps = (0.35 * landing + this.rattle * (n1 - this.lastNoise)) * (this.rpm / 3000) ** 0.7;
      this.lastNoise = n1;
      body[s] =
        5e-7 * e.knock * this.block.step(knock - this.hum) +
        0.14 * e.tick * this.valveGear.step(taps) +
        this.tones(whines, whole, period, n1, n2);
    }
    this.step += N;
    return { exhaust: halve(exhaust), intake: halve(intake), body: halve(body) };
  }

  /** One step of one cylinder. Answers how hard a valve has just landed. */
  private stroke(cyl: Cylinder, i: number, now: number, n1: number, n2: number, loop?: Loop): number {
    const { cycle } = this,
      turn = (this.angle - cyl.fire) / cycle,
      part = turn - Math.floor(turn),
      { header, runner } = cyl;
    const round = Math.floor(turn + 0.085); // a new cycle begins shortly before the fire
    if (round !== cyl.round) {
      cyl.round = round;
      this.ignite(cyl, i, loop);
    }

    const a = 4 * Math.PI * part,
      sine = Math.sin(a);
    const v =
      this.dead + 0.5 * this.swept * (1 - Math.cos(a) + this.rod - Math.sqrt(this.rod * this.rod - sine * sine));
    const g = cyl.volume ? (GAMMA * (v - cyl.volume)) / (v + cyl.volume) : 0;
    let p = (cyl.p * (1 - g)) / (1 + g),
      m = cyl.m;
    const t = (p * v) / (m * R);
    cyl.volume = v;

    const x = ((part > 0.9 ? part - 1 : part) * cycle - cyl.start) / cyl.takes;
    if (x > 0 && cyl.burnt < 1) {
      const done = x > 1.6 ? 1 : this.burn(x);
      p += ((GAMMA - 1) * cyl.heat * (done - cyl.burnt)) / v;
      cyl.burnt = done;
    }
    p -= p * (1 - 480 / t) * this.rpm * DT * 0.0066; // heat lost to the walls

    const cell = part * STEPS,
      j = Math.floor(cell),
      f = cell - j;
    let landing = 0;
    const out = (this.exhaustLift[j] * (1 - f) + this.exhaustLift[j + 1] * f) * this.exhaustArea;
    let wave = header.bo;
    if (out > 0) {
      wave +=
        valve(out, p, t, P0 + 2 * header.bo, 1 / header.y, this.tHead, P0) / header.y +
        ((0.013 * jet) / header.area) * n1;
      p -= (GAMMA * R * (mass > 0 ? t : this.tHead) * mass * DT) / v;
      m -= mass * DT;
      cyl.exhausting = true;
    } else if (cyl.exhausting) {
      cyl.exhausting = false;
      landing += cyl.landing;
    }
    if (cyl.bang > 0) {
      const age = (++cyl.bangAge * DT) / 0.0004;
      if (age > 0) wave += cyl.bang * P0 * age * Math.exp(1 - age);
      if (age > 12) cyl.bang = 0;
    }
    header.f[now & header.mask] = wave;

    const into = (this.intakeLift[j] * (1 - f) + this.intakeLift[j + 1] * f) * this.intakeArea;
    wave = runner.bo;
    if (into > 0) {
      wave +=
        valve(into, p, t, this.man + 2 * runner.bo, 1 / runner.y, AIR, this.man) / runner.y +
        ((0.01 * jet) / runner.area) * n2;
      p -= (GAMMA * R * (mass > 0 ? t : AIR) * mass * DT) / v;
      m -= mass * DT;
      cyl.filling = true;
    } else if (cyl.filling) {
      cyl.filling = false;
      landing += 1.3 - 0.6 * cyl.landing;
    }
    runner.f[now & runner.mask] = wave;

    cyl.p = Math.max(p, 2000);
    cyl.m = Math.max(m, 1e-7);
    return landing;
  }

  /** Share of the fuel burnt at x (1 = nearly all). A diesel's first fuel goes off at once: its knock. */
  private burn(x: number): number {
    const first = 0.17 - 0.1 * this.gas;
    return this.e.diesel
      ? first * (1 - Math.exp(-90 * x * x)) + (1 - first) * (1 - Math.exp(-4 * x ** 1.5))
      : 1 - Math.exp(-5 * x ** 3);
  }

  /** The next fire of a cylinder: how much burns, when and how fast. No two are alike. */
  private ignite(cyl: Cylinder, i: number, loop?: Loop): void {
    const { e, gas, rpm } = this,
      high = Math.min(1, rpm / e.redline);
    const r = loop
      ? random(i * 7919 + (((cyl.round % loop.cycles) + loop.cycles) % loop.cycles) * 104729 + 17 + loop.chance)
      : this.random;
    const idle = rpm < e.idle * 1.35,
      coast = gas < 0.06 && !idle;
    const rough = e.rough * (coast ? 2.5 : idle ? 1.6 : 1.3 - 0.8 * gas);
    const fuel = e.diesel ? (coast ? 0.02 : 0.16 + 0.62 * gas) : coast ? e.coast : 1;
    const mood = 1 + (0.05 + rough) * this.mood(this.clock / 2); // all cylinders together, slowly
    cyl.heat = 2.56e6 * cyl.m * fuel * cyl.strength * mood * Math.max(0, 1 + rough * gauss(r)); // J for each kg of charge
    if (r() < (coast ? 0.35 : idle ? 2 * (e.rough - 0.06) : 0)) cyl.heat *= 0.35; // hardly burns
    cyl.burnt = 0;
    cyl.landing = 0.7 + 0.6 * r();
    cyl.start = (e.diesel ? -4 : idle ? -8 : -22 + 8 * gas * (1 - high)) + gauss(r) * (2 + 10 * rough);
    cyl.takes = (e.diesel ? 34 : 70 - 18 * gas) * (1 + gauss(r) * (0.06 + 0.5 * rough)) * (this.cycle / 720);
    if (coast && !loop && r() < 0.16 * e.crackle * high) {
      cyl.bang = 0.15 + 0.9 * r() ** 2;
      cyl.bangAge = (-36 * r()) / (rpm * DT);
    } // fuel that burns in the header
  }

  /** What changes slowly: speed, manifold pressure, turbine, warmth of the exhaust. */
  private control([rpm, gas]: ReturnType<Path>, dt: number): void {
    const { e } = this,
      soon = (time: number) => (this.c ? 1 - Math.exp(-dt / time) : 1),
      high = Math.min(1, rpm / e.redline);
    this.rpm = rpm;
    this.gas += (gas - this.gas) * soon(0.06);
    const g = this.gas;
    const shut = e.diesel ? 1 : 0.4 - 0.14 * high,
      boost = e.boost * g * g * Math.min(1, Math.max(0, (high - 0.2) / 0.3));
    this.man += (P0 * (shut + (0.97 - 0.05 * high - shut) * Math.min(1, g * 1.15) + boost) - this.man) * soon(0.06);
    this.spin += (g * Math.min(1, Math.max(0, (high - 0.12) / 0.5)) - this.spin) * soon(0.35);
    if (this.throttle) {
      this.throttle.resist = (0.3 + 120 * (1 - g) ** 3) / this.throttle.a.y;
      if (Math.abs(this.man - this.thin) > 100) {
        // thin air carries sound more weakly
        this.thin = this.man;
        this.plenum?.fill(this.man);
        for (const q of [...this.runners, this.throttle.a]) q.fill(q.cold, this.man);
      }
    }
    const c = 430 + 110 * Math.sqrt(high) + 110 * g; // speed of sound in the headers
    if (Math.abs(c - this.c) > 0.02) {
      this.c = c;
      this.tHead = (c * c) / (GAMMA * R);
      for (const q of this.pipes) if (q.cold > 350) q.fill((q.cold / 620) * c);
    }
  }

  /** Gears, fans, superchargers (never quite round) and the turbine. */
  private tones(
    whines: number[][],
    whole: (x: number, unit: number) => number,
    period: number,
    n1: number,
    n2: number,
  ): number {
    const { e } = this,
      speed = this.rpm / e.redline,
      a = (this.angle * Math.PI) / 180;
    let sum = 0;
    for (const [order, loud, load] of whines)
      sum += 10 * loud * speed * speed * (1 - load + load * this.gas) * Math.sin(order * a + 0.5 * Math.sin(a));
    if (e.whistle) {
      this.blade += 2 * Math.PI * DT * whole(500 + 1500 * this.spin + 700 * speed, period / FS);
      sum += 0.2 * e.whistle * this.spin ** 2 * (Math.sin(this.blade + 0.5 * n1) + 0.2 * n2);
    }
    return sum;
  }
}
