/*
 * Plays frames to the scheduler on a fake clock and compares, as strings, which steps were done
 * after them. Steps and jobs append their names to `done`, and those that cost time move the clock
 * themselves; `frame` plays one frame with the turn after it and returns what was appended. The
 * queue, the rest and the memory of the last frame live in the imported module and outlast a test,
 * so work left unfinished would turn up in the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type Job, WAITS } from '../core/job';
import {
  coverFrames,
  eagerly,
  inSpareTime,
  isHeldUp,
  Jobs,
  leaveFrame,
  noteFrameBegins,
  noteFrameEnds,
  restSpareTime,
  workInFrame,
} from './spareTime';
import { shell } from './state';

let done = '';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign(shell, { SCREEN: 'game' });
  done = '';
  // Ends a rest that an earlier test has begun.
  coverFrames(true);
  coverFrames(false);
});
afterEach(() => vi.useRealTimers());

/** A frame that takes so long itself, and the turn after it. */
function frame(ms: number): string {
  done = '';
  noteFrameBegins();
  vi.advanceTimersByTime(ms);
  noteFrameEnds();
  // Runs a turn asked for without a wait; one that is put off by 40 ms stays pending, and the next
  // frame's beginning cancels its timer.
  vi.advanceTimersByTime(0);
  return done;
}

const step = (name: string, steps: number, ms: number) => () => {
  vi.advanceTimersByTime(ms);
  done += name;
  return --steps > 0;
};

function* job(name: string, steps: number, isThere = () => true): Job {
  while (!isThere()) yield WAITS;
  for (let i = 0; i < steps; i++) {
    if (i > 0) yield;
    done += name;
  }
}

test('steps take turns for as long as a frame has time left, and one that throws is over', () => {
  for (const each of [step('a', 3, 2), () => JSON.parse('broken'), step('b', 2, 2)]) inSpareTime(each);
  // In the third frame b runs from 4 to 6 ms; a took 2 last time, and half of that still fits
  // before the steps' end at 8, so it runs too.
  expect([frame(4), frame(11), frame(4)]).toEqual(['ab', 'a', 'ba']);
});

test('a long step is left to the next frame, where it comes first, and keeps no other waiting', () => {
  for (const each of [step('L', 3, 6), step('s', 5, 1)]) inSpareTime(each);
  expect([1, 1, 1, 1].map(frame)).toEqual(['Ls', 'Ls', 'Ls', 'ss']);
});

test('a frame that has been held up leaves all to the next, which works however slow it is', () => {
  inSpareTime(step('x', 3, 3));
  // A frame of 60 ms is held up only if the one before was not, so every second one works, with a
  // twentieth of its time: 3 ms, one step.
  expect([60, 60, 60, 60, 60].map(frame)).toEqual(['', 'x', '', 'x', '']);
  restSpareTime(100);
  expect([frame(5), frame(95), frame(5)]).toEqual(['', '', 'x']);
});

test('on the menus of a slow device, steps go on after every frame, and longer after a longer one', () => {
  Object.assign(shell, { SCREEN: 'menu' });
  inSpareTime(step('x', 16, 5));
  // A quarter of 40 ms is 10, room for two steps of 5. The first frame of 200 is held up; the
  // second gives a quarter, 50, room for ten.
  expect([40, 40, 40, 200, 200].map(frame)).toEqual(['xx', 'xx', 'xx', '', 'xxxxxxxxxx']);
});

test('a menu that opens keeps its frames for itself while it has work, and leaves them to others while it waits', () => {
  Object.assign(shell, { SCREEN: 'menu' });
  inSpareTime(step('x', 1, 5));
  const open = (what?: typeof WAITS) => {
    function* opening(): Job {
      vi.advanceTimersByTime(25);
      yield what;
    }
    done = '';
    noteFrameBegins();
    workInFrame(opening());
    noteFrameEnds();
    vi.advanceTimersByTime(0);
    return done;
  };
  // The opening's step of 25 ms leaves no room for another before 30, so the frame counts as used
  // up and x rests; a job that waits does not use it up.
  expect([open(), open(), open(WAITS)]).toEqual(['', '', 'x']);
});

test("a loading screen's first frames leave all to later ones, however long they take", () => {
  coverFrames(true);
  inSpareTime(step('x', 3, 5));
  restSpareTime(100);
  expect([90, 90, 90].map(frame)).toEqual(['', '', 'xxx']);
  const isNextHeldUp = () => {
    noteFrameBegins();
    return isHeldUp();
  };
  expect(isNextHeldUp()).toBe(false);
  restSpareTime(100);
  expect(isNextHeldUp()).toBe(true);
});

test('what the open screen waits for comes first, even in a rest, and other work only while that waits itself, or after it', () => {
  Object.assign(shell, { SCREEN: 'garage' });
  let isThere = false;
  function* makeCar(): Job {
    while (!isThere) yield WAITS;
    for (const part of 'car') {
      yield* job(part, 1);
      vi.advanceTimersByTime(20);
      yield;
    }
  }
  const jobs = new Jobs();
  inSpareTime(step('.', 3, 20));
  jobs.add('car', makeCar());
  const asking = () => {
    jobs.hurry('car');
    return frame(5);
  };
  expect(asking()).toBe('.');
  isThere = true;
  restSpareTime(100);
  expect([asking(), asking()]).toEqual(['c', 'a']);
  vi.advanceTimersByTime(300);
  expect(done).toBe('ar..');
});

test('a job that the player waits for does all that fits into its turn, and shares the frames with the others', () => {
  function* slowly(name: string, steps: number): Job {
    for (let i = 0; i < steps; i++) {
      vi.advanceTimersByTime(2);
      done += name;
      yield;
    }
  }
  // Each job gets a list of its own, since the jobs of one list would follow each other instead of
  // taking turns.
  for (const each of [eagerly(slowly('E', 9)), slowly('s', 3)]) new Jobs().add('job', each);
  expect([1, 1, 1].map(frame)).toEqual(['EEEE', 'sEEE', 'sEEs']);
});

test('where a menu takes long to draw, every second frame is left to what it waits for, and none while that waits itself', () => {
  Object.assign(shell, { SCREEN: 'garage' });
  let isThere = false;
  const jobs = new Jobs();
  jobs.add(
    'car',
    (function* makeCar(): Job {
      while (!isThere) yield WAITS;
      for (let part = 0; part < 20; part++) {
        vi.advanceTimersByTime(10);
        yield;
      }
    })(),
  );
  const callbacks = (count: number, ms = 45) =>
    Array.from({ length: count }, () => {
      // A frame that is left notes no beginning and does not ask for the car, which stays awaited
      // for 250 ms after it was last asked for.
      if (leaveFrame()) return 'left';
      frame(ms);
      jobs.hurry('car');
      return 'drawn';
    });
  expect(callbacks(3)).toEqual(['drawn', 'drawn', 'drawn']);
  isThere = true;
  expect(callbacks(5)).toEqual(['left', 'drawn', 'left', 'drawn', 'left']);
  // Those that are drawn quickly are long through the work after them alone.
  expect(callbacks(4, 15)).toEqual(['drawn', 'drawn', 'drawn', 'drawn']);
  vi.advanceTimersByTime(300);
  expect([jobs.size, callbacks(2)]).toEqual([0, ['drawn', 'drawn']]);
});

test('a job done at once may have no result, and fails only if it throws', () => {
  const jobs = new Jobs();
  jobs.finishNow('a', job('a', 2));
  jobs.finishNow(
    'b',
    job('b', 1, () => JSON.parse('broken')),
  );
  // `finishNow` answers null for both, so only the noted failure tells them apart.
  expect([done, jobs.hasFailed('a'), jobs.hasFailed('b')]).toEqual(['aa', false, true]);
});

test('a hidden page has no frames, and its jobs go on all the same', () => {
  const jobs = new Jobs();
  let there = false;
  jobs.add(
    'late',
    job('x', 1, () => there),
  );
  frame(1);
  vi.advanceTimersByTime(500);
  there = true;
  vi.advanceTimersByTime(50);
  expect([done, jobs.size, vi.getTimerCount()]).toEqual(['x', 0, 0]);
});

test('the jobs of a list follow each other, and one that waits lets the next go on', () => {
  let there = false;
  const jobs = new Jobs();
  for (const name of 'abc')
    jobs.add(
      name,
      job(name, 2, () => there || name !== 'a'),
    );
  jobs.add('c', job('never', 1));
  jobs.hurry('c');
  expect([frame(1), jobs.size]).toEqual(['ccbb', 1]);
  there = true;
  expect([frame(50), frame(1), jobs.size]).toEqual(['', 'aa', 0]);
});

test('a job that is given up tidies up after itself, even if it does so itself', () => {
  const jobs = new Jobs();
  function* tidy(name: string): Job {
    try {
      yield;
      if (name === 'self') jobs.clear();
      yield;
      done += 'never';
    } finally {
      done += name;
    }
  }
  const names = ['gone', 'self', 'later'];
  for (const name of names) jobs.add(name, tidy(name));
  inSpareTime(() => jobs.cancel('gone') ?? false);
  // `gone` has done its first step by the time it is cancelled, so its finally runs. `self` is
  // still running when it clears the list, so it is dropped again after that step. `later` never
  // began, and ending such a generator runs none of its code.
  expect([frame(1), jobs.size, frame(1)]).toEqual(['goneself', 0, '']);
});

test('a list keeps to its own limits', () => {
  const names = (rule: ConstructorParameters<typeof Jobs>[0], there = () => true) => {
    const jobs = new Jobs(rule);
    for (const name of 'ab') jobs.add(name, job(name, 2, name === 'a' ? there : undefined));
    return jobs;
  };
  names({ perFrame: 1 });
  expect([1, 1, 1].map(frame)).toEqual(['a', 'a', 'b']);
  coverFrames(true);
  expect(frame(1)).toBe('b');
  coverFrames(false);

  names({ apartMs: 50 });
  // a begins at 1 ms, so b may not begin before 51: the last frame, which ends at 61, is the first
  // late enough.
  expect([1, 20, 20, 20].map(frame)).toEqual(['aa', '', '', 'bb']);

  let may = false;
  names({ mayWork: () => may });
  expect(frame(1)).toBe('');
  may = true;
  // The turn at 1 ms found nothing it could do, so the next is due 40 ms after it: the frame
  // ending at 21 gets none, the one ending at 41 does.
  expect([20, 20].map(frame)).toEqual(['', 'aabb']);
});
