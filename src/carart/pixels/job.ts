import { monoNow } from '../../core/clock';
import type { Rows } from './image';

/** Work that may be put down wherever it yields, and taken up again in a later frame. */
export type Job<Result = void> = Generator<void, Result>;

const CHUNK = 4096;

/** Works through the pixels of some rows in small pieces. The loop stands in `work`, where the compiler can make it fast. */
export function* inChunks({ top, bottom }: Rows, width: number, work: (from: number, to: number) => void): Job {
  const end = bottom * width;
  for (let from = top * width; from < end; from += CHUNK) {
    yield;
    work(from, Math.min(end, from + CHUNK));
  }
}

/** Works on a job until it ends or `ms` have passed. */
export function workFor<Result>(job: Job<Result>, ms: number): IteratorResult<void, Result> {
  const deadline = monoNow() + ms;
  let step = job.next();
  while (!step.done && monoNow() <= deadline) step = job.next();
  return step;
}

/** Runs a job to its end. */
export function finish<Result>(job: Job<Result>): Result {
  for (;;) {
    const step = job.next();
    if (step.done) return step.value;
  }
}
