// The exhaust's own resonances: engine wave → rasp → low-pass → swing → tuned bands → out.
// On the full path the bands drift, noise joins in, and the synthesiser's formants and level wander along.

import { lerp, TAU } from '../../core/math';
import { between } from '../../core/random';
import type { EngineFrame } from '../engine/frame';
import { sesDusuk, sesOs2x } from '../lightProfile';
import {
  curve,
  filter,
  gain,
  retarget,
  runningNoise,
  runningOscillator,
  shaper,
  sndTarget,
  steered,
  steeredFilter,
} from '../nodes';
import { exhaustPop } from '../pops/bang';
import { type Band, type Resonance, redLine, type SoundProfile } from '../profiles/profile';
import { heard } from '../samples/state';
import { gzSm, type Layer, layerFiringHz, layerSpeed, Wiring } from './layer';

/**
 * In order: the drift's rate in Hz, its depth, the rise in pitch for each 1000 rpm above 1000, and
 * the size of the random part. The last three are fractions of the frequency.
 */
const GZ_DRIFT0: Required<Resonance>['drift'] = [0.4, 0.03, 0.006, 0.01];
const GZ_TILT0: Required<Resonance>['tilt'] = [0.45, 0.35];

/** Where the synthesiser's formants have their frequencies and gains. */
const [HZ_1, DB_1, HZ_2, DB_2] = [0, 2, 3, 5] as const;

/** Harder on one side than on the other, which brings out the even harmonics. */
export const rasp = (x: number, { rasp: hardness = 1.5 }: Resonance): number =>
  (Math.tanh(hardness * x) / Math.tanh(hardness)) * (x < 0 ? 0.72 : 1);

/**
 * The pipe goes in as the very object the profile holds, because `bandGain` recognises it by
 * identity. A copy would lose its dependence on the gas.
 */
export const bandsOf = ({ bands = [], pipe }: Resonance): Band[] => (pipe ? [...bands, pipe] : bands);

/**
 * The default level of 0.11 is reached at full gas on the red line; with no gas at standstill
 * about 0.021 is left. The root makes the first bit of gas count most: a quarter of it already
 * gives 0.675 of the full-gas level. `gas` must not be negative.
 */
export function resonanceLevel(res: Resonance, n: number, gas: number): number {
  return (res.lvl ?? 0.11) * (0.35 + 0.65 * Math.sqrt(gas)) * (0.55 + 0.45 * n);
}

/**
 * The default corner stays at 6500 Hz up to 4500 rpm and sinks to 4875 Hz at 1.05 times the red
 * line.
 */
export function resonanceLowPass(res: Resonance, red: number, rpm: number): number {
  return (res.lp2 ?? 6500) * (1 - 0.25 * gzSm(4500, 1.05 * red, rpm));
}

/** A band's gain as far as it depends on the morph. */
function groupGain([, , level, group]: Band, morphWeight: number): number {
  // Group 1 belongs to the sound before the morph and group 2 to the one after: at a weight of
  // 0.25 they stand at 0.75 and 0.25 of their levels. Bands without either group ignore the morph.
  return level * (group === 1 ? 1 - morphWeight : group === 2 ? morphWeight : 1);
}

/** Towards the red line the treble gives way to the middle. */
export function bandGain(res: Resonance, band: Band, red: number, now: EngineFrame, morphWeight: number): number {
  const [trebleCut, midBoost] = res.tilt ?? GZ_TILT0;
  const [hz] = band;
  // With the default tilt, at the red line a band above 900 Hz is down to 0.55 and one from 300 to
  // 900 Hz is up to 1.35. Lower bands keep their gain.
  const tilt =
    hz > 900 ? 1 - trebleCut * gzSm(4000, red, now.rpm) : hz >= 300 ? 1 + midBoost * gzSm(3000, red, now.rpm) : 1;
  return groupGain(band, morphWeight) * tilt * (band === res.pipe ? 0.8 + 0.2 * now.gas : 1);
}

/** Shifts the weight of the synthesiser's formants as the resonance layer shifts its own. */
export function tiltFormants(P: SoundProfile, res: Resonance, rpm: number): void {
  const [trebleCut, midBoost] = res.tilt ?? GZ_TILT0;
  const high = gzSm(4000, redLine(P), rpm);
  // Both changes add to what is already in the profile, so the formants must be put back before
  // each frame or the shift would pile up. With the default tilt they come to +0.7 and -1.8 at the
  // red line.
  P.formants[DB_1] += 2 * midBoost * high;
  P.formants[DB_2] = Math.max(0, P.formants[DB_2] - 4 * trebleCut * high);
}

/** Gives the step that lets the profile wander. It works on values that were put back at the start of the frame. */
function wanderer(P: SoundProfile, res: Resonance): (now: EngineFrame) => void {
  const [driftHz, depth, perKiloRpm, chance] = res.drift ?? GZ_DRIFT0;
  const phase = between(0, TAU);
  let walk = 0;
  return ({ t, rpm }) => {
    // Each frame goes 18% of the way to a fresh random point, so the walk is smooth and cannot
    // leave -1..1. Its pace follows the frame rate.
    walk = lerp(walk, between(-1, 1), 0.18);
    const n = layerSpeed(P, rpm);
    const heat = (perKiloRpm * (rpm - 1000)) / 1000;
    // At 6000 rpm the default heat is 0.03, so this factor lies within 1.018 ± 0.035. The second
    // formant has another rate and phase and takes the walk with the opposite sign, which keeps
    // the two from moving as one.
    P.formants[HZ_1] *= 1 + 0.6 * heat + depth * Math.sin(TAU * driftHz * 0.8 * t + phase) + 0.5 * chance * walk;
    P.formants[HZ_2] *= 1 + 0.4 * heat + depth * Math.sin(TAU * driftHz * 1.3 * t + 1.7 * phase) - 0.5 * chance * walk;
    tiltFormants(P, res, rpm);
    P.jitter *= 1 + 0.9 * n;
    const sway = 1 + (res.irr ?? 0.05) * (0.5 + 0.5 * n) * walk;
    for (let i = 0; i < P.volume.length; i++) P.volume[i] *= sway;
  };
}

function buildBands(wiring: Wiring, engine: AudioNode, res: Resonance) {
  const { ac } = wiring;
  const rasper = shaper(
    ac,
    curve(2048, (x) => rasp(x, res)),
    sesOs2x(),
  );
  // The cap keeps the corner below half the sample rate, the highest frequency a filter can be
  // tuned to; `driftBands` applies the same one. The bands are held to 0.4 of the rate in the same
  // way.
  const lowPass = steeredFilter(ac, 'lowpass', Math.min(res.lp2 ?? 6500, 0.42 * ac.sampleRate), 0.6);
  const swing = gain(ac, 1);
  wiring.tap(engine, rasper);
  wiring.path([rasper, lowPass], swing);
  const bands = bandsOf(res).map((band) => {
    const [hz, q, level] = band;
    const [pass, amount] = [steeredFilter(ac, 'bandpass', Math.min(hz, 0.4 * ac.sampleRate), q), gain(ac, level)];
    wiring.path([swing, pass, amount]);
    // A phase and rate of its own lets each band drift apart from the others instead of the whole
    // set shifting together.
    return { band, pass, amount, phase: between(0, TAU), rate: between(0.7, 1.3) };
  });
  const [depth, ratio = 0.5] = res.burble ?? [0];
  const burble = depth ? { tone: steered(runningOscillator(ac, 'sine')), ratio } : null;
  // The tone is added to the swing's base gain of 1, so a depth of 0.3 moves all the bands between
  // 0.7 and 1.3.
  if (burble) wiring.path([burble.tone, gain(ac, depth)], swing.gain);
  return { lowPass, swing, bands, burble };
}

/** The full path's noise: an irregular swing, a hiss in time with the pulses, and traces between the harmonics. */
function buildNoise(wiring: Wiring, engine: AudioNode, swing: GainNode, P: SoundProfile, res: Resonance) {
  const { ac } = wiring;
  const [hissLevel, hissHz = 1200, hissAtSpeed = 1] = res.hiss ?? [0];
  const [traceLevel, traceQ = 14] = res.inharm ?? [0];
  if (res.irr) wiring.path([runningNoise(ac), filter(ac, 'lowpass', 55, 0.7), gain(ac, res.irr * 6)], swing.gain);

  const hiss = hissLevel > 0 ? gain(ac, 0) : null;
  if (hiss) {
    const [pulses, ring] = [gain(ac, 1), gain(ac, 0.35)];
    // The delayed engine wave is added to the ring's gain of 0.35, so the noise swells with the
    // pulses. `tap` reuses the delay made for the rasp, and one `keepStep` therefore serves both.
    wiring.tap(engine, pulses);
    wiring.path([pulses], ring.gain);
    wiring.path([runningNoise(ac), filter(ac, 'highpass', hissHz), ring, hiss]);
  }
  // At 3000 rpm with two firings per turn the firing rate is 100 Hz, so the traces sit at 150 and
  // 250 Hz, halfway between its multiples.
  const traces = (traceLevel > 0 ? [1.5, 2.5] : []).map((multiple) => {
    const [pass, amount] = [steeredFilter(ac, 'bandpass', 200, traceQ), gain(ac, 0)];
    wiring.path([runningNoise(ac), pass, amount]);
    return { multiple, pass, amount };
  });

  return ({ t, rpm, gas, audible }: EngineFrame): void => {
    const n = layerSpeed(P, rpm);
    if (hiss)
      retarget(hiss.gain, hissLevel * (0.15 + 0.85 * n ** 1.6 * hissAtSpeed) * (0.4 + 0.6 * gas) * audible, t, 0.05);
    for (const { multiple, pass, amount } of traces) {
      const hz = layerFiringHz(P, rpm) * multiple * between(0.995, 1.005);
      retarget(pass.frequency, Math.min(0.4 * ac.sampleRate, hz), t, 0.02);
      retarget(amount.gain, traceLevel * (0.2 + 0.8 * n) * audible, t, 0.05);
    }
  };
}

/** `P` is a working copy, and `morph.weight` this frame's blend. */
export function resonanceLayer(
  ac: AudioContext,
  engine: AudioNode,
  P: SoundProfile,
  res: Resonance,
  morph: { weight: number },
): Layer {
  // The output starts closed. The bands are built at their plain levels, and the first `tick`
  // brings in the morph's weights as it opens the layer.
  const wiring = new Wiring(ac, 0);
  const { lowPass, swing, bands, burble } = buildBands(wiring, engine, res);
  const full =
    res.simple || sesDusuk()
      ? null
      : { wander: wanderer(P, res), steerNoise: buildNoise(wiring, engine, swing, P, res) };
  const [driftHz, depth, perKiloRpm, chance] = res.drift ?? GZ_DRIFT0;
  const red = redLine(P);
  let lastLim = 1;
  let lastGear: string | null = null;
  let choppedUntil = 0;

  function driftBands(now: EngineFrame): void {
    const { t, rpm } = now;
    retarget(lowPass.frequency, Math.min(0.42 * ac.sampleRate, resonanceLowPass(res, red, rpm)), t, 0.05);
    for (const { band, pass, amount, phase, rate } of bands) {
      const [hz] = band;
      const wave = depth * Math.sin(TAU * driftHz * rate * t + phase);
      // At 3000 rpm the default drift is 1.012, plus or minus 0.03 from the wave and 0.01 from
      // chance: a 500 Hz band moves between 486 and 526 Hz.
      const drift = 1 + (perKiloRpm * (rpm - 1000)) / 1000 + wave + between(-chance, chance);
      retarget(pass.frequency, Math.min(0.4 * ac.sampleRate, hz * drift), t, 0.03);
      retarget(amount.gain, bandGain(res, band, red, now, morph.weight), t, 0.05);
    }
  }

  return {
    tick(now, car) {
      const { t, rpm, gas, lim } = now;
      // No extra lag is passed here, unlike in the overrun layer: the rasp is itself a shaper with
      // the engine's oversampling setting, and so brings that delay along.
      wiring.keepStep(t);
      if (burble) sndTarget(burble.tone.frequency, layerFiringHz(P, rpm) * burble.ratio, t, 0.02);
      // A limiter's cut rings on in the pipes.
      const chop = t < choppedUntil ? between(0.55, 1) : 1;
      retarget(
        wiring.out.gain,
        resonanceLevel(res, layerSpeed(P, rpm), gas) * now.audible * chop * heard.left,
        t,
        full ? 0.04 : 0.012,
      );
      if (full) {
        // The window opens as `lim` falls through 0.5, and a cut that lasts does not prolong it.
        // This frame's level is already set, so the ragged gain starts with the next one.
        if (lim < 0.5 && lastLim >= 0.5) choppedUntil = t + between(0.12, 0.22);
        full.wander(now);
        full.steerNoise(now);
        driftBands(now);
      } else for (const { band, amount } of bands) retarget(amount.gain, groupGain(band, morph.weight), t, 0.03);
      // `lastGear` is null on the first frame, so starting the layer in gear does not count as a
      // shift.
      if (res.crack && lastGear !== null && car.gear !== lastGear && rpm > 3800 && gas > 0.5) exhaustPop(true);
      lastGear = car.gear;
      lastLim = lim;
    },
    stop: () => wiring.remove(),
  };
}
