// A brighter copy of the engine that takes the plain one's place, held near its loudness:
//
//   engGain ┬→ dry ───────────────────────────────────────┬→ motor bus
//           └→ high-pass → two peaks → shelf → make-up ───┘
//
// With it comes a guard that rounds off the peaks of the whole effects bus.
import { attempt } from '../../core/guard';
import { clamp, clamp01, lerp } from '../../core/math';
import { ask } from '../../shell/ask';
import { cached } from '../../shell/cache';
import { motorBus, sfxOut } from '../buses';
import { sesProfil } from '../engine/activeProfile';
import type { EngineFrame } from '../engine/frame';
import { chain, curve, filter, gain, jump, release, retarget, type Seconds, shaper, unlink } from '../nodes';
import { HEADROOM, softClip } from '../outputChain';
import { type EngineGraph, KTM } from '../state';
import { ktmSk, stopLiveliness } from './liveliness';

/** The filters, with their gains at intensity 2. */
export const EQ_BANDS: readonly (readonly [type: BiquadFilterType, hz: number, q: number, db: number])[] = [
  ['highpass', 100, -3.0103, 0],
  ['peaking', 500, 0.8, 6],
  ['peaking', 1100, 1, 4],
  ['highshelf', 3000, 1, -2],
];
/** The copy may be this far below and above the plain sound, dB, before the level control steps in. */
const LEVEL = { belowDb: 1, aboveDb: 4, rise: 0.15, fall: 0.03, least: 0.4, most: 2 };
const PEAK = { ceiling: 0.7, hold: 0.4 };
const GUARD = { knee: 0.9, ceiling: 0.98 };
const CROSS_FADE: Seconds = 0.06;
/** After this long at nothing, the gains are set to their exact rest. */
const SETTLE: Seconds = 0.15;
const WINDOW = 2048;

function meter(ac: AudioContext, source: AudioNode, sink: AudioNode) {
  const analyser = ac.createAnalyser();
  analyser.fftSize = WINDOW;
  chain(source, analyser, sink);
  return { analyser, samples: new Float32Array(WINDOW), energy: 0, peak: 0 };
}

function read(tap: ReturnType<typeof meter>): void {
  const { samples } = tap;
  tap.analyser.getFloatTimeDomainData(samples);
  let energy = 0;
  let peak = 0;
  for (let i = 0; i < WINDOW; i++) {
    const power = samples[i] * samples[i];
    energy += power;
    if (power > peak) peak = power;
  }
  tap.energy = energy;
  tap.peak = Math.sqrt(peak);
}

/** The soft clip less the signal itself: added to the bus's own output, it gives the clipped signal. */
export const guardCurve = cached('offChip', () =>
  curve(8193, (x) => softClip(HEADROOM * x, GUARD.knee, GUARD.ceiling) - HEADROOM * x),
);

/** Builds (kur) the chain, switched to dry. */
function ktmEqKur(ac: AudioContext, source: GainNode) {
  const [bus, effects] = [motorBus()!, sfxOut()!];
  const [dry, makeUp, sink, guardIn, guardOut] = [1, 0, 0, 1 / HEADROOM, 0].map((level) => gain(ac, level));
  const bands = EQ_BANDS.map(([type, hz, q, db]) => filter(ac, type, hz, q, db * ktmSk()));
  const excess = shaper(ac, guardCurve());
  const meters = attempt(() => ({ dry: meter(ac, source, sink), wet: meter(ac, bands[bands.length - 1], sink) }), null);
  unlink(source, bus);
  chain(source, dry, bus);
  chain(source, ...bands, makeUp, bus);
  chain(sink, bus);
  chain(effects, guardIn, excess, guardOut, ac.destination);

  function dismantle(): void {
    source.connect(bus);
    const taps = meters ? [meters.dry.analyser, meters.wet.analyser] : [];
    for (const node of [dry, bands[0], ...taps]) unlink(source, node);
    unlink(effects, guardIn);
    release(dry, ...bands, makeUp, ...taps, sink, guardIn, excess, guardOut);
  }
  // `mix` is the copy's share; `resting` means exactly dry; `level` is the level control's gain.
  const state = { mix: 0, resting: true, dryAt: -1, level: 1, heldPeak: 0, lastMakeUp: 0 };
  return { ac, dry, bands, makeUp, guardOut, meters, dismantle, ...state };
}
type Equaliser = ReturnType<typeof ktmEqKur>;

let live: Equaliser | null = null;

const newEqualiser = (ac: AudioContext, source: GainNode) => ask(() => ktmEqKur(ac, source), null);

/** Takes the chain out (sök), if the active car has no use for it. */
function ktmEqSok(): void {
  if (sesProfil().ktm) return;
  live?.dismantle();
  live = null;
}

function rest(eq: Equaliser): void {
  const t = eq.ac.currentTime;
  jump(eq.dry.gain, 1, t);
  jump(eq.makeUp.gain, 0, t);
  jump(eq.guardOut.gain, 0, t);
  eq.resting = true;
  eq.dryAt = -1;
  eq.mix = eq.heldPeak = eq.lastMakeUp = 0;
}

/** The gain that brings the copy into its band around the plain sound; `match` would make them equally loud. */
export function levelControl(match: number): number {
  const lowest = match * 10 ** (-LEVEL.belowDb / 20);
  const highest = (match * 10 ** (LEVEL.aboveDb / 20)) / Math.max(KTM.gMul, 1);
  return clamp(lowest > 1 ? lowest : Math.min(1, highest), LEVEL.least, LEVEL.most);
}

/** Moves the level control on, and tells whether the peak ceiling holds it down. */
function controlLevel(eq: Equaliser, dt: Seconds): boolean {
  if (!eq.meters) return false;
  const { dry, wet } = eq.meters;
  read(dry);
  read(wet);
  if (dry.energy > 1e-10 && wet.energy > 1e-10) {
    const wanted = levelControl(Math.sqrt(dry.energy / wet.energy));
    // While the copy is fading in, the control jumps, so that the opening never overshoots.
    const share = eq.mix < 0.5 ? 1 : 1 - Math.exp(-dt / (wanted < eq.level ? LEVEL.fall : LEVEL.rise));
    eq.level = lerp(eq.level, wanted, share);
  }
  eq.heldPeak = Math.max(wet.peak, eq.heldPeak * Math.exp(-dt / PEAK.hold));
  if (eq.level * eq.heldPeak <= PEAK.ceiling) return false;
  eq.level = PEAK.ceiling / eq.heldPeak;
  return true;
}

function fadeOut(eq: Equaliser, t: Seconds): void {
  if (eq.resting) return;
  if (eq.dryAt < 0) eq.dryAt = t;
  retarget(eq.dry.gain, 1, t, 0.012);
  retarget(eq.makeUp.gain, 0, t, 0.012);
  if (t - eq.dryAt >= SETTLE) rest(eq);
}

function playWet(eq: Equaliser, { t, dt }: EngineFrame): void {
  if (eq.resting) jump(eq.guardOut.gain, 1, t);
  eq.resting = false;
  eq.dryAt = -1;
  for (let i = 0; i < EQ_BANDS.length; i++) retarget(eq.bands[i].gain, EQ_BANDS[i][3] * ktmSk(), t, 0.15);
  const atCeiling = controlLevel(eq, dt);
  const makeUp = eq.level * eq.mix;
  retarget(eq.dry.gain, 1 - eq.mix, t, 0.012);
  retarget(eq.makeUp.gain, makeUp, t, atCeiling && makeUp < eq.lastMakeUp ? 0.003 : 0.012);
  eq.lastMakeUp = makeUp;
}

/** One frame of a car's equaliser, which is built when it is first wanted. */
export function ktmEqTick(ac: AudioContext, graph: EngineGraph, now: EngineFrame): void {
  if (KTM.mixHedef) live ??= newEqualiser(ac, graph.engGain);
  else if (live?.resting) ktmEqSok();
  if (!live) return;
  live.mix = clamp01(live.mix + (KTM.mixHedef ? now.dt : -now.dt) / CROSS_FADE);
  if (live.mix > 0) playWet(live, now);
  else fadeOut(live, now.t);
}

/** Silences (sessiz) the whole per-car layer at once. */
export function ktmSessiz(): void {
  stopLiveliness();
  KTM.mixHedef = 0;
  if (!live) return;
  rest(live);
  ktmEqSok();
}
