// Exhaust pops ring louder in a tunnel than the effects bus alone would make them:
//
//   pop voice, pop noise, single bangs → level → high-pass → high-pass → the echo's inputs
import { wallNow } from '../../core/clock';
import { clamp01 } from '../../core/math';
import { S } from '../../vehicle/state';
import { sesDusuk } from '../lightProfile';
import { chain, filter, gain, sndTarget } from '../nodes';
import { audio } from '../state';
import { type Echo, type EchoChain, TSF } from './state';

const RETRY_MS = 2000;

/** The tunnel's pop send. */
export const TPS = {
  /** Its level and its last filter. */
  send: null as { g: GainNode; out: AudioNode } | null,
  /** The chain that it feeds. */
  into: null as EchoChain | null,
  /** The pop voice's output and the synthesiser's pop noise, once they feed it. */
  pv: null as AudioNode | null,
  pop: null as AudioNode | null,
  /** The level that was last planned. */
  v: 0,
  /** When a build last failed ("hata"), wall-clock ms. */
  hataT: Number.NEGATIVE_INFINITY,
};

/** Cuts ("kes") the pop send from its chain. */
export function tpsKes(): void {
  if (TPS.into) TPS.send?.out.disconnect();
  TPS.into = null;
}

/** The way into the echo for a single bang, while there is one. */
export const tpsAc = (): AudioNode | null => (TPS.into && TPS.send?.g) ?? null;

/** Whoever reroutes the pop voice drops all its links, this one too. */
export function popVoiceRerouted(): void {
  TPS.pv = null;
}

/** Builds ("kur") the send, once for a context. */
function tpsKur(ac: BaseAudioContext): typeof TPS.send {
  if (TPS.send?.g.context === ac) return TPS.send;
  if (wallNow() - TPS.hataT < RETRY_MS) return null;
  tpsKes();
  Object.assign(TPS, { send: null, pv: null, pop: null, v: 0 });
  try {
    const highPass = () => filter(ac, 'highpass', TSF.popHp, 0.707);
    const [g, out] = [gain(ac, 0), highPass()];
    chain(g, highPass(), out);
    TPS.send = { g, out };
  } catch {
    TPS.hataT = wallNow();
  }
  return TPS.send;
}

function feed(g: GainNode, source: AudioNode | undefined, fed: AudioNode | null): AudioNode | null {
  if (source?.context !== g.context) return fed;
  if (source !== fed) source.connect(g);
  return source;
}

/** One frame of the pop send into an echo whose inputs are linked. Only the filter form has it. */
export function tsPop(Z: Echo, nodes: EchoChain): void {
  const send = nodes.room && Z.tsSfx && tpsKur(nodes.wet.context);
  if (!send) return;
  const { g, out } = send;
  TPS.pv = feed(g, audio.PV?.out, TPS.pv);
  TPS.pop = feed(g, audio.graph?.popGain, TPS.pop);
  if (TPS.into !== nodes) {
    tpsKes();
    TPS.into = nodes;
    out.connect(nodes.conv);
    out.connect(nodes.dly);
  }

  // Its sources lie before the effects bus, so it applies volume and mute itself.
  const volume = S.muted ? 0 : clamp01(audio.SFX_BUS?.gain.value ?? 1);
  const level = clamp01(Z.cur) * (sesDusuk() ? TSF.popD : TSF.pop) * volume;
  if (Math.abs(level - TPS.v) < 0.01 && (level > 0 || TPS.v === 0)) return;
  sndTarget(g.gain, level, g.context.currentTime, TSF.tau);
  TPS.v = level;
}
