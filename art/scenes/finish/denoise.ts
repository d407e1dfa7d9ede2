// Removes path-tracing noise from two half renders of one picture. Around each pixel, colour is fitted as a linear
// function of albedo, normal, depth and position. A neighbour weighs more the more alike its patch is, measured
// against the noise, which the difference of the two halves tells.
import type { Passes } from './exr';
import { clamp, type Plane } from './plane';

const PATCH = 2; // radius of the patches that are compared
const TILE = 48;
const GUIDES = ['DiffCol.R', 'DiffCol.G', 'DiffCol.B', 'Normal.X', 'Normal.Y', 'Normal.Z'];
/** The guides and depth. */
const FEATURES = GUIDES.length + 1;
/** Terms of the fit: a constant, the features, x and y. */
const TERMS = FEATURES + 3;
/** Sums kept for each pixel: a triangle of the normal equations and three right-hand sides. */
const SUMS = (TERMS * (TERMS + 1)) / 2 + TERMS * 3;

const squash = (light: number) => Math.log1p(20 * Math.max(0, light));
const expand = (squashed: number) => Math.expm1(Math.max(0, squashed)) / 20;

interface Samples {
  w: number;
  h: number;
  /** Squashed, so that lamps don't rule the fit. */
  colour: Float32Array;
  variance: Float32Array;
  features: Float32Array;
}

interface Tile {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** Folds the values within `radius` of a pixel into one. */
function around(values: Float32Array, w: number, i: number, radius: number, take: 'max' | 'mean'): number {
  const x = i % w;
  const y = Math.floor(i / w);
  let sum = 0;
  let max = 0;
  let count = 0;
  for (let v = Math.max(0, y - radius); v <= Math.min(values.length / w - 1, y + radius); v++) {
    for (let u = Math.max(0, x - radius); u <= Math.min(w - 1, x + radius); u++, count++) {
      sum += values[v * w + u];
      max = Math.max(max, values[v * w + u]);
    }
  }
  return take === 'max' ? max : sum / count;
}

function merge(first: Passes, second: Passes): Samples {
  const { w, h } = first;
  const colour = new Float32Array(w * h * 3);
  const features = new Float32Array(w * h * FEATURES);
  const difference = new Float32Array(w * h);
  const [a, b] = [first, second].map(({ channels }) => ['R', 'G', 'B'].map((c) => channels[`Combined.${c}`]));
  const [lightA, lightB] = [a, b].map(([red, green, blue]) => red.map((value, i) => value + green[i] + blue[i]));
  // Stray bright paths: no pixel may outshine the pixels round its place in the other half.
  const tame = (own: Float32Array, other: Float32Array, i: number) =>
    Math.min(1, (1.05 * around(other, w, i, 1, 'max') + 0.01) / Math.max(1e-6, own[i]));

  for (let i = 0; i < w * h; i++) {
    const keepA = tame(lightA, lightB, i);
    const keepB = tame(lightB, lightA, i);
    let squares = 0;
    for (let c = 0; c < 3; c++) {
      colour[i * 3 + c] = squash((a[c][i] * keepA + b[c][i] * keepB) / 2);
      squares += (squash(a[c][i] * keepA) - squash(b[c][i] * keepB)) ** 2 / 12;
    }
    difference[i] = Math.min(squares, 0.5);
    for (let k = 0; k < GUIDES.length; k++) {
      features[i * FEATURES + k] = (first.channels[GUIDES[k]][i] + second.channels[GUIDES[k]][i]) / 2;
    }
    features[i * FEATURES + GUIDES.length] = Math.log(clamp(first.channels['Depth.Z'][i], 0.1, 1e4)) * 2;
  }
  // The larger of a wide and a narrow mean, so that small bright things count as noisy too.
  const variance = difference.map(
    (_, i) => Math.max(around(difference, w, i, 1, 'mean'), around(difference, w, i, 3, 'mean')) + 1e-5,
  );
  return { w, h, colour, variance, features };
}

const STRIDE = TILE + PATCH * 2;
const pixelDistance = new Float32Array(STRIDE * STRIDE);
const rowDistance = new Float32Array(STRIDE * STRIDE);
const patchDistance = new Float32Array(TILE * TILE);

/** Fills `patchDistance`: how unlike each pixel's patch is to the one (dx, dy) away, beyond what noise explains. */
function comparePatches({ w, h, colour, variance }: Samples, tile: Tile, dx: number, dy: number): void {
  const span = PATCH * 2;
  for (let j = 0; j < tile.h + span; j++) {
    const y = clamp(tile.y + j - PATCH, 0, h - 1);
    const otherY = clamp(y + dy, 0, h - 1);
    let sum = 0;
    for (let i = 0; i < tile.w + span; i++) {
      const x = clamp(tile.x + i - PATCH, 0, w - 1);
      const p = y * w + x;
      const q = otherY * w + clamp(x + dx, 0, w - 1);
      const red = colour[p * 3] - colour[q * 3];
      const green = colour[p * 3 + 1] - colour[q * 3 + 1];
      const blue = colour[p * 3 + 2] - colour[q * 3 + 2];
      const excess = (red * red + green * green + blue * blue) / 3 - variance[p] - Math.min(variance[p], variance[q]);
      pixelDistance[j * STRIDE + i] = excess / (0.0004 + 0.5 * (variance[p] + variance[q]));
      sum += pixelDistance[j * STRIDE + i];
      if (i < span) continue;
      rowDistance[j * STRIDE + i - span] = sum;
      sum -= pixelDistance[j * STRIDE + i - span];
    }
  }
  for (let i = 0; i < tile.w; i++) {
    let sum = 0;
    for (let j = 0; j < tile.h + span; j++) {
      sum += rowDistance[j * STRIDE + i];
      if (j < span) continue;
      patchDistance[(j - span) * TILE + i] = sum / (span + 1) ** 2;
      sum -= rowDistance[(j - span) * STRIDE + i];
    }
  }
}

const terms = new Float64Array(TERMS);

/** Adds the neighbour (dx, dy) of every pixel of the tile to that pixel's fit. */
function addNeighbour(samples: Samples, tile: Tile, dx: number, dy: number, radius: number, sums: Float32Array): void {
  const { w, h, colour, features } = samples;
  terms[0] = 1;
  terms[TERMS - 2] = dx / radius;
  terms[TERMS - 1] = dy / radius;
  for (let j = Math.max(0, -tile.y - dy); j < Math.min(tile.h, h - tile.y - dy); j++) {
    for (let i = Math.max(0, -tile.x - dx); i < Math.min(tile.w, w - tile.x - dx); i++) {
      let unlike = Math.max(0, patchDistance[j * TILE + i]);
      if (unlike > 4) continue;
      const p = (tile.y + j) * w + tile.x + i;
      const q = p + dy * w + dx;
      for (let k = 0; k < FEATURES; k++) {
        const step = features[q * FEATURES + k] - features[p * FEATURES + k];
        terms[k + 1] = step;
        unlike += step * step * 3;
      }
      if (unlike > 5) continue;
      const weight = Math.exp(-unlike);
      let at = (j * TILE + i) * SUMS;
      for (let k = 0; k < TERMS; k++) {
        const weighted = terms[k] * weight;
        // On smooth ground and in the sky most features don't change at all.
        if (Math.abs(weighted) < 1e-4) {
          at += k + 4;
          continue;
        }
        for (let m = 0; m <= k; m++) sums[at++] += weighted * terms[m];
        for (let c = 0; c < 3; c++) sums[at++] += weighted * colour[q * 3 + c];
      }
    }
  }
}

const matrix = new Float64Array(TERMS * TERMS);
const sides = new Float64Array(TERMS * 3);

/** Solves one pixel's fit by Cholesky's method. The constant terms, its colour, end up in `sides[0..2]`. */
function solve(sums: Float32Array, start: number): void {
  let at = start;
  for (let k = 0; k < TERMS; k++) {
    for (let m = 0; m <= k; m++) matrix[k * TERMS + m] = sums[at++];
    matrix[k * TERMS + k] += k ? 0.012 * sums[start] + 0.03 : 1e-6;
    for (let c = 0; c < 3; c++) sides[k * 3 + c] = sums[at++];
  }
  for (let k = 0; k < TERMS; k++) {
    for (let m = 0; m <= k; m++) {
      let rest = matrix[k * TERMS + m];
      for (let z = 0; z < m; z++) rest -= matrix[k * TERMS + z] * matrix[m * TERMS + z];
      matrix[k * TERMS + m] = k === m ? Math.sqrt(Math.max(1e-9, rest)) : rest / matrix[m * TERMS + m];
    }
  }
  for (let c = 0; c < 3; c++) {
    for (let k = 0; k < TERMS; k++) {
      for (let z = 0; z < k; z++) sides[k * 3 + c] -= matrix[k * TERMS + z] * sides[z * 3 + c];
      sides[k * 3 + c] /= matrix[k * TERMS + k];
    }
    for (let k = TERMS - 1; k >= 0; k--) {
      for (let z = k + 1; z < TERMS; z++) sides[k * 3 + c] -= matrix[z * TERMS + k] * sides[z * 3 + c];
      sides[k * 3 + c] /= matrix[k * TERMS + k];
    }
  }
}

/** A fit must not leave the range of the colours close by, or lamps get dark rims. */
function withinNeighbours({ w, h, colour }: Samples, x: number, y: number, c: number, value: number): number {
  let low = Number.POSITIVE_INFINITY;
  let high = 0;
  for (let v = Math.max(0, y - 1); v <= Math.min(h - 1, y + 1); v++) {
    for (let u = Math.max(0, x - 1); u <= Math.min(w - 1, x + 1); u++) {
      low = Math.min(low, colour[(v * w + u) * 3 + c]);
      high = Math.max(high, colour[(v * w + u) * 3 + c]);
    }
  }
  return clamp(value, low, high);
}

/** `radius` is how far a pixel looks for help; time grows with its square. */
export function denoise(first: Passes, second: Passes, radius = 7): Plane {
  const samples = merge(first, second);
  const { w, h } = samples;
  const rgb = new Float32Array(w * h * 3);
  const sums = new Float32Array(TILE * TILE * SUMS);
  for (let y = 0; y < h; y += TILE) {
    for (let x = 0; x < w; x += TILE) {
      const tile = { x, y, w: Math.min(TILE, w - x), h: Math.min(TILE, h - y) };
      sums.fill(0);
      for (let dy = -radius; dy <= radius; dy++) {
        for (let dx = -radius; dx <= radius; dx++) {
          if (Math.hypot(dx, dy) > radius + 0.5) continue;
          comparePatches(samples, tile, dx, dy);
          addNeighbour(samples, tile, dx, dy, radius, sums);
        }
      }
      for (let j = 0; j < tile.h; j++) {
        for (let i = 0; i < tile.w; i++) {
          solve(sums, (j * TILE + i) * SUMS);
          for (let c = 0; c < 3; c++) {
            rgb[((y + j) * w + x + i) * 3 + c] = expand(withinNeighbours(samples, x + i, y + j, c, sides[c]));
          }
        }
      }
    }
  }
  return { w, h, rgb };
}
