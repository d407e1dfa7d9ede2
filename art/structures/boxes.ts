// Tells what the frames of a strip show, so that the game copies no empty pixels.
import sharp from 'sharp';
import { STRIP_LAYOUT } from '../../src/crash3d/collapse/strips';

const { columns: COLUMNS, scale: SCALE } = STRIP_LAYOUT;
/** Smaller differences come from the file's compression. */
const NOISE = { alpha: 6, colour: 45 };

/** In whole design units, within the frame; without size if it is empty. */
export type Box = readonly [x: number, y: number, w: number, h: number];

/** What each frame shows (`kutu`), and where it differs from the one before it (`fark`). */
export async function boxesOf(
  file: string | Buffer,
  frames: number,
  fw: number,
  fh: number,
): Promise<Record<'kutu' | 'fark', Box[]>> {
  const { data, info } = await sharp(file).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  const [width, height] = [fw * SCALE, fh * SCALE];
  const at = (frame: number, x: number, y: number) =>
    4 * ((Math.floor(frame / COLUMNS) * height + y) * info.width + (frame % COLUMNS) * width + x);
  const boxWhere = (holds: (x: number, y: number) => boolean): Box => {
    let [left, top, right, bottom] = [width, height, 0, 0];
    for (let y = 0; y < height; y++)
      for (let x = 0; x < width; x++) {
        if (!holds(x, y)) continue;
        [left, top] = [Math.min(left, x), Math.min(top, y)];
        [right, bottom] = [Math.max(right, x + 1), Math.max(bottom, y + 1)];
      }
    if (right === 0) return [0, 0, 0, 0];
    const [x, y] = [Math.floor(left / SCALE), Math.floor(top / SCALE)];
    return [x, y, Math.ceil(right / SCALE) - x, Math.ceil(bottom / SCALE) - y];
  };
  const differs = (a: number, b: number): boolean => {
    const [before, now] = [data[a + 3], data[b + 3]];
    if (now === 0) return false;
    const colour = (channel: number) => Math.abs(data[a + channel] * before - data[b + channel] * now) / 255;
    return Math.abs(before - now) > NOISE.alpha || Math.max(colour(0), colour(1), colour(2)) > NOISE.colour;
  };
  const numbers = Array.from({ length: frames }, (_, frame) => frame);
  return {
    kutu: numbers.map((frame) => boxWhere((x, y) => data[at(frame, x, y) + 3] > 0)),
    fark: numbers.slice(1).map((frame) => boxWhere((x, y) => differs(at(frame - 1, x, y), at(frame, x, y)))),
  };
}
