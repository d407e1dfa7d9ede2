/*
 * Builds a horn out of oscillators, filters and one gain node that carries the loudness curve. A
 * recipe per horn gives tones, filters and timing; the graph builder wires tones through the
 * filters into the gain, then schedules the curve on the context's clock. The returned voice holds
 * the sources, the gain and an end time, which callers need to fade the horn out and to tell when
 * it is over.
 */
import { AIRK_HORN_VOL, type HornId } from '../../garage/horns';
import type { HornVoice } from '../../garage/state';
import { ALMOST_SILENT, chain, filter, gain, glide, type Hertz, oscillator, type Seconds } from '../nodes';

// The horns as they sound until their recording has loaded, or when it cannot.

interface Recipe {
  /**
   * Levels are relative and are not normalised: two tones at 1 can together swing to twice the
   * recipe's peak before filtering.
   */
  tones: readonly [type: OscillatorType, hz: Hertz, level: number][];
  filters: readonly [type: BiquadFilterType, hz: Hertz, q: number][];
  attack: Seconds;
  release: Seconds;
  peak: number;
}

const LOUD = 0.17 * AIRK_HORN_VOL;
const SOFT = 0.15 * AIRK_HORN_VOL;

function twoTone(low: Hertz, high: Hertz, band: Hertz, q = 0.9, attack = 0.015, release = 0.06): Recipe {
  return {
    tones: [
      ['sawtooth', low, 1],
      ['sawtooth', high, 1],
    ],
    filters: [
      ['bandpass', band, q],
      ['lowpass', 3600, 1],
    ],
    attack,
    release,
    peak: LOUD,
  };
}

const AIRK_HORN: Record<HornId, Recipe> = {
  kucuk: twoTone(500, 625, 2200),
  sedan: twoTone(415, 520, 1800),
  spor: twoTone(440, 554, 1900),
  super: twoTone(350, 440, 1500),
  avrupa: twoTone(400, 500, 1600, 0.8, 0.02, 0.08),
  kamyon: {
    tones: [
      ['sawtooth', 155, 1],
      ['sawtooth', 207, 1],
      ['sawtooth', 310, 0.25],
    ],
    filters: [['lowpass', 1800, 0.7]],
    attack: 0.045,
    release: 0.12,
    peak: LOUD,
  },
  bipbip: {
    tones: [
      ['triangle', 880, 1],
      ['sine', 1760, 0.18],
    ],
    filters: [],
    attack: 0.005,
    release: 0.025,
    peak: SOFT,
  },
  melodi: {
    tones: [
      ['triangle', 523, 1],
      ['sawtooth', 523, 0.22],
    ],
    filters: [['lowpass', 3000, 1]],
    attack: 0.008,
    release: 0.035,
    peak: SOFT,
  },
};

/**
 * Times count from the start of the horn. Gaps of 0.03 s part the notes, so the pitch changes
 * while the gain is down.
 */
const MELODY: readonly [from: Seconds, to: Seconds, pitch: Hertz][] = [
  [0, 0.12, 523],
  [0.15, 0.27, 659],
  [0.3, 0.48, 784],
  [0.51, 0.73, 659],
];
export const MELODY_LENGTH: Seconds = 0.78;
/** How quickly any horn falls silent when it is cut off. */
export const HORN_RELEASE: Seconds = 0.05;

/** Rises to the peak and holds it; a note of finite length then falls to `floor` at its end. */
export function shapeNote(
  level: AudioParam,
  t: Seconds,
  length: Seconds,
  { attack, release, peak }: Pick<Recipe, 'attack' | 'release' | 'peak'>,
  floor = ALMOST_SILENT,
): void {
  glide(level, t, ALMOST_SILENT, peak, attack);
  if (!Number.isFinite(length)) return;
  // A melody note of 0.12 s with a release of 0.035 holds until 0.085. A note too short for both
  // ramps keeps its attack and shortens its fall.
  const hold = Math.max(attack, length - release);
  glide(level, t + hold, peak, floor, length - hold);
}

/** Starts a synthesised horn of `length` seconds (infinite while held), and notes every node it makes in `nodes`. */
export function airkHornGraph0(id: HornId, length: Seconds, out: AudioNode, nodes: AudioNode[]): HornVoice {
  const ac = out.context;
  const t = ac.currentTime;
  const recipe = AIRK_HORN[id];
  // Nodes are listed as soon as they exist, so when a later step throws, the caller can still
  // release those already made.
  const noted = <Node extends AudioNode>(node: Node): Node => {
    nodes.push(node);
    return node;
  };
  const level = noted(gain(ac, 0));
  // The gain comes last, so a recipe without filters, such as bipbip, feeds its tones straight
  // into it.
  const path = [...recipe.filters.map(([type, hz, q]) => noted(filter(ac, type, hz, q))), level];
  const sources = recipe.tones.map(([type, hz, share]) => {
    const tone = noted(oscillator(ac, type, hz));
    chain(tone, noted(gain(ac, share)), path[0]);
    tone.start(t);
    // The extra 0.1 s lets the fall finish before the tone stops. A held horn gets its stop only
    // when it is cut off.
    if (Number.isFinite(length)) tone.stop(t + length + 0.1);
    return tone;
  });
  chain(...path, out);

  if (id !== 'melodi') shapeNote(level.gain, t, length, recipe, 0.0005);
  else {
    for (const [from, to, pitch] of MELODY) {
      for (const tone of sources) tone.frequency.setValueAtTime(pitch, t + from);
      shapeNote(level.gain, t + from, to - from, recipe);
    }
  }
  // A held horn's end is infinite, so it never counts as ended by itself.
  return { os: sources, g: level, r: HORN_RELEASE, end: t + length, oneShot: id === 'melodi' };
}
