import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { KIT_SOURCES, renderObject } from '../objects/render';

/** Each atlas with the file or package that models its cells. */
const ATLASES = { ava_normal: 'cast', ava_ranked: 'cast', trophy_atlas: 'trophies.py' };

export function jobs(): Job[] {
  return Object.entries(ATLASES).map(([name, models]) => ({
    name,
    sources: [...KIT_SOURCES, ...['toy', 'atlases.py', models].map((file) => `art/characters/${file}`)],
    outputs: [picture(name)],
    make: async (run) => savePicture(await renderObject('characters.atlases', name, run), name, run, 92),
  }));
}
