// The small sounds of feedback: chimes, beeps and thuds.
import { between } from '../../core/random';
import { S } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import { carFades } from '../carFade';
import {
  chain,
  filter,
  glide,
  type Hertz,
  noise,
  oscillator,
  play,
  releaseAfter,
  type Seconds,
  strike,
  swell,
} from '../nodes';
import { audio } from '../state';
import { vib } from './haptics';

/** Notes one after the other, each rising to `peak` and dying away. Times count from a note's start. */
interface Chime {
  wave: OscillatorType;
  notes: Hertz[];
  step: Seconds;
  peak: number;
  attack: Seconds;
  floor: number;
  end: Seconds;
  stop: Seconds;
  /** The last note is louder and longer. */
  last?: { peak: number; end: Seconds };
}

const LANE_BLOCKED: Chime = {
  wave: 'triangle',
  notes: [1320, 1320],
  step: 0.09,
  peak: 0.07,
  attack: 0.008,
  floor: 0.0008,
  end: 0.07,
  stop: 0.08,
};
const NOTICE: Chime = {
  wave: 'sine',
  notes: [740, 990],
  step: 0.08,
  peak: 0.08,
  attack: 0.012,
  floor: 0.0001,
  end: 0.13,
  stop: 0.14,
};
const UPGRADE: Chime = {
  wave: 'sine',
  notes: [660, 990],
  step: 0.07,
  peak: 0.12,
  attack: 0.02,
  floor: 0.001,
  end: 0.25,
  stop: 0.3,
};
const LOW_FUEL: Chime = {
  wave: 'sine',
  notes: [880, 659],
  step: 0.26,
  peak: 0.09,
  attack: 0.012,
  floor: 0.0005,
  end: 0.42,
  stop: 0.45,
};
const LOW_FUEL_OCTAVE: Chime = { ...LOW_FUEL, notes: [1760, 1318], peak: 0.022 };
const PURCHASE: Chime = {
  wave: 'triangle',
  notes: [784, 1047, 1319],
  step: 0.06,
  peak: 0.14,
  attack: 0.015,
  floor: 0.001,
  end: 0.22,
  stop: 0.26,
};

const READY: Chime = {
  wave: 'sine',
  notes: [784, 988, 1319],
  step: 0.09,
  peak: 0.11,
  attack: 0.015,
  floor: 0.001,
  end: 0.22,
  stop: 0.5,
  last: { peak: 0.15, end: 0.45 },
};

function ring(chime: Chime): void {
  const { wave, notes, step, attack, floor, stop, last } = chime;
  const ac = audibleContext();
  if (!ac) return;
  const now = ac.currentTime;
  notes.forEach((hz, i) => {
    const t = now + i * step;
    const note = oscillator(ac, wave, hz);
    const { peak, end } = (i === notes.length - 1 && last) || chime;
    const envelope = swell(ac, t, peak, attack, floor, end, 'exponential');
    chain(note, envelope, sfxOut());
    play(note, t, t + stop);
    releaseAfter(note, envelope);
  });
}

/** One struck tone. `fall` lets its pitch sink. */
function hit(
  wave: OscillatorType,
  hz: Hertz,
  peak: number,
  decay: Seconds,
  stop: Seconds,
  fall?: [Hertz, Seconds],
): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  const tone = oscillator(ac, wave, hz);
  if (fall) glide(tone.frequency, t, hz, ...fall);
  chain(tone, strike(ac, t, peak, 0.001, decay), sfxOut());
  play(tone, t, t + stop);
}

/** A start light, a countdown tick or a warning. */
export function dragBeep(green = false): void {
  if (green) hit('square', 880, 0.055, 0.32, 0.34);
  else hit('square', 440, 0.055, 0.12, 0.14);
}

/** A lane change was refused. */
export function laneBlockBeep(): void {
  ring(LANE_BLOCKED);
}

/** A notice has arrived. It is not left waiting in a sleeping context, to sound at some later tap. */
export function noteChime(): void {
  if (audio.AC?.state === 'running' && audio.SFX_VOL > 0) ring(NOTICE);
}

/** An upgrade, and every tap that is accepted. */
export function upgradeBlip(): void {
  ring(UPGRADE);
}

export function fuelChime(): void {
  ring(LOW_FUEL);
  ring(LOW_FUEL_OCTAVE);
}

/** Everybody is ready ("hazır"), or an opponent has been found. */
export function hazirCan(): void {
  ring(READY);
}

export function buySound(): void {
  ring(PURCHASE);
}

/** A part is fitted or taken off. */
export function equipSound(): void {
  const ac = audibleContext();
  if (!ac) return;
  hit('sine', 260, 0.18, 0.16, 0.18, [90, 0.12]);
  const t = ac.currentTime;
  const clunk = noise(ac);
  chain(clunk, filter(ac, 'bandpass', 500), strike(ac, t, 0.12, 0.001, 0.09), sfxOut());
  play(clunk, t, t + 0.1);
}

/** One crackle of the exhaust; no two are alike. */
export function crackle(): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  const burst = noise(ac);
  const envelope = strike(ac, t, between(0.045, 0.095), 0.0008, between(0.045, 0.105));
  chain(burst, filter(ac, 'bandpass', between(700, 1800), 2.2), envelope, sfxOut());
  play(burst, t, t + 0.13, between(0, 0.8));
}

/** A stall, a hit or a failure. It is felt even when it is not heard, as hard as the caller has just set `S.shake`. */
export function thunk(): void {
  vib(S.shake >= 1.2 ? [45, 30, 75] : S.shake >= 0.7 ? 55 : 30);
  hit('triangle', 90, 0.5, 0.3, 0.32, [35, 0.25]);
}

/** A gear that will not go in, and every tap that is refused. */
export function grind(): void {
  if (carFades()) return;
  hit('sawtooth', 320, 0.18, 0.22, 0.25);
}
