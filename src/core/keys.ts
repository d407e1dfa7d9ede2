/** A number, a text, or a list that never changes. */
type KeyPart = string | number | readonly number[];

const MOST_KEYS = 2048;

const keys = new Map<string, Map<KeyPart, string>>();
let count = 0;

/** The text `first|second`, made only once: a cache that is asked in every frame is spared building and hashing it. */
export function joinKey(first: string, second: KeyPart): string {
  const known = keys.get(first)?.get(second);
  if (known) return known;
  if (++count > MOST_KEYS) {
    keys.clear();
    count = 1;
  }
  const key = `${first}|${second}`;
  keys.set(first, (keys.get(first) ?? new Map<KeyPart, string>()).set(second, key));
  return key;
}
