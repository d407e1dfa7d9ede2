/*
 * Encodes a sharp image as WebP at the run's target, keeping opacity at full quality whatever
 * `quality` is.
 */
import type { Sharp } from 'sharp';
import type { Run } from './job';
import { picture, target } from './paths';

/** Writes one of the game's pictures. */
export async function savePicture(image: Sharp, name: string, run: Run, quality = 88): Promise<void> {
  await image.webp({ quality, alphaQuality: 100, smartSubsample: true, effort: 6 }).toFile(target(picture(name), run));
}
