// Horns. A membrane slaps its stop once in every period, and a disc or a trumpet makes a voice of the slaps.
// Most cars have two, a third apart, and their beating is the sound of a car horn.
import { smoothstep } from '../../src/core/math';
import { filtered, meanSquare } from './measure';
import { gauss, random } from './simulator/pipes';
import { faded, highPass, lowPass, mixed, type Resonance, rotor, samplesIn, scaled, throughBody, wave } from './waves';

interface Horn {
  notes: number[];
  /** How short the slap is; more is brighter. */
  hardness: number;
  body: Resonance[];
  /** Seconds until the membranes are up to pitch. */
  onset: number;
  /** Rushing air beside the tone. */
  air?: number;
}

const TRUMPETS: Resonance[] = [
  [520, 1.6, 0.7],
  [1150, 2.5, 0.8],
  [1900, 3, 1],
  [2900, 3.5, 0.7],
];

const HORNS: Record<string, Horn> = {
  kucuk: {
    notes: [500, 625],
    hardness: 14,
    onset: 0.03,
    body: [
      [600, 1.5, 0.7],
      [1300, 3, 0.8],
      [2500, 7, 0.7],
      [3500, 9, 0.3],
    ],
  },
  sedan: { notes: [415, 520], hardness: 9, onset: 0.04, body: TRUMPETS },
  spor: {
    notes: [440, 554],
    hardness: 18,
    onset: 0.012,
    body: [
      [500, 1.5, 0.35],
      [1750, 4, 0.9],
      [2700, 6, 1],
      [3900, 6, 0.5],
    ],
  },
  super: {
    notes: [350, 440],
    hardness: 8,
    onset: 0.05,
    body: [
      [420, 1.6, 0.9],
      [900, 2.5, 0.9],
      [1500, 3, 1],
      [2400, 3.5, 0.5],
    ],
  },
  avrupa: {
    notes: [400, 500],
    hardness: 12,
    onset: 0.02,
    body: [
      [460, 2, 0.6],
      [1250, 4, 1],
      [2050, 5, 0.9],
      [3100, 5, 0.35],
    ],
  },
  kamyon: {
    notes: [155, 207, 311],
    hardness: 26,
    onset: 0.13,
    air: 0.05,
    body: [
      [210, 1.2, 0.9],
      [620, 2, 1],
      [1150, 2.5, 0.9],
      [2100, 2.5, 0.5],
    ],
  },
  bipbip: {
    notes: [880],
    hardness: 3,
    onset: 0.012,
    body: [
      [900, 2, 1],
      [1780, 4, 0.5],
      [2650, 6, 0.9],
    ],
  },
};

const slap = (angle: number, hardness: number): number => Math.exp(hardness * (Math.cos(angle) - 1));

function membrane(
  seconds: number,
  hz: number,
  { hardness, onset, air = 0 }: Horn,
  start = 0,
  length = seconds,
): Float32Array {
  const turn = rotor();
  const chance = random(hz);
  return wave(seconds, (t) => {
    const up = smoothstep((t - start) / onset);
    const down = smoothstep((t - start - length) / 0.045);
    const force = up * (1 - down);
    const angle = turn(hz * (1 - 0.05 * (1 - up) - 0.03 * down)) + hz;
    return force * slap(angle, hardness * (0.3 + 0.7 * force)) * (1 + 4 * air * gauss(chance));
  });
}

function voiced([first, ...others]: Float32Array[], horn: Horn): Float32Array {
  return faded(filtered(throughBody(mixed(first, ...others), horn.body), highPass(110), lowPass(7000)), 0.002, 0.02);
}

/** Every note is tuned to a whole number of periods within the loop, so that the loop closes without a seam. */
export function hornRecording(id: string, [from, to]: readonly [number, number], rms: number): Float32Array {
  const horn = HORNS[id];
  const seconds = to + 0.15;
  const notes = horn.notes.map((hz) => Math.round(hz * (to - from)) / (to - from));
  const sound = voiced(
    notes.map((hz) => membrane(seconds, hz, horn, 0, to + 0.07)),
    horn,
  );
  return scaled(sound, rms / Math.sqrt(meanSquare(sound.subarray(samplesIn(from), samplesIn(to)))));
}

/** A row of air trumpets on a compressor: start, length and pitch of each note. */
const TUNE = [
  [0, 0.13, 523],
  [0.17, 0.13, 659],
  [0.34, 0.26, 784],
  [0.68, 0.13, 659],
  [0.85, 0.13, 698],
  [1.02, 0.26, 880],
  [1.36, 0.13, 784],
  [1.53, 0.13, 587],
  [1.7, 0.66, 523],
];

export function melodyHorn(rms: number): Float32Array {
  const horn: Horn = { notes: [], hardness: 7, onset: 0.022, air: 0.02, body: TRUMPETS };
  const sound = voiced(
    TUNE.map(([start, length, hz]) => membrane(2.45, hz, horn, start, length)),
    horn,
  );
  return scaled(sound, rms / Math.sqrt(meanSquare(sound)));
}
