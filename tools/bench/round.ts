/** What stays behind when the same round is played again: all menus, all maps, all missions, and a race online. */
import { setTimeout as sleep } from 'node:timers/promises';
import { type Game, openGame } from '../../tests/bench';
import { driveOn, MAP_KEYS } from '../../tests/bench/routes';
import { DRAWN, SELDOM_DRAWN } from '../../tests/bench/seldomDrawn';
import type { Figure } from './figure';

const HZ = 20;
const MIB = 2 ** 20;
const LONGEST_DRIVE = 240;
const MOST_BACK_PRESSES = 20;
/** Longer than the menu holds on to the memory for composing cars, s. */
const SETTLED = 40;

// biome-ignore format: a table
const SCREENS = [
  'levels', 'mapselect', 'garage', 'geartune', 'dyno', 'cars', 'skinshop', 'gemshop', 'market', 'noads', 'invite',
  'settings', 'account', 'avasel', 'trophies', 'pcard', 'ghost', 'mplb', 'friends', 'gorev',
];

const ofTheDay = (mission: string, start: string) => `
  GOREV.oturum = { sid: 'run', gun: '', gorev: '${mission}', tip: 'tam', sev: 1, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  missions.OGK_GIR = true;
  ${start}();
  missions.OGK_GIR = false;
  GOREV.oturum = null`;
const levelOf = (chapter: string, at: number) =>
  `startLevel(CHAPTERS.findIndex(({ key }) => key === '${chapter}'), ${at})`;

/** How each drive begins, and when it is over: the missions of the day, the police of the career, and a race. */
const DRIVES: [begin: string, over: string][] = [
  [ofTheDay('polis', 'msnStart'), 'MSN.res'],
  [ofTheDay('konteyner', 'msn3Start'), 'MSN3.res'],
  [ofTheDay('kargo', 'kuStart'), 'KU.res'],
  [levelOf('takip', 13), 'levelOver()'],
  [levelOf('kacak', 11), 'levelOver()'],
  [levelOf('sokak', 11), 'levelOver()'],
];

/** In the page, before the game: everything large is noted when it is made, and forgotten with it. */
const WATCH = `{
  const made = (globalThis.made = { canvases: [], bitmaps: [], pictures: [], sounds: [], textures: 0, buffers: 0 });
  const note = (list, thing) => (made[list].push(new WeakRef(thing)), thing);
  const around = (owner, name, then) => {
    const call = owner[name];
    owner[name] = function (...args) {
      return then(call.apply(this, args));
    };
  };
  around(Document.prototype, 'createElement', (element) =>
    element instanceof HTMLCanvasElement ? note('canvases', element)
      : element instanceof HTMLImageElement ? note('pictures', element) : element);
  globalThis.Image = new Proxy(Image, { construct: (make, args) => note('pictures', new make(...args)) });
  if (globalThis.OffscreenCanvas)
    globalThis.OffscreenCanvas = new Proxy(OffscreenCanvas, { construct: (make, args) => note('canvases', new make(...args)) });
  around(window, 'createImageBitmap', (coming) => coming.then((bitmap) => note('bitmaps', bitmap)));
  around(BaseAudioContext.prototype, 'createBuffer', (sound) => note('sounds', sound));
  around(BaseAudioContext.prototype, 'decodeAudioData', (coming) => coming.then((sound) => note('sounds', sound)));
  for (const { prototype } of [WebGLRenderingContext, WebGL2RenderingContext]) {
    around(prototype, 'createTexture', (texture) => (made.textures++, texture));
    around(prototype, 'deleteTexture', () => void made.textures--);
    around(prototype, 'createBuffer', (buffer) => (made.buffers++, buffer));
    around(prototype, 'deleteBuffer', () => void made.buffers--);
  }
}`;

/** In the page: what is still held, in bytes or pieces. The browser drops and restores a picture's pixels as it likes. */
const HELD = `{
  const sum = (list, bytes) => {
    made[list] = made[list].filter((ref) => ref.deref());
    return made[list].reduce((total, ref) => total + bytes(ref.deref()), 0);
  };
  const pixels = ({ width, height }) => 4 * width * height;
  ({
    canvases: sum('canvases', pixels),
    bitmaps: sum('bitmaps', pixels),
    pictures: sum('pictures', () => 1),
    sounds: sum('sounds', ({ length, numberOfChannels }) => 4 * length * numberOfChannels),
    textures: made.textures,
    buffers: made.buffers,
  })
}`;

const BYTES = ['heap', 'canvases', 'bitmaps', 'sounds'] as const;
const COUNTS = ['pictures', 'textures', 'buffers', 'Nodes', 'JSEventListeners', 'AudioHandlers'] as const;
type Held = Record<string, number>;

async function inUse(game: Game): Promise<Held> {
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('Performance.enable');
  for (let round = 0; round < 3; round++) await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  const { metrics } = await session.send('Performance.getMetrics');
  await session.detach();
  const counted = Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
  return { ...counted, ...(await game.get<Held>(HELD)), heap: usedSize };
}

async function backToMenu(game: Game): Promise<void> {
  for (let press = 0; press < MOST_BACK_PRESSES; press++) {
    if (await game.get("!zqBack() && SCREEN === 'menu'")) return;
    await game.frames(HZ / 2, HZ);
  }
  throw new Error(`No way back to the menu from ${await game.get('SCREEN')}`);
}

const DRIVE = `${SELDOM_DRAWN}; if (MPR.on && !MPR.green) S.running || tryStart(); else driveBy(FINGERS)`;

/**
 * The server answers by the real clock, which the page's may outrun: the game gives an online race up after ten seconds
 * of silence.
 */
async function serverHeard(game: Game): Promise<void> {
  for (let tries = 0; tries < 500 && (await game.get('MPR.on && MPN.pings.size > 0')); tries++) await sleep(20);
}

async function driveUntil(game: Game, over: string): Promise<void> {
  for (let seconds = 0; seconds < LONGEST_DRIVE && !(await game.get(`Boolean(${over})`)); seconds += 5) {
    await game.unseen(5 * HZ, DRIVE, HZ);
    await serverHeard(game);
  }
  if (!(await game.get(`Boolean(${over})`)))
    throw new Error(`The drive does not end: ${over}. ${await game.get('MPL.err')}`);
  await game.eval(`FINGERS.letGo(); ${DRAWN}`);
  await game.frames(3 * HZ, HZ);
}

/** Waits for what the server has a part in. No number of frames is sure to be enough for it. */
async function untilTrue(game: Game, condition: string): Promise<void> {
  for (let tries = 0; !(await game.get(condition)); tries++) {
    if (tries > 200) throw new Error(`Still not: ${condition}`);
    await sleep(50);
    await game.frames(1, HZ);
  }
}

async function raceOnline(game: Game): Promise<void> {
  await game.eval("go('mplobby')");
  await game.wait(3);
  await game.eval('MPL.showCreate = true; mpCreateSelectedCar()');
  await untilTrue(game, "SCREEN === 'mproom' && mpBotsOnly()");
  await game.eval('mpBotAdd(); mpBotAdd()');
  await game.frames(HZ, HZ);
  await game.tapOn('RM_START');
  await untilTrue(game, 'ML.on');
  await game.loaded(true);
  await driveUntil(game, 'MPR.over');
}

async function playRound(game: Game): Promise<void> {
  for (const screen of SCREENS) {
    await game.eval(`navPush('${screen}')`);
    await game.frames(3 * HZ, HZ);
    await backToMenu(game);
  }
  for (const [begin, over] of DRIVES) {
    await game.eval(`${begin}; undefined`);
    await game.loaded(true);
    await driveUntil(game, over);
    await backToMenu(game);
  }
  await raceOnline(game);
  await backToMenu(game);
  // Last, since the menu keeps the last drive's map, and missions and races draw theirs by lot.
  for (const map of MAP_KEYS) {
    await game.eval(driveOn(map, 'storm'));
    await game.loaded(true);
    await game.frames(20 * HZ, HZ, 'Object.assign(S, { running: true, speed: 90, dmg: 0 })');
    await backToMenu(game);
  }
  await game.frames(SETTLED * HZ, HZ);
}

const bytesOf = (held: Held): number => BYTES.reduce((sum, part) => sum + held[part], 0);

export async function measure(): Promise<Figure[]> {
  const game = await openGame({
    maps: true,
    storage: { zq_gfx2: 'hi' },
    prepare: (page) => page.context().addInitScript(WATCH),
  });
  await game.eval('loadMissionCode()');
  await game.press('Shift');
  await playRound(game);
  const once = await inUse(game);
  await playRound(game);
  const twice = await inUse(game);
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  await game.close();
  return [
    {
      name: 'memory after the same round again',
      value: bytesOf(twice) / bytesOf(once),
      unit: 'times',
      reference: 'at most 1.05',
    },
    ...BYTES.map((part) => ({
      name: `  ${part}`,
      value: twice[part] / MIB,
      unit: 'MiB',
      reference: `${(once[part] / MIB).toFixed(1)} after one`,
    })),
    ...COUNTS.map((part) => ({
      name: `  ${part}`,
      value: twice[part],
      unit: '',
      reference: `${once[part]} after one`,
    })),
  ];
}
