import { monoNow } from './clock';

/**
 * Work that may be put down wherever it yields, and taken up again in a later frame. Loops over many numbers belong in a
 * plain function that it calls: its own are never compiled, and leave an object behind for each number.
 */
export type Job<Result = void> = Generator<typeof WAITS | undefined, Result>;

/** What a job yields that can't go on before the next frame, as while a picture is on its way. */
export const WAITS = 'waits';

/** Whether another step fits before a deadline, if it takes as long as the last: it may run over by as much as it lacks. */
export function fitsAnother(began: number, deadline: number): boolean {
  const now = monoNow();
  return now + (now - began) / 2 <= deadline;
}

/** Runs a job to its end. */
export function finish<Result>(job: Job<Result>): Result {
  for (;;) {
    const step = job.next();
    if (step.done) return step.value;
  }
}
