// The way out of the players that are heard whole: loops → out → filters → motor bus.
import { vehicle } from '../../vehicle/state';
import { motorBus } from '../buses';
import { chain, gain, jump, player, retarget, type Seconds } from '../nodes';
import { kesKapi, limiterHold } from '../sfx/limiterGate';
import type { Bank, Span } from './bank';
import { __ES_HARITA, __ES_KARAKTER } from './cars.data';
import { type FilterRow, filtersOf } from './filters';
import { aileMi } from './keys';
import { devirEsle } from './laws';
import { demonVariantOf, sel } from './modes';
import { heard } from './state';
import { KARAKTER_EQ, type Version } from './versions.data';

export const G = {
  /** Every loop's way in; none before the first bank is played. */
  out: null as GainNode | null,
  eq: [] as BiquadFilterNode[],
  /** The bank and car that it is set up for, and when their loops have faded in. */
  m: '',
  full: 0,
};
/** In that time the synthesiser still plays all of its part, or there would be a hole. */
const FADE_IN: Seconds = 0.1;

/** The filters with which the active car plays an engine. */
export function eqListe(engine: string, version: Version): FilterRow[] {
  const { CAR } = vehicle;
  const character = aileMi(engine) ? __ES_KARAKTER.get(CAR) : undefined;
  return [
    ...(version.eq?.[engine] ?? version.eqVar ?? []),
    ...(character ? KARAKTER_EQ[character] : []),
    ...(demonVariantOf(CAR, sel(CAR))?.motorEq ?? []),
  ];
}

/** Sets the graph (grafik) up for another bank or car. */
export function _grafik(ac: AudioContext, key: string, rows: readonly FilterRow[]): GainNode {
  G.out ??= gain(ac, 0);
  for (const node of [G.out, ...G.eq]) node.disconnect();
  G.eq = filtersOf(ac, rows);
  G.m = key;
  G.full = heard.t + FADE_IN;
  chain(G.out, ...G.eq, motorBus());
  return G.out;
}

/** An engine that has stopped dies away a little more slowly. On the limiter the loops stutter as the synthesiser does. */
export function setOutput(out: GainNode, level: number): void {
  const stuttering = heard.gate < 1 || limiterHold() > 0;
  const tau = stuttering ? (kesKapi()?.tau ?? 0.008) : heard.running ? 0.03 : 0.08;
  retarget(out.gain, level * heard.gate * heard.audible, heard.t, tau);
}

export function fadeOutput(): void {
  if (G.out) retarget(G.out.gain, 0, heard.t, 0.05);
}

export function silenceOutput(t: Seconds): void {
  if (G.out) jump(G.out.gain, 0, t);
}

/** The heard speed in the bank's own range, whose top is reached at the car's red line. */
export const bankRpm = ({ rs }: Bank): number =>
  devirEsle(heard.rpm, rs[0], rs[rs.length - 1], __ES_HARITA.get(vehicle.CAR));

/** A loop that plays from time `t`, `offset` after its start. It begins at its rate, or it would slide into tune. */
export function runningLoop(
  ac: BaseAudioContext,
  buffer: AudioBuffer,
  [start, end]: Span,
  rate: number,
  t: Seconds,
  offset: Seconds = 0,
): AudioBufferSourceNode {
  const source = player(ac, buffer, true);
  source.loopStart = start;
  source.loopEnd = end;
  source.playbackRate.value = rate;
  source.start(t, start + offset);
  return source;
}

/** Fades a node's voice out and stops its loops. */
export function endLoops(levels: readonly GainNode[], sources: readonly AudioBufferSourceNode[], t: Seconds): void {
  for (const { gain } of levels) {
    gain.cancelScheduledValues(t);
    gain.setTargetAtTime(0, t, 0.02);
  }
  for (const source of sources) source.stop(t + 0.15);
}
