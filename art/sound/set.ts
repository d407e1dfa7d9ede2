/*
 * Gathers the jobs that render the game's recorded sounds into `public/assets`. Each job pairs an
 * output path with a `make` that synthesises the samples and encodes them, so building the list
 * renders none of the sounds described here. Two helpers shape these jobs: one takes a bit rate
 * and picks its encoder by file extension, the other takes a Vorbis quality. Radio, cargo radio,
 * wavetable, timbre and bank jobs come ready-made from their own modules and are only added to the
 * list.
 */
import { writeFileSync } from 'node:fs';
import { AIRK_HORN_SAMPLE, AIRK_HORN_SAMPLE_GAIN } from '../../src/audio/horn/recordings.data';
import type { Job } from '../lib/job';
import { target } from '../lib/paths';
import { bankJobs } from './banks/jobs';
import { toVorbis } from './banks/vorbis';
import { cargoRadioJob } from './cargoRadio';
import { CONTAINER } from './container';
import { CRASHES, crashRecording } from './crashes';
import { brandRev, dragRun, passingCar } from './drives';
import { timbresJob, wavetableJob } from './fit/jobs';
import { hornRecording, melodyHorn } from './horns';
import { radioJobs } from './radio';
import { starterRecording } from './starter';
import { TURBOPROP } from './turboprop';
import { encode, encodeKeepingPeak } from './waves';
import { WRENCHES, wrenchRecording } from './wrench';

/** How loud a horn is in the game, and the gain there that its own factor multiplies. */
const HORN_RMS = 0.11;
const HORN_GAIN = 0.2125;

/**
 * `model` names the source module under `art/sound`, and `data` carries inputs that come from
 * outside the listed sources. The extension in `file` decides the encoder: `.ogg` goes through
 * `encodeKeepingPeak`, all else through `encode`.
 */
function recording(file: string, model: string, kilobits: number, make: () => Float32Array, data?: unknown): Job {
  const output = `public/assets/${file}`;
  return {
    name: file.replace(/\.\w+$/, ''),
    sources: [`art/sound/${model}.ts`, 'art/sound/waves.ts', 'art/sound/simulator'],
    data: [kilobits, data],
    outputs: [output],
    make: (run) => (file.endsWith('.ogg') ? encodeKeepingPeak : encode)(make(), target(output, run), kilobits),
  };
}

/**
 * A loop that ends at 0 marks the horn without a loop, which gets the melody instead.
 */
function horn([id, loop]: [string, readonly [number, number]]): Job {
  const factors: Record<string, number> = AIRK_HORN_SAMPLE_GAIN;
  // Divides out the playback gain, so that recording times gain comes back to `HORN_RMS`: a factor
  // of 1 gives 0.11 / 0.2125, about 0.518. Every id needs a factor, or the level becomes NaN.
  const rms = HORN_RMS / (HORN_GAIN * factors[id]);
  return recording(`horn_${id}.mp3`, 'horns', 96, () => (loop[1] ? hornRecording(id, loop, rms) : melodyHorn(rms)), [
    loop,
    rms,
  ]);
}

/** A sound that is decoded when its mission is played. `quality` is that of `oggenc`. */
function missionSound(file: string, sources: string[], quality: number, make: () => Float32Array): Job {
  const output = `public/assets/${file}.ogg`;
  // The folder stays in the output path but not in the name: `crash/x` becomes `crash_x`.
  return {
    name: file.replace('/', '_'),
    sources: [...sources.map((name) => `art/sound/${name}.ts`), 'art/sound/metal.ts', 'art/sound/waves.ts'],
    data: quality,
    outputs: [output],
    make: (run) => writeFileSync(target(output, run), toVorbis(make(), quality)),
  };
}

export const jobs = (): Job[] => [
  recording('crank_hatch.mp3', 'starter', 80, starterRecording),
  ...WRENCHES.map((_, i) => recording(`wrench_${i + 1}.ogg`, 'wrench', 38, () => wrenchRecording(i))),
  ...Object.entries(AIRK_HORN_SAMPLE).map(horn),
  recording('splash-in.mp3', 'drives', 96, brandRev),
  recording('splash-whoosh.mp3', 'drives', 96, passingCar),
  ...['supra', 'charger70_bl'].map((car) => recording(`${car}_drag.ogg`, 'drives', 32, () => dragRun(car))),
  ...radioJobs(),
  cargoRadioJob(),
  ...Object.entries(CRASHES).map(([name, model]) =>
    missionSound(`crash/${name}`, ['crashes'], 2, () => crashRecording(model)),
  ),
  ...Object.entries(CONTAINER).map(([name, make]) => missionSound(`heist/${name}`, ['container', 'seamless'], 5, make)),
  ...Object.entries(TURBOPROP).map(([name, make]) =>
    missionSound(`cargo/motor_${name}`, ['turboprop', 'seamless'], 3, make),
  ),
  wavetableJob,
  timbresJob,
  ...bankJobs(),
];
