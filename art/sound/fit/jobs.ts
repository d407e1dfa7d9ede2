/*
 * Builds two data files of the audio profiles as TypeScript source. One job hands cars to forked
 * workers and merges their answers into the present timbres; the other measures a simulated engine
 * at three speeds. Both turn their records into text with the same helper and write only once all
 * results are in.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Timbre, Wavetable } from '../../../src/audio/profiles/profile';
import { TIMBRES } from '../../../src/audio/profiles/timbres.data';
import { roundTo, TAU } from '../../../src/core/math';
import type { Job } from '../../lib/job';
import { target } from '../../lib/paths';
import { analyse, RATE } from '../measure';
import { engine } from '../simulator/engines.data';
import { loop } from '../simulator/microphone';
import { FITTED_CARS } from './targets';

const PROFILES = 'src/audio/profiles';
const HARMONICS = 60;

/** A value as the formatter would write it on one line. */
const source = (value: unknown): string => JSON.stringify(value).replaceAll(',', ', ');
/**
 * Names go out unquoted, so they have to be valid identifiers: n with [0.6, 0.9] becomes the line
 * n: [0.6, 0.9], after the indent.
 */
const members = (record: object, indent: string): string =>
  Object.entries(record)
    .map(([name, value]) => `${indent}${name}: ${source(value)},\n`)
    .join('');

async function fitAll(threads: number): Promise<Record<string, Timbre>> {
  // Merging into a copy keeps the entries that no worker answers for, and keys already there hold
  // their place whichever worker finishes first.
  const timbres = { ...TIMBRES };
  // One queue for all workers. Taking a car from it is synchronous, so no two of them get the same
  // entry.
  const waiting = [...FITTED_CARS];
  const work = async () => {
    const worker = fork(fileURLToPath(new URL('./worker.ts', import.meta.url)));
    // Watched from the start, so a worker that exits while fitting ends the race below with null
    // instead of leaving it waiting.
    const died = once(worker, 'exit').then(() => null);
    for (let car = waiting.shift(); car; car = waiting.shift()) {
      worker.send(car);
      const answer = await Promise.race([once(worker, 'message'), died]);
      if (!answer) throw new Error(`Fitting ${car} failed.`);
      Object.assign(timbres, answer[0]);
      console.log(`    ${car}`);
    }
    // An open channel would keep this process from ending.
    worker.disconnect();
  };
  await Promise.all(Array.from({ length: threads }, work));
  return timbres;
}

export const timbresJob: Job = {
  name: 'timbres',
  sources: [
    'art/sound/fit',
    'art/sound/simulator',
    `${PROFILES}/base.data.ts`,
    `${PROFILES}/patches.data.ts`,
    `${PROFILES}/wavetable.data.ts`,
  ],
  outputs: [`${PROFILES}/timbres.data.ts`],
  async make(run) {
    const rows = Object.entries(await fitAll(run.threads)).map(
      ([car, timbre]) => `  ${car}: {\n${members(timbre, '    ')}  },\n`,
    );
    const head =
      "// Written by `npm run art -- sound timbres`, which fits every car that has an entry here.\nimport type { Timbre } from './profile';\n\n";
    writeFileSync(
      target(this.outputs[0], run),
      `${head}export const TIMBRES: Readonly<Record<string, Timbre>> = {\n${rows.join('')}};\n`,
    );
  },
};

/** Level (dB) and phase of each half order of the simulated engine at full throttle. */
function harmonics(car: string, rpm: number): [levels: number[], phases: number[]] {
  const { wave } = loop(engine(car), rpm, 1, 1.5);
  const levels = analyse(wave, rpm, 1, HARMONICS).orders.map((db) => Math.round(db ?? -60));
  // Samples in two revolutions, a full four-stroke cycle: 0.02 s at 6000 rpm. The stretch spans
  // four whole cycles, so that the other orders cancel out of each sum below.
  const cycle = (120 / rpm) * RATE;
  const stretch = wave.subarray(0, Math.round(4 * cycle));
  const phases = levels.map((_, k) => {
    // Index 0 turns once a cycle, which is order 0.5. With the cosine sum first, atan2 gives the
    // phase of a sine: 0 for a pure sine, π/2 for a cosine.
    const against = (basis: (angle: number) => number) =>
      stretch.reduce((sum, x, i) => sum + x * basis((TAU * (k + 1) * i) / cycle), 0);
    return roundTo(Math.atan2(against(Math.cos), against(Math.sin)), 1);
  });
  return [levels, phases];
}

export const wavetableJob: Job = {
  name: 'wavetable',
  sources: ['art/sound/fit/jobs.ts', 'art/sound/simulator'],
  outputs: [`${PROFILES}/wavetable.data.ts`],
  make(run) {
    // The order matters: 2200 rpm fills c, 4200 a and 6300 b.
    const [[c, cph], [a, ph], [b, phb]] = [2200, 4200, 6300].map((rpm) => harmonics('viperacr', rpm));
    const wt: Wavetable = {
      r: 0.1,
      a,
      ph,
      b,
      phb,
      c,
      cph,
      cg: 0.8,
      n: [0.6, 0.9],
      g: [0.2, 0.15, 0.25],
      s: [0.4286, 0.7143, 0.25],
      j: 0.12,
      am: [2.5, 45],
      fm: [0.04, 120],
    };
    const head =
      "// Written by `npm run art -- sound wavetable`: the half orders of a simulated V10 at three speeds.\nimport type { Wavetable } from './profile';\n\n";
    writeFileSync(
      target(this.outputs[0], run),
      `${head}// biome-ignore format: one list a line\nexport const VIPER_WAVETABLE: Wavetable = {\n${members(wt, '  ')}};\n`,
    );
  },
};
