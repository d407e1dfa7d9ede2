import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { KIT_SOURCES, renderObject } from '../objects/render';

/** Each atlas with the file or package that models its cells. */
const ATLASES = { ava_normal: 'cast', ava_ranked: 'cast', trophy_atlas: 'trophies.py' };

/** The speakers on the cargo plane's radio: each a strip of what is behind him, and his four mouths. */
const CREW = ['driver', 'pilot'];

const render = (name: string, module: string, subject: string, files: string[]): Job => ({
  name,
  sources: [...KIT_SOURCES, ...['toy', ...files].map((file) => `art/characters/${file}`)],
  outputs: [picture(name)],
  make: async (run) => savePicture(await renderObject(`characters.${module}`, subject, run), name, run, 92),
});

export const jobs = (): Job[] => [
  ...Object.entries(ATLASES).map(([name, models]) => render(name, 'atlases', name, ['atlases.py', models])),
  ...CREW.map((name) => render(`cargo/${name}`, 'crew', name, ['crew.py'])),
];
