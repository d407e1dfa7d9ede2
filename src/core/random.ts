/** A uniform draw. It and the three below take from the game's general source of chance. */
export const between = (low: number, high: number): number => low + Math.random() * (high - low);

/** True with this probability. */
export const chance = (probability: number): boolean => Math.random() < probability;

export const randomBelow = (count: number): number => Math.floor(Math.random() * count);

/** One of a list that is not empty. */
export const randomOf = <T>(list: readonly T[]): T => list[randomBelow(list.length)];

/** A seeded source of draws in 0..1: the same sequence on every device, apart from the general one. */
export function mulberry32(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

/** A uniform draw from −`reach` to `reach`. */
export const spread = (reach: number): number => (2 * Math.random() - 1) * reach;

/** Seeded white noise from −1 to 1, cheap enough to fill sound buffers while the game runs. */
export function seededNoise(seed: number): () => number {
  let state = seed;
  return () => {
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return state / 2 ** 31 - 1;
  };
}
