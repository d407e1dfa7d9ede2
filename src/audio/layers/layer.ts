import { clamp, smoothstep } from '../../core/math';
import { sfxOut } from '../buses';
import type { EngineFrame } from '../engine/frame';
import { chain, gain, jump, release, retarget, type Seconds, unlink } from '../nodes';
import { redLine, type SoundProfile } from '../profiles/profile';
import { audio, type HeardCar } from '../state';

/** A character layer while it sounds. */
export interface Layer {
  tick(now: EngineFrame, car: HeardCar): void;
  stop(): void;
}

/** More than any chain holds the engine back. */
const LONGEST_LAG: Seconds = 0.05;

/** A layer's nodes. It knows all that it made and all that it tapped, and takes away exactly that. */
export class Wiring {
  readonly out: GainNode;
  private readonly nodes = new Set<AudioNode>();
  /** The engine's wave, as late as the engine itself is heard. Else the two would cancel at one speed and add up at the next. */
  private late: { engine: AudioNode; delay: DelayNode } | null = null;

  constructor(
    readonly ac: AudioContext,
    level: number,
  ) {
    this.out = gain(ac, level);
    chain(this.out, sfxOut());
  }

  /** Connects nodes of the layer in a row, and the last to `end`. */
  path(nodes: AudioNode[], end: AudioNode | AudioParam = this.out): void {
    for (const node of nodes) this.nodes.add(node);
    chain(...nodes, end);
  }

  /** Feeds a node of the layer from the engine's own oscillator. */
  tap(engine: AudioNode, own: AudioNode): void {
    if (!this.late) {
      const delay = this.ac.createDelay(LONGEST_LAG);
      delay.delayTime.value = audio.engineLag;
      this.late = { engine, delay };
      chain(engine, delay);
    }
    this.path([this.late.delay], own);
  }

  /** Stays in step with the engine, whose chain may have changed. `own` is what the engine's shaper adds to that. */
  keepStep(t: Seconds, own: Seconds = 0): void {
    if (this.late) retarget(this.late.delay.delayTime, audio.engineLag + own, t, 0.01);
  }

  remove(): void {
    jump(this.out.gain, 0, this.ac.currentTime);
    release(...this.nodes, this.out);
    if (this.late) unlink(this.late.engine, this.late.delay);
  }
}

/** The layers follow the plain speed, without the synthesiser's smoothing, and measure it by the profile's red line. */
export const layerFiringHz = (P: SoundProfile, rpm: number): number => Math.max(8, (rpm / 60) * P.firingsPerRev);
export const layerSpeed = (P: SoundProfile, rpm: number): number => clamp(rpm / redLine(P), 0, 1.2);

/** Eases from 0 to 1 as `value` goes from `from` to `to`. */
export const gzSm = (from: number, to: number, value: number): number => smoothstep((value - from) / (to - from));
