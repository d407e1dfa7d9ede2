// The cargo plane's radio: the driver in his car, and the pilot under his propellers. The game narrows their voices to a
// radio's band itself. Needs `flite` and `sox`.
import { writeFileSync } from 'node:fs';
import { clamp01, TAU } from '../../src/core/math';
import { KU_DLG, type Line } from '../../src/missions/cargo/radio/script.data';
import type { Job } from '../lib/job';
import { target } from '../lib/paths';
import { biquad, filtered, meanSquare, RATE } from './measure';
import { spoken } from './radio';
import { gauss, random } from './simulator/pipes';
import { encode, faded, highPass, lowPass, mixed, samplesIn, scaled, toPeak, toRms, wave } from './waves';

/** Hurried, and calm; `pitch` is its mean and its spread, Hz. */
const VOICES = {
  drv: { voice: 'rms', stretch: 0.86, pitch: [112, 20] },
  plt: { voice: 'awb', stretch: 0.97, pitch: [124, 16] },
} satisfies Record<string, { voice: string; stretch: number; pitch: [number, number] }>;

/** Silence around the words, s. */
const PAD = { before: 0.13, after: 0.12 };
const LEVEL = 0.2;
/** Makes the words plain through a narrow band. */
const PRESENCE = biquad('peaking', 2300, 0.8, 8);
/** The engine behind the voice, against it. */
const BEHIND = 0.05;
const KILOBITS = 18;

/** Mouth positions a second, and the loudness at which the mouth is wide open, against the loudest. */
const MOUTHS_PER_SECOND = 50;
const WIDE_OPEN = 0.75;

/** Noise that beats: with the engine's firing, or with the propellers' blades. */
function cabin(seconds: number, beat: number, seed: number): Float32Array {
  const chance = random(seed);
  return toRms(
    filtered(
      wave(seconds, (t) => gauss(chance) * (0.5 + 0.5 * Math.sin(TAU * beat * t))),
      highPass(250),
      lowPass(1400),
    ),
    1,
  );
}

interface Recording {
  sound: Float32Array;
  mouth: string;
}

function recorded({ id, who, en }: Line, seed: number): Recording {
  const voice = filtered(spoken(`cargo_${id}`, en, VOICES[who]), highPass(260), PRESENCE, lowPass(4200));
  const words = toPeak(voice, 2.2).map(Math.tanh);
  const seconds = words.length / RATE + PAD.before + PAD.after;
  const padded = wave(seconds, (_, i) => words[i - samplesIn(PAD.before)] ?? 0);
  const behind = scaled(cabin(seconds, who === 'plt' ? 68 : 110, seed), BEHIND * LEVEL);
  const sound = mixed(toRms(padded, LEVEL), behind).map((x) => 0.85 * Math.tanh(x / 0.85));
  return { sound: faded(sound, 0.02, 0.04), mouth: mouthOf(padded) };
}

/** How far the mouth opens, as a digit for every fiftieth of a second. */
function mouthOf(speech: Float32Array): string {
  const step = RATE / MOUTHS_PER_SECOND;
  const loudness = Array.from({ length: Math.floor(speech.length / step) }, (_, i) =>
    Math.sqrt(meanSquare(speech.subarray(i * step, (i + 1) * step))),
  );
  const open = WIDE_OPEN * Math.max(...loudness);
  return loudness.map((level) => Math.round(9 * clamp01(level / open) ** 0.8)).join('');
}

/** The key's click, and the burst before the squelch shuts. */
const CLICK_SECONDS = 0.275;

function click(): Float32Array {
  const chance = random(9);
  const level = (t: number) => (t < 0.008 ? 1 : 0.45 * Math.exp(-t / 0.05) + (t > 0.13 && t < 0.2 ? 0.3 : 0));
  const noise = wave(CLICK_SECONDS, (t) => gauss(chance) * level(t));
  return toPeak(faded(filtered(noise, highPass(500), lowPass(3400)), 0.001, 0.06), 0.9);
}

const FOLDER = 'public/assets/cargo/radio';
const TABLE = 'src/missions/cargo/radio/voices.data.ts';

export function cargoRadioJob(): Job {
  const lines = Object.values(KU_DLG).flat();
  const file = (id: string) => `${FOLDER}/${id}.ogg`;
  return {
    name: 'cargo_radio',
    sources: ['art/sound/cargoRadio.ts', 'art/sound/radio.ts', 'art/sound/waves.ts'],
    data: lines.map(({ id, en }) => [id, en]),
    outputs: [...lines.map(({ id }) => file(id)), file('tik'), TABLE],
    make(run) {
      const recordings = lines.map((line, i): [id: string, Recording] => [line.id, recorded(line, i + 1)]);
      for (const [id, { sound }] of recordings) encode(sound, target(file(id), run), KILOBITS);
      encode(click(), target(file('tik'), run), KILOBITS);
      const table = (rows: [id: string, value: string][]) => rows.map(([id, value]) => `  ${id}: ${value},\n`).join('');
      const lengths = recordings.map(([id, { sound }]): [string, string] => [id, (sound.length / RATE).toFixed(2)]);
      const mouths = recordings.map(([id, { mouth }]): [string, string] => [id, `'${mouth}'`]);
      writeFileSync(
        target(TABLE, run),
        `// Written by \`npm run art -- sound cargo_radio\`.

/** The recorded lines and their lengths, s. */
export const KU_SES_SURE = {
${table(lengths)}};

/** How far the speaker's mouth is open, 0 to 9, for every fiftieth of a second. */
// biome-ignore format: one line each
export const KU_SES_AGIZ: Record<keyof typeof KU_SES_SURE, string> = {
${table(mouths)}};
`,
      );
    },
  };
}
