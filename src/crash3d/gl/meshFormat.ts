/** The file format of a car that can crash in 3D. Lengths are mesh units; the nose points to -x, and y is up. */

import { fieldsOf, isRecord } from '../../core/json';

/** Body, four wheels, bonnet, two bumpers, four doors, light bar; a part's number is its place here. */
export const PART_NAMES = [
  'govde',
  'tek_on_a',
  'tek_on_b',
  'tek_ar_a',
  'tek_ar_b',
  'kaput',
  'tampon_on',
  'tampon_ar',
  'kapi_on_a',
  'kapi_ar_a',
  'kapi_on_b',
  'kapi_ar_b',
  'bar',
] as const;
export type PartName = (typeof PART_NAMES)[number];

export type Triple = readonly [x: number, y: number, z: number];
export type Range = readonly [first: number, count: number];
type Region = readonly [x: number, y: number, w: number, h: number];

/** Three 16-bit positions within the level's box, then two bytes of an octahedral normal. */
export const VERTEX_BYTES = 8;

/** A level of detail: vertices and 16-bit indices in base64, their counts, the box, and each part's run of indices. */
export interface MeshLevel {
  v: string;
  i: string;
  n: number;
  ni: number;
  mn: Triple;
  mx: Triple;
  p: Record<number, Range | undefined>;
}

export interface CarMesh {
  parca: readonly string[];
  /** The fine level, and the coarse one. */
  yuksek: MeshLevel;
  dusuk?: MeshLevel;
  /** The body box, the pixels of the side picture in a unit, and the front and the rear hub. */
  arac: Record<'xmn' | 'xmx' | 'ymn' | 'ymx' | 'zmn' | 'zmx' | 'sprPxBirim', number> &
    Record<'tekerOn' | 'tekerAr', readonly [x: number, y: number]>;
  /** The atlas's size, its pixels in a unit, and the views of both sides, the top, the front and the back. */
  atlas: { w: number; h: number; pxm: number; bolge: Record<'yanA' | 'yanB' | 'ust' | 'on' | 'arka', Region> };
  /** The name of the atlas's picture. */
  doku: string;
  /** The middle of each part. */
  merkez: Record<string, Triple | undefined>;
}

/** Tells one of the game's own mesh files from whatever else a network may answer with. */
export function isCarMesh(value: unknown): value is CarMesh {
  const { parca, yuksek, arac, atlas, doku, merkez } = fieldsOf(value);
  return Array.isArray(parca) && typeof doku === 'string' && [yuksek, arac, atlas, merkez].every(isRecord);
}

export function kuB64(text: string): Uint8Array<ArrayBuffer> {
  const letters = atob(text);
  const bytes = new Uint8Array(letters.length);
  for (let i = 0; i < bytes.length; i++) bytes[i] = letters.charCodeAt(i);
  return bytes;
}

/** The x, y and z of every vertex of a level. */
export function positionsOf({ v, n, mn, mx }: MeshLevel): Float32Array {
  const bytes = new DataView(kuB64(v).buffer);
  const at = new Float32Array(3 * n);
  for (let vertex = 0, i = 0; vertex < n; vertex++) {
    for (let axis = 0; axis < 3; axis++, i++) {
      const code = Math.max(-1, bytes.getInt16(vertex * VERTEX_BYTES + 2 * axis, true) / 32767);
      at[i] = mn[axis] + (code * 0.5 + 0.5) * (mx[axis] - mn[axis]);
    }
  }
  return at;
}

/** The numbers of the parts, and of their groups. */
export const PART = {
  body: 0,
  frontWheels: [1, 2],
  rearWheels: [3, 4],
  wheels: [1, 2, 3, 4],
  bonnet: 5,
  bumpers: [6, 7],
  doors: [8, 9, 10, 11],
  bar: 12,
} as const;
