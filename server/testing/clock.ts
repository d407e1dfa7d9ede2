import type { Clock } from '../frame/clock';

/** A clock that stands still until it is moved. */
export class MovableClock implements Clock {
  private time: number;
  private readonly timers = new Set<{ due: number; run: () => void }>();

  constructor(start: number) {
    this.time = start;
  }

  now(): number {
    return this.time;
  }

  after(ms: number, run: () => void): () => void {
    const timer = { due: this.time + ms, run };
    this.timers.add(timer);
    return () => void this.timers.delete(timer);
  }

  /** Fires the timers on the way, each at its own time. It never goes back. */
  moveTo(time: number): void {
    for (;;) {
      const [next] = [...this.timers].filter(({ due }) => due <= time).sort((a, b) => a.due - b.due);
      if (!next) break;
      this.timers.delete(next);
      this.time = Math.max(this.time, next.due);
      next.run();
    }
    this.time = Math.max(this.time, time);
  }
}
