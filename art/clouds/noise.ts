// Repeatable noise in space, from which the clouds are carved.

/** A value in 0..1 for whole numbers. */
export function chance(x: number, y: number, z: number): number {
  let h = (Math.imul(x, 374761393) + Math.imul(y, 668265263) + Math.imul(z, 2147483629)) | 0;
  h = Math.imul(h ^ (h >>> 13), 1274126177);
  return ((h ^ (h >>> 16)) >>> 0) / 2 ** 32;
}

const ease = (t: number) => t * t * (3 - 2 * t);
const mix = (a: number, b: number, share: number) => a + (b - a) * share;

/** Smooth noise, 0..1. */
export function smooth(x: number, y: number, z: number): number {
  const [xi, yi, zi] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  const [u, v, w] = [ease(x - xi), ease(y - yi), ease(z - zi)];
  const edge = (dy: number, dz: number) => mix(chance(xi, yi + dy, zi + dz), chance(xi + 1, yi + dy, zi + dz), u);
  return mix(mix(edge(0, 0), edge(1, 0), v), mix(edge(0, 1), edge(1, 1), v), w);
}

/** Round lumps that touch each other: 1 in a lump's middle, 0 between them. */
export function lumps(x: number, y: number, z: number): number {
  const [xi, yi, zi] = [Math.floor(x), Math.floor(y), Math.floor(z)];
  let nearest = 1;
  for (let i = -1; i <= 1; i++)
    for (let j = -1; j <= 1; j++)
      for (let k = -1; k <= 1; k++) {
        const [cx, cy, cz] = [xi + i, yi + j, zi + k];
        const dx = cx + chance(cx, cy, cz) - x;
        const dy = cy + chance(cx + 57, cy, cz) - y;
        const dz = cz + chance(cx, cy + 57, cz) - z;
        nearest = Math.min(nearest, dx * dx + dy * dy + dz * dz);
      }
  return 1 - Math.sqrt(nearest);
}

/** A noise of several sizes on top of each other, 0..1. */
export function layered(noise: typeof smooth, x: number, y: number, z: number, octaves: number): number {
  let [sum, total, amplitude, size] = [0, 0, 1, 1];
  for (let i = 0; i < octaves; i++) {
    sum += amplitude * noise(x * size + 31 * i, y * size, z * size);
    total += amplitude;
    amplitude *= 0.5;
    size *= 2.1;
  }
  return sum / total;
}
