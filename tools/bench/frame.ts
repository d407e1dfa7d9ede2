/**
 * What a frame costs without a graphics chip, at 1600 × 900 on the top tier. Painting is most of it, so a frame is
 * timed together with reading one pixel back, which forces the painting. The unit, measured between the same frames,
 * is a *screen*: one translucent 960 × 540 picture stretched over the canvas. All times are processor time.
 */
import { openGame } from '../../tests/bench';
import { type Figure, median, percentile } from './figure';
import { SCENES, type Scene } from './scenes';
import { laps } from './threadClock';

/** The browser compiles the game while it runs: the first frames are reported apart from the steady ones. */
const FRAMES = { cold: 300, warming: 600, steady: 600 };
/** So many frames are recorded, to be replayed in turn. */
const RECORDED = 12;
/** A screen is timed after every so many frames, and a replay as often: a machine's speed drifts. */
const UNITS_EVERY = 10;
/** Where the browser happens to put a page's pictures makes its frames up to a fifth dearer or cheaper: the middle one of so many counts. */
const PAGES = 3;

/** In the page: the laps `between`, `script` and `paint` of each frame, `screen`, and `replay` of a frame's recorded calls. */
const measuring = ({ cold, warming, steady }: typeof FRAMES) => `(holdScene, main, newSurface) => {
  const { passTime, refreshDisplay } = bench;
  const prototype = CanvasRenderingContext2D.prototype;
  const paint = () => main.getImageData(0, 0, 1, 1);
  const lap = (name, step) => {
    step();
    console.timeStamp(name);
  };
  const prepare = () => {
    paint();
    holdScene();
  };
  const between = () => passTime(1000 / 60);

  const sheet = newSurface(960, 540);
  sheet.fillStyle = 'rgba(90,120,200,0.5)';
  sheet.fillRect(0, 0, 960, 540);
  const screen = () => {
    main.save();
    main.resetTransform();
    main.imageSmoothingQuality = 'low';
    main.drawImage(sheet.canvas, 0, 0, main.canvas.width, main.canvas.height);
    main.restore();
    paint();
  };

  const record = () => {
    prepare();
    between();
    const calls = [];
    const sizes = new Map();
    const noteSize = (picture) => {
      if (picture instanceof HTMLCanvasElement) sizes.set(picture, [picture.width, picture.height]);
    };
    const members = Object.entries(Object.getOwnPropertyDescriptors(prototype)).filter(([name]) => name !== 'constructor');
    const noting = (member) => function (...args) {
      calls.push([member, this, args]);
      noteSize(args[0]);
      return member.apply(this, args);
    };
    for (const [name, member] of members) {
      if (member.set) Object.defineProperty(prototype, name, { ...member, set: noting(member.set) });
      else if (typeof member.value === 'function') prototype[name] = noting(member.value);
    }
    refreshDisplay();
    for (const [name, member] of members) Object.defineProperty(prototype, name, member);
    return {
      // What the game has released meanwhile gets its size back, without which it can't be drawn.
      prepare: () => sizes.forEach(([width, height], canvas) => {
        if (!canvas.width) Object.assign(canvas, { width, height });
      }),
      run: () => calls.forEach(([member, context, args]) => member.apply(context, args)),
    };
  };

  const drive = (frames, prefix, replays) => {
    for (let frame = 0; frame < frames; frame++) {
      lap('prepare', prepare);
      lap(prefix + 'between', between);
      lap(prefix + 'script', refreshDisplay);
      lap(prefix + 'paint', paint);
      if (frame % ${UNITS_EVERY} !== 0) continue;
      lap(prefix + 'screen', screen);
      if (!replays) continue;
      const replay = replays[(frame / ${UNITS_EVERY}) % replays.length];
      lap('prepare', replay.prepare);
      lap('replay', replay.run);
    }
  };

  drive(${cold}, 'cold ');
  // Recording replaces the context's methods, which throws the game's compiled code away.
  const replays = Array.from({ length: ${RECORDED} }, record);
  drive(${warming}, 'warming ');
  drive(${steady}, '', replays);
}`;

/** Each scene has a game of its own: none inherits another's compiled code or garbage. */
async function timeScene({ stage, maps, frames = FRAMES }: Scene): Promise<Record<string, number[]>> {
  const game = await openGame({ width: 1600, height: 900, maps, storage: { zq_gfx2: 'hi' } });
  // A key press starts the sound, whose script belongs to the frame.
  await game.press('Shift');
  await stage(game);
  // Compiled in the global scope, where a name is not first looked for among the game's.
  const times = await laps(
    game,
    `globalThis.eval(${JSON.stringify(measuring(frames))})(holdScene, shell.ctx, newSurface)`,
  );
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  if ((await game.get('EQN')) !== 2) throw new Error('The game lowered its effects while it was measured.');
  await game.close();
  return times;
}

/** What a scene's frames cost in a page of its own. */
async function timePage(scene: Scene) {
  const times = await timeScene(scene);
  const whole = times.script.map((ms, frame) => ms + times.paint[frame]);
  return { times, whole, inScreens: median(whole) / median(times.screen) };
}

export async function measureScene(scene: Scene): Promise<Figure[]> {
  const { name, reach } = scene;
  const pages: Awaited<ReturnType<typeof timePage>>[] = [];
  while (pages.length < PAGES) pages.push(await timePage(scene));
  pages.sort((a, b) => a.inScreens - b.inScreens);
  const { times, whole, inScreens } = pages[PAGES >> 1];
  const { script, screen, replay, 'cold script': cold } = times;
  // A held scene repeats its stretch of road, so scenery is only baked in the first frames.
  const between = times['cold between'];
  const inMs = (ms: number, unit: number[], one: string) =>
    `${ms.toFixed(2)} ms; ${one} is ${median(unit).toFixed(2)} ms`;
  const worstWhole = percentile(whole, 0.99);
  const worstScript = percentile(script, 0.99);
  return [
    {
      name,
      value: inScreens,
      unit: 'screens',
      reference: `at most ${reach} (${inMs(median(whole), screen, 'a screen')}; the pages: ${pages.map((page) => page.inScreens.toFixed(2)).join(', ')})`,
    },
    {
      name: '  its 99th of 100',
      value: worstWhole / median(screen),
      unit: 'screens',
      reference: `(${worstWhole.toFixed(1)} ms)`,
    },
    {
      name: '  script alone',
      value: median(script) / median(replay),
      unit: 'replays',
      reference: `at most 1.5 (${inMs(median(script), replay, 'a replay')})`,
    },
    {
      name: '  its 99th of 100',
      value: worstScript / median(script),
      unit: 'medians',
      reference: `at most 2 (${worstScript.toFixed(1)} ms)`,
    },
    {
      name: '  script while still cold',
      value: median(cold) / median(replay),
      unit: 'replays',
      reference: `(${median(cold).toFixed(1)} ms; its 99th of 100 is ${percentile(cold, 0.99).toFixed(1)} ms)`,
    },
    {
      name: '  work between frames, mean',
      value: between.reduce((sum, ms) => sum + ms) / between.length,
      unit: 'ms',
      reference: `(its 99th of 100 is ${percentile(between, 0.99).toFixed(1)} ms)`,
    },
  ];
}

export async function measure(): Promise<Figure[]> {
  const figures: Figure[] = [];
  for (const scene of SCENES) figures.push(...(await measureScene(scene)));
  return figures;
}
