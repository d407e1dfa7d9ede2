// One loop at a time. The next begins at the very point of the engine's cycle at which the last one stands.
import { clamp, clamp01, lerp } from '../../../core/math';
import { chain, gain, type Hertz, releaseAfter, type Seconds, sndTarget } from '../../nodes';
import type { BankNode } from '../bank';
import { cycleTime, OPEN_FROM } from '../laws';
import { G, runningLoop } from '../output';
import { heard } from '../state';
import { type LoopVoice, V7D } from './state';

/** Everything is scheduled so far ahead, so that it happens exactly when the position is reckoned with. */
const AHEAD: Seconds = 0.03;
/** A node is kept until another is nearer by this share of the speed. */
const HYSTERESIS = 0.02;
const FORGOTTEN_AFTER: Seconds = 2;

const away = (rpm: number, nodeRpm: number): number => Math.abs(Math.log(Math.max(1, rpm) / nodeRpm));

/** The index of the node (düğüm) to play, when `current` has been played so far (-1: none). */
export function v7Dugum(rs: readonly number[], rpm: number, current: number): number {
  let nearest = 0;
  for (let i = 1; i < rs.length; i++) if (away(rpm, rs[i]) < away(rpm, rs[nearest])) nearest = i;
  return current >= 0 && away(rpm, rs[current]) < away(rpm, rs[nearest]) + HYSTERESIS ? current : nearest;
}

export const playsOpen = (node: BankNode): boolean => node.rol || V7D.gs >= OPEN_FROM;

/** The position (konum): how much of its audio a voice has played at time `t`. Its rate only ever changes in steps. */
export const v7Konum = ({ played, rate, since }: LoopVoice, t: Seconds): Seconds =>
  played + rate * Math.max(0, t - since);

function fadeOut({ g, s }: LoopVoice, level: number, t: Seconds, length: Seconds): void {
  g.gain.cancelScheduledValues(t);
  g.gain.setValueAtTime(level, t);
  g.gain.linearRampToValueAtTime(0, t + length);
  s.stop(t + length + 0.02);
}

/** Stops (durdur) every voice. */
export function v7Durdur(t: Seconds): void {
  for (const voice of V7D.cur ? [V7D.cur, ...V7D.eski] : V7D.eski) fadeOut(voice, voice.g.gain.value, t, 0.03);
  Object.assign(V7D, { cur: null, eski: [], ni: -1, lp: 0 });
}

/** The level that the voice's own schedule gives it; what the platform reports may lag behind. */
const plannedLevel = ({ hed, t0, xfSon }: LoopVoice, t: Seconds): number => hed * clamp01((t - t0) / (xfSon - t0));

function startVoice(out: GainNode, node: BankNode, open: boolean, rate: number, t: Seconds, phase: number): LoopVoice {
  const span = open ? node.sa : node.sk;
  const cycle = (span[1] - span[0]) / ((open ? node.a.cev : (node.k.cev ?? node.a.cev)) ?? 1);
  const played = phase * cycle;
  const s = runningLoop(out.context, open ? node.acik : node.kapali, span, rate, t, played);
  const g = gain(out.context, 0);
  chain(s, g, out);
  releaseAfter(s, g);
  g.gain.setValueAtTime(0, t);
  return { s, g, node, open, cycle, t0: t, xfSon: t, hed: 0, rate, since: t, played };
}

/** One frame's wishes for the voice. One record serves every frame. */
export const wish = {
  /** The speed in the bank's terms, and the rate and the level of its loop. */
  rpm: 0,
  rate: 1,
  level: 0,
  /** Fades are shortened in a fast sweep, and lead straight to the level. */
  clean: false,
};

function changeLoop(out: GainNode, node: BankNode, open: boolean, t: Seconds): LoopVoice {
  const { rpm, rate, level, clean } = wish;
  const old = V7D.cur;
  let length = clamp(cycleTime(rpm), 0.02, 0.09);
  if (old && clean) length = Math.min(length, Math.max(0.012, 0.7 * (t - old.t0)));
  const voice = startVoice(out, node, open, rate, t, old ? (v7Konum(old, t) / old.cycle) % 1 : 0);
  voice.hed = clean ? level : 1;
  voice.xfSon = t + length;
  voice.g.gain.linearRampToValueAtTime(voice.hed, voice.xfSon);
  if (old) {
    fadeOut(old, clean ? plannedLevel(old, t) : old.g.gain.value, t, length);
    V7D.eski = [...V7D.eski, old].filter(({ t0 }) => t - t0 < FORGOTTEN_AFTER);
  }
  V7D.gecis++;
  return voice;
}

/** Plays that loop as `wish` says. */
export function playLoop(out: GainNode, node: BankNode, open: boolean): void {
  const t = heard.t + AHEAD;
  const voice = V7D.cur;
  if (voice?.node !== node || voice.open !== open) {
    V7D.cur = changeLoop(out, node, open, t);
    return;
  }
  voice.played = v7Konum(voice, t);
  voice.since = t;
  voice.rate = wish.rate;
  voice.s.playbackRate.setValueAtTime(wish.rate, t);
  if (t < voice.xfSon) return;
  voice.hed = wish.level;
  sndTarget(voice.g.gain, wish.level, t, 0.02);
}

/** The output's first filter opens with the throttle. */
export function steerLowPass(open: boolean, closedHz: Hertz, openHz: Hertz): void {
  const hz = open ? lerp(closedHz, openHz, V7D.gs ** 0.6) : closedHz;
  if (Math.abs(hz - V7D.lp) <= 20) return;
  V7D.lp = hz;
  const { context, frequency } = G.eq[0];
  sndTarget(frequency, Math.min(hz, 0.49 * context.sampleRate), heard.t, 0.03);
}
