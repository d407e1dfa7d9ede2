// The two wheelspin voices that players hear. The squeal rises as the tyre heats, and chirps when the engine bogs down.
import { lerp, roundTo } from '../../core/math';
import { retarget, type Seconds } from '../nodes';
import { OVERTONE, type SpinFrame, TYRE_LEVEL, tyreVoice } from './tyreVoice';

/**
 * Turns frames of wheelspin into pitches and levels for a tyre voice's filters. Each tick first
 * advances the tyre's memory, which holds its heat, the recent peak of engine speed and the start
 * of the last chirp, and then derives its targets from that memory and the frame. Every voice has
 * a memory of its own.
 */
export interface SpinVoice {
  tick(now: SpinFrame): void;
  stop(): void;
}

/** A high, thin scream, and a lower one with more rubber in it. */
const SCREAMS = [
  {
    hz: [1080, 150, 95],
    curve: 1.2,
    squeal: [0.82, 0.13],
    rub: 0.78,
    hiss: [0.17, 0.65],
    rubHz: [300, 210, 0],
    overtone: 2,
    chirp: 0.14,
  },
  {
    hz: [720, 255, 130],
    curve: 1.12,
    squeal: [0.77, 0.12],
    rub: 1.35,
    hiss: [0.13, 0.7],
    rubHz: [210, 150, 45],
    overtone: 1.45,
    chirp: 0.1,
  },
];

const CHIRP: Seconds = 0.11;
const CHIRP_PAUSE: Seconds = 0.38;
const LONGEST_GAP: Seconds = 0.25;

/** Targets are rounded, so that a steady spin writes none. */
const evenHz = (hz: number): number => 2 * Math.round(hz / 2);
const coarse = (level: number): number => roundTo(level, 3);

/**
 * Rises within a few milliseconds, decays, and is squeezed to exactly zero at CHIRP. The product
 * stays well below 1: at 0.01 s it is about 0.81 × 0.75 × 0.83 = 0.5.
 */
function chirpShape(age: Seconds): number {
  return age >= 0 && age < CHIRP ? (1 - Math.exp(-age / 0.006)) * Math.exp(-age / 0.035) * (1 - age / CHIRP) ** 2 : 0;
}

const newTyre = () => ({ heat: 0, peakN: 0, lastSpin: 0, chirpAt: -100, cooldown: 0, lastT: Number.NEGATIVE_INFINITY });

function advance(tyre: ReturnType<typeof newTyre>, { t, dt, spin, n, kmh, audible }: SpinFrame): void {
  // After a pause the old peak would look like a sudden drop, so the memory restarts from this
  // frame. The infinite `lastT` makes the first frame take this path too.
  if (t - tyre.lastT > LONGEST_GAP) Object.assign(tyre, newTyre(), { peakN: n, lastSpin: spin });
  tyre.lastT = t;
  const heat = spin * (0.55 + 0.45 * n);
  // The exponential makes the speed of heating independent of the frame rate. Heat builds more
  // slowly (1.1 s) than it fades (0.65 s).
  tyre.heat = lerp(tyre.heat, heat, 1 - Math.exp(-dt / (heat > tyre.heat ? 1.1 : 0.65)));
  tyre.cooldown = Math.max(0, tyre.cooldown - dt);

  const spinning = spin > 0.12 && tyre.lastSpin > 0.12 && kmh > 3 && kmh < 85;
  // The remembered peak sinks by 0.7 a second, so only a faster fall opens the gap. With a peak of
  // 0.8, an engine speed of 0.64 counts as bogged, and 0.7 does not.
  const bogged = tyre.peakN > 0.62 && n > 0.25 && tyre.peakN - n > 0.14;
  if (audible && spinning && bogged && tyre.cooldown === 0) {
    tyre.chirpAt = t;
    tyre.cooldown = CHIRP_PAUSE;
    // Lowered to the present speed, so that the same drop cannot chirp again after the pause.
    tyre.peakN = n;
  }
  tyre.peakN = Math.max(n, tyre.peakN - 0.7 * dt);
  tyre.lastSpin = spin;
  if (!spin || !audible) tyre.chirpAt = -100;
}

/** Builds (kur) voice 0 or 1. */
export function patBKur(ac: AudioContext, index: number): SpinVoice {
  const scream = SCREAMS[index];
  const voice = tyreVoice(ac, 1180, 1180 * OVERTONE, 22, 3400);
  const tyre = newTyre();
  // Keeps the filters below half the sample rate: 21,600 Hz at 48 kHz.
  const highest = 0.45 * ac.sampleRate;

  function tick(now: SpinFrame): void {
    // Must come first, as the heat and the chirp's start are read below.
    advance(tyre, now);
    const { t, spin, n, wet } = now;
    const slide = spin * (0.65 + 0.35 * n);
    const chirp = scream.chirp * chirpShape(t - tyre.chirpAt);
    const hz = (scream.hz[0] + scream.hz[1] * slide + scream.hz[2] * tyre.heat) * (1 + chirp);
    const squeal =
      Math.min(1, spin ** scream.curve * (scream.squeal[0] + scream.squeal[1] * n) + chirp * spin) * (1 - 0.45 * wet);
    const spray = wet * spin * (1.5 + 0.7 * slide + 0.3 * Math.min(1, now.kmh / 90));
    const hiss = scream.hiss[0] * spin * lerp(scream.hiss[1], 1, slide) + spray;

    retarget(voice.squeal.hz, Math.min(highest, evenHz(hz)), t, 0.025);
    retarget(voice.overtone.hz, Math.min(highest, evenHz(OVERTONE * hz)), t, 0.025);
    retarget(voice.rub.hz, evenHz(scream.rubHz[0] + scream.rubHz[1] * slide + scream.rubHz[2] * tyre.heat), t, 0.045);
    retarget(voice.hiss.hz, wet ? 1900 : Math.min(highest, 3200 + 10 * Math.round(50 * slide)), t, 0.06);
    retarget(voice.squeal.level, coarse(5.5 * squeal), t, 0.012);
    retarget(voice.overtone.level, coarse(scream.overtone * squeal), t, 0.012);
    retarget(voice.rub.level, coarse(0.22 * scream.rub * spin * (1 - 0.2 * wet)), t, 0.025);
    retarget(voice.hiss.level, coarse(0.05 * hiss), t, 0.025);
    retarget(voice.level, spin > 0 ? TYRE_LEVEL * now.audible : 0, t, 0.012);
  }
  return { tick, stop: voice.stop };
}
