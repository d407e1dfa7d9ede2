/** The unit in which a weather sound owns its nodes, so that it can be stopped and freed as a whole. */

import { between } from '../../core/random';
import { audibleContext } from '../buses';
import type { Hertz, Seconds } from '../nodes';
import { filter, gain, player, release } from '../nodes';
import { audio } from '../state';

export class VoicePack {
  dead = false;
  protected sources: AudioBufferSourceNode[] = [];
  private nodes: AudioNode[] = [];
  private sounding = 0;

  /** The pack is a member of `family` for as long as it lives. */
  constructor(
    readonly ac: AudioContext,
    private readonly family: Set<VoicePack>,
  ) {
    family.add(this);
  }

  node<Kind extends AudioNode>(node: Kind): Kind {
    this.nodes.push(node);
    return node;
  }

  gain(value: number): GainNode {
    return this.node(gain(this.ac, value));
  }

  filter(type: BiquadFilterType, hz: Hertz, q: number): BiquadFilterNode {
    return this.node(filter(this.ac, type, hz, q));
  }

  /** A player, not yet started. When the last of them has ended the pack frees itself. */
  source(buffer: AudioBuffer, loop: boolean): AudioBufferSourceNode {
    const source = this.node(player(this.ac, buffer, loop));
    this.sources.push(source);
    this.sounding++;
    source.addEventListener('ended', () => {
      if (--this.sounding === 0) this.kill();
    });
    return source;
  }

  /** An endless player, started at a random place of its buffer. */
  loop(buffer: AudioBuffer, at: Seconds = this.ac.currentTime): AudioBufferSourceNode {
    const source = this.source(buffer, true);
    source.start(at, between(0, buffer.duration));
    return source;
  }

  /** Ends as gently as the sound knows how. */
  close(): void {
    this.kill();
  }

  /** Stops and frees everything at once, without a fade. */
  kill(): void {
    if (this.dead) return;
    this.dead = true;
    release(...this.nodes);
    this.nodes = [];
    this.sources = [];
    this.family.delete(this);
  }
}

export function killAll(packs: Iterable<VoicePack>): void {
  for (const pack of packs) pack.kill();
}

/** The live packs: one for each layer of thunder, and at most one voice of the rain. */
export const WX4 = { thunder: new Set<VoicePack>(), rain: new Set<VoicePack>() };

/** Moves a control smoothly, dropping what was scheduled for it. */
export function wx4Aim(param: AudioParam, value: number, now: Seconds, tau: Seconds): void {
  param.cancelScheduledValues(now);
  param.setTargetAtTime(value, now, tau);
}

function killStrays(packs: Set<VoicePack>, ac: AudioContext | null): void {
  for (const pack of packs) if (pack.ac !== ac) pack.kill();
}

/** The context, if the weather can sound on it. Whatever sounds without it is torn down. */
export function wx4Ready(): AudioContext | null {
  const audible = audibleContext();
  const ac = audible?.state === 'running' ? audible : null;
  killStrays(WX4.thunder, ac);
  killStrays(WX4.rain, ac);
  return audio.noiseBuf ? ac : null;
}
