/** The impulse responses of the convolver form. */

import type { ImpulseRecipe } from '../../drive/maps/echo';
import { shell } from '../../shell/state';
import { sesDusuk } from '../lightProfile';
import type { Seconds } from '../nodes';
import type { Echo, Impulse } from './state';

const SHORT: Seconds = 1;
const PRE_DELAY: Seconds = 0.006;
const BUILD_UP: Seconds = 0.02;
/** The tail falls by 60 dB over its length. */
const FALL = 6.9;
const PULSE_FRAMES = 24;
/** The right channel's reflections come this much later, and inverted. */
const RIGHT_LATER = 1.06;
/** The root of a channel's energy: the wet path then sits near the dry level. */
const LEVEL = 1.2;

function addTail(samples: Float32Array, rate: number, sn: Seconds, brightness: number, seed: number): void {
  let state = seed;
  let smoothed = 0;
  for (let i = 0; i < samples.length; i++) {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    smoothed += brightness * (state / 2 ** 31 - 1 - smoothed);
    const t = i / rate;
    samples[i] = smoothed * Math.exp((-FALL * t) / sn) * 0.8 * Math.min(1, t / BUILD_UP);
  }
}

function addReflection(samples: Float32Array, from: number, amplitude: number): void {
  for (let k = 0; k < PULSE_FRAMES && from + k < samples.length; k++) {
    samples[from + k] += amplitude * 0.9 * (1 - k / PULSE_FRAMES);
  }
}

function normalise(samples: Float32Array): void {
  const energy = samples.reduce((sum, sample) => sum + sample * sample, 0);
  if (energy > 0) for (let i = 0; i < samples.length; i++) samples[i] *= LEVEL / Math.sqrt(energy);
}

/** A new stereo impulse response of a tunnel's echo ("eko"), `sn` seconds long. */
export function ekoIR(ac: BaseAudioContext, sn: Seconds, recipe: ImpulseRecipe): AudioBuffer {
  const rate = ac.sampleRate;
  const buffer = ac.createBuffer(2, Math.max(1, Math.floor(rate * sn)), rate);
  recipe.seeds.forEach((seed, right) => {
    const samples = buffer.getChannelData(right).subarray(Math.floor(PRE_DELAY * rate));
    addTail(samples, rate, sn, recipe.brightness, seed);
    for (const [time, amplitude] of recipe.reflections) {
      addReflection(samples, Math.floor(time * (right ? RIGHT_LATER : 1) * rate), right ? -amplitude : amplitude);
    }
    normalise(samples);
  });
  return buffer;
}

/** Whether this device gets the short ("kısa") impulse. */
const tsKisa = (): boolean => shell.GQUAL === 'lo' || sesDusuk();

/** The impulse that an echo should have now; made anew only when its last one is another. */
export function tsIrHazir(Z: Echo, ac: BaseAudioContext, recipe: ImpulseRecipe): Impulse {
  const seconds = tsKisa() ? SHORT : recipe.sn;
  if (Z.irBuf?.ac !== ac || Z.irBuf.recipe !== recipe || Z.irBuf.seconds !== seconds) {
    Z.irBuf = { recipe, seconds, ac, buffer: ekoIR(ac, seconds, recipe) };
  }
  return Z.irBuf;
}
