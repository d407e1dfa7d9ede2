import { monoNow } from '../core/clock';

/** Taps act on the press: one that comes sooner was meant for what lay there before, ms. */
const DEAF_MS = 400;
/** Steps are never so far apart while it is on show, ms. */
const AWAY_MS = 1000;

/** For what opens by itself, under a finger that may be on its way to something else. */
export class Newcomer {
  private shown: unknown = null;
  private since = 0;
  private seenAt = Number.NEGATIVE_INFINITY;

  /** Called in every step with what is on show, or null. */
  shows(what: unknown): void {
    const now = monoNow();
    if (what !== this.shown || now - this.seenAt > AWAY_MS) this.since = now;
    this.shown = what;
    this.seenAt = now;
  }

  /** Whether this has been on show for long enough to be tapped. */
  hears(what: unknown): boolean {
    return what === this.shown && monoNow() - this.since >= DEAF_MS;
  }
}
