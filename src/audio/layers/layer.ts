import { clamp, smoothstep } from '../../core/math';
import { sfxOut } from '../buses';
import type { EngineFrame } from '../engine/frame';
import { chain, gain, jump, release, unlink } from '../nodes';
import type { SoundProfile } from '../profiles/profile';
import type { HeardCar } from '../state';

/** A character layer while it sounds. */
export interface Layer {
  tick(now: EngineFrame, car: HeardCar): void;
  stop(): void;
}

/** A layer's nodes. It knows all that it made and all that it tapped, and takes away exactly that. */
export class Wiring {
  readonly out: GainNode;
  private readonly nodes = new Set<AudioNode>();
  private readonly taps: [shared: AudioNode, own: AudioNode][] = [];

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

  /** Feeds a node of the layer from one that others use too. */
  tap(shared: AudioNode, own: AudioNode): void {
    shared.connect(own);
    this.taps.push([shared, own]);
  }

  remove(): void {
    jump(this.out.gain, 0, this.ac.currentTime);
    release(...this.nodes, this.out);
    for (const [shared, own] of this.taps) unlink(shared, own);
  }
}

/** The layers follow the plain speed, without the synthesiser's smoothing, and measure it by the profile's red line. */
export const layerFiringHz = (P: SoundProfile, rpm: number): number => Math.max(8, (rpm / 60) * P.firingsPerRev);
export const layerSpeed = (P: SoundProfile, rpm: number): number => clamp(rpm / P.red[0], 0, 1.2);

/** Eases from 0 to 1 as `value` goes from `from` to `to`. */
export const gzSm = (from: number, to: number, value: number): number => smoothstep((value - from) / (to - from));
