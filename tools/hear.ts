/**
 * `npm run hear -- FOLDER [cars]`: a drive in each car as a sound file, and a table of how loud its parts are.
 * `npm run hear -- FOLDER music crash heist`: what is heard beside the engines.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { filtered, K_WEIGHTING, loudness, loudnessUnits, meanSquare, PHONE_SPEAKER, RATE } from '../art/sound/measure';
import { joined, wavFile } from '../art/sound/waves';
import { CARS } from '../src/vehicle/cars';
import { closeGames, type Game, openGame } from '../tests/bench';
import { median, percentile } from './bench/figure';
import { SCENES } from './hear/scenes';
import { known, readArguments } from './usage';

/** A page renders only so much. */
const CARS_A_PAGE = 9;
const PAGES_AT_ONCE = 2;
const CHUNK = 0.25;
/** A bang lasts about as long, s. */
const BANG = 0.05;
/** After a lift the bang falls into the first of these stretches; in the second the engine is heard, with weak pops, s. */
const [BANGING, COASTING] = [
  [0.07, 0.23],
  [0.3, 1.3],
];

const FRAME = 'FDT = 1 / 60; S.time += FDT; physics(FDT); updateAudio()';
const FLAT_OUT = 'carryOut({ dir: 1, accel: Infinity, shiftAt: 0.97 })';

/** The parts of a drive: what is done first, what in each frame, what ends it, and after how many seconds at the latest. */
const DRIVE: Record<string, [first: string, each: string, until: string, most: number]> = {
  start: ['tryStart()', '', 'S.running', 3],
  idle: ['', '', 'false', 4],
  launch: ['', FLAT_OUT, `S.gear === '2' && !S.clutch && S.rpm > 0.5 * RTOP()`, 15],
  // Only a foot that was down all the way is answered by a bang.
  pull: ['', `${FLAT_OUT}; if (S.rpm > 0.85 * RTOP()) S.gas = 1`, 'S.rpm > 0.94 * RTOP()', 10],
  coast: ['', 'S.clutch = 0; S.brake = 0.3; S.gas = Math.max(0, S.gas - 0.25)', 'S.rpm < 1500', 9],
  limiter: [`S.gear = 'N'; S.speed = 0`, 'S.gas = 1; S.brake = 0', 'false', 2.5],
  settling: ['', 'S.gas = 0', 'S.rpm < 900', 3],
  tunnel: [
    `CUR_MAP = MAPS.findIndex(({ key }) => key === 'fjord'); S.dist = 850; S.gear = '3';
     S.rpm = 0.6 * RTOP(); S.speed = (0.6 * RTOP() * Math.PI * WHEEL_R) / 30 / carGears()[3] / carFinal()`,
    'S.clutch = 0; S.gas = 1',
    'S.rpm > 0.94 * RTOP()',
    4,
  ],
  echo: ['', 'S.gas = 0', 'false', 2.5],
};

async function drive(game: Game, car: string): Promise<Record<string, Float32Array>> {
  // Damage outlasts a drive, and the last car has been held on its limiter.
  await game.eval(`silenceEngine(); CAR = '${car}'; resetRun(); CUR_MAP = 0;
    Object.assign(S, { dmg: 0, pistonBroken: false, blockCracked: false }); go('game'); prepareEngineSound()`);
  while (await game.get(`[...ES.durum.values()].includes('yukleniyor')`)) await game.wait(0.05);
  const parts: Record<string, Float32Array> = {};
  for (const [name, [first, each, until, most]] of Object.entries(DRIVE)) {
    await game.eval(`${first};0`);
    const chunks: Float32Array[] = [];
    do chunks.push(await game.render(CHUNK, `${each}; ${FRAME}`, false));
    while (chunks.length * CHUNK < most && !(await game.get(until)));
    parts[name] = joined(chunks);
  }
  return parts;
}

const between = (wave: Float32Array, [from, to]: number[]) => wave.subarray(from * RATE, to * RATE);

/** The loudness of each stretch of `seconds`, LUFS. */
function course(wave: Float32Array, seconds: number): number[] {
  const weighted = filtered(wave, ...K_WEIGHTING);
  const [size, hop] = [seconds * RATE, 0.01 * RATE];
  return Array.from({ length: Math.floor((wave.length - size) / hop) + 1 }, (_, i) =>
    loudnessUnits(meanSquare(weighted.subarray(i * hop, i * hop + size))),
  );
}

/** How far the bang stands above the coasting engine, dB. */
const bang = (coast: Float32Array): number =>
  Math.max(...course(between(coast, BANGING), BANG)) - median(course(between(coast, COASTING), BANG));

/** How far a coasting engine swells and ebbs about its own trend over 1.2 s, dB. */
function swell(coast: Float32Array): number {
  const levels = course(coast.subarray(RATE), 0.15);
  const reach = 60;
  const off = levels.slice(reach, -reach).map((db, i) => {
    const near = levels.slice(i, i + 2 * reach + 1);
    return db - near.reduce((sum, other) => sum + other) / near.length;
  });
  return percentile(off, 0.97) - percentile(off, 0.03);
}

function figures({ idle, pull, coast, limiter, tunnel }: Record<string, Float32Array>): number[] {
  const heard = [idle, pull, coast.subarray(RATE), between(coast, BANGING), limiter.subarray(RATE), tunnel];
  const levels = heard.flatMap((wave) => [loudness(wave), loudness(filtered(wave, ...PHONE_SPEAKER))]);
  return [...levels, bang(coast), swell(coast)];
}

const COLUMNS = ['idle', 'pull', 'coast', 'pop', 'limiter', 'tunnel'];

function report(car: string, row: (number | string)[]): void {
  const cells = row.map((cell) => (typeof cell === 'number' ? cell.toFixed(1) : cell));
  console.log(car.padEnd(13) + cells.map((cell) => cell.padStart(7)).join(''));
}

/** Hears cars until none waits. */
async function listen(waiting: string[], folder: string): Promise<void> {
  while (waiting.length) {
    const game = await openGame({ sound: true, maps: true, storage: { zq_music: '0' } });
    await game.eval('initAudio(); loadMapCode()');
    for (let i = 0; i < CARS_A_PAGE && waiting.length; i++) {
      const car = waiting.shift()!;
      const parts = await drive(game, car);
      writeFileSync(join(folder, `${car}.wav`), wavFile(joined(Object.values(parts))));
      report(car, figures(parts));
    }
    for (const error of game.errors) console.error(`In the page: ${error}`);
    await game.close();
  }
}

async function hearCars(cars: string[], folder: string): Promise<void> {
  console.log(
    'LUFS of each part, and of what a phone plays of it (above 400 Hz); dB of the bang over the engine, and of its swell',
  );
  report('', [...COLUMNS.flatMap((name) => [name, '>400']), 'bang', 'swell']);
  await Promise.all(Array.from({ length: PAGES_AT_ONCE }, () => listen(cars, folder)));
}

async function hearScenes(scenes: string[], folder: string): Promise<void> {
  report('LUFS', ['whole', '>400']);
  for (const name of scenes) {
    const wave = await SCENES[name]();
    writeFileSync(join(folder, `${name}.wav`), wavFile(wave));
    report(name, [loudness(wave), loudness(filtered(wave, ...PHONE_SPEAKER))]);
  }
}

const USAGE = `npm run hear -- FOLDER [cars, or ${Object.keys(SCENES).join(', ')}]`;
const [folder, ...named] = readArguments(USAGE, {}).positionals;
known(USAGE, named, [...Object.keys(SCENES), ...Object.keys(CARS)]);
if (!folder) console.log(USAGE);
else {
  mkdirSync(folder, { recursive: true });
  const scenes = named.filter((name) => name in SCENES);
  const cars = named.length ? named.filter((name) => !scenes.includes(name)) : Object.keys(CARS);
  try {
    if (scenes.length) await hearScenes(scenes, folder);
    if (cars.length) await hearCars(cars, folder);
  } finally {
    await closeGames();
  }
}
