// One node of the bank in the hybrid graph:
//
//   open loop ───┬→ la ─┬→ two peaks ─┬→ low band
//   closed loop ─│→ lk ─┘             └→ ta → torque band
//                └→ da → texture band, and ea → envelope
import { clamp } from '../../../core/math';
import { chain, fromDb, type Hertz, retarget, type Seconds, sndTarget, steeredFilter } from '../../nodes';
import type { BankNode } from '../bank';
import { type Cycle, GLIDE, offsetIn } from '../cycle';
import { dugumK, OPEN_FROM } from '../laws';
import { endLoops, runningLoop } from '../output';
import { Parts } from '../parts';
import { heard } from '../state';
import { SURUM } from '../versions.data';

/** A part of the loops' sound, whose level follows a measured one. `r` is the logarithm of their ratio, once it is known. */
export interface Band {
  input: GainNode;
  meter: AnalyserNode;
  level: GainNode;
  r: number | null;
}

export type Bands = { low: Band } & Record<'torque' | 'texture' | 'envelope', Band | null>;

const PEAK_Q = 4;
const MOST_TRIM_DB = 6;

/** A new (yeni) voice, silent so far. */
export function sesYeni(bands: Bands, node: BankNode, rate: number, firingHz: Hertz, cycle: Cycle) {
  const ac = bands.low.input.context;
  const parts = new Parts(ac);
  const feed = (source: AudioNode, to: AudioNode) => {
    const level = parts.gain(0);
    chain(source, level, to);
    return level;
  };
  const [pF, p2] = [1, 2].map((multiple) => parts.add(steeredFilter(ac, 'peaking', multiple * firingHz, PEAK_Q)));
  chain(pF, p2, bands.low.input);
  const a = parts.add(runningLoop(ac, node.acik, node.sa, rate, heard.t, offsetIn(node.a, cycle)));
  const k = node.rol ? null : parts.add(runningLoop(ac, node.kapali, node.sk, rate, heard.t, offsetIn(node.k, cycle)));
  const [la, lk] = [feed(a, pF), k && feed(k, pF)];
  const taps = [
    [p2, bands.torque],
    [a, bands.texture],
    [a, bands.envelope],
  ] as const;
  const feeds = taps.flatMap(([source, band]) => (band ? feed(source, band.input) : []));
  const kL = fromDb(clamp(node.kor[2], -MOST_TRIM_DB, MOST_TRIM_DB));
  const levels = lk ? [la, lk, ...feeds] : [la, ...feeds];
  // `bos` is how long it has been idle (boş).
  return { node, parts, sources: k ? [a, k] : [a], pF, p2, la, lk, feeds, levels, kL, bos: 0 };
}
export type HybridVoice = ReturnType<typeof sesYeni>;

export function tuneVoice({ node, sources, pF, p2 }: HybridVoice, rate: number, firingHz: Hertz): void {
  const { t } = heard;
  for (const source of sources) sndTarget(source.playbackRate, rate, t, GLIDE);
  retarget(pF.frequency, firingHz, t, 0.015);
  retarget(p2.frequency, Math.min(8000, 2 * firingHz), t, 0.015);
  retarget(pF.gain, node.kor[0], t, 0.05);
  retarget(p2.gain, node.kor[1], t, 0.05);
}

/** The throttle does not blend the two loops, it switches between them. */
export function levelVoice({ node, la, lk, feeds, kL }: HybridVoice, weight: number, gas: number): void {
  const { t } = heard;
  const open = !lk || gas >= OPEN_FROM;
  const openLevel = weight * dugumK(node, '', SURUM.a6a, gas, true);
  const tau = weight > 0 ? 0.04 : 0.03;
  retarget(la.gain, open ? openLevel * kL : 0, t, tau);
  if (lk) retarget(lk.gain, open ? 0 : weight * dugumK(node, '', SURUM.a6a, gas, false) * kL, t, tau);
  for (const feed of feeds) retarget(feed.gain, openLevel, t, 0.03);
}

/** Ends (bitir) a voice. */
export function sesBitir({ levels, sources, parts }: HybridVoice, t: Seconds): void {
  parts.releaseSoon();
  endLoops(levels, sources, t);
}
