// Cuts the frames of a structure to the part that they need, and lays them out in strips.
import sharp from 'sharp';
import { laneGroundY } from '../../src/render/lanes';
import type { Run } from '../lib/job';
import { savePicture } from '../lib/webp';
import { SCALE, STAGE, STANDS } from './stage';

/** In a row. */
export const COLUMNS = 3;
/** The reduced copy, as a share of the full one. */
const REDUCED = 0.4;
const MARGIN = 1;

/** A strip's frames: their number, size and anchor in design units, and the lane on which that stands. */
export type Strip = Record<'n' | 'fw' | 'fh' | 'ax' | 'ay' | 'lm', number>;

/** The smallest box, in whole design units, that holds what any of the pictures shows. */
async function commonBox(
  pictures: readonly Buffer[],
): Promise<[left: number, top: number, right: number, bottom: number]> {
  const box: [number, number, number, number] = [STAGE.w, STAGE.h, 0, 0];
  for (const picture of pictures) {
    const { data, info } = await sharp(picture).extractChannel(3).raw().toBuffer({ resolveWithObject: true });
    for (let i = data.findIndex(Boolean); i >= 0 && i < data.length; i++) {
      if (!data[i]) continue;
      const [x, y] = [(i % info.width) / SCALE, Math.floor(i / info.width) / SCALE];
      box[0] = Math.min(box[0], x);
      box[1] = Math.min(box[1], y);
      box[2] = Math.max(box[2], x);
      box[3] = Math.max(box[3], y);
    }
  }
  return [
    Math.floor(box[0]) - MARGIN,
    Math.floor(box[1]) - MARGIN,
    Math.ceil(box[2]) + MARGIN,
    Math.ceil(box[3]) + MARGIN,
  ];
}

export async function saveStrip(name: string, frames: readonly string[], lm: number, run: Run): Promise<Strip> {
  const pictures = frames.map((frame) => Buffer.from(frame, 'base64'));
  const [left, top, right, bottom] = await commonBox(pictures);
  const [fw, fh] = [right - left, bottom - top];
  const [width, height] = [fw * SCALE, fh * SCALE];
  const columns = Math.min(COLUMNS, pictures.length);
  const cut = pictures.map(async (picture, i) => ({
    input: await sharp(picture)
      .extract({ left: left * SCALE, top: top * SCALE, width, height })
      .png()
      .toBuffer(),
    left: (i % columns) * width,
    top: Math.floor(i / columns) * height,
  }));
  const sheet = { width: columns * width, height: Math.ceil(pictures.length / columns) * height };
  const image = await sharp({ create: { ...sheet, channels: 4, background: '#0000' } })
    .composite(await Promise.all(cut))
    .png()
    .toBuffer();
  await savePicture(sharp(image), `collapse/${name}`, run, 84);
  const [w, h] = [sheet.width, sheet.height].map((pixels) => Math.round(pixels * REDUCED));
  await savePicture(sharp(image).resize(w, h, { fit: 'fill' }), `collapse/${name}_lo`, run, 80);
  return { n: pictures.length, fw, fh, ax: STAGE.x - left, ay: Math.round(laneGroundY(lm, STAGE.horizon)) - top, lm };
}

export const laneOf = (letter: string): number => (letter === 'T' ? STANDS.sign : STANDS.structure);
