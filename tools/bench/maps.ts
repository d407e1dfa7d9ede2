/** The 3D maps: a frame in the dearest place of each, the worst frame of its whole route, and its pictures' memory. */
import { openGame } from '../../tests/bench';
import { driveOn, holdAt, MAP_KEYS, type MapKey } from '../../tests/bench/routes';
import { type Figure, median } from './figure';
import { measureScene } from './frame';
import { driveOnMap } from './scenes';
import { laps } from './threadClock';

/** The metre of each route from which 60 m paint the most pixels, by day and in a storm taken together. */
const DEAREST: Record<MapKey, number> = { fjord: 3260, bogaz3d: 7350, jp3d: 5490, us3d: 8580, eu3d: 11_310 };
/** The route is driven several times faster than any car goes, which gives the warm-up fewer frames than it will have. */
const METRES_IN_A_FRAME = 6;
/** The browser compiles the game in bursts during its first frames, on any map; those are the frame topic's. */
const COMPILING_FRAMES = 900;
/** The first frames under the stopwatch are slow wherever they are. */
const FIRST_FRAMES = 20;
const FRAMES_TO_A_TIDYING = 50;
/**
 * A machine stalls now and then, and the frame after a tidying is slow: each drive tidies elsewhere. What the game stalls
 * at, it stalls at in every drive.
 */
const DRIVES = 2;
const MOST_MIB = { hi: 96, lo: 32 };

/**
 * In the page: drives a whole period, with the lap `frame` for each frame, and leaves the most bytes held in `mostHeld`.
 * The clock runs during a frame, for work that stops when its time is up.
 */
const wholeRoute = (drive: number): string => `(async () => {
  const bytesOf = (table) => Object.values(table).flatMap((held) => (held?.width ? [held] : [held?.t, held?.copy]))
    .reduce((sum, picture) => sum + (picture ? 4 * picture.width * picture.height : 0), 0);
  const heldClock = performance.now;
  globalThis.mostHeld = 0;
  const frames = Math.ceil(currentRoute().period / ${METRES_IN_A_FRAME});
  for (let frame = -${FIRST_FRAMES}; frame < frames; frame++) {
    ${holdAt(0)};
    S.dist = Math.max(0, frame) * ${METRES_IN_A_FRAME};
    // Timers fire between frames, and the browser tidies up there; a drive without pauses leaves it no time.
    bench.passTime(1000 / 60);
    if (frame % ${FRAMES_TO_A_TIDYING} === ${(FRAMES_TO_A_TIDYING / DRIVES) * drive}) gc();
    await bench.loadsDone();
    mostHeld = Math.max(mostHeld, bytesOf(curModule().state.img) + bytesOf(curModule().state.spr));
    const begin = bench.realNow();
    console.timeStamp('between');
    performance.now = () => heldClock() + bench.realNow() - begin;
    bench.refreshDisplay();
    ctx.getImageData(0, 0, 1, 1);
    performance.now = heldClock;
    console.timeStamp(frame < 0 ? 'first' : 'frame');
  }
})()`;

/** The time of each frame of a whole period, ms, and the most bytes held. */
async function driveOnce(
  map: MapKey,
  tier: keyof typeof MOST_MIB,
  drive: number,
): Promise<{ frame: number[]; held: number }> {
  const game = await openGame({ maps: true, storage: { zq_gfx2: tier } });
  await game.eval(driveOn(map, 'night'));
  await game.loaded(true);
  await game.frames(COMPILING_FRAMES, 60, holdAt(0));
  const { frame } = await laps(game, wholeRoute(drive));
  const held = await game.get<number>('mostHeld');
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  await game.close();
  return { frame, held };
}

async function driveWholeRoute(map: MapKey, tier: keyof typeof MOST_MIB): Promise<Figure[]> {
  let { frame, held } = await driveOnce(map, tier, 0);
  for (let drive = 1; drive < DRIVES; drive++) {
    const again = await driveOnce(map, tier, drive);
    frame = frame.map((ms, index) => Math.min(ms, again.frame[index]));
    held = Math.max(held, again.held);
  }
  const worst = Math.max(...frame);
  return [
    {
      name: `${map}, whole route at night, ${tier}: worst frame`,
      value: worst / median(frame),
      unit: 'medians',
      reference: `at most 3 (${worst.toFixed(1)} ms, at ${frame.indexOf(worst) * METRES_IN_A_FRAME} m)`,
    },
    { name: '  pictures and sprites held', value: held / 2 ** 20, unit: 'MiB', reference: `under ${MOST_MIB[tier]}` },
  ];
}

async function measureMap(map: MapKey): Promise<Figure[]> {
  const scenes = [
    { name: `${map} by day, three other cars`, reach: 2.2, stage: driveOnMap(map, DEAREST[map], 'day', 3) },
    { name: `${map} in a storm at night, eight`, reach: 3.2, stage: driveOnMap(map, DEAREST[map], 'storm', 8) },
  ];
  const figures: Figure[] = [];
  for (const scene of scenes) figures.push((await measureScene({ ...scene, maps: true }))[0]);
  return [...figures, ...(await driveWholeRoute(map, 'hi')), ...(await driveWholeRoute(map, 'lo'))];
}

/** `npm run bench maps fjord` times that map alone. */
export async function measure(): Promise<Figure[]> {
  const named = MAP_KEYS.filter((map) => process.argv.includes(map));
  const figures: Figure[] = [];
  for (const map of named.length > 0 ? named : MAP_KEYS) figures.push(...(await measureMap(map)));
  return figures;
}
