/** The pictures of what falls. Nothing is set up before they are there. */

import { KU_YK_ATLAS } from '../../../crash3d/collapse/strips.data';
import { fewEffects } from '../../../crash3d/view';
import { imgFailed, imgOk, PRE_DECODE } from '../../../shell/images';
import type { StructureName } from './types';

/** Design units within a frame. */
export type FrameBox = readonly [x: number, y: number, w: number, h: number];

export interface FramedStrip {
  key: string;
  n: number;
  fw: number;
  fh: number;
  ax: number;
  ay: number;
  /** What each frame shows, and where it differs from the one before it. */
  kutu: readonly FrameBox[];
  fark: readonly FrameBox[];
}

/** About the anchor: a turn, a shift in design units, and a factor on the size. */
export type Motion = readonly [degrees: number, x: number, y: number, size: number];

interface Strip extends Omit<FramedStrip, 'key'> {
  /** The lane on which it stands. */
  lm: number;
  ara?: readonly Motion[];
}

const ATLAS: Readonly<Record<string, Strip | undefined>> = KU_YK_ATLAS;

/** A strip with its file, which is chosen when it is first asked for: small with few effects. */
export interface StripPicture extends Strip {
  key: string;
  file: string | null;
}

export interface Layers {
  back: StripPicture;
  /** What has fallen lies before the cars. */
  front: StripPicture;
  ground: StripPicture;
  sign: StripPicture;
}

function pictureOf(key: string): StripPicture | null {
  const strip = ATLAS[key];
  return strip ? { ...strip, key, file: null } : null;
}

function layersOf(type: StructureName): Layers | null {
  const [back, front, ground, sign] = ['', 'R', 'G', 'T'].map((letter) => pictureOf(type + letter));
  return back && front && ground && sign && { back, front, ground, sign };
}

const KU_YK_IM: Readonly<Record<StructureName, Layers | null>> = {
  Y1: layersOf('Y1'),
  Y1B: layersOf('Y1B'),
  Y2: layersOf('Y2'),
  Y3: null,
  Y4: null,
  Y5: null,
};

/** Null for a kind that has no pictures. */
export const kuYkAtlas = (type: StructureName): Layers | null => KU_YK_IM[type];

export function fileOf(picture: StripPicture): string {
  if (!picture.file) {
    picture.file = `collapse/${picture.key}${fewEffects() ? '_lo' : ''}`;
    // Its first frame must not stall the fall.
    PRE_DECODE.add(picture.file);
  }
  return picture.file;
}

export const isReady = (picture: StripPicture): boolean => imgOk(fileOf(picture));

/** Whether all its pictures can be drawn. Asking begins to load them. */
export function kuYkAtlasHazir(type: StructureName): boolean {
  const layers = kuYkAtlas(type);
  if (!layers) return false;
  const { back, front, ground, sign } = layers;
  const [a, b, c, d] = [isReady(back), isReady(front), isReady(ground), isReady(sign)];
  return a && b && c && d;
}

/** One of them has been given up. */
export function kuYkAtlasHata(type: StructureName): boolean {
  const layers = kuYkAtlas(type);
  return layers !== null && Object.values(layers).some((picture) => imgFailed(fileOf(picture)));
}
