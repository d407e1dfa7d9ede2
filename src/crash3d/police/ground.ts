/** Keeps a wreck's lowest point on the road. */

import { fromAngles, upright } from '../body/vectors';
import { kuB64, type MeshLevel, PART_NAMES, positionsOf } from '../gl/meshFormat';
import { patrol } from '../patrolMesh';
import { kuPlLo } from './renderer';
import { KU_PL_CFG } from './settings.data';
import type { Wreck } from './state';

/** For each part of a level, the x, y and z of its vertices as seen from the pivot. */
const POINTS = new WeakMap<MeshLevel, Float32Array[]>();

const turn = upright();

function pointsOf(level: MeshLevel): Float32Array[] {
  const { X0, Y0, pivY } = KU_PL_CFG;
  const at = positionsOf(level);
  const indices = new Uint16Array(kuB64(level.i).buffer);
  return PART_NAMES.map((_, part) => {
    const [first, count] = level.p[part] ?? [0, 0];
    const vertices = new Set(indices.subarray(first, first + count));
    const points = new Float32Array(3 * vertices.size);
    let i = 0;
    for (const vertex of vertices) {
      points[i++] = -(at[3 * vertex] + X0);
      points[i++] = at[3 * vertex + 1] + Y0 - pivY;
      points[i++] = -at[3 * vertex + 2];
    }
    return points;
  });
}

export function kuPlNokta(coarse: boolean): readonly Float32Array[] | null {
  const level = (coarse && patrol.mesh?.dusuk) || patrol.mesh?.yuksek;
  if (!level) return null;
  if (!POINTS.has(level)) POINTS.set(level, pointsOf(level));
  return POINTS.get(level) ?? null;
}

/** The same for the body's box. */
export function kuPlYarKutu(rx: number, rz: number): number {
  const [length, height, width] = KU_PL_CFG.ham;
  const level = Math.abs(Math.cos(rz));
  return Math.abs(Math.sin(rz)) * length + level * (Math.abs(Math.cos(rx)) * height + Math.abs(Math.sin(rx)) * width);
}

/** The pivot's height at which the turned car touches the road, without the parts of `mask`. */
export function kuPlYar(rx: number, rz: number, ry: number, mask: number, coarse: boolean): number {
  const parts = kuPlNokta(coarse);
  fromAngles(turn, rx, ry, rz);
  const a = turn[3];
  const b = turn[4];
  const c = turn[5];
  let lowest = Number.POSITIVE_INFINITY;
  for (let part = 0; parts && part < parts.length; part++) {
    if (mask & (1 << part)) continue;
    const at = parts[part];
    for (let i = 0; i < at.length; i += 3) lowest = Math.min(lowest, a * at[i] + b * at[i + 1] + c * at[i + 2]);
  }
  return Number.isFinite(lowest) ? -lowest : kuPlYarKutu(rx, rz);
}

export const restingHeight = ({ rx, rz, ry, maske, kk }: Wreck): number => kuPlYar(rx, rz, ry, maske, kuPlLo(kk));
