// The loops of one bank, from the simulated engine to the level at which they are stored.
import { IDLE_RPM } from '../../../src/vehicle/constants';
import { type Biquad, biquad, decibels, filtered, meanSquare, peakOf } from '../measure';
import { type EngineSpec, engine } from '../simulator/engines.data';
import { loop } from '../simulator/microphone';
import { highPass, scaled } from '../waves';
import { withClatter } from './clatter';

/** How one bank is made. */
export interface Recipe {
  /** Whose simulated engine is recorded, and under which version keys and engine id the game finds it. */
  car: string;
  versions: string[];
  engine: string;
  rpms: number[];
  /** Length of a node's loops, and of those of the speeds at which players cruise. */
  seconds: number;
  cruising: number;
  /** The level that the loops are stored at, where their peaks allow it, dB. */
  level: number;
  quality: number;
  /** How far the middle tones are lifted at idle, dB. A slow engine has hardly any, and a phone plays nothing else. */
  presence?: number;
  /** For the player that changes from loop to loop in the middle of a cycle. */
  inPhase?: boolean;
}

/** One loop: whole cycles that close on themselves. */
export interface Take {
  name: string;
  rpm: number;
  gas: 0 | 1;
  cycles: number;
  wave: Float32Array;
}

export const IDLE = 'rolanti';
const IDLE_SECONDS = 3.25;
/** Speeds that are held for long. A short loop would be heard to come round. */
const CRUISING = { from: 2000, to: 4500 };
/** Loops that are heard whole sound together, and must keep step: they may hardly stray from their speed. */
const STEADY = 0.15;
/** Peaks are rounded off from the knee on, and may overshoot so far before that. The codec needs the room above the ceiling. */
const PEAKS = { knee: 0.55, ceiling: 0.9, most: 1.3 };

/** Twice in a row, it leaves what the game plays of a loop under the synthesiser. */
export const CROSSOVER = biquad('lowpass', 300, Math.SQRT1_2);
/** Below this a loop would spend its level on what no loudspeaker plays. */
const RUMBLE = highPass(38);

/** The lift halves with each doubling of the speed. */
const lift = (idleDb: number, rpm: number): Biquad => biquad('peaking', 520, 0.6, (idleDb * IDLE_RPM) / rpm);

/** The game plays turbine and supercharger itself; in a loop they would sound twice, at two pitches. */
function bareEngine(car: string): EngineSpec {
  const spec = engine(car);
  return { ...spec, idle: IDLE_RPM, whistle: 0, whine: spec.family === 'v8s' ? [] : spec.whine };
}

/** `length` samples of the endless repetition, from `start` on. */
export function around(wave: Float32Array, start: number, length = wave.length): Float32Array {
  const first = ((start % wave.length) + wave.length) % wave.length;
  return new Float32Array(length).map((_, i) => wave[(first + i) % wave.length]);
}

/** Filters a loop so that it still closes. */
export const filteredLoop = (wave: Float32Array, filters: Biquad[]): Float32Array =>
  filtered(around(wave, 0, 2 * wave.length), ...filters).slice(wave.length);

/** The idle loop, then each node's open and closed one. No two are uneven in the same way. */
export function record({ car, rpms, seconds, cruising, presence }: Recipe): Take[] {
  const spec = bareEngine(car);
  const take = (name: string, rpm: number, gas: 0 | 1, length: number): Take => {
    const { wave, cycles } = loop(spec, rpm, gas, length, spec.seed, presence ? STEADY : 1, rpm + gas);
    const shaped = filteredLoop(wave, presence ? [RUMBLE, lift(presence, rpm)] : [RUMBLE]);
    return { name, rpm, gas, cycles, wave: gas && presence ? shaped : withClatter(shaped, spec, rpm, cycles) };
  };
  const nodes = rpms.flatMap((rpm) => {
    const length = rpm >= CRUISING.from && rpm <= CRUISING.to ? cruising : seconds;
    // A foot on the throttle holds a speed, and a hybrid car then plays its open loops alone.
    return [take(`r${rpm}_acik`, rpm, 1, length), take(`r${rpm}_kapali`, rpm, 0, presence ? length : seconds)];
  });
  return [take(IDLE, IDLE_RPM, 0, IDLE_SECONDS), ...nodes];
}

export const levelOf = (wave: Float32Array): number => decibels(meanSquare(wave));

/** The wave as it is stored: at `level` or as near to it as its peaks allow, but never below `least`. */
export function mastered(
  wave: Float32Array,
  level: number,
  least = Number.NEGATIVE_INFINITY,
  most = PEAKS.most,
): Float32Array {
  const { knee, ceiling } = PEAKS;
  const gain = Math.min(10 ** ((level - levelOf(wave)) / 20), most / peakOf(wave));
  const rounded = scaled(wave, gain).map((x) => {
    const over = Math.abs(x) - knee;
    return over > 0 ? Math.sign(x) * (knee + (ceiling - knee) * Math.tanh(over / (ceiling - knee))) : x;
  });
  return levelOf(rounded) < least ? mastered(wave, level + 0.5, least, 1.1 * most) : rounded;
}
