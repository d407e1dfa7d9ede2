/** Every car on the real graph, with its recorded loops and without. It takes minutes, and runs only when asked for by name. */
import { FULL_LOAD } from '../../art/sound/fit/targets';
import {
  analyse,
  decibels,
  filtered,
  loudness,
  meanSquare,
  PHONE_SPEAKER,
  peakOf,
  RATE,
} from '../../art/sound/measure';
import { URETIM } from '../../src/audio/samples/modes.data';
import type { Game } from '../../tests/bench';
import type { Figure } from './figure';
import { bankLoaded, frameClicks, openSilentGame, shortDrive, sitIn } from './sound';

/** A page renders only so much. */
const CARS_A_PAGE = 20;
/** The levels of the loops follow the synthesiser's within this time. */
const SETTLE = 0.7;
const STEADY = 0.6;
const SWEEP = 3;
const STRETCH = 0.1 * RATE;

async function steady(game: Game, rpm: number, gas: number): Promise<Float32Array> {
  await game.eval(
    `Object.assign(S, { gas: ${gas}, gear: '${gas ? 3 : 'N'}', boost: 0 }); dropPops(); _state.wasRunning = false`,
  );
  return (await game.render(SETTLE + STEADY, `S.rpm = ${rpm} / KTM.fMul; updateAudio()`, false)).subarray(
    Math.round(SETTLE * RATE),
  );
}

/** How far the sharpest bend of a wave stands out from those around it, dB. An open exhaust gives 26, a lone click over 30. */
function sharpestBend(wave: Float32Array): number {
  const bends = wave.subarray(2).map((x, i) => x - 2 * wave[i + 1] + wave[i]);
  const stretches = Array.from({ length: bends.length / STRETCH }, (_, i) =>
    bends.subarray(i * STRETCH, (i + 1) * STRETCH),
  );
  return Math.max(...stretches.map((stretch) => decibels(peakOf(stretch) ** 2 / meanSquare(stretch))));
}

async function listen(game: Game, car: string) {
  await sitIn(game, car);
  await bankLoaded(game);
  const drive = await shortDrive(game);
  const idle = await steady(game, 850, 0);
  const [top, firings] = await game.get<number[]>('[RTOP(), sesProfil().firingsPerRev]');
  const held: Float32Array[] = [];
  for (const share of FULL_LOAD) held.push(await steady(game, share * top, 1));
  // At a steady speed the synthesiser and the loops may stand in any phase; over a pull that evens out.
  await steady(game, 0.45 * top, 1);
  const pull = await game.render(SWEEP, `S.rpm += ${(0.5 * top) / 60 / SWEEP}; updateAudio()`, false);
  // Down through all the nodes, slowly enough for the loops to pass their seams.
  const sweep = await game.render(SWEEP, `S.rpm *= ${(1200 / top) ** (1 / 60 / SWEEP)}; updateAudio()`, false);
  const ranks = held.map((wave, i) => {
    const orders = analyse(wave, FULL_LOAD[i] * top, 1).orders.map((db) => db ?? Number.NEGATIVE_INFINITY);
    return orders.filter((db) => db >= orders[2 * firings - 1]).length;
  });
  return {
    car,
    loudness: loudness(pull),
    idle: loudness(idle),
    phoneIdle: loudness(filtered(idle, ...PHONE_SPEAKER)),
    peak: peakOf(drive.subarray(STRETCH)),
    clicks: frameClicks(drive.subarray(0, 1.5 * RATE)),
    bend: sharpestBend(sweep),
    firingRank: Math.min(...ranks),
  };
}
type Heard = Awaited<ReturnType<typeof listen>>;

async function listenToAll(layers: boolean): Promise<Heard[]> {
  const heard: Heard[] = [];
  for (const waiting = [...URETIM.keys(), 'rx7']; waiting.length; ) {
    const game = await openSilentGame();
    if (!layers) await game.eval('URETIM.clear()');
    for (const car of waiting.splice(0, CARS_A_PAGE)) {
      // A mission's car is known only while it is lent.
      if (await game.get(`'${car}' in CARS`)) heard.push(await listen(game, car));
    }
    await game.close();
  }
  return heard;
}

function figures(all: Heard[], label: string): Figure[] {
  const extreme = (
    name: string,
    sign: number,
    field: Exclude<keyof Heard, 'car'>,
    unit: string,
    reference?: string,
  ) => {
    const most = all.reduce((a, b) => (sign * b[field] > sign * a[field] ? b : a));
    return { name: `${label}: ${name} (${most.car})`, value: most[field], unit, reference };
  };
  const hidden = all.filter(({ firingRank }) => firingRank > 3).map(({ car }) => car);
  return [
    extreme('loudest at full load', 1, 'loudness', 'LUFS'),
    extreme('softest at full load', -1, 'loudness', 'LUFS', 'within 3 of the loudest'),
    extreme('loudest idle', 1, 'idle', 'LUFS'),
    extreme('softest idle on a phone', -1, 'phoneIdle', 'LUFS'),
    extreme('highest peak of a drive', 1, 'peak', 'full scale', 'at most 0.84'),
    extreme('most bend between frames', 1, 'clicks', 'dB', 'under 3'),
    extreme('sharpest bend of a sweep', 1, 'bend', 'dB', 'under 28'),
    {
      name: `${label}: firing order never among the first 3`,
      value: hidden.length,
      unit: `of ${all.length}`,
      reference: hidden.join(' '),
    },
  ];
}

export async function measure(): Promise<Figure[]> {
  if (!process.argv.includes('engineLayers')) return [];
  const [layered, plain] = await Promise.all([listenToAll(true), listenToAll(false)]);
  return [...figures(layered, 'layers'), ...figures(plain, 'alone')];
}
