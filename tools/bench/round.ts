/** What stays behind when the same round is played again: all menus, all maps, all missions, and a race online. */
import { type Game, openGame } from '../../tests/bench';
import { driveOn, MAP_KEYS } from '../../tests/bench/routes';
import { DRAWN, SELDOM_DRAWN } from '../../tests/bench/seldomDrawn';
import type { Figure } from './figure';

const ROUNDS = 3;
const HZ = 20;
const MIB = 2 ** 20;
const LONGEST_DRIVE = 240;
const MOST_BACK_PRESSES = 20;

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

/** How each drive begins, and when it is over. */
const DRIVES: [name: string, begin: string, over: string][] = [
  ['chase', ofTheDay('polis', 'msnStart'), 'MSN.res'],
  ['heist', ofTheDay('konteyner', 'msn3Start'), 'MSN3.res'],
  ['cargo plane', ofTheDay('kargo', 'kuStart'), 'KU.res'],
  ['career chase', levelOf('takip', 13), 'levelOver()'],
  ['escape', levelOf('kacak', 11), 'levelOver()'],
  ['lane race', levelOf('sokak', 11), 'levelOver()'],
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

/** In the page: bytes of all that is still held. */
const HELD = `{
  const sum = (list, bytes) => {
    made[list] = made[list].filter((ref) => ref.deref());
    return made[list].reduce((total, ref) => total + bytes(ref.deref()), 0);
  };
  const pixels = ({ width, height }) => 4 * width * height;
  ({
    canvases: sum('canvases', pixels),
    bitmaps: sum('bitmaps', pixels),
    pictures: sum('pictures', ({ naturalWidth, naturalHeight }) => 4 * naturalWidth * naturalHeight),
    sounds: sum('sounds', ({ length, numberOfChannels }) => 4 * length * numberOfChannels),
    textures: made.textures,
    buffers: made.buffers,
  })
}`;

/** Bytes, and counts. */
const BYTES = ['heap', 'canvases', 'bitmaps', 'pictures', 'sounds'] as const;
const COUNTS = ['textures', 'buffers', 'Nodes', 'JSEventListeners', 'AudioHandlers'] as const;
type Held = Record<(typeof BYTES)[number] | (typeof COUNTS)[number], number>;

async function inUse(game: Game): Promise<Held> {
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('Performance.enable');
  for (let round = 0; round < 3; round++) await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  const { metrics } = await session.send('Performance.getMetrics');
  const counted = Object.fromEntries(metrics.map(({ name, value }) => [name, value]));
  const held = await game.get<Omit<Held, 'heap' | 'Nodes' | 'JSEventListeners' | 'AudioHandlers'>>(HELD);
  await session.detach();
  const { Nodes, JSEventListeners, AudioHandlers } = counted;
  return { ...held, heap: usedSize, Nodes, JSEventListeners, AudioHandlers };
}

async function backToMenu(game: Game): Promise<void> {
  for (let press = 0; press < MOST_BACK_PRESSES; press++) {
    if (await game.get("!zqBack() && SCREEN === 'menu'")) return;
    await game.frames(HZ / 2, HZ);
  }
  throw new Error(`No way back to the menu from ${await game.get('SCREEN')}`);
}

const DRIVE = `${SELDOM_DRAWN}; if (MPR.on && !MPR.green) S.running || tryStart(); else driveBy(FINGERS)`;

async function driveUntil(game: Game, over: string): Promise<void> {
  for (let seconds = 0; seconds < LONGEST_DRIVE && !(await game.get(`Boolean(${over})`)); seconds += 5) {
    await game.unseen(5 * HZ, DRIVE, HZ);
  }
  await game.eval(`FINGERS.letGo(); ${DRAWN}`);
  await game.frames(3 * HZ, HZ);
}

async function raceOnline(game: Game): Promise<void> {
  await game.eval("go('mplobby')");
  await game.wait(3);
  await game.eval('MPL.showCreate = true; mpCreateSelectedCar()');
  await game.wait(3);
  await game.frames(HZ, HZ);
  await game.eval('mpBotAdd(); mpBotAdd()');
  await game.frames(HZ, HZ);
  await game.tapOn('RM_START');
  await game.frames(5 * HZ, HZ);
  await game.loaded(true);
  await driveUntil(game, 'MPR.over');
}

async function playRound(game: Game): Promise<void> {
  const t0 = Date.now();
  const lap = (what: string) => process.env.ROUND_LOG && console.log(what, Math.round((Date.now() - t0) / 1000));
  for (const screen of SCREENS) {
    await game.eval(`navPush('${screen}')`);
    await game.frames(3 * HZ, HZ);
    await backToMenu(game);
  }
  lap('screens');
  for (const map of MAP_KEYS) {
    await game.eval(driveOn(map, 'storm'));
    await game.loaded(true);
    await game.frames(20 * HZ, HZ, 'Object.assign(S, { running: true, speed: 90, dmg: 0 })');
    await backToMenu(game);
    lap(map);
  }
  for (const [name, begin, over] of DRIVES) {
    await game.eval(`${begin}; undefined`);
    await game.loaded(true);
    await driveUntil(game, over);
    lap(`${name} ${await game.get(`Boolean(${over})`)}`);
    await backToMenu(game);
  }
  await raceOnline(game);
  lap(`online ${await game.get('Boolean(MPR.over)')}`);
  await backToMenu(game);
  await game.frames(10 * HZ, HZ);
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
  const after: Held[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await playRound(game);
    after.push(await inUse(game));
    if (process.env.ROUND_LOG) console.log(JSON.stringify(after.at(-1)));
    const [failure] = game.errors;
    if (failure) throw new Error(failure);
  }
  const [first, second] = after;
  await game.close();
  return [
    {
      name: 'memory after a second round, against one',
      value: bytesOf(second) / bytesOf(first),
      unit: 'times',
      reference: 'at most 1.05',
    },
    ...BYTES.map((part) => ({
      name: `  ${part}`,
      value: after[ROUNDS - 1][part] / MIB,
      unit: 'MiB',
      reference: `${(first[part] / MIB).toFixed(1)} after one`,
    })),
    ...COUNTS.map((part) => ({
      name: `  ${part}`,
      value: after[ROUNDS - 1][part],
      unit: '',
      reference: `${first[part]} after one`,
    })),
  ];
}
