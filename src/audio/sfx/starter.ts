// The key: the solenoid's click and the starter motor.
import { askAgain, type Load } from '../../shell/assets';
import { CRANK_T } from '../../vehicle/constants';
import { S, vehicle } from '../../vehicle/state';
import { audibleContext, sfxOut } from '../buses';
import {
  ALMOST_SILENT,
  chain,
  filter,
  gain,
  glide,
  noise,
  oscillator,
  play,
  player,
  release,
  type Seconds,
  strike,
  swell,
} from '../nodes';
import { fetchRecording } from '../recordings';
import { audio } from '../state';
import { sfx } from './state';

/** Starter recordings by car; that of `hatch` serves every car without one. */
const RECORDINGS = { hatch: 'crank_hatch.mp3' };
const RECORDING_LEVEL = 0.85;

const crankBufs = new Map<string, AudioBuffer>();
let crankLoads: Load[] | null = null;

/** Asks for the recordings, and again for those that were given up. Until one has arrived, the starter is synthesised. */
export function loadCrankSamples(): void {
  const { AC } = audio;
  if (!AC) return;
  crankLoads ??= Object.entries(RECORDINGS).map(([car, file]) =>
    fetchRecording(AC, file, (buffer) => crankBufs.set(car, buffer)),
  );
  crankLoads.forEach(askAgain);
}

function playRecording(ac: AudioContext, recording: AudioBuffer, t: Seconds, length: Seconds): void {
  const source = player(ac, recording, true);
  const start = Math.min(0.15, 0.1 * recording.duration);
  source.loopStart = start;
  source.loopEnd = Math.min(Math.max(start + 0.4, recording.duration - 0.12), start + 2.6);
  const level = gain(ac, RECORDING_LEVEL);
  level.gain.setValueAtTime(RECORDING_LEVEL, t + Math.max(0.05, length - 0.1));
  level.gain.linearRampToValueAtTime(ALMOST_SILENT, t + length);
  chain(source, level, sfxOut());
  play(source, t, t + length + 0.02, start);
  sfx.crankSrc = source;
}

/** One compression: the pinion's click, the air leaving the cylinder, and the motor's groan. */
function synthesisedPulse(ac: AudioContext, t: Seconds, clickLevel: number): void {
  const click = noise(ac);
  chain(click, filter(ac, 'highpass', 2400), strike(ac, t, clickLevel, 0.001, 0.018), sfxOut());
  play(click, t, t + 0.02);

  const whoosh = noise(ac);
  const band = filter(ac, 'bandpass', 950, 1.8);
  glide(band.frequency, t, 950, 470, 0.16);
  const breath = swell(ac, t, 0.3, 0.03, 0.02, 0.17);
  breath.gain.exponentialRampToValueAtTime(ALMOST_SILENT, t + 0.21);
  chain(whoosh, band, breath, sfxOut());
  play(whoosh, t, t + 0.22);

  const groan = oscillator(ac, 'sawtooth');
  glide(groan.frequency, t, 72, 38, 0.18);
  chain(groan, swell(ac, t, 0.14, 0.03, ALMOST_SILENT, 0.2), sfxOut());
  play(groan, t, t + 0.21);
}

/** Turns the engine over for that many pulses, and keeps the synthesiser's own cranking quiet meanwhile. */
export function playStarter(pulses: number): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  loadCrankSamples();
  const recording = crankBufs.get(vehicle.CAR) ?? crankBufs.get('hatch');
  if (recording) playRecording(ac, recording, t, pulses * CRANK_T);
  else for (let i = 0; i < pulses; i++) synthesisedPulse(ac, t + i * CRANK_T, i ? 0.07 : 0.16);
  S.sampleUntil = S.time + pulses * CRANK_T;
}

export function ignitionClick(): void {
  const ac = audibleContext();
  if (!ac) return;
  const t = ac.currentTime;
  const tick = noise(ac);
  chain(tick, filter(ac, 'highpass', 1800), strike(ac, t, 0.28, 0.001, 0.05), sfxOut());
  play(tick, t, t + 0.06);
  const knock = oscillator(ac, 'square', 130);
  chain(knock, strike(ac, t, 0.1, 0.001, 0.07), sfxOut());
  play(knock, t, t + 0.08);
}

/** Cuts the recording short. Synthesised pulses play out. */
export function stopStarter(): void {
  if (sfx.crankSrc) release(sfx.crankSrc);
  sfx.crankSrc = null;
}
