import { afterEach, expect, test, vi } from 'vitest';
import { inSpareTime, mayWorkAhead, noteFrameBegins, restSpareTime } from './spareTime';
import { shell } from './state';

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('jobs take turns to their end, idle ones stop when the time is used up, and all rest when told to', () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const gaps: ((idle: { timeRemaining(): number }) => void)[] = [];
  vi.stubGlobal('requestIdleCallback', (task: (typeof gaps)[0]) => gaps.push(task));
  const gap = (ms: number) => gaps.shift()?.({ timeRemaining: () => ms });
  let done = '';
  const job = (name: string, steps: number) => () => {
    done += name;
    return done.split(name).length <= steps;
  };

  const a = job('a', 3);
  for (const step of [a, a, () => JSON.parse('broken'), job('b', 2)]) inSpareTime(step);
  for (const step of [job('X', 2), job('Y', 1)]) inSpareTime(step, 'soon');
  vi.runAllTimers();
  expect(done).toBe('XYX');
  gap(0);
  expect(done).toBe('XYXa');
  gap(10);
  expect([done, gaps.length]).toEqual(['XYXababa', 0]);

  done = '';
  restSpareTime(200);
  inSpareTime(job('c', 1));
  inSpareTime(job('Z', 1), 'soon');
  vi.advanceTimersByTime(199);
  gap(10);
  expect(done).toBe('');
  vi.advanceTimersByTime(1);
  gap(10);
  expect(done).toBe('Zc');
});

test('a frame that has been held up leaves work ahead to the next, which does it however slow it is', () => {
  vi.useFakeTimers();
  const worksAfter = (ms: number) => {
    shell.last++;
    noteFrameBegins();
    vi.advanceTimersByTime(ms);
    return mayWorkAhead('map');
  };
  expect([5, 60, 60, 60, 60, 5].map(worksAfter)).toEqual([true, false, true, false, true, true]);
});
