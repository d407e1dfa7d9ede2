/** A picture as red, green and blue floats, row by row. */
export interface Plane {
  w: number;
  h: number;
  rgb: Float32Array;
}

export const clamp = (value: number, low = 0, high = 1): number => Math.min(high, Math.max(low, value));

/** The same numbers in every run, so that a picture comes out the same. */
export function seededRandom(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

/** A blurred copy: three passes of a running mean come close to a gaussian. */
export function blur({ w, h, rgb }: Plane, sigma: number): Float32Array {
  const radius = Math.max(1, Math.round(sigma * 0.98));
  const result = Float32Array.from(rgb);
  const across = new Float32Array(rgb.length);
  const line = (from: Float32Array, to: Float32Array, start: number, step: number, length: number) => {
    for (let c = 0; c < 3; c++) {
      const at = (i: number) => from[(start + clamp(i, 0, length - 1) * step) * 3 + c];
      let sum = 0;
      for (let i = -radius; i <= radius; i++) sum += at(i);
      for (let i = 0; i < length; i++) {
        to[(start + i * step) * 3 + c] = sum / (2 * radius + 1);
        sum += at(i + radius + 1) - at(i - radius);
      }
    }
  };
  for (let pass = 0; pass < 3; pass++) {
    for (let y = 0; y < h; y++) line(result, across, y * w, 1, w);
    for (let x = 0; x < w; x++) line(across, result, x, w, h);
  }
  return result;
}
