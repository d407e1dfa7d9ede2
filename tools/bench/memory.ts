/** Whether the game leaks: the same minute of menus and drives is played ten times. */
import { type Game, openGame } from '../../tests/bench';
import type { Figure } from './figure';

const MINUTES = 10;
const HZ = 20;
const MIB = 2 ** 20;

/** What begins each stretch of the minute, its seconds, and what is done in each of its frames. */
// biome-ignore format: a table
const MINUTE: [begin: string, seconds: number, each?: string][] = [
  ["navReset('menu')", 5],
  ["navPush('levels')", 3],
  ["startLevel(CHAPTERS.findIndex(({ key }) => key === 'sokak'), 11)", 20, 'driveStep()'],
  ["navReset('menu'); navPush('garage')", 3],
  ["navReset('menu'); navPush('cars')", 9],
  ['weather.NIGHT = weather.RAINY = true; startFreeRide()', 20, 'Object.assign(S, { running: true, speed: 30, dmg: 0 })'],
];

async function playMinute(game: Game): Promise<void> {
  for (const [begin, seconds, each] of MINUTE) {
    await game.eval(`${begin}; undefined`);
    await game.frames(seconds * HZ, HZ, each);
  }
}

/** MiB of the script's heap and of the off-screen canvases. */
interface Memory {
  heap: number;
  pictures: number;
}

const total = ({ heap, pictures }: Memory): number => heap + pictures;

async function inUse(game: Game): Promise<Memory> {
  const session = await game.page.context().newCDPSession(game.page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  return { heap: usedSize / MIB, pictures: (4e6 * (await game.get<number>('cvCensus().mpx'))) / MIB };
}

export async function measure(): Promise<Figure[]> {
  const game = await openGame({ storage: { zq_gfx2: 'hi' } });
  await game.press('Shift');
  const after: Memory[] = [];
  for (let minute = 0; minute < MINUTES; minute++) {
    await playMinute(game);
    after.push(await inUse(game));
  }
  const [first, second] = after;
  const last = after[MINUTES - 1];
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  await game.close();
  return [
    {
      name: 'memory after ten minutes, against one',
      value: total(last) / total(first),
      unit: 'times',
      reference: 'under 1.1',
    },
    {
      name: '  against two',
      value: total(last) / total(second),
      unit: 'times',
      reference: 'caches still fill in the second',
    },
    { name: "  the script's heap", value: last.heap, unit: 'MiB', reference: `${first.heap.toFixed(1)} after one` },
    {
      name: '  baked pictures',
      value: last.pictures,
      unit: 'MiB',
      reference: `${first.pictures.toFixed(1)} after one`,
    },
  ];
}
