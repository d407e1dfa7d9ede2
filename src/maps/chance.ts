export const randomBelow = (count: number): number => Math.floor(Math.random() * count);

/** One of a list that is not empty. */
export const randomOf = <T>(list: readonly T[]): T => list[randomBelow(list.length)];
