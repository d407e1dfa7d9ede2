/**
 * A player's way through the game on a processor slowed four times, by the real clock. What counts is the longest frame in
 * the seconds after a place was opened, with all that the page's thread does until the next one. Where a phone's graphics
 * chip paints, this browser's own thread does. The way has sound, as a player's has from his first tap on.
 *
 * Before a drive nothing on show moves but the loading screen's bar, ten times a second. These frames have their own line.
 *
 * A shared machine is now and then up to twice as slow, for seconds or for minutes, which is then a processor slowed eight
 * times. So a piece of work that never changes is timed after each frame, and a frame is held against the speed around it:
 * its time is given as on a processor four times as slow as this one at its best. The bare figures stand beside.
 */
import type { BrowserContext } from 'playwright-core';
import { type Game, openGame, openServer } from '../../tests/bench';
import { buildAsReleased } from '../../tests/bench/build';
import type { TestServer } from '../../tests/bench/server';
import { type Figure, median, percentile } from './figure';
import { lapsInTurn } from './threadClock';

const SLOWED = 4;
const ROUNDS = 3;

/** Each place, what opens it, and the seconds spent there. */
// biome-ignore format: a table
const WAY: readonly (readonly [place: string, open: string, seconds: number])[] = [
  ['the menu', '0', 5],
  ['the first sound', 'initAudio()', 3],
  ['garage', "navPush('garage')", 3],
  ['  its body', "garEnterTab('body')", 2],
  ['  its wheels', "garEnterTab('wheels')", 2],
  ['  its paint', "garEnterTab('paint')", 2],
  ['gear tuning', "navPush('geartune')", 2],
  ['dyno', "navPush('dyno')", 2],
  ['showroom', "navReset('menu'); navPush('cars')", 4],
  ['skins', "navReset('menu'); navPush('skinshop')", 3],
  ['gems', "navReset('menu'); navPush('gemshop')", 2],
  ['nitro', "navPush('market')", 2],
  ['no ads', "navPush('noads')", 2],
  ['career', "navReset('menu'); navPush('levels')", 3],
  ['lobby', "navReset('menu'); navPush('mplobby')", 2],
  ['ghosts', "navPush('ghost')", 2],
  ['league', "navReset('menu'); navPush('mplb')", 2],
  ['friends', "navReset('menu'); navPush('friends')", 2],
  ['mission', "navReset('menu'); navPush('gorev')", 2],
  ['own card', "navReset('menu'); navPush('pcard')", 2],
  ['pictures of players', "navPush('avasel')", 2],
  ['trophies', "navReset('menu'); navPush('trophies')", 2],
  ['settings', "navReset('menu'); navPush('settings')", 2],
  ['account', "navPush('account')", 2],
  ['the menu again', "navReset('menu')", 3],
  ['a free drive', "weather.NIGHT = weather.RAINY = true; startFreeRide(); setTimeout(tryStart, 8000)", 12],
  ['a lane race', "startLevel(CHAPTERS.findIndex(({ key }) => key === 'sokak'), 11)", 20],
  ['the menu after it', "navReset('menu')", 3],
  ['a race online', "navReset('menu'); mpGhostStart(null)", 8],
  ['a police chase', "startLevel(CHAPTERS.findIndex(({ key }) => key === 'takip'), 3)", 15],
  ['a race from there', "startLevel(CHAPTERS.findIndex(({ key }) => key === 'sokak'), 3)", 12],
  ['a night in Japan', "Object.assign(maps, { AG3D_GECE: true, MAP_FORCE: MAPS.findIndex(({ key }) => key === 'jp3d') }); startFreeRide()", 15],
];

/** The modules whose exports the way asks for. */
const EXPOSED = [
  'app/raceOpening',
  'audio/init',
  'career/free/freeDrive',
  'career/run/start',
  'drive/level',
  'drive/loading',
  'drive/maps/current',
  'drive/maps/state',
  'drive/weather/state',
  'garage/tabs',
  'multiplayer/ghosts/start',
  'physics/ignition',
  'shell/navigation',
].map((module) => `src/${module}.ts`);

/** `npm run bench -- slowed garage skins` goes to these alone. */
function placesAsked(): typeof WAY {
  const asked = WAY.filter(([place]) => process.argv.includes(place.trim()));
  return asked.length ? asked : WAY;
}

/** How long some work takes in a page, ms. */
const TIMED_WORK = `{
  const numbers = Float64Array.from({ length: 6000 }, (_, i) => (i * 7919) % 6007);
  const laps = Array.from({ length: 13 }, () => {
    const began = performance.now();
    for (let i = 0; i < 40; i++) numbers.slice().sort();
    return performance.now() - began;
  });
  laps.sort((a, b) => a - b)[6];
}`;

/** The browser slows a page by a tenth more than it is asked to. This is what to ask for so that work takes `times` as long. */
async function rateThatSlows(context: BrowserContext, times: number): Promise<number> {
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  const usual = Number(await page.evaluate(TIMED_WORK));
  await session.send('Emulation.setCPUThrottlingRate', { rate: times });
  const slowed = Number(await page.evaluate(TIMED_WORK));
  await page.close();
  return (times * times) / (slowed / usual);
}

/**
 * In the page, before the game: stamps the time when a frame begins, when its script ends (named otherwise if it
 * leaves a picture that stands until a drive is ready), and after the piece of work.
 */
const STAMP_FRAMES = `{
  const ofModule = (name) => globalThis.gameModules?.['src/' + name + '.ts'];
  const stands = () => ofModule('drive/loading')?.ML.on || ofModule('app/raceOpening')?.raceIsOpening();
  const { requestAnimationFrame } = window;
  const numbers = Float64Array.from({ length: 6000 }, (_, i) => (i * 7919) % 6007);
  window.requestAnimationFrame = (frame) => requestAnimationFrame((time) => {
    console.timeStamp('rest');
    frame(time);
    console.timeStamp(stands() ? 'behind' : 'script');
    numbers.slice().sort();
    console.timeStamp('gauge');
  });
}`;
/** So many frames before and after one tell how fast the machine was. A single one is slowed by chance. */
const AROUND = 12;
/** The menu is watched for so long before the page is slowed, to learn how fast the machine is. */
const AT_EASE = ['at ease', '0', 3] as const;

/**
 * Without a graphics chip, this browser keeps all its messages for one until somebody waits for an answer, thousands of
 * them in a minute. A phone sends them with each frame, so it must not be the game's first 3D context that waits.
 */
const SEND_MESSAGES = `document.createElement('canvas').getContext('webgl')?.getExtension('WEBGL_lose_context')?.loseContext()`;

interface Frame {
  ms: number;
  /** It was worked behind a picture that stands. */
  behind: boolean;
  /** How long the piece of work takes around this frame, ms. */
  gauge: number;
}

const mean = (values: number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/** The frames in the seconds after a place was opened. */
async function framesAt(game: Game, [, open, seconds]: (typeof WAY)[number]): Promise<Frame[]> {
  await game.eval(SEND_MESSAGES);
  const laps = await lapsInTurn(
    game,
    `(async () => { ${open}; await new Promise((resolve) => setTimeout(resolve, ${1000 * seconds})); })()`,
  );
  const gauge = laps.filter(([name]) => name === 'gauge').map(([, ms]) => ms);
  const frames: Frame[] = [];
  laps.forEach(([name, ms], place) => {
    if (name !== 'script' && name !== 'behind') return;
    const near = gauge.slice(Math.max(0, frames.length - AROUND), frames.length + AROUND + 1);
    // The work in between, then all until the next frame.
    frames.push({ ms: ms + (laps[place + 2]?.[1] ?? 0), behind: name === 'behind', gauge: mean(near) });
  });
  return frames;
}

/** The longest frame: at the machine's best speed, at which the piece of work takes `bestGauge`, and by the bare clock, ms. */
const longest = (frames: Frame[], bestGauge: number) => ({
  even: Math.max(...frames.map(({ ms, gauge }) => ms / Math.max(1, gauge / bestGauge))),
  bare: Math.max(...frames.map(({ ms }) => ms)),
});

interface Round {
  /** How long the piece of work takes while the page is not slowed, ms. */
  gauge: number;
  /** The frames at each place. */
  places: Frame[][];
}

/** Goes the way in a page of its own. */
async function playRound(server: TestServer): Promise<Round> {
  const game = await openGame({
    server,
    maps: true,
    realTime: true,
    storage: { zq_money: 500_000 },
    prepare: (page) => page.addInitScript(STAMP_FRAMES),
  });
  await game.page.waitForFunction("!document.getElementById('zq-load')", undefined, { timeout: 60_000 });
  const atEase = (await framesAt(game, AT_EASE)).map(({ gauge }) => gauge);
  const context = game.page.context();
  const session = await context.newCDPSession(game.page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: await rateThatSlows(context, SLOWED) });
  const places: Frame[][] = [];
  for (const stop of placesAsked()) places.push(await framesAt(game, stop));
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  await game.close();
  return { gauge: percentile(atEase, 0.25), places };
}

export async function measure(): Promise<Figure[]> {
  const server = await openServer({ env: { GAME_DIR: await buildAsReleased(EXPOSED) } });
  const rounds: Round[] = [];
  while (rounds.length < ROUNDS) rounds.push(await playRound(server));
  const bestGauge = SLOWED * Math.min(...rounds.map(({ gauge }) => gauge));
  return placesAsked().flatMap(([place], index) =>
    [false, true].flatMap((behind) => {
      const frames = rounds.map(({ places }) => places[index].filter((frame) => frame.behind === behind));
      const all = frames.filter(({ length }) => length > 0).map((round) => longest(round, bestGauge));
      if (!all.length) return [];
      const [each, bare] = [all.map(({ even }) => even), all.map((line) => line.bare)].map((ms) =>
        ms.map(Math.round).join(', '),
      );
      return {
        name: behind ? `  before ${place}` : place,
        value: median(all.map(({ even }) => even)),
        unit: 'ms',
        reference: `at most ${behind ? 100 : 70} (the rounds: ${each}; bare: ${bare})`,
      };
    }),
  );
}
