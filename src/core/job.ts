import { monoNow } from './clock';

/** Work that may be put down wherever it yields, and taken up again in a later frame. */
export type Job<Result = void> = Generator<void, Result>;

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
