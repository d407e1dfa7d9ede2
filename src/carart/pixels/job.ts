/** Work that may be put down wherever it yields, and taken up again in a later frame. */
export type Job<Result = void> = Generator<void, Result>;

const CHUNK = 1024;

/** Works through `count` pixels in small pieces. The loop stands in `work`, where the compiler can make it fast. */
export function* inChunks(count: number, work: (from: number, to: number) => void): Job {
  for (let from = 0; from < count; from += CHUNK) {
    yield;
    work(from, Math.min(count, from + CHUNK));
  }
}

/** Runs a job to its end. */
export function finish<Result>(job: Job<Result>): Result {
  for (;;) {
    const step = job.next();
    if (step.done) return step.value;
  }
}
