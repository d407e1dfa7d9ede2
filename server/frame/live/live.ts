/** What lives for seconds and is shared by all processes. It may be lost at any time: no coin depends on it. */
export interface Live {
  get(key: string): Promise<string | null>;
  set(key: string, value: string, ms: number): Promise<void>;
  remove(key: string): Promise<void>;
  /** Replaces the value in one step, but only if it is the expected one. Null stands for none, on either side. */
  swap(key: string, expected: string | null, value: string | null, ms: number): Promise<boolean>;
  /** Counts one more, or `by` more, in a window of `ms`, which opens with the first. */
  count(key: string, ms: number, by?: number): Promise<{ count: number; msLeft: number }>;

  /** A list holds named entries, each of which runs out by itself. */
  enter(list: string, name: string, value: string, ms: number): Promise<void>;
  /** Takes all these entries out in one step; false, and none of them, if one is not there. */
  leave(list: string, ...names: string[]): Promise<boolean>;
  entry(list: string, name: string): Promise<string | null>;
  /** Any number of them, at the cost of one. */
  entries(list: string, names: readonly string[]): Promise<(string | null)[]>;
  /** May count entries that ran out within the last second. */
  size(list: string): Promise<number>;
  /** The entries whose names follow `after`, in their order. */
  page(list: string, after: string, most: number): Promise<[name: string, value: string][]>;

  /** Reaches whoever listens just now, in any process. */
  publish(channel: string, text: string): Promise<void>;
  /** Gives what ends the listening. */
  subscribe(channel: string, listener: (text: string) => void): Promise<() => void>;

  close(): Promise<void>;
}

/** This process's listeners by channel. */
export class Listeners {
  private readonly byChannel = new Map<string, Set<(text: string) => void>>();

  add(channel: string, listener: (text: string) => void): void {
    this.byChannel.set(channel, (this.byChannel.get(channel) ?? new Set()).add(listener));
  }

  /** True when it was the channel's last. */
  remove(channel: string, listener: (text: string) => void): boolean {
    const listeners = this.byChannel.get(channel);
    listeners?.delete(listener);
    return listeners?.size === 0 && this.byChannel.delete(channel);
  }

  tell(channel: string, text: string): void {
    for (const listener of [...(this.byChannel.get(channel) ?? [])]) listener(text);
  }
}
