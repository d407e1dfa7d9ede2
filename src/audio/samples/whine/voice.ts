// A supercharger's whine (komp: kompresör): harmonics and a band of noise → level → high-pass → motor bus.
import { lerp } from '../../../core/math';
import { motorBus } from '../../buses';
import { whiteNoise } from '../../engine/graph';
import {
  chain,
  fromDb,
  player,
  retarget,
  runningOscillator,
  type Seconds,
  sndTarget,
  steered,
  steeredFilter,
  unlink,
} from '../../nodes';
import { rectifier, steep } from '../filters';
import { eased, sec, stepOf } from '../laws';
import { G } from '../output';
import { Parts } from '../parts';
import { heard } from '../state';
import type { WhineSettings } from './settings.data';

/** No harmonic is played above this share of the sample rate. */
const HIGHEST = 0.45;
const SLOWEST_RPM = 300;
const NOISE_LENGTH: Seconds = 1.5;

/** Lets a second signal push a sound back. Gives that signal's way in, and the sound's way out. */
function ducked(parts: Parts, sound: AudioNode, { depth, hz }: NonNullable<WhineSettings['duck']>) {
  const [sideChain, level] = [parts.add(rectifier(parts.ac)), parts.gain(1)];
  chain(parts.filtered(sideChain, ...steep('lowpass', hz, -3)), parts.gain(-depth), level.gain);
  return { sideChain, end: parts.line(sound, level) };
}

/** Builds (kur) the voice, silent so far. */
export function kompKur(ac: AudioContext, settings: WhineSettings) {
  const { harm, q, gurDb, hp, egri, kompEq = [], duck } = settings;
  const parts = new Parts(ac);
  const out = parts.gain(0);
  const shaped = parts.filtered(out, ['highpass', hp, 0.7], ...kompEq);
  const { sideChain, end } = duck ? ducked(parts, shaped, duck) : { sideChain: null, end: shaped };
  chain(end, motorBus());

  const harmonics = harm.map(([multiple, db]) => {
    const [tone, level] = [parts.add(steered(runningOscillator(ac, 'sine', 500 * multiple))), parts.gain(fromDb(db))];
    chain(tone, level, out);
    return { multiple, db, tone, level };
  });
  const noise = parts.add(player(ac, whiteNoise(ac, NOISE_LENGTH), true));
  const band = parts.add(steeredFilter(ac, 'bandpass', 1000, q));
  chain(noise, band, parts.gain(fromDb(gurDb) * Math.sqrt(q)), out);
  noise.start();
  // `bos` counts the frames for which it has been off; `tapped` is the sample player's key when the side chain was linked.
  const state = { env: 0, son: -1, bos: 0, tapped: '' };
  return { settings, parts, out, harmonics, band, sideChain, curveRpms: egri.map(([rpm]) => rpm), ...state };
}
export type Whine = ReturnType<typeof kompKur>;

/** Stops (dur) it. */
export function kompDur({ out, parts, sideChain }: Whine, t: Seconds): void {
  if (G.out && sideChain) unlink(G.out, sideChain);
  out.gain.cancelScheduledValues(t);
  sndTarget(out.gain, 0, t, 0.03);
  parts.releaseSoon();
}

/** The curve's level at a speed, dB. */
function kompSeviye({ settings: { egri }, curveRpms }: Whine, rpm: number): number {
  const place = sec(curveRpms, rpm);
  return lerp(egri[Math.floor(place)][1], egri[Math.ceil(place)][1], place % 1);
}

/** The sample player drops all its links whenever it is set up anew. */
function tapPlayer(whine: Whine): void {
  if (!whine.sideChain || !G.out || whine.tapped === G.m) return;
  whine.tapped = G.m;
  chain(G.out, whine.sideChain);
}

export function steerWhine(whine: Whine): void {
  const { sira, gazUs, yukK, atak, birak, seviye, bosDb } = whine.settings;
  const { t } = heard;
  const rpm = Math.max(heard.rpm, SLOWEST_RPM);
  const effort = heard.gas ** gazUs * (1 + yukK * (heard.load - 0.5));
  whine.env = lerp(whine.env, effort, eased(stepOf(whine), effort > whine.env ? atak : birak));

  const hz = ((sira * rpm) / 60) * heard.pitch;
  const highest = HIGHEST * whine.parts.ac.sampleRate;
  for (const { multiple, db, tone, level } of whine.harmonics) {
    sndTarget(tone.frequency, Math.min(hz * multiple, highest), t, 0.015);
    retarget(level.gain, hz * multiple < highest ? fromDb(db) : 0, t, 0.05);
  }
  sndTarget(whine.band.frequency, Math.min(hz, highest), t, 0.015);
  const loudness = fromDb(kompSeviye(whine, rpm) + seviye) * lerp(fromDb(bosDb), 1, whine.env);
  retarget(whine.out.gain, loudness * heard.audible, t, 0.02);
  tapPlayer(whine);
}
