// The plane as flat pictures, for devices that cannot draw it in 3D. The game's own renderer makes them.
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { onGamePage } from '../lib/gamePage';
import type { Run } from '../lib/job';
import { savePicture } from '../lib/webp';
import { SUBJECTS, type Subject } from './subjects';

/** Pixels in a metre, and how much finer a picture is rendered. */
const PER_METRE = 22;
const FINER = 2;

export interface Place {
  olcek: number;
  /**
   * Left out for a loose picture, because trimming moves its corner by an amount that is not kept.
   */
  ofset?: readonly [x: number, y: number];
}

const MODULE = '/art/plane/inPage.ts';
type Asked = { module: string; meshFile: string; subject: Subject; fine: number };

/**
 * page.evaluate sends the text of this function to the browser, where the constants of this module
 * do not exist. Everything it needs therefore comes in through its argument, the module path
 * included.
 */
const takePicture = async ({
  module,
  meshFile,
  subject,
  fine,
}: Asked): ReturnType<typeof import('./inPage').takePicture> =>
  (await import(module)).takePicture(meshFile, subject, fine);

async function render(page: Page, meshFile: string, id: string, run: Run): Promise<Place> {
  const subject = SUBJECTS[id];
  const fine = PER_METRE * FINER;
  const { png, ox, oy } = await page.evaluate(takePicture, { module: MODULE, meshFile, subject, fine });
  let image = sharp(Buffer.from(png, 'base64'));
  const [x0, y0, x1, y1] = (subject.window ?? [0, 0, 0, 0]).map((metres) => Math.round(metres * fine));
  // Window heights count upwards and pixel rows downwards, hence oy - y1. With fine at 44, a
  // window of -1, 0, 2, 1.5 and the origin at pixel 100, 90, left is 56 and top is 24, and the
  // returned ofset is -1, 1.5.
  const [left, top] = [Math.max(0, Math.round(ox + x0)), Math.max(0, Math.round(oy - y1))];
  if (subject.window) image = image.extract({ left, top, width: x1 - x0, height: y1 - y0 });
  if (subject.loose) image = sharp(await image.png().toBuffer()).trim({ threshold: 0 });
  const { data, info } = await image.png().toBuffer({ resolveWithObject: true });
  // An odd size is rounded up, 45 to 23, and the fill fit then stretches the picture to that size
  // instead of cropping it.
  const [width, height] = [info.width, info.height].map((pixels) => Math.ceil(pixels / FINER));
  await savePicture(sharp(data).resize(width, height, { fit: 'fill' }), `cargo/sprites/${id}`, run, 86);
  if (subject.loose) return { olcek: PER_METRE };
  const metres = (pixels: number) => Number((pixels / fine).toFixed(3));
  return { olcek: PER_METRE, ofset: [metres(left - ox), metres(oy - top)] };
}

export async function renderSprites(meshFile: string, run: Run): Promise<Record<string, Place>> {
  return onGamePage(async (page) => {
    const places: Record<string, Place> = {};
    // Pictures are taken one after another because takePicture puts its mesh on the PLANE object
    // that the single page shares.
    for (const id of Object.keys(SUBJECTS)) places[id] = await render(page, meshFile, id, run);
    return places;
  });
}
