/*
 * Joins the jobs for the object pictures into one list. PICTURES pairs a Python source with
 * picture names, and object turns each pair into a job that renders the name with that module and
 * saves it. The lorries, the convoy, the chassis and the wiper bring jobs of their own, which jobs
 * appends.
 */
import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { chassisJobs } from './chassis';
import { convoyJobs } from './convoy';
import { lorryJobs } from './lorries';
import { KIT_SOURCES, renderObject } from './render';
import { wiperJob } from './wiper';

/** Each Python file or package with the pictures that it renders. */
const PICTURES = {
  'craft.py': ['ferry', 'ferry_lights', 'heli_v2'],
  'flat.py': ['eng_boxer_air', 'eng_boxer_water'],
  lorries: ['cekici'],
  'nitro.py': ['nitro_1', 'nitro_2', 'nitro_3'],
  parts: ['engine', 'turbo', 'clutch', 'gearbox', 'brakes', 'radiator', 'inter'].map((part) => `grid_${part}`),
  'prizes.py': ['gem_1', 'gem_2', 'gem_3', 'gem_4', 'lig_medal_1', 'lig_medal_2', 'lig_medal_3'],
};

function object(source: string, name: string): Job {
  // craft.py becomes the module objects.craft, while a package such as lorries has no suffix and
  // passes unchanged. The sources keep the suffix because they need the real path.
  const module = source.replace('.py', '');
  return {
    name,
    sources: [...KIT_SOURCES, `art/objects/${source}`],
    outputs: [picture(name)],
    make: async (run) => savePicture(await renderObject(`objects.${module}`, name, run), name, run, 90),
  };
}

export function jobs(): Job[] {
  const single = Object.entries(PICTURES).flatMap(([source, names]) => names.map((name) => object(source, name)));
  return [...single, ...lorryJobs(), ...convoyJobs(), ...chassisJobs(), wiperJob];
}
