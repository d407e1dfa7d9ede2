/** The plane's engines as one voice. It follows the throttle as slowly as a turboprop does. */

import { chain, gain, player, release, releaseAfter, retarget, type Seconds, sndTarget } from '../../../../audio/nodes';
import { clamp, clamp01, lerp } from '../../../../core/math';
import { BLADES_HZ, buildEngines, type EngineGraph, OFS, WHINE_HZ } from './graph';
import { KU_MOTOR_EQ as EQ } from './tone.data';

/** Steered at most some 15 times a second. */
const STEERED_EVERY: Seconds = 0.066;
/** Time constants of spooling up and down, and the longest step. */
const SPOOL = { up: 1.1, down: 2.2, step: 0.5 };
/** Air speeds (m/s) between which the propellers' governor takes hold. */
const GOVERNED = { from: 20, to: 50 };
/** The recordings' level, that of the synthesis beside them, and how far the second begins in its loop, s. */
const LOOPS = { mix: 1.3, synthetic: 0.7, apart: 0.37 };

type Loop = 'yakin' | 'uzak';

/** How they are flown and heard. Speeds are m/s. */
interface EngineHearing {
  thr: number;
  v: number;
  /** Nearness, 0 to 1; how far inside the plane; its approach. */
  yak: number;
  ic?: number;
  dopp?: number;
  /** Factors on the level. */
  vol?: number;
  z?: number;
}

export class PlaneEngines {
  readonly m: GainNode;
  /** The throttle that the engines have reached. */
  thr = 0.5;
  private readonly graph: EngineGraph;
  private readonly loops: Partial<Record<Loop, { source: AudioBufferSourceNode; level: GainNode }>> = {};
  private last = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly ac: BaseAudioContext,
    out: AudioNode,
  ) {
    this.graph = buildEngines(ac, out);
    this.m = this.graph.main;
  }

  /** Lets a recorded loop play along: as heard from near, or from afar. */
  addLoop(name: Loop, recording: AudioBuffer): void {
    if (this.loops[name]) return;
    const [source, level] = [player(this.ac, recording, true), gain(this.ac, 0)];
    chain(source, level, this.graph.distance);
    source.start(0, name === 'uzak' ? LOOPS.apart : 0);
    this.graph.sources.push(source);
    this.loops[name] = { source, level };
    sndTarget(this.graph.synthetic.gain, LOOPS.synthetic, this.ac.currentTime, 0.25);
    this.last = Math.min(this.last, this.ac.currentTime - STEERED_EVERY);
  }

  /** Gives the throttle that is asked for but not reached yet. */
  private spool(wanted: number, passed: Seconds): number {
    const gap = wanted - this.thr;
    const step = clamp(passed, 0, SPOOL.step);
    this.thr += gap * (1 - Math.exp(-step / (gap > 0 ? SPOOL.up : SPOOL.down)));
    return gap;
  }

  set({ thr: wanted, v, yak, ic = 0, dopp = 0, vol = 0.3, z = 1 }: EngineHearing): void {
    const { graph: g } = this;
    const t = this.ac.currentTime;
    const passed = t - this.last;
    if (passed < STEERED_EVERY) return;
    this.last = t;
    const burst = 1.4 * Math.max(0, this.spool(clamp01(wanted), Number.isFinite(passed) ? passed : 0));
    const { thr } = this;

    const governed = clamp01((v - GOVERNED.from) / (GOVERNED.to - GOVERNED.from));
    const rpm = lerp(0.6 + 0.4 * Math.min(1, 1.5 * thr), 0.97 + 0.03 * thr, governed);
    const turbine = lerp(0.42 + 0.58 * thr, 0.92 + 0.08 * thr, governed);
    const passing = BLADES_HZ * rpm;

    for (let i = 0; i < OFS.length; i++) sndTarget(g.blades[i].frequency, passing + OFS[i] * rpm, t, 0.35);
    sndTarget(g.subs[0].frequency, 0.6 * passing, t, 0.35);
    sndTarget(g.subs[1].frequency, 0.84 * passing, t, 0.35);
    sndTarget(g.whines[0].frequency, WHINE_HZ.low * turbine, t, 1.2);
    sndTarget(g.whines[1].frequency, WHINE_HZ.high * turbine, t, 1.2);
    const approach = 1 + 0.12 * dopp;
    const cents = 1200 * Math.log2(approach);
    for (const tones of [g.blades, g.subs, g.whines]) for (const { detune } of tones) sndTarget(detune, cents, t, 0.12);
    retarget(g.second.frequency, 2 * passing, t, 0.35);
    retarget(g.third.frequency, 3 * passing, t, 0.35);

    retarget(g.props.gain, 0.75 + 0.5 * thr, t, 0.3);
    retarget(g.soft.frequency, 480 + 700 * thr, t, 0.3);
    retarget(g.sub.gain, (0.07 + 0.09 * thr) * (1 + 0.4 * ic) * EQ.sub, t, 0.3);
    retarget(g.whine.gain, (0.008 + 0.11 * thr ** 2) * (1 - 0.8 * ic), t, 0.5);
    retarget(g.whineAir.frequency, WHINE_HZ.air * turbine, t, 1.2);
    retarget(g.whistle.level, EQ.isl * (0.6 + 0.4 * thr) * (1 - 0.85 * ic), t, 0.3);
    retarget(g.whistle.hz, 6800 * (0.85 + 0.15 * turbine), t, 1.2);
    retarget(g.rumble.level, (0.1 + 0.8 * thr + burst) * (1 + 0.3 * ic), t, 0.18);
    retarget(g.rumble.hz, 130 + 110 * thr, t, 0.3);
    retarget(g.roar.level, (0.03 + 0.55 * thr ** 2 + 0.5 * burst) * (1 - 0.35 * ic), t, 0.18);
    retarget(g.roar.hz, 700 + 500 * thr, t, 0.3);
    retarget(g.hiss.level, (0.004 + 0.05 * thr ** 2) * (1 - 0.9 * ic), t, 0.3);
    retarget(g.wind.hz, 400 + 18 * v, t, 0.2);
    retarget(g.wind.level, Math.min(0.5, v / 130) * (1 - 0.6 * ic), t, 0.2);

    const { yakin, uzak } = this.loops;
    const played = LOOPS.mix * (0.25 + 0.75 * thr) * (1 - 0.15 * ic);
    if (yakin) retarget(yakin.level.gain, played * (0.25 + 0.75 * yak), t, 0.25);
    if (uzak) retarget(uzak.level.gain, played * (0.55 + 0.45 * (1 - yak)), t, 0.25);
    // Half the synthesis's change of pitch, or they would sound sped up.
    for (const loop of [yakin, uzak])
      if (loop) retarget(loop.source.playbackRate, (0.5 + 0.5 * rpm) * approach, t, 0.3);

    retarget(g.distance.frequency, lerp(EQ.lp * (0.35 + 0.65 * yak), 1300, ic), t, 0.2);
    // Not `retarget`: the mission turns this level down too.
    sndTarget(g.main.gain, vol * (0.25 + 0.75 * yak) * z * (0.62 + 0.55 * thr), t, 0.15);
  }

  stop(atOnce = false): void {
    const { sources } = this.graph;
    if (atOnce) {
      release(...sources, this.m);
      return;
    }
    const t = this.ac.currentTime;
    this.m.gain.cancelScheduledValues(t);
    sndTarget(this.m.gain, 0, t, 0.08);
    for (const source of sources) source.stop(t + 0.4);
    releaseAfter(sources[0], this.m);
  }
}
