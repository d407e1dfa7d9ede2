/*
 * Measures what is made, and when, by running `ask`, `askLarge` and `rehearse` on a fake clock.
 * Each thing made moves that clock by its cost and adds its letter to the shared `made`, which
 * `frame` splits into the frame itself and the jobs' turn after it. `turnsOf` runs a rehearsal as
 * a job through such frames. The setup before each test puts the screen's context, the quality and
 * the race screen back into `shell`, since tests change them.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { Job } from '../core/job';
import { ask, askLarge, comesLater } from './ask';
import { widthOf } from './draw/text';
import { screenPicture } from './keptPicture';
import { PictureCache } from './pictures';
import { drawPart, rehearse } from './rehearse';
import { coverFrames, Jobs, noteFrameBegins, noteFrameEnds, workInFrame } from './spareTime';
import { shell } from './state';

const contextOf = (canvas: object, own = {}) =>
  new Proxy(
    { canvas, ...own },
    {
      // Whatever the context lacks reads as a function that does nothing, so drawing code runs
      // without a real canvas. `canvas` stays the given object, and comparing it with `shell.cv`
      // is how `isOnScreen` tells the screen from a picture.
      get: (context, name) => Reflect.get(context, name) ?? (() => {}),
    },
  ) as unknown as CanvasRenderingContext2D;

/** The states that the screen's context has saved, by their miter limits. */
const saved: number[] = [];
const stack = {
  miterLimit: 10,
  save() {
    saved.push(this.miterLimit);
  },
  restore() {
    // With nothing saved, the present value stays.
    this.miterLimit = saved.pop() ?? this.miterLimit;
  },
};

vi.mock('./surface', () => ({
  anySurface: (width: number, height: number) => contextOf({ width, height }),
  newSurface: (width: number, height: number) => contextOf({ width, height }),
  reuseCanvas: (canvas: object) => contextOf(canvas),
  returnSurface() {},
  withContext(context: CanvasRenderingContext2D, draw: () => void) {
    // While a picture is painted, `shell.ctx` belongs to another canvas, so `isOnScreen` is false.
    // The old context must return even if painting throws, or later drawing would count as off the
    // screen.
    const before = shell.ctx;
    shell.ctx = context;
    try {
      draw();
    } finally {
      shell.ctx = before;
    }
  },
}));

const AREA = { x: 0, y: 0, w: 10, h: 10, scale: 1 };
let made = '';

/** Makes something that takes so long, ms. */
const making = (name: string, ms: number) => () => {
  // Moving the clock inside the call makes the work seem to last that long to the code under test.
  vi.advanceTimersByTime(ms);
  made += name;
  return name;
};

/** What is made in a frame, and what in the jobs' turn after it. */
function frame(draw: () => unknown = () => {}): [during: string, after: string] {
  made = '';
  // A new frame number makes the time spent on new things count from zero again.
  shell.last++;
  noteFrameBegins();
  draw();
  const during = made;
  made = '';
  noteFrameEnds();
  // Advancing by 0 ms runs the timers that are due at once, and with them the jobs' turn.
  vi.advanceTimersByTime(0);
  return [during, made];
}

/** What a rehearsal makes in each turn, until it ends. */
function turnsOf(draw: () => void): string[] {
  const jobs = new Jobs();
  const turns: string[] = [];
  jobs.add('rehearsal', rehearse(draw));
  // Nine turns are the most, so a rehearsal that never ends fails its test instead of hanging it.
  while (jobs.size > 0 && turns.length < 9) turns.push(frame()[1]);
  // Turns that made nothing are left out of the result.
  return turns.filter(Boolean);
}

beforeEach(() => {
  vi.useFakeTimers();
  // Some tests fail on purpose; their errors are kept out of the output.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const cv = {} as HTMLCanvasElement;
  Object.assign(shell, { cv, ctx: contextOf(cv, stack), RSD: 1, SCREEN: 'game', GQUAL: 'hi' });
  // Ends a rest that another test has begun.
  coverFrames(true);
  coverFrames(false);
});

it('makes what is missing at once; in a full frame its stand-in comes first', () => {
  const kept = new Map<string, string>();
  const keep = (name: string) => () => {
    vi.advanceTimersByTime(2);
    kept.set(name, name);
    return name;
  };
  const shown = (standIn?: string) => {
    let shows = '';
    frame(() => {
      for (const name of 'abcd') shows += kept.get(name) ?? ask(keep(name), standIn);
    });
    return shows;
  };
  expect([shown('-'), shown('-')]).toEqual(['ab--', 'abcd']);
  kept.clear();
  expect(shown()).toBe('abcd');
});

it('has time for new things at the end of a long frame, if it has made few before', () => {
  let shown = '';
  frame(() => {
    ask(making('a', 1), '-');
    vi.advanceTimersByTime(15);
    shown = ask(making('b', 1), '-') ?? '';
  });
  // Only the 1 ms spent on making a counts, not the 15 ms that passed otherwise.
  expect(shown).toBe('b');
});

it('rehearses a few new pictures in each turn, one at least, and never cuts a picture short', () => {
  const picture = (name: string, ms: number, inner?: () => void) =>
    screenPicture(AREA, () => {
      making(name, ms)();
      inner?.();
    });
  const pictures = [picture('a', 5), picture('b', 5, picture('c', 20)), picture('d', 1), picture('e', 1)];
  // c is painted inside b, off the screen, where time isn't asked about: it would be missing from
  // b for good. After these 30 ms d has to wait for the next turn.
  expect(
    turnsOf(() => {
      for (const draw of pictures) draw();
    }),
  ).toEqual(['abc', 'de']);
});

it('rehearses in the frames of a screen that opens, until one has time to show it', () => {
  const pictures = ['a', 'b', 'c'].map((name, index) => screenPicture(AREA, making(name, [25, 25, 1][index])));
  const opening = rehearse(() => {
    for (const draw of pictures) draw();
  });
  const shown: boolean[] = [];
  const frames = [1, 2, 3].map(() => frame(() => shown.push(workInFrame(opening)))[0]);
  // The first element of each frame is taken, so these are made during the frame itself. Each 25
  // ms picture uses up its frame; c takes 1 ms, and the rehearsal completes in that same frame.
  expect([frames, shown]).toEqual([
    ['a', 'b', 'c'],
    [false, false, true],
  ]);
});

it('makes another thing for a menu that opens only if half of it fits into the frame', () => {
  Object.assign(shell, { SCREEN: 'menu' });
  const pictures = ['a', 'b'].map((name) => screenPicture(AREA, making(name, 24)));
  const opening = rehearse(() => pictures.forEach((draw) => void draw()));
  // After the 24 ms of a, another 12 would have to fit before b could begin.
  expect([frame(() => workInFrame(opening))[0], frame(() => workInFrame(opening))[0]]).toEqual(['a', 'b']);
});

it('leaves something large to its job: its stand-in is shown until then, and what has none is made at once', () => {
  const jobs = new Jobs();
  const kept = new Map<string, string>();
  // The capital marks the finished result; the small letters in `made` show the two steps of 8 ms.
  function* make(name: string): Job<string> {
    making(name, 8)();
    yield;
    making(name, 8)();
    kept.set(name, name.toUpperCase());
    return name.toUpperCase();
  }
  const large = (name: string, standIn?: string) => kept.get(name) ?? askLarge(jobs, name, () => make(name), standIn);
  const shown: unknown[] = [];
  const frames = (standIn?: string) => [1, 2, 3].map(() => frame(() => shown.push(large('a', standIn))).join('|'));

  // One step is done after each of two frames, and the third frame shows the result. The list is
  // evaluated from left to right, so `splice` empties `shown` only after the frames have run.
  expect([frames('-'), shown.splice(0)]).toEqual([
    ['|a', '|a', '|'],
    ['-', '-', 'A'],
  ]);
  kept.clear();
  expect([frames(), shown.splice(0)]).toEqual([
    ['aa|', '|', '|'],
    ['A', 'A', 'A'],
  ]);
  kept.clear();
  // A rehearsal leaves the work to the jobs and gets null until the result is there.
  expect([turnsOf(() => void shown.push(large('a'))), shown.at(0), shown.at(-1)]).toEqual([['a', 'a'], null, 'A']);
});

it('waits for each of two large things of one name, but not again for one that has gone since', () => {
  const kept = new Map<Jobs, string>();
  const lists = [new Jobs(), new Jobs()];
  function* make(jobs: Jobs): Job<string> {
    making(String(lists.indexOf(jobs)), 8)();
    yield;
    kept.set(jobs, 'made');
    return 'made';
  }
  const scene = (wanted: Jobs[]) => () => {
    // Both jobs are named "car", so a rehearsal must tell them apart by their lists. The first
    // result is gone again at each later drawing; asking for it anew must not start a second job,
    // or 0 would be made repeatedly.
    for (const jobs of wanted) kept.get(jobs) ?? askLarge(jobs, 'car', () => make(jobs));
    // Memory is so short that the first is given back at once.
    kept.delete(lists[0]);
  };
  expect(turnsOf(scene(lists)).join('')).toBe('01');
});

it('tries something large that has failed again after 3 s, not in every frame', () => {
  const jobs = new Jobs();
  function* fail(): Job<string> {
    made += 'x';
    yield;
    throw new Error('no memory');
  }
  const triesIn = (seconds: number, standIn?: string) => {
    let tries = '';
    for (let second = 0; second < seconds; second += 0.5) {
      const [during, after] = frame(() => askLarge(jobs, `large${standIn}`, fail, standIn));
      tries += during + after;
      vi.advanceTimersByTime(500);
    }
    return tries;
  };
  // Seven seconds hold 14 frames, half a second apart. With 3 s of rest after a failure, three
  // tries fit in, at about 0, 3 and 6 s.
  expect([triesIn(7, '-'), triesIn(7)]).toEqual(['xxx', 'xxx']);
});

it('rehearses no longer than 3 s for what never comes', () => {
  const jobs = new Jobs();
  jobs.add('rehearsal', rehearse(comesLater));
  const sizeAfter = (ms: number) => {
    for (let passed = 0; passed < ms; passed += 50) {
      frame();
      vi.advanceTimersByTime(50);
    }
    return jobs.size;
  };
  // `comesLater` as the whole drawing always reports something on its way, so only the time limit
  // can end this: still listed after 2.9 s, gone by 3.1 s.
  expect([sizeAfter(2900), sizeAfter(200)]).toEqual([1, 0]);
});

it('ends a rehearsal whatever fails in it, and puts the context back', () => {
  const jobs = new Jobs();
  function* fail(): Job<string> {
    yield;
    throw new Error('no memory');
  }
  const broken = () => {
    // This state is never restored by the drawing itself, so an empty `saved` at the end shows
    // that the rehearsal has done it.
    shell.ctx.save();
    askLarge(jobs, 'broken', fail);
    ask(making('a', 20));
    throw new Error('no picture');
  };
  expect(turnsOf(broken).length).toBeLessThan(4);
  expect(saved).toEqual([]);
});

it('paints anew for another quality, but shows the old pictures while frames are full', () => {
  const pictures = new PictureCache<string>({ scope: 'view' });
  const draw = () => {
    for (const name of 'abc') pictures.find(name, 1) ?? ask(() => pictures.paint(name, AREA, making(name, 2)));
  };
  expect(frame(draw)[0]).toBe('abc');
  Object.assign(shell, { GQUAL: 'lo' });
  expect([1, 2, 3].map(() => frame(draw)[0])).toEqual(['ab', 'c', '']);
});

it('rehearses a dear scene part by part, each until it lacks nothing, and shows them all', () => {
  const dials = ['1', '2'].map((name) => screenPicture(AREA, making(name, 0)));
  const part =
    (name: string, inner: (() => void)[] = []) =>
    () => {
      making(name, 20)();
      for (const draw of inner) draw();
    };
  const parts = [part('a', dials), part('b'), part('c')];
  const scene = () => parts.forEach(drawPart);
  // Drawing a part takes 20 ms, so only one dial is added per turn and a is drawn twice. The
  // second rehearsal finds both dials kept and needs one turn per part.
  expect([turnsOf(scene), turnsOf(scene), frame(scene)[0]]).toEqual([['a1', 'a2', 'b', 'c'], ['a', 'b', 'c'], 'abc']);
});

it('measures a few new texts of a menu in each turn; a race, whose figures always change, is soon complete', () => {
  const measureText = (text: string) => ({ width: making(text, 8)().length });
  const texts = (all: string) => () => {
    for (const text of all) widthOf(text, 'bold');
  };
  // The assignment passes through the proxy to the context behind it. Without this the measuring
  // would return nothing.
  Object.assign(shell, { ctx: Object.assign(shell.ctx, { measureText }), SCREEN: 'menu' });
  expect(turnsOf(texts('abcd'))).toEqual(['ab', 'cd']);
  // Where drawing alone takes the whole turn, it is not repeated for each of them.
  expect(turnsOf(() => [making('', 20), texts('ijkl')].forEach((draw) => void draw()))).toEqual(['ij', 'kl']);
  Object.assign(shell, { SCREEN: 'game' });
  // These four letters are new, so none of the widths measured above can help, and still all 32 ms
  // go into one turn.
  expect(turnsOf(texts('efgh'))).toEqual(['efgh']);
});
