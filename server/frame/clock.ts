/** All of the server asks this for the time, so that tests can move it. */
export interface Clock {
  /** ms since 1970. */
  now(): number;
  /** Returns what cancels the timer. */
  after(ms: number, run: () => void): () => void;
}

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;

export const realClock: Clock = {
  now: () => Date.now(),
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};
