/** Counts frames, and how many of them were slow, since `w0`. */
export class FrameWindow {
  w0 = 0;
  n = 0;
  slow = 0;
  sum = 0;

  add(now: number, frameMs: number, slowAboveMs: number): void {
    this.w0 ||= now;
    this.n++;
    this.sum += frameMs;
    if (frameMs > slowAboveMs) this.slow++;
  }

  /** Whether it has lasted long enough, and holds enough frames, to be judged. */
  full(now: number, leastMs: number, leastFrames: number): boolean {
    return this.n >= leastFrames && now - this.w0 >= leastMs;
  }

  get slowShare(): number {
    return this.slow / Math.max(1, this.n);
  }

  get meanMs(): number {
    return this.sum / Math.max(1, this.n);
  }

  clear(): void {
    this.w0 = this.n = this.slow = this.sum = 0;
  }
}
