/**
 * Scenery noise: a value in [0, 1) that depends on nothing but `i`, so a place along the road looks the same on every
 * pass. Rivals derive a race's sky from it too: every device must compute the same value.
 */
export function hash(i: number): number {
  const s = Math.sin(127.1 * i + 311.7) * 43758.5453;
  return s - Math.floor(s);
}

/** A repeatable stream of numbers in [0, 1), for pictures that must come out alike at every bake. */
function gok2Rnd(seed: number): () => number {
  let state = seed >>> 0 || 1;
  return () => {
    state = (1664525 * state + 1013904223) % 2 ** 32;
    return state / 2 ** 32;
  };
}

export { gok2Rnd as seededRandom };

/** The skyline's generator: the same recurrence as the storm sky's. */
export const sehir2Rnd = gok2Rnd;
