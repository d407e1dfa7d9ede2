import { lerp } from '../../core/math';
import { AIRK_HORN_IDS, AIRK_HORN_VOL, type HornId } from '../../garage/horns';
import { askAgain, type Load } from '../../shell/assets';
import { fetchRecording } from '../recordings';
import { audio } from '../state';
import { AIRK_HORN_SAMPLE, AIRK_HORN_SAMPLE_GAIN } from './recordings.data';

/** How far a loop point may move to find a zero crossing, and the length of the cross-fade, s. */
const SNAP_WINDOW = 0.005;
const CROSS_FADE = 0.01;

type Samples = Pick<AudioBuffer, 'sampleRate' | 'length' | 'numberOfChannels' | 'getChannelData'>;

/** A decoded recording with its loop points in seconds. */
interface Looped<Buffer = AudioBuffer> {
  buf: Buffer;
  start: number;
  end: number;
}

/** The recordings that have been asked for, and those that came but cannot be played. */
const airkHornLoads: Partial<Record<HornId, Load>> = {};
const unusable = new Set<HornId>();
/** The recorded horns that have been decoded. */
export const airkHornBufs: Partial<Record<HornId, Looped>> = {};

export const airkHornSampleGain = (id: HornId): number => 0.17 * AIRK_HORN_VOL * AIRK_HORN_SAMPLE_GAIN[id];

/** A recording is missing ("eksik"): the app is older than the horns. */
export const airkHornEksik = (): boolean => unusable.size > 0 || AIRK_HORN_IDS.some((id) => airkHornLoads[id]?.failed);

/** The rising zero crossing nearest to a time, the earlier of two; without one nearby, the time's own sample. */
function nearestCrossing(signal: Float32Array, rate: number, time: number): number {
  const at = Math.round(time * rate);
  const rises = (i: number): boolean => signal[i - 1] <= 0 && signal[i] > 0;
  for (let away = 0; away <= Math.round(SNAP_WINDOW * rate); away++) {
    if (rises(at - away)) return at - away;
    if (rises(at + away)) return at + away;
  }
  return at;
}

/** Makes a recording loop without a click: its last moments fade, in place, into those before the loop's start. */
export function airkHornPrepare<Buffer extends Samples>(id: HornId, buf: Buffer): Looped<Buffer> {
  if (!AIRK_HORN_SAMPLE[id][1]) return { buf, start: 0, end: 0 };
  const rate = buf.sampleRate;
  const [start, end] = AIRK_HORN_SAMPLE[id].map((time) => nearestCrossing(buf.getChannelData(0), rate, time));
  const fade = Math.min(Math.round(CROSS_FADE * rate), start, end - start);
  if (fade < 1 || end >= buf.length) throw new Error(`horn ${id} is too short for its loop`);
  for (let channel = 0; channel < buf.numberOfChannels; channel++) {
    const signal = buf.getChannelData(channel);
    for (let i = 0; i < fade; i++) {
      signal[end - fade + i] = lerp(signal[end - fade + i], signal[start - fade + i], (i + 1) / fade);
    }
  }
  return { buf, start: start / rate, end: end / rate };
}

function fetchHorn(ac: AudioContext, id: HornId): Load {
  const keep = (recording: AudioBuffer) => {
    airkHornBufs[id] = airkHornPrepare(id, recording);
  };
  return fetchRecording(ac, `horn_${id}.mp3`, keep, () => unusable.add(id));
}

/** Asks for a horn's recording, or again for one that was given up. May be called in every frame. */
export function airkHornLoad(id: HornId): void {
  if (!audio.AC) return;
  airkHornLoads[id] ??= fetchHorn(audio.AC, id);
  askAgain(airkHornLoads[id]);
}
