// Four turboprops, each of four blades, as loops: from beside the plane, and from half a kilometre away. The engines
// turn almost alike, so their beats come and go.
import { TAU } from '../../src/core/math';
import { KU_MOTOR_EQ } from '../../src/missions/cargo/sound/engine/tone.data';
import { biquad, filtered } from './measure';
import { readLoop, settled, wanderingAngle, whiteLoop } from './seamless';
import { drift, random } from './simulator/pipes';
import { highPass, lowPass, mixed, samplesIn, scaled, throughBody, toRms } from './waves';

/** Blades that pass a point in a second, and how far each engine is off. */
const BLADES_HZ = 68;
const OFF_HZ = [-1.1, -0.35, 0.4, 1.15];
const TABLE = 4096;

/** One passing of a blade; `fall` is how much fainter each harmonic is than the last. */
function blade(harmonics: number, fall: number): Float32Array {
  return Float32Array.from({ length: TABLE }, (_, i) => {
    let sum = 0;
    for (let n = 1; n <= harmonics; n++) sum += fall ** (n - 1) * Math.cos((TAU * n * i) / TABLE - 0.5 * Math.sqrt(n));
    return sum;
  });
}

interface Listener {
  seconds: number;
  harmonics: number;
  fall: number;
  /** Loudness against the propellers: air torn by the blades, exhaust, the turbines' whine. */
  air: number;
  exhaust: number;
  whine: number;
  /** What the air between swallows, Hz, and how much it wavers, in samples. */
  clear: number;
  waver: number;
}

const NEAR: Listener = {
  seconds: 5,
  harmonics: 45,
  fall: 0.84,
  air: 0.5,
  exhaust: 0.45,
  whine: 0.1,
  clear: 14000,
  waver: 0,
};
const FAR: Listener = {
  seconds: 7,
  harmonics: 16,
  fall: 0.7,
  air: 0.22,
  exhaust: 0.5,
  whine: 0.015,
  clear: 1500,
  waver: 40,
};

/** The game plays the loops through its own equaliser, which this undoes. */
const undoEqualiser = (input: Float32Array): Float32Array => {
  const { gum, h2, h3, ust, yuk } = KU_MOTOR_EQ;
  return filtered(
    input,
    biquad('peaking', 55, 0.9, -gum),
    biquad('peaking', 2 * BLADES_HZ, 1.1, -h2),
    biquad('peaking', 3 * BLADES_HZ, 2.2, -h3),
    biquad('highshelf', 750, 0, -ust),
    biquad('highshelf', 5200, 0, -yuk),
  );
};

function heard(place: Listener, seed: number): Float32Array {
  const length = samplesIn(place.seconds);
  const chance = random(seed);
  const pulse = blade(place.harmonics, place.fall);
  const chop = new Float32Array(length);
  const engines = OFF_HZ.map((off, n) => {
    const [uneven, gust] = [drift(length, seed + n), drift(length, seed + 10 + n)];
    const angle = wanderingAngle(BLADES_HZ + off, length, (i) => 0.0012 * uneven(i));
    const start = chance() * TABLE;
    return angle.map((turn, i) => {
      const pressure = readLoop(pulse, start + (turn / TAU) * TABLE) * (1 + 0.16 * gust(i));
      chop[i] += Math.max(0, pressure) ** 0.7;
      return pressure;
    });
  });
  const mean = chop.reduce((sum, x) => sum + x / length, 0);
  const torn = whiteLoop(length, chance).map((x, i) => x * (0.35 + (0.65 * chop[i]) / mean));
  const whine = mixed(
    new Float32Array(length),
    ...[2870, 2915, 2960, 3010, 4380].map((hz, n) => {
      const uneven = drift(length, seed + 30 + n);
      return wanderingAngle(hz, length, (i) => 0.0025 * uneven(i)).map(Math.sin);
    }),
  );
  const part = (input: Float32Array, through: (x: Float32Array) => Float32Array, level: number) =>
    scaled(toRms(settled(input, through), 1), level);
  const sound = mixed(
    part(mixed(engines[0], ...engines.slice(1)), (x) => filtered(x, highPass(40)), 1),
    part(torn, (x) => filtered(x, biquad('bandpass', 1500, 0.45), highPass(350)), place.air),
    part(
      whiteLoop(length, chance),
      (x) =>
        throughBody(x, [
          [120, 0.9, 1],
          [310, 0.8, 0.8],
          [720, 0.7, 0.5],
        ]),
      place.exhaust,
    ),
    part(whine, (x) => x, place.whine),
  );
  const sway = drift(length, seed + 50);
  const path = (delay: number, level: number) =>
    sound.map((_, i) => level * readLoop(sound, i - delay - place.waver * (1 + sway((i + 40 * delay) % length))));
  // The road sends part of the sound back a little later.
  const atEar = place.waver ? mixed(path(0, 1), path(130, 0.55), path(410, 0.3)) : mixed(path(0, 1), path(95, 0.35));
  const near = toRms(
    settled(atEar, (x) => filtered(x, lowPass(place.clear))),
    0.5,
  ).map(Math.tanh);
  return settled(near, undoEqualiser);
}

/** They carry the sound; the synthesised engine only follows the throttle. */
export const TURBOPROP = {
  yakin: () => toRms(heard(NEAR, 500), 0.24),
  uzak: () => toRms(heard(FAR, 600), 0.24),
};
