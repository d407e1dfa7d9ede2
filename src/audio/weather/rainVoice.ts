/** What the rain's voice does whichever kit gives it its sound: fading, ducking under the engine, single drops. */

import type { Job } from '../../core/job';
import { finite } from '../../core/json';
import { clamp01, lerp, smoothstep } from '../../core/math';
import { between } from '../../core/random';
import { career, levelOver } from '../../drive/level';
import { YAG } from '../../drive/weather/state';
import { shell } from '../../shell/state';
import { KMH_PER_MS } from '../../vehicle/constants';
import { RTOP } from '../../vehicle/revs';
import { S } from '../../vehicle/state';
import type { Seconds } from '../nodes';
import { chain, jump, play } from '../nodes';
import { audio } from '../state';
import { randomGap } from './rainSamples';
import { killAll, VoicePack, WX4 } from './voicePack';

/** Runs every frame. `pace` is 0..1 up to 162 km/h; `motion` 0..1 up to 35 km/h. */
export type Steering = (dt: Seconds, pace: number, motion: number) => void;

export interface RainKit {
  fadeOut: Seconds;
  /** The level while the engine is off. */
  engineOff: number;
  /** Whether its samples are there; if not, they are on their way. */
  isReady(ac: AudioContext): boolean;
  /** Builds the kit's sound into the voice's `output`. */
  build(voice: RainVoice): Steering;
}

const FADE_IN: Seconds = 0.8;
const MOST_DROPS = 6;
const MOST_DROPS_PER_FRAME = 2;
const LOUDEST_ENGINE = 0.19;
/** Under a level's result card the rain keeps to this share of its level, however quiet the engine falls. */
const UNDER_RESULT = 0.6;

/** The share of the drops that are heard: half on the low tier, none deep in a tunnel. */
export const dropShare = (): number => (shell.GQN === 0 ? 0.5 : 1) * YAG.y;

export class RainVoice extends VoicePack {
  closing = false;
  /** The level, 0..1, that engine and tunnels leave it. */
  duck = 1;
  /** It was built on the low graphics tier. */
  readonly lowQuality = shell.GQN === 0;
  readonly output = this.gain(0);
  /** `duck` at the moment when the level ended (bitiş). */
  private bitDuck: number | null = null;
  private readonly drops = new Set<VoicePack>();
  /** Drops owed, and what the next one costs. */
  private credit = 0;
  private threshold = randomGap(Math.random());
  private steer: Steering | null = null;

  constructor(
    ac: AudioContext,
    readonly kit: RainKit,
  ) {
    super(ac, WX4.rain);
  }

  open(out: AudioNode): void {
    this.steer = this.kit.build(this);
    const { output, ac } = this;
    output.channelCount = 1;
    output.channelCountMode = 'explicit';
    output.gain.setValueAtTime(0, ac.currentTime);
    output.gain.linearRampToValueAtTime(1, ac.currentTime + FADE_IN);
    output.connect(out);
  }

  tick(dt: Seconds): void {
    const speed = Math.abs(finite(S.speed));
    const target = this.yagBitisSinir(this.freeLevel());
    const tau = target > this.duck ? 0.42 : this.bitDuck === null ? 0.09 : 0.35;
    this.duck = lerp(this.duck, target, 1 - Math.exp(-dt / tau));
    this.steer?.(dt, clamp01(speed / 45), smoothstep((KMH_PER_MS * speed) / 35));
  }

  private freeLevel(): number {
    const engine = clamp01((audio.graph?.engGain.gain.value ?? 0) / LOUDEST_ENGINE);
    const revs = clamp01((S.rpm / RTOP() - 0.18) / 0.82);
    return ((S.running ? 1 : this.kit.engineOff) * YAG.s) / (1 + 5.5 * engine + 3.5 * engine * revs + 1.7 * revs ** 2);
  }

  /** The cap (sınır) at a level's end. */
  private yagBitisSinir(target: number): number {
    this.bitDuck = career.LEVEL && levelOver() ? (this.bitDuck ?? this.duck) : null;
    return this.bitDuck === null ? target : Math.min(target, UNDER_RESULT * this.bitDuck);
  }

  /** How many single drops to start now. What doesn't fit is forgotten, so that no backlog builds up. */
  dropsDue(rate: number, dt: Seconds): number {
    const room = Math.min(MOST_DROPS_PER_FRAME, MOST_DROPS - this.drops.size);
    let due = 0;
    for (this.credit += rate * dt; due < room && this.credit >= this.threshold; due++) {
      this.credit -= this.threshold;
      this.threshold = randomGap(Math.random());
    }
    if (due >= room) this.credit = 0;
    return due;
  }

  drop(buffer: AudioBuffer, rate: number, level: number, into: AudioNode): void {
    const pack = new VoicePack(this.ac, this.drops);
    try {
      const start = this.ac.currentTime + between(0, 0.008);
      const source = pack.source(buffer, false);
      source.playbackRate.value = rate;
      chain(source, pack.gain(level), into);
      play(source, start, start + buffer.duration / rate + 0.012);
    } catch {
      pack.kill();
    }
  }

  /** Fades out; the voice is freed when its loops have ended. */
  override close(): void {
    if (this.closing || this.dead) return;
    this.closing = true;
    const level = this.output.gain;
    const now = this.ac.currentTime;
    try {
      jump(level, level.value, now);
      level.linearRampToValueAtTime(0, now + this.kit.fadeOut);
      for (const source of this.sources) source.stop(now + this.kit.fadeOut + 0.03);
    } catch {
      this.kill();
    }
  }

  override kill(): void {
    super.kill();
    killAll(this.drops);
  }
}

/** Makes the getter of something that is made once for each audio context. */
export function perContext<T>(make: (ac: AudioContext) => T): (ac: AudioContext) => T {
  let kept: { ac: AudioContext; value: T } | null = null;
  return (ac) => {
    if (kept?.ac !== ac) kept = { ac, value: make(ac) };
    return kept.value;
  };
}

/**
 * The same for what takes a slow device a frame to make: `step` makes a part of it, and tells whether more is left. What
 * fails is begun anew at the next call.
 */
export function perContextInSteps<T>(make: (ac: AudioContext) => Job<T>) {
  let making: { ac: AudioContext; job: Job<T>; result: { value: T } | null } | null = null;
  function advance(ac: AudioContext): { value: T } | null {
    if (making?.ac !== ac) making = { ac, job: make(ac), result: null };
    if (making.result) return making.result;
    try {
      const { done, value } = making.job.next();
      if (done) making.result = { value };
      return making.result;
    } catch (error) {
      making = null;
      throw error;
    }
  }
  return {
    has: (ac: AudioContext): boolean => making?.ac === ac && making.result !== null,
    step: (ac: AudioContext): boolean => advance(ac) === null,
    of(ac: AudioContext): T {
      for (;;) {
        const result = advance(ac);
        if (result) return result.value;
      }
    },
  };
}

/** Makes a test that holds at most once in every `period` of the audio clock. */
export function every(period: Seconds): (now: Seconds) => boolean {
  let next = 0;
  return (now) => {
    if (now < next) return false;
    next = now + period;
    return true;
  };
}
