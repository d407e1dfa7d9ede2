// Cuts the frames of a structure to the part that they need, and lays them out in strips.
import sharp from 'sharp';
import { STRIP_LAYOUT } from '../../src/crash3d/collapse/strips';
import { laneGroundY } from '../../src/render/lanes';
import type { Run } from '../lib/job';
import { picture as pictureFile, target } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { type Box, boxesOf } from './boxes';
import { STAGE, STANDS } from './stage';

const { columns: COLUMNS, scale: SCALE, reduced: REDUCED } = STRIP_LAYOUT;
const MARGIN = 1;

/** A strip's frames: their number, size and anchor in design units, the lane on which that stands, and what they show. */
export type Strip = Record<'n' | 'fw' | 'fh' | 'ax' | 'ay' | 'lm', number> & Record<'kutu' | 'fark', Box[]>;

/** The smallest box, in whole design units, that holds what any of the pictures shows. */
async function commonBox(
  pictures: readonly Buffer[],
): Promise<[left: number, top: number, right: number, bottom: number]> {
  let [left, top, right, bottom] = [STAGE.w, STAGE.h, 0, 0];
  for (const picture of pictures) {
    const { channels } = await sharp(picture).stats();
    if (channels[3].max === 0) continue;
    const { info } = await sharp(picture).trim({ threshold: 0 }).toBuffer({ resolveWithObject: true });
    const [x, y] = [-(info.trimOffsetLeft ?? 0) / SCALE, -(info.trimOffsetTop ?? 0) / SCALE];
    [left, top] = [Math.min(left, x), Math.min(top, y)];
    [right, bottom] = [Math.max(right, x + info.width / SCALE), Math.max(bottom, y + info.height / SCALE)];
  }
  return [Math.floor(left) - MARGIN, Math.floor(top) - MARGIN, Math.ceil(right) + MARGIN, Math.ceil(bottom) + MARGIN];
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
  const boxes = await boxesOf(target(pictureFile(`collapse/${name}`), run), pictures.length, fw, fh);
  const ay = Math.round(laneGroundY(lm, STAGE.horizon)) - top;
  return { n: pictures.length, fw, fh, ax: STAGE.x - left, ay, lm, ...boxes };
}

export const laneOf = (letter: string): number => (letter === 'T' ? STANDS.sign : STANDS.structure);
