/** The police radio and the megaphone: synthetic voices through a narrow, overdriven channel. Needs `flite` and `sox`. */
import { execFileSync } from 'node:child_process';
import { mkdirSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { TAU } from '../../src/core/math';
import { mulberry32 } from '../../src/core/random';
import { clipFile, MSN_CLIPS } from '../../src/missions/chase/sound/script.data';
import type { Job } from '../lib/job';
import { target, workDir } from '../lib/paths';
import { biquad, filtered, RATE } from './measure';
import { faded, highPass, lowPass, mixed, samplesIn, scaled, toPeak, toRms, wave } from './waves';

interface Speaker {
  voice: string;
  /** Above 1 is slower. */
  stretch: number;
  /** The pitch's mean and spread, Hz; the voice `rms` keeps its own. */
  pitch: [mean: number, spread: number];
  /** How hard the channel clips, and the level of its hiss. */
  drive: number;
  hiss: number;
}

/** Calm at her desk; hurried over the engine's noise; shouting. */
const DISPATCH: Speaker = { voice: 'slt', stretch: 0.92, pitch: [178, 14], drive: 2.2, hiss: 0.012 };
const UNIT: Speaker = { voice: 'rms', stretch: 0.8, pitch: [105, 16], drive: 3.2, hiss: 0.03 };
const MEGAPHONE: Speaker = { voice: 'awb', stretch: 0.95, pitch: [152, 24], drive: 5, hiss: 0.008 };

/** The engine and the siren must not drown it. */
const LEVEL = { radio: 0.21, megaphone: 0.26 };
const PAD = { before: 0.09, after: 0.2 };

const run = (program: string, args: string[], input?: Float32Array): Buffer =>
  execFileSync(program, args, { input, maxBuffer: 1 << 26, stdio: ['pipe', 'pipe', 'inherit'] });
const RAW = ['-t', 'f32', '-r', `${RATE}`, '-c', '1', '-'];

/** The words, without the silence around them. */
export function spoken(
  id: string,
  words: string,
  { voice, stretch, pitch }: Pick<Speaker, 'voice' | 'stretch' | 'pitch'>,
): Float32Array {
  const file = join(workDir, `radio_${id}.wav`);
  const manner = { duration_stretch: stretch, int_f0_target_mean: pitch[0], int_f0_target_stddev: pitch[1] };
  const settings = Object.entries(manner).flatMap(([name, value]) => ['--setf', `${name}=${value}`]);
  const trimmed = ['silence', '1', '0.01', '0.5%', 'reverse'];
  mkdirSync(workDir, { recursive: true });
  run('flite', ['-voice', voice, ...settings, '-t', words, '-o', file]);
  return new Float32Array(
    Uint8Array.from(run('sox', ['-R', file, ...RAW, 'gain', '-3', ...trimmed, ...trimmed])).buffer,
  );
}

const delayed = (input: Float32Array, seconds: number): Float32Array => {
  const by = samplesIn(seconds);
  return input.map((_, i) => input[i - by] ?? 0);
};

const voiceBand = (input: Float32Array): Float32Array =>
  filtered(input, highPass(380), highPass(380), lowPass(3100), lowPass(3100));

/** The key's click, the carrier's hiss, and the burst before the squelch shuts. */
function squelch(seconds: number, hiss: number, seed: number): Float32Array {
  const random = mulberry32(seed);
  const shuts = seconds - PAD.after + 0.04;
  const level = (t: number) => (t < 0.035 ? 0.3 : t < shuts ? hiss : t < shuts + 0.1 ? 0.34 : 0);
  return voiceBand(wave(seconds, (t) => 3 * level(t) * (random() - 0.5)));
}

/** The console's tone before dispatch speaks. */
const pip = (seconds: number): Float32Array =>
  wave(seconds, (t) => (t < 0.07 ? 0.12 * Math.sin(TAU * 1320 * t) * Math.sin((Math.PI * t) / 0.07) : 0));

function transmission(id: string, seed: number): Float32Array {
  const speaker = id.startsWith('a') ? MEGAPHONE : id.endsWith('q') ? UNIT : DISPATCH;
  const words = toPeak(voiceBand(spoken(id, MSN_CLIPS[id], speaker)), speaker.drive).map(Math.tanh);
  const seconds = words.length / RATE + PAD.before + PAD.after;
  const padded = wave(seconds, (_, i) => words[i - samplesIn(PAD.before)] ?? 0);
  const carrier = squelch(seconds, speaker.hiss, seed);
  if (speaker === MEGAPHONE) {
    // The horn rings, and the road's sides answer.
    const horn = voiceBand(filtered(padded, biquad('peaking', 1250, 1.6, 7), biquad('peaking', 2300, 2.5, 5)));
    const outdoors = mixed(horn, scaled(delayed(horn, 0.085), 0.22), scaled(delayed(horn, 0.16), 0.1));
    return mixed(toRms(outdoors, LEVEL.megaphone), scaled(carrier, 0.4));
  }
  const voice = toRms(voiceBand(filtered(padded, biquad('peaking', 1900, 1, 5))), LEVEL.radio);
  return speaker === DISPATCH ? mixed(voice, carrier, pip(seconds)) : mixed(voice, carrier);
}

/** Leaves the codec room for its overshoot. */
const limited = (sample: number): number => 0.65 * Math.tanh(sample / 0.65);

export const radioJobs = (): Job[] =>
  Object.entries(MSN_CLIPS).map(([id, words], index) => {
    const output = `public/assets/${clipFile(id)}`;
    return {
      name: `radio_${id}`,
      sources: ['art/sound/radio.ts', 'art/sound/waves.ts'],
      data: words,
      outputs: [output],
      make(order) {
        const file = target(output, order);
        mkdirSync(dirname(file), { recursive: true });
        run(
          'sox',
          ['-R', ...RAW, '-r', '11025', '-C', '2', file],
          faded(transmission(id, index + 1).map(limited), 0.002, 0.03),
        );
      },
    };
  });
