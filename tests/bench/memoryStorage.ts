interface Write {
  at: number;
  key: string;
  before: string | null;
}

/** No battery takes more of a storage with it, ms. */
const LONGEST_LOSS = 60_000;

/** A local storage for Node. */
export class MemoryStorage implements Storage {
  /** Which writes find no room. */
  refuses: (key: string, text: string) => boolean = () => false;
  private readonly entries = new Map<string, string>();
  private readonly now?: () => number;
  private writes: Write[] = [];

  /** Only a storage that has a clock, in ms, can go back. */
  constructor(now?: () => number) {
    this.now = now;
  }

  get length(): number {
    return this.entries.size;
  }
  key(index: number): string | null {
    return [...this.entries.keys()][index] ?? null;
  }
  getItem(key: string): string | null {
    return this.entries.get(key) ?? null;
  }
  setItem(key: string, value: string): void {
    if (this.refuses(key, value)) throw new Error('The storage is full.');
    this.note(key);
    this.entries.set(key, String(value));
  }
  removeItem(key: string): void {
    this.note(key);
    this.entries.delete(key);
  }
  clear(): void {
    for (const key of this.entries.keys()) this.removeItem(key);
  }

  /** Undoes all that was written after a time: browsers write their storage to the disk only now and then. */
  goBackTo(time: number): void {
    for (const { at, key, before } of this.writes.splice(0).reverse()) {
      if (at <= time) break;
      if (before === null) this.entries.delete(key);
      else this.entries.set(key, before);
    }
  }

  private note(key: string): void {
    if (!this.now) return;
    const at = this.now();
    if (this.writes.length > 0 && this.writes[0].at < at - 2 * LONGEST_LOSS) {
      this.writes = this.writes.filter((write) => write.at >= at - LONGEST_LOSS);
    }
    this.writes.push({ at, key, before: this.getItem(key) });
  }
}
