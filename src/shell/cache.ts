/** Whatever is kept only to save work says here how long it is needed, and is freed with all others of its scope. */
import { guard } from '../core/guard';

/**
 * - `menus`: no drive shows it; it goes when one begins.
 * - `drive`: no menu shows it; it goes when the drive ends.
 * - `view`: made for whichever of the two is on show; it goes at both moments.
 * - `lasting`: dear to make again, or small; it goes only when memory is short, as all the others do.
 * - `offChip`: the same for what the graphics chip never has, and so cannot lose: sounds, figures, a `readableSurface`.
 */
export const SCOPES = ['menus', 'drive', 'view', 'lasting', 'offChip'] as const;
export type Scope = (typeof SCOPES)[number];

interface CacheOptions<V> {
  scope: Scope;
  /** The most entries; the one stored first makes room. */
  limit?: number;
  /** Gives back the memory of an entry that goes. Only for values that nothing else holds on to. */
  free?(value: V): void;
  /** Whether an entry may go even during a race, when memory is critical. */
  spare?(value: V): boolean;
}

/** Frees what one holder has, and may tell how many entries that were. */
type Release = () => unknown;

const RELEASES: Record<Scope, Release[]> = { menus: [], drive: [], view: [], lasting: [], offChip: [] };
const SPARE_RELEASES: Release[] = [];
const PICTURE_LOSSES: Release[] = [];

/** A map that may be emptied between any two frames. */
export class Cache<K, V> extends Map<K, V> {
  private readonly options: CacheOptions<V>;

  constructor(options: CacheOptions<V>) {
    super();
    this.options = options;
    const { scope, spare } = options;
    onRelease(scope, () => this.drop(() => true));
    if (spare) SPARE_RELEASES.push(() => this.drop(spare));
  }

  override set(key: K, value: V): this {
    if (this.get(key) !== value) this.delete(key);
    super.set(key, value);
    if (this.size > (this.options.limit ?? Infinity)) {
      const [oldest] = this.keys();
      this.delete(oldest);
    }
    return this;
  }

  override delete(key: K): boolean {
    const value = this.get(key);
    if (value !== undefined) this.options.free?.(value);
    return super.delete(key);
  }

  override clear(): void {
    this.drop(() => true);
  }

  /** Stores a value and gives it back: `cache.get(key) ?? cache.keep(key, make())`. */
  keep(key: K, value: V): V {
    this.set(key, value);
    return value;
  }

  /** Like `get`, and the entry becomes the last to make room. */
  use(key: K): V | undefined {
    const value = this.get(key);
    if (value !== undefined && super.delete(key)) super.set(key, value);
    return value;
  }

  /** Takes out, without freeing it, what a new entry may be made from: the key's old one, or that which must make room. */
  protected take(key: K): V | undefined {
    const full = this.size >= (this.options.limit ?? Infinity);
    const [oldest] = this.keys();
    const goes = full && !this.has(key) ? oldest : key;
    const value = this.get(goes);
    super.delete(goes);
    return value;
  }

  /** Deletes the entries that pass a test, and tells how many. */
  drop(goes: (value: V, key: K) => boolean): number {
    const before = this.size;
    for (const [key, value] of this) if (goes(value, key)) this.delete(key);
    return before - this.size;
  }
}

/** Declares a cache. It stays registered for good, so make it once, at the top of a module. */
export const cache = <K, V>(options: CacheOptions<V>): Cache<K, V> => new Cache(options);

/** Declares a cache of one value, which is made at the first call and again after each release. */
export function cached<V>(scope: Scope, make: () => V): () => V {
  const made = cache<0, V>({ scope });
  return () => made.get(0) ?? made.keep(0, make());
}

/** Declares how to free what is kept in a record or a variable. */
export function onRelease(scope: Scope, release: Release): void {
  RELEASES[scope].push(release);
}

function runAll(releases: readonly Release[]): number {
  let count = 0;
  for (const release of releases) {
    const freed = guard(release);
    if (typeof freed === 'number') count += freed;
  }
  return count;
}

/** Frees all that these scopes hold, and tells how many entries went. */
export const releaseScopes = (...scopes: Scope[]): number => runAll(scopes.flatMap((scope) => RELEASES[scope]));

/** Declares how to forget painted pictures that no scope frees, or to begin anew what is half painted. */
export const onPicturesLost = (forget: Release): unknown => PICTURE_LOSSES.push(forget);

/** All that has been painted is blank, since the graphics chip has lost it: whoever draws it next paints it anew. */
export function forgetPictures(): void {
  releaseScopes('menus', 'drive', 'view', 'lasting');
  runAll(PICTURE_LOSSES);
}

/** Frees what a race can do without, and tells how many entries went. */
export const releaseSpare = (): number => runAll(SPARE_RELEASES);

/** The levels of the device's memory warnings. */
export const MEMORY_LOW = 10;
export const MEMORY_CRITICAL = 15;

type MemoryListener = (level: number, racing: boolean) => void;

/** The listeners to memory warnings, by name; `yaris` if also during a race. */
const ZQ_ONB = new Map<string, { fn: MemoryListener; yaris: boolean }>();

/**
 * "Cache registration", for what has no scope or must know the warning's level and whether a race is on. A second one
 * of a name replaces the first.
 */
export function ZQ_ONBELLEK_KAYIT(name: string, fn: MemoryListener, { yaris = false } = {}): boolean {
  if (!/^[a-z0-9_]{1,24}$/.test(name)) return false;
  ZQ_ONB.set(name, { fn, yaris });
  return true;
}

/** Tells the listeners of a memory warning, and how many took it without an error. */
export function releaseRegistered(level: number, racing: boolean): number {
  const due = [...ZQ_ONB.values()].filter(({ yaris }) => yaris || !racing);
  return runAll(
    due.map(({ fn }) => () => {
      fn(level, racing);
      return 1;
    }),
  );
}
