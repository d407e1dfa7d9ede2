/** The mesh of a structure that comes down. Metres: x along the road, y up from the ground, z towards the viewer. */

import { fieldsOf } from '../../core/json';
import type { Range, Triple } from '../gl/meshFormat';

/** Three 16-bit positions within the mesh's box, two bytes of an octahedral normal, four of colour. */
export const COLLAPSE_VERTEX_BYTES = 12;

/** Tank, roof, bottom, walkway, upper and lower lattice, front legs; of a fuel station, roof, columns, ground, shop. */
export type PartKind =
  'tank' | 'cati' | 'dip' | 'pist' | 'kafesU' | 'kafesA' | 'kafesAOn' | 'kolonOn' | 'kolonAr' | 'zemin' | 'dukkan';

/** A rigid part: the middle of its box, the box's axes one after another, half its size, and its runs of indices. */
export interface CollapsePart {
  tip: PartKind;
  c: Triple;
  R: readonly number[];
  e: Triple;
  r: readonly Range[];
}

export interface CollapseMesh {
  mn: Triple;
  mx: Triple;
  nV: number;
  nI: number;
  /** Vertices, and 16-bit indices, in base64. */
  v: string;
  i: string;
  /** All parts, and the fewer of the coarse level. */
  P: readonly CollapsePart[];
  G: readonly CollapsePart[];
}

/** Tells one of the game's own files from whatever else a network may answer with. */
export function isCollapseMesh(value: unknown): value is CollapseMesh {
  const { v, i, P, G } = fieldsOf(value);
  return typeof v === 'string' && typeof i === 'string' && Array.isArray(P) && Array.isArray(G);
}
