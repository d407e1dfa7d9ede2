/** The sound on the real graph, rendered offline: its cost, every synthesised engine on a short drive, its likeness, the music. */
import { predict } from '../../art/sound/fit/model';
import { FITTED_CARS, FULL_LOAD, KINDS, kindOf, nearestKinds } from '../../art/sound/fit/targets';
import {
  analyse,
  decibels,
  distance,
  type Figures,
  filtered,
  loudness,
  meanSquare,
  PHONE_SPEAKER,
  peakOf,
  RATE,
} from '../../art/sound/measure';
import { SND_PROF } from '../../src/audio/profiles/table';
import { type Game, openGame } from '../../tests/bench';
import type { Figure } from './figure';

/** All that sound different; the other cars are copies. */
const ENGINES = ['hatch', 'm3gtr', 'charger70_bl', ...FITTED_CARS];
/** A page renders only so much. */
const ENGINES_A_PAGE = 12;
const SETTLE = 0.3;
const STEADY = 0.7;
/** Each engine is held against its own kind and the kinds that the fitter's model finds nearest. */
const RIVALS = 3;

export async function openSilentGame(maps = false): Promise<Game> {
  const game = await openGame({ sound: true, maps });
  await game.eval(`initAudio(); go('game'); motorBusBagla()`);
  return game;
}

export const sitIn = (game: Game, key: string) =>
  game.eval(
    `silenceEngine(); CAR = '${key.replace(/_bl$/, '')}'; Object.assign(S, { running: true, gear: '3', clutch: 0, boost: 0 }); motorBusBagla()`,
  );

/** Waits for the active car's recorded loops. */
export async function bankLoaded(game: Game): Promise<void> {
  await game.eval('prepareEngineSound()');
  while (await game.get(`[...ES.durum.values()].includes('yukleniyor')`)) await game.wait(0.05);
}

async function steady(game: Game, key: string, rpm: number, gas: number): Promise<Float32Array> {
  // Without an `rpmN` the profile's own red line measures the speed; a fresh start at each point keeps the pops away.
  await game.eval(`S.gas = ${gas}; if (_state) Object.assign(_state, { wasRunning: false, ga: false, bN: 0 })`);
  // The slow drift of pitch is taken out, or the orders would not stand still to be measured.
  const wave = await game.render(
    SETTLE + STEADY,
    `S.rpm = ${rpm} / KTM.fMul; engineTick(mod4P(SND_PROF.${key}), S, UPG, NaN, 0.25, 1, 1)`,
    false,
  );
  return wave.subarray(SETTLE * RATE);
}

/** Idle, a pull through two gears into the limiter, and a lift. */
export async function shortDrive(game: Game): Promise<Float32Array> {
  await game.eval('globalThis.driven = 0');
  const frame = `{ const t = driven++ / 60, second = t >= 1.7;
    S.gear = second ? '3' : '2'; S.clutch = t > 1.6 && t < 1.8 ? 1 : 0; S.gas = t > 0.5 && t < 3.2 && !S.clutch ? 1 : 0; S.boost = S.gas;
    S.rpm = RTOP() * (t < 0.5 ? 0.13 : !second ? 0.13 + 0.7 * (t - 0.5) : t < 3.2 ? Math.min(1, 0.65 + 0.4 * (t - 1.7)) : 1 - 0.4 * (t - 3.2));
    if (S.rpm >= RTOP() && driven % 7 === 0) limiterPop();
    updateAudio(); }`;
  return game.render(4.2, frame, false);
}

/** How much more the wave bends where one frame meets the next than elsewhere, dB. */
export function frameClicks(wave: Float32Array): number {
  const bend = (i: number) => (wave[i + 1] - 2 * wave[i] + wave[i - 1]) ** 2;
  const mean = (at: number[]) => at.reduce((sum, i) => sum + bend(i - 1) + bend(i) + bend(i + 1), 0) / at.length;
  // The output chain's compressor looks 6 ms ahead, which delays the block edges by as much.
  const edges = Array.from({ length: Math.floor(wave.length / 128) - 4 }, (_, block) => 128 * (block + 1) + 288);
  return decibels(mean(edges) / mean(edges.map((i) => i + 61)));
}

async function examine(game: Game, key: string) {
  await sitIn(game, key);
  const drive = await shortDrive(game);
  await sitIn(game, key);
  const fullLoad: Float32Array[] = [];
  for (const share of FULL_LOAD) fullLoad.push(await steady(game, key, share * SND_PROF[key].red[0], 1));

  const heard = new Map<string, Figures>();
  const away = async (kind: string) => {
    for (const { rpm, gas } of KINDS[kind]) {
      if (!heard.has(`${rpm} ${gas}`)) heard.set(`${rpm} ${gas}`, analyse(await steady(game, key, rpm, gas), rpm, gas));
    }
    return distance(
      KINDS[kind].map(({ rpm, gas }) => heard.get(`${rpm} ${gas}`)!),
      KINDS[kind],
    );
  };
  let margin = Number.POSITIVE_INFINITY;
  if (FITTED_CARS.includes(key)) {
    const own = await away(kindOf(key));
    const rivals = nearestKinds((rpm, gas) => predict(key, SND_PROF[key], rpm, gas)).filter(
      ({ kind }) => kind !== kindOf(key),
    );
    for (const { kind } of rivals.slice(0, RIVALS)) margin = Math.min(margin, (await away(kind)) - own);
  }
  return {
    key,
    margin,
    loudness: fullLoad.reduce((sum, wave) => sum + loudness(wave), 0) / fullLoad.length,
    crest: decibels(peakOf(fullLoad[1]) ** 2 / meanSquare(fullLoad[1])),
    peak: peakOf(drive),
    offset: Math.abs(drive.reduce((sum, x) => sum + x) / drive.length),
    clicks: frameClicks(drive.subarray(0, 1.5 * RATE)),
    figures: fullLoad.map((wave, i) => analyse(wave, FULL_LOAD[i] * SND_PROF[key].red[0], 1)),
  };
}
type Examined = Awaited<ReturnType<typeof examine>>;

async function engines(): Promise<Figure[]> {
  const all: Examined[] = [];
  for (let first = 0; first < ENGINES.length; first += ENGINES_A_PAGE) {
    const game = await openSilentGame();
    await game.eval('URETIM.clear()');
    for (const key of ENGINES.slice(first, first + ENGINES_A_PAGE)) all.push(await examine(game, key));
    await game.close();
  }
  const extreme = (
    name: string,
    sign: 1 | -1,
    of: (engine: Examined) => number,
    unit: string,
    reference?: string,
  ): Figure => {
    const engine = all.reduce((a, b) => (sign * of(b) > sign * of(a) ? b : a));
    return { name: `${name} (${engine.key})`, value: of(engine), unit, reference };
  };
  const nearestOther = (engine: Examined) =>
    Math.min(...all.filter((other) => other !== engine).map((other) => distance(engine.figures, other.figures)));
  const astray = all.filter(({ margin }) => margin <= 0).map(({ key }) => key);
  return [
    extreme('loudest at full load', 1, (engine) => engine.loudness, 'LUFS'),
    extreme('softest at full load', -1, (engine) => engine.loudness, 'LUFS', 'within 3 of the loudest'),
    extreme('least crest factor', -1, (engine) => engine.crest, 'dB'),
    extreme('most crest factor', 1, (engine) => engine.crest, 'dB'),
    extreme('highest peak of a drive', 1, (engine) => engine.peak, 'full scale', 'at most 0.84'),
    extreme('largest DC of a drive', 1, (engine) => engine.offset, 'full scale', 'under 0.001'),
    extreme('most bend between frames', 1, (engine) => engine.clicks, 'dB', 'under 3'),
    extreme('least distance from another engine', -1, nearestOther, 'dB'),
    extreme('least lead of its own kind', -1, (engine) => engine.margin, 'dB', 'above 0'),
    {
      name: 'engines nearer to another kind',
      value: astray.length,
      unit: `of ${FITTED_CARS.length}`,
      reference: astray.join(' '),
    },
  ];
}

/** Seconds of processor time that the browser's pages have used; unlike the clock, it does not mind a busy machine. */
async function processorTime(game: Game): Promise<number> {
  const session = await game.page.context().browser()!.newBrowserCDPSession();
  const { processInfo } = await session.send('SystemInfo.getProcessInfo');
  return processInfo.filter(({ type }) => type === 'renderer').reduce((sum, { cpuTime }) => sum + cpuTime, 0);
}

/** The player in a car with every layer, and three opponents: script and rendering, less what silence costs. */
async function cost(): Promise<Figure[]> {
  const game = await openSilentGame(true);
  const timed = async (frame: string) => {
    await game.render(2, frame, false);
    // The least of several runs: the page's compiler and collector work in bursts that are not the sound's.
    let least = Number.POSITIVE_INFINITY;
    for (let run = 0; run < 4; run++) {
      const start = await processorTime(game);
      await game.render(5, frame, false);
      least = Math.min(least, ((await processorTime(game)) - start) / 5);
    }
    return least;
  };
  await game.eval('silenceEngine()');
  const stepping = await timed('0');
  await sitIn(game, 'huracan');
  await bankLoaded(game);
  await game.eval(
    `MPR.on = true; S.gas = 1; for (const d of [-6, 8, 15]) MP.peers[d] = { d, v: 0, c: 'supra', r: 6000, a: 1, ts: 1 }`,
  );
  const frame = 'S.rpm = 6000 + 1500 * Math.sin(AC.currentTime); peerAudioTick(); updateAudio()';
  const racing = await timed(frame);
  await game.eval(`CUR_MAP = MAPS.findIndex(({ key }) => key === 'fjord'); S.dist = 850`);
  const echoing = await timed(frame);
  await game.close();
  return [
    {
      name: 'sound of four cars in a second of one core',
      value: 1 / (racing - stepping),
      unit: 's',
      reference: '10 or more',
    },
    { name: "the same with the bench's stepping and the output chain", value: 1 / racing, unit: 's' },
    { name: 'four cars deep in a tunnel', value: 1 / (echoing - stepping), unit: 's', reference: '10 or more' },
  ];
}

async function music(): Promise<Figure[]> {
  const figures: Figure[] = [];
  for (const index of [0, 1, 2]) {
    const game = await openSilentGame();
    const [name, seconds] = await game.eval<[string, number]>(
      `go('garage'); MUS.T = MUS_TRACKS[${index}]; [MUS.T.name, loopLength(MUS.T) * MUS.T.stepDuration]`,
    );
    const wave = await game.render(seconds, 'musicTick()', false);
    const onPhone = filtered(wave, ...PHONE_SPEAKER);
    // The first track lives by its bass, the others by their tunes: no trim evens them out on both.
    for (const [where, heard, reference] of [
      ['headphones', wave, 'within 6 of the others there'],
      ['a phone', onPhone, 'within 6 of the others there'],
      ['a phone, first 20 s', onPhone.subarray(0, 20 * RATE), '-35 or more'],
    ] as const) {
      figures.push({ name: `music on ${where}: ${name}`, value: loudness(heard), unit: 'LUFS', reference });
    }
    await game.close();
  }
  return figures;
}

/** Listening to every track and engine takes minutes, and is done only when this topic is asked for by name. */
export async function measure(): Promise<Figure[]> {
  return process.argv.includes('sound') ? [...(await cost()), ...(await music()), ...(await engines())] : cost();
}
