import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import sharp, { type Sharp } from 'sharp';
import { blender } from '../lib/blender';
import type { Run } from '../lib/job';

/** What every picture made with the object kit depends on. */
export const KIT_SOURCES = ['art/objects/kit', 'art/light'];

/** The picture that `render(subject)` of a Python module saves. */
export function renderObject(module: string, subject: unknown, run: Run): Promise<Sharp> {
  return blender({ module, subject }, run, (folder) => sharp(readFileSync(join(folder, 'picture.png'))));
}
