// A wheel nut being done up: the pawl runs over its teeth, the nut creaks home, and the wrench breaks over with a clack.
import { lerp } from '../../src/core/math';
import { RATE } from './measure';
import { type Chance, gauss, random } from './simulator/pipes';
import { faded, mixed, type Resonance, samplesIn, throughBody, toPeak, wave } from './waves';

const LENGTH = 0.68;
/** The game starts up to this far into a clip. */
const LEAD = 0.025;

/** Clicks of the ratchet, seconds between them at first and at last, and the tool's size: larger rings lower. */
export const WRENCHES = [
  { clicks: 9, gaps: [0.026, 0.04], size: 1 },
  { clicks: 12, gaps: [0.03, 0.02], size: 0.9 },
  { clicks: 7, gaps: [0.034, 0.05], size: 1.14 },
  { clicks: 10, gaps: [0.02, 0.042], size: 1.05 },
];

const PAWL: Resonance[] = [
  [1900, 12, 0.6],
  [3300, 30, 1],
  [4700, 45, 1],
  [6900, 60, 0.7],
];
const HANDLE: Resonance[] = [
  [190, 5, 2.5],
  [620, 18, 1.6],
  [1340, 110, 2.6],
  [2480, 170, 2],
  [3950, 190, 1.2],
];

/** Short scrapes of steel on steel, each a time and a strength. */
function blows(list: number[][], chance: Chance): Float32Array {
  const force = wave(LENGTH, () => 0);
  for (const [at, strength] of list) {
    for (let i = 0; i < samplesIn(0.003); i++)
      force[samplesIn(at) + i] += strength * (1 + 0.6 * gauss(chance)) * Math.exp(-i / (0.00018 * RATE));
  }
  return force;
}

export function wrenchRecording(index: number): Float32Array {
  const { clicks, gaps, size } = WRENCHES[index];
  const chance = random(31 + index);
  const sized = (body: Resonance[]) =>
    body.map(([hz, q, gain]): Resonance => [(hz / size) * (0.97 + 0.06 * chance()), q, gain]);
  const [pawl, nut]: number[][][] = [[], []];
  let t = LEAD;
  for (let i = 0; i < clicks; i++) {
    // The pawl drops, and bounces once.
    pawl.push([t, 0.7 + 0.4 * chance()], [t + 0.004, 0.25]);
    nut.push([t, 0.06]);
    t += lerp(gaps[0], gaps[1], i / clicks) * (0.92 + 0.16 * chance());
  }
  // The thread sticks and slips, ever more slowly.
  for (let i = 0; i < 10; i++) {
    t += 0.004 + 0.0011 * i;
    nut.push([t, 0.05 + 0.012 * i]);
  }
  nut.push([t + 0.03, 1], [t + 0.085, 0.3]);
  pawl.push([t + 0.03, 1.3], [t + 0.085, 0.5]);
  const sound = mixed(
    toPeak(throughBody(blows(pawl, chance), sized(PAWL)), 0.8),
    toPeak(throughBody(blows(nut, chance), sized(HANDLE)), 0.7),
  );
  return toPeak(faded(sound, 0.002, 0.08), 0.85);
}
