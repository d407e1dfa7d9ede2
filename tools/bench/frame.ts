/**
 * What a frame costs without a graphics chip, at 1600 × 900 on the top tier. Painting is most of it, so a frame is
 * timed together with reading one pixel back, which forces the painting. The unit, measured between the same frames,
 * is a *screen*: one translucent 960 × 540 picture stretched over the canvas.
 */
import { type Game, openGame } from '../../tests/bench';
import type { Figure } from './figure';

const FRAMES = 150;
const SCRIPT_FRAMES = 600;
const MENU_REACH = 2.5;

const SCENES = [
  { name: 'by day, three other cars', cars: 3, dark: false, reach: 2.5 },
  { name: 'night and rain, eight cars', cars: 8, dark: true, reach: 3.5 },
];

/** In the page: a free ride through the city at 108 km/h, with `cars` others keeping pace in view. */
const STAGE = `(cars, dark) => {
  startFreeRide();
  Object.assign(maps, { CUR_MAP: 0, KARMA_OFF: 0 });
  Object.assign(fx, { NIGHT: dark, RAINY: dark, KAPALI: false });
  ML.on = false;
  const models = ['hatch', 'golf8', 'supra'];
  const traffic = Array.from({ length: cars }, (_, i) => newTraffic(0, 1 + (i % 3), 30, models[i % 3], i));
  const [state, lanes, weather] = [S, LNS, WX];
  return () => {
    Object.assign(state, { running: true, gear: 'N', speed: 30, dist: state.dist % 300 });
    weather.nextT = 9;
    lanes.t0 = state.time;
    lanes.trf.length = 0;
    traffic.forEach((car, i) => lanes.trf.push(Object.assign(car, { d0: state.dist - 3 + 4 * i })));
  };
}`;

/** In the page: the times (ms) of a frame's script, of the whole frame, of a screen, and of replaying the frame's calls. */
const MEASURE = `(holdScene, frames, withReplay) => {
  const { realNow, passTime, refreshDisplay } = bench;
  const main = shell.ctx;
  const prototype = CanvasRenderingContext2D.prototype;
  const paint = () => main.getImageData(0, 0, 1, 1);
  const timed = (step) => {
    const start = realNow();
    step();
    return realNow() - start;
  };
  const prepare = () => {
    holdScene();
    passTime(1000 / 60);
  };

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
    const calls = [];
    const members = Object.entries(Object.getOwnPropertyDescriptors(prototype)).filter(([name]) => name !== 'constructor');
    const noting = (member) => function (...args) {
      calls.push([member, this, args]);
      return member.apply(this, args);
    };
    for (const [name, member] of members) {
      if (member.set) Object.defineProperty(prototype, name, { ...member, set: noting(member.set) });
      else if (typeof member.value === 'function') prototype[name] = noting(member.value);
    }
    // The main context has a fill style of its own, in front of the platform's.
    const own = Object.getOwnPropertyDescriptor(main, 'fillStyle');
    if (own) Object.defineProperty(main, 'fillStyle', { ...own, set: noting(own.set) });
    prepare();
    refreshDisplay();
    for (const [name, member] of members) Object.defineProperty(prototype, name, member);
    if (own) Object.defineProperty(main, 'fillStyle', own);
    return () => calls.forEach(([member, context, args]) => member.apply(context, args));
  };

  const times = { script: [], whole: [], other: [] };
  const other = withReplay ? record() : screen;
  for (let frame = 0; frame < frames; frame++) {
    paint();
    prepare();
    const script = timed(refreshDisplay);
    times.script.push(script);
    times.whole.push(script + timed(paint));
    times.other.push(timed(other));
  }
  return times;
}`;

/** `other` is the screen, or the replay. */
type Times = Record<'script' | 'whole' | 'other', number[]>;

function percentile(values: number[], share: number): number {
  return values.toSorted((a, b) => a - b)[Math.floor(share * (values.length - 1))];
}

const median = (values: number[]) => percentile(values, 0.5);

async function stage(game: Game, cars: number, dark: boolean): Promise<void> {
  await game.eval(`void (globalThis.holdScene = (${STAGE})(${cars}, ${dark}))`);
  await game.frames(240, 60, 'holdScene()');
}

/** The live menu with all twenty cars in place. The bench holds the preload back, so their pictures are asked for here. */
async function stageMenu(game: Game): Promise<void> {
  await game.eval('globalThis.holdScene = () => {}; meetPictures().forEach(img)');
  await game.wait(1);
  await game.frames(480);
  if ((await game.get('thumbnailCount()')) !== 20) throw new Error('The car park did not fill.');
}

async function wholeFrame(game: Game, name: string, reach: number): Promise<Figure[]> {
  const { whole, other } = await game.eval<Times>(`(${MEASURE})(holdScene, ${FRAMES}, false)`);
  return [
    {
      name: `whole frame, ${name}`,
      value: median(whole) / median(other),
      unit: 'screens',
      reference: `at most ${reach}`,
    },
    { name: '  the same', value: median(whole), unit: 'ms', reference: `a screen is ${median(other).toFixed(1)} ms` },
  ];
}

export async function measure(): Promise<Figure[]> {
  const game = await openGame({ width: 1600, height: 900, storage: { zq_gfx2: 'hi' } });
  // A key press starts the sound, whose script belongs to the frame.
  await game.press('Shift');
  await stageMenu(game);
  const figures = await wholeFrame(game, 'menu with its car park', MENU_REACH);
  for (const { name, cars, dark, reach } of SCENES) {
    await stage(game, cars, dark);
    figures.push(...(await wholeFrame(game, name, reach)));
  }
  const { script, other } = await game.eval<Times>(`(${MEASURE})(holdScene, ${SCRIPT_FRAMES}, true)`);
  figures.push(
    {
      name: 'script alone, night and rain',
      value: median(script) / median(other),
      unit: 'replays',
      reference: 'at most 1.5',
    },
    { name: '  the same', value: median(script), unit: 'ms' },
    {
      name: '  its 99th of 100',
      value: percentile(script, 0.99) / median(script),
      unit: 'medians',
      reference: 'at most 2',
    },
  );
  const [failure] = game.errors;
  if (failure) throw new Error(failure);
  if ((await game.get('EQN')) !== 2) throw new Error('The game lowered its effects while it was measured.');
  return figures;
}
