import { type Clock, MINUTE, SECOND } from '../clock';
import { Listeners, type Live } from './live';

/** Values that run out. Those that have are swept away in passing, at most every `sweepMs`. */
class Expiring<T> {
  private readonly entries = new Map<string, { value: T; until: number }>();
  private readonly clock: Clock;
  private readonly sweepMs: number;
  private sweptAt = 0;

  constructor(clock: Clock, sweepMs: number) {
    this.clock = clock;
    this.sweepMs = sweepMs;
  }

  find(name: string): { value: T; until: number } | undefined {
    const entry = this.entries.get(name);
    return entry && entry.until > this.clock.now() ? entry : undefined;
  }

  get(name: string): T | null {
    return this.find(name)?.value ?? null;
  }

  set(name: string, value: T | null, ms = 0): void {
    if (value === null) this.entries.delete(name);
    else this.swept().set(name, { value, until: this.clock.now() + ms });
  }

  swept(): Map<string, { value: T; until: number }> {
    const now = this.clock.now();
    if (now - this.sweptAt < this.sweepMs) return this.entries;
    this.sweptAt = now;
    for (const [name, { until }] of this.entries) if (until <= now) this.entries.delete(name);
    return this.entries;
  }
}

/** For one process. */
export function memoryLive(clock: Clock): Live {
  const values = new Expiring<string>(clock, MINUTE);
  const counts = new Expiring<number>(clock, MINUTE);
  const lists = new Map<string, Expiring<string>>();
  const listeners = new Listeners();
  const none = new Expiring<string>(clock, SECOND);
  const listNamed = (list: string) => lists.get(list) ?? none;
  let listsSweptAt = 0;

  function dropEmptyLists(): void {
    if (clock.now() - listsSweptAt < MINUTE) return;
    listsSweptAt = clock.now();
    for (const [list, entries] of lists) if (!entries.swept().size) lists.delete(list);
  }

  return {
    get: async (key) => values.get(key),
    set: async (key, value, ms) => values.set(key, value, ms),
    remove: async (key) => values.set(key, null),
    async swap(key, expected, value, ms) {
      if (values.get(key) !== expected) return false;
      values.set(key, value, ms);
      return true;
    },
    async count(key, ms, by = 1) {
      const window = counts.find(key);
      const msLeft = window ? window.until - clock.now() : 0;
      // More is left than there was when the host's clock has been set back.
      if (!window || msLeft > ms) {
        counts.set(key, by, ms);
        return { count: by, msLeft: ms };
      }
      window.value += by;
      return { count: window.value, msLeft };
    },

    async enter(list, name, value, ms) {
      dropEmptyLists();
      if (!lists.has(list)) lists.set(list, new Expiring(clock, SECOND));
      listNamed(list).set(name, value, ms);
    },
    async leave(list, ...names) {
      const entries = listNamed(list);
      if (!names.every((name) => entries.find(name))) return false;
      for (const name of names) entries.set(name, null);
      return true;
    },
    entry: async (list, name) => listNamed(list).get(name),
    entries: async (list, names) => names.map((name) => listNamed(list).get(name)),
    size: async (list) => listNamed(list).swept().size,
    async page(list, after, most) {
      const now = clock.now();
      const first: [string, string][] = [];
      for (const [name, { value, until }] of listNamed(list).swept()) {
        if (name <= after || until <= now || (first.length === most && name > first[most - 1][0])) continue;
        first.splice(first.findLastIndex(([other]) => other < name) + 1, 0, [name, value]);
        if (first.length > most) first.pop();
      }
      return first;
    },

    // As with Redis, a listener never runs inside the call that publishes.
    publish: async (channel, text) => queueMicrotask(() => listeners.tell(channel, text)),
    async subscribe(channel, listener) {
      listeners.add(channel, listener);
      return () => void listeners.remove(channel, listener);
    },

    close: async () => lists.clear(),
  };
}
