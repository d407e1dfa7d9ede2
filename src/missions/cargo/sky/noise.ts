/** Chance that depends on nothing but its place: the same sky in every frame and on every device. */

/** A value in [0, 1) for a pair of whole numbers. */
export function kuAtmHash(a: number, b: number): number {
  let h = (Math.imul(a, 374761393) + Math.imul(b, 668265263)) | 0;
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 2 ** 32;
}

const SEED_STRIDE = 977;

/** Smooth noise in [0, 1). */
export function kuAtmN2(x: number, y: number, seed: number): number {
  const [xi, yi] = [Math.floor(x), Math.floor(y)];
  const [xf, yf] = [x - xi, y - yi];
  const u = xf * xf * (3 - 2 * xf);
  const v = yf * yf * (3 - 2 * yf);
  const row = yi + SEED_STRIDE * seed;
  const a = kuAtmHash(xi, row);
  const b = kuAtmHash(xi + 1, row);
  const c = kuAtmHash(xi, row + 1);
  const d = kuAtmHash(xi + 1, row + 1);
  return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
}

/** Noise of several sizes on top of each other, in [0, 1). */
export function kuAtmFbm(x: number, y: number, seed: number, octaves: number): number {
  let [sum, total, amplitude, frequency] = [0, 0, 0.5, 1];
  for (let i = 0; i < octaves; i++) {
    sum += amplitude * kuAtmN2(x * frequency, y * frequency, seed + 3 * i);
    total += amplitude;
    amplitude /= 2;
    frequency *= 2.07;
  }
  return sum / total;
}
