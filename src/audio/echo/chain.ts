// An echo's nodes. They hang on the buses beside the dry sound, which they never change:
//
//   buses ─┬→ low-pass → boom ─┬→ direct ─────────┐      (or one convolver for these)
//          │                   └→ delay → early ──┼→ wet → limiter → output
//          └→ delay → low-pass ─┬→ tap ───────────┘
//               ↑── feedback ───┘
import { wallNow } from '../../core/clock';
import type { Acoustics, EchoCharacter } from '../../drive/maps/echo';
import { ask } from '../../shell/ask';
import { chain, filter, gain, release, type Seconds, sndTarget } from '../nodes';
import { type Compression, compressor } from '../samples/filters';
import { tsIrHazir } from './impulse';
import { feedThrough, tsKes } from './inputs';
import { type Echo, type EchoChain, type Failures, type FilterRoom, type Impulse, TSF } from './state';

const LIMITER: Compression = [-10, 12, 6, 0.004, 0.2];
/** What fails is tried again after so many ms, and so many times in all. */
const EKO_YENI = { n: 3, ms: 2000 };
/** A map's own chain waits longer. */
const OWN_CHAIN_WAITS: Seconds = 5;

const mayTry = ({ count, at }: Failures): boolean => count < EKO_YENI.n && (!count || wallNow() - at >= EKO_YENI.ms);

function noteFailure(failures: Failures): void {
  failures.count++;
  failures.at = wallNow();
}

function delay(ac: BaseAudioContext, longest: Seconds, seconds: Seconds = 0): DelayNode {
  const node = ac.createDelay(longest);
  node.delayTime.value = seconds;
  return node;
}

/** Gives a filter room the character of a tunnel ("ayar": setting). */
function tsfAyar({ input, peak, direct, earlyDelay, early }: FilterRoom, character: EchoCharacter): void {
  input.frequency.value = character.lowPassHz;
  peak.frequency.value = character.peakHz;
  peak.gain.value = character.peakDb;
  peak.Q.value = character.peakQ;
  direct.gain.value = character.direct;
  earlyDelay.delayTime.value = character.earlySeconds;
  early.gain.value = character.early;
}

/** Builds ("kur") the filter form's room in front of `wet`. */
function tsfKur(ac: BaseAudioContext, character: EchoCharacter, wet: AudioNode): FilterRoom {
  const room = {
    input: filter(ac, 'lowpass', character.lowPassHz, 0.7),
    peak: filter(ac, 'peaking', character.peakHz),
    direct: gain(ac, 0),
    earlyDelay: delay(ac, 0.1),
    early: gain(ac, 0),
  };
  tsfAyar(room, character);
  chain(room.input, room.peak, room.direct, wet);
  chain(room.peak, room.earlyDelay, room.early, wet);
  return room;
}

function convolver({ ac, buffer }: Impulse, wet: AudioNode): ConvolverNode {
  const node = ac.createConvolver();
  node.buffer = buffer;
  node.connect(wet);
  return node;
}

/** The output is linked last and the buses not at all, so an attempt that fails leaves nothing in the graph. */
function assemble(Z: Echo, ac: BaseAudioContext, acoustics: Acoustics): EchoChain {
  const wet = gain(ac, 0);
  const impulse = TSF.on ? null : tsIrHazir(Z, ac, acoustics.impulse);
  const room = impulse ? null : tsfKur(ac, acoustics.character, wet);
  const conv = room ? room.input : convolver(impulse!, wet);
  const dly = delay(ac, 1, acoustics.gecikme);
  const lp = filter(ac, 'lowpass', room ? TSF.lp : acoustics.lp, 0.5);
  const fb = gain(ac, Math.min(TSF.fbMax, acoustics.geri));
  const tap = gain(ac, acoustics.tap);
  const lim = compressor(ac, LIMITER);
  chain(dly, lp, fb, dly);
  chain(lp, tap, wet, lim, ac.destination);
  return { conv, room, dly, lp, fb, tap, wet, lim, impulse, planned: 0, tuned: null, swaps: { count: 0, at: 0 } };
}

/** Builds ("kur") an echo's chain, silent and unfed, unless it has failed too lately or too often. */
export function ekoKur(Z: Echo, ac: BaseAudioContext, acoustics: Acoustics): void {
  if (Z.bekle > 0 || !mayTry(Z.builds)) return;
  try {
    Z.chain = ask(() => assemble(Z, ac, acoustics), null);
    Z.cur = 0;
  } catch {
    noteFailure(Z.builds);
    if (!Z.shared) Z.bekle = OWN_CHAIN_WAITS;
  }
}

/** A convolver takes an impulse only once, so a change ("değiş") needs a new one. If that fails, the old one plays on. */
function tsEkoIrDegis(Z: Echo, nodes: EchoChain, acoustics: Acoustics): void {
  if (!mayTry(nodes.swaps)) return;
  try {
    const impulse = tsIrHazir(Z, nodes.wet.context, acoustics.impulse);
    if (impulse !== nodes.impulse) {
      const old = nodes.conv;
      feedThrough(Z, nodes, convolver(impulse, nodes.wet));
      old.disconnect();
      nodes.impulse = impulse;
    }
    nodes.swaps.count = 0;
  } catch {
    noteFailure(nodes.swaps);
  }
}

/** Tunes a shared chain to the current map. */
export function tsEkoPrm(Z: Echo, nodes: EchoChain, acoustics: Acoustics): void {
  if (!nodes.room) tsEkoIrDegis(Z, nodes, acoustics);
  if (nodes.tuned === acoustics) return;
  if (nodes.room) tsfAyar(nodes.room, acoustics.character);
  nodes.dly.delayTime.value = acoustics.gecikme;
  nodes.fb.gain.value = acoustics.geri;
  nodes.lp.frequency.value = acoustics.lp;
  nodes.tap.gain.value = acoustics.tap;
  nodes.tuned = acoustics;
}

/** Writes ("yaz") the wet level. */
export function tsWetYaz(nodes: EchoChain, level: number): void {
  const { gain: wet, context } = nodes.wet;
  if (!nodes.room) wet.value = level;
  else if (Math.abs(level - nodes.planned) > 0.0005 || Math.abs(level - wet.value) > 0.05) {
    sndTarget(wet, level, context.currentTime, TSF.tau);
    nodes.planned = level;
  }
}

/** Stops an echo at once, and cuts its inputs; its nodes stay. */
export function hush(Z: Echo): void {
  tsKes(Z);
  Z.cur = 0;
  if (!Z.chain) return;
  Z.chain.wet.gain.cancelScheduledValues(0);
  Z.chain.wet.gain.value = Z.chain.planned = 0;
}

/** Takes an echo's chain apart ("sök"). */
export function ekoSok(Z: Echo): void {
  hush(Z);
  if (!Z.chain) return;
  const { conv, room, dly, lp, fb, tap, wet, lim } = Z.chain;
  release(conv, dly, lp, fb, tap, wet, lim, ...Object.values(room ?? {}));
  Z.chain = null;
}
