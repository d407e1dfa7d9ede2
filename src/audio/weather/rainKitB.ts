/** The rain that is heard: hiss, grit and wind, with drops on roof and glass. At most six loops, and no node per drop. */

import type { Job } from '../../core/job';
import { clamp01 } from '../../core/math';
import { between, randomOf } from '../../core/random';
import { zyfCihaz } from '../../shell/device';
import { Jobs } from '../../shell/spareTime';
import { lsGet } from '../../shell/storage';
import type { Seconds } from '../nodes';
import { chain } from '../nodes';
import type { Bed, Samples } from './rainSamples';
import { glassHits, gritLoops, hissLoop, plipHits, rainBuffer, samplesOf, windLoop, wx4YatakB } from './rainSamples';
import type { RainKit, Steering } from './rainVoice';
import { dropShare, every, perContext, perContextInSteps, type RainVoice } from './rainVoice';
import { wx4Aim, wx4Ready } from './voicePack';

/**
 * The drops are rendered once for a context and used in two ways: wx4DropB plays these buffers
 * singly, and BEDS mixes its loops from the same samples. The yield spreads the two banks over two
 * steps.
 */
const HITS = perContextInSteps(function* (ac) {
  const buffer = (samples: Samples) => rainBuffer(ac, samples);
  const plips = plipHits().map(buffer);
  yield;
  return { plips, glass: glassHits().map(buffer) };
});
const GRIT = perContextInSteps(gritLoops);
const HISS = perContextInSteps(hissLoop);
const WIND = perContextInSteps(windLoop);
const wx4RainKitB = perContext((ac) => ({ ...HITS.of(ac), ...GRIT.of(ac), hiss: HISS.of(ac), wind: WIND.of(ac) }));

/** Null when there was no memory for them. */
const BEDS = perContextInSteps(function* (ac) {
  const { glass, plips } = HITS.of(ac);
  const made: Bed[] = [];
  try {
    for (const bed of wx4YatakB(ac, glass.map(samplesOf), plips.map(samplesOf))) {
      made.push(bed);
      yield;
    }
    return made;
  } catch {
    // Null counts as a finished result: perContextInSteps keeps it, so has() holds and the beds
    // are not tried again in this context. In the other parts an error gets out, and they begin
    // anew at the next call.
    return null;
  }
});

/**
 * HITS stands before BEDS, which asks for its drops. The other way round, the first step of BEDS
 * would render both banks in one go.
 */
const PARTS = [HITS, GRIT, HISS, WIND, BEDS];

/** Makes the kit's samples ahead of its first voice. */
export function* prepareRainKit(): Job {
  const ac = wx4Ready();
  if (!ac) return;
  for (const part of PARTS) while (part.step(ac)) yield;
}

/** A loading screen that takes too long gives them up. All at once they would halt a slow device for half a second. */
const LATE = new Jobs();

/**
 * Asked only behind the loading screen. Elsewhere a voice is built without it, and the of() calls
 * in the build render whatever is left without a pause.
 */
function isReady(ac: AudioContext): boolean {
  if (PARTS.every((part) => part.has(ac))) return true;
  if (!LATE.hasFailed('samples')) LATE.add('samples', prepareRainKit());
  return false;
}

/** Hits per second, and the level of one. */
const glassRate = (pace: number, motion: number): number => motion * (2 + 24 * pace ** 1.05) * dropShare();
const roofRate = (pace: number): number => (1.5 - 0.6 * pace) * dropShare();
const glassLevel = (pace: number, motion: number): number => (0.018 + 0.022 * pace) * (0.4 + 0.6 * motion);
const roofLevel = (pace: number): number => 0.08 - 0.02 * pace;
/** The rain on the road, which the wind takes over from. */
const asphalt = (pace: number, motion: number): number => 1 - 0.1 * motion - 0.2 * pace;

function loopInto(voice: RainVoice, buffer: AudioBuffer, mix: AudioNode, ...through: AudioNode[]) {
  const [source, level] = [voice.loop(buffer), voice.gain(0)];
  chain(source, ...through, level, mix);
  return { rate: source.playbackRate, level: level.gain };
}

/** Moves the controls of one part of the sound. */
type Part = (now: Seconds, pace: number, motion: number) => void;

function hissPart(voice: RainVoice, mix: AudioNode, level: number): Part {
  const hiss = loopInto(voice, wx4RainKitB(voice.ac).hiss, mix);
  return (now, pace, motion) => wx4Aim(hiss.level, level * asphalt(pace, motion), now, 0.18);
}

function gritAndWindPart(voice: RainVoice, mix: AudioNode): Part {
  const kit = wx4RainKitB(voice.ac);
  const grit = loopInto(voice, voice.lowQuality ? kit.gritHalf : kit.gritFull, mix);
  const tone = voice.filter('lowpass', 1700, 0.5);
  const wind = loopInto(voice, kit.wind, mix, tone);
  return (now, pace, motion) => {
    wx4Aim(grit.level, 0.28 * asphalt(pace, motion), now, 0.18);
    wx4Aim(wind.level, 0.11 * pace ** 0.8, now, 0.22);
    wx4Aim(tone.frequency, 1700 + 2500 * pace, now, 0.25);
    wx4Aim(wind.rate, 0.9 + 0.32 * pace, now, 0.3);
  };
}

function bedsPart(voice: RainVoice, mix: AudioNode, beds: NonNullable<ReturnType<typeof BEDS.of>>): Part {
  const loops = beds.map((bed) => ({ bed, ...loopInto(voice, bed.buffer, mix) }));
  const [sparse, dense, roof] = loops;
  // Hits at random times add up in energy, so the level follows the square root of the rate. A
  // roof bed made for 1.5 hits per second that should give 0.9 gets about 0.77 of its level. The
  // clamp stops at the bed's own rate and turns a negative rate into silence.
  const carry = ({ bed, level }: (typeof loops)[number], rate: number, each: number, now: Seconds) =>
    wx4Aim(level, each * bed.k * Math.sqrt(clamp01(rate / bed.rate)), now, 0.12);
  return (now, pace, motion) => {
    // wx4DropB plays glass about 1 + 0.65 * pace times as fast, which shortens a hit and divides
    // its energy by that factor; the square root takes the same from the bed's level. At full pace
    // and motion, 0.04 becomes about 0.026.
    const onGlass = (glassLevel(pace, motion) * 0.83) / Math.sqrt(1 + 0.65 * pace);
    carry(sparse, glassRate(pace, motion), onGlass, now);
    // The dense bed comes in only once the sparse one is full, at 4 hits per second. With 26
    // wanted, 22 are left for it, and the clamp holds it at its own 18.
    carry(dense, glassRate(pace, motion) - sparse.bed.rate, onGlass, now);
    carry(roof, roofRate(pace), 0.91 * roofLevel(pace), now);
    wx4Aim(dense.rate, 0.97 + 0.06 * pace, now, 0.3);
  };
}

/** Single drops, for a voice without beds. */
function wx4DropB(voice: RainVoice, mix: AudioNode, dt: Seconds, pace: number, motion: number): void {
  const { glass, plips } = wx4RainKitB(voice.ac);
  const onGlass = glassRate(pace, motion);
  const rate = onGlass + roofRate(pace);
  for (let due = voice.dropsDue(rate, dt); due > 0; due--) {
    if (Math.random() * rate < onGlass) {
      // Pace moves the choice towards the longer, higher hits: 0 to 2 at a standstill, 1 to 3 at
      // full pace, where Math.min keeps a sum of 4 inside the bank.
      const hit = glass[Math.min(3, Math.floor(between(0, 2.5) + 1.5 * pace))];
      voice.drop(hit, between(0.9, 1.12) * (1 + 0.65 * pace), glassLevel(pace, motion) * between(0.65, 1), mix);
    } else voice.drop(randomOf(plips), between(0.83, 1.13), roofLevel(pace) * between(0.65, 1.18), mix);
  }
}

function wx4RainStartB(voice: RainVoice): Steering {
  const mix = voice.gain(1);
  mix.connect(voice.output);
  const parts = zyfCihaz() ? [hissPart(voice, mix, 0.38)] : [hissPart(voice, mix, 0.3), gritAndWindPart(voice, mix)];
  const beds = lsGet('zq_yag_yatak') === '0' ? null : BEDS.of(voice.ac);
  if (beds) parts.push(bedsPart(voice, mix, beds));
  const updateDue = every(beds ? 0.1 : 0.05);

  return (dt, pace, motion) => {
    const now = voice.ac.currentTime;
    if (updateDue(now)) {
      // Ducking has a gain of its own, because the voice's output carries the ramps of fading in
      // and out.
      wx4Aim(mix.gain, voice.duck, now, 0.035);
      for (const part of parts) part(now, pace, motion);
    }
    // Stands outside the updateDue test, since dropsDue adds up the dt of its calls; skipped
    // frames would lose drops.
    if (!beds) wx4DropB(voice, mix, dt, pace, motion);
  };
}

export const RAIN_KIT_B: RainKit = { fadeOut: 1.25, engineOff: 0.7, isReady, build: wx4RainStartB };
