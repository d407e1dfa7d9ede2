import { readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { COLLAPSE_FILES } from '../../src/crash3d/collapse/files';
import type { CollapseMesh } from '../../src/crash3d/collapse/format';
import { blender } from '../lib/blender';
import { onGamePage } from '../lib/gamePage';
import type { Job, Run } from '../lib/job';
import { picture, target } from '../lib/paths';
import { saveTable } from '../lib/table';
import type { Motion } from './motion';
import { STRUCTURES, type StructureName } from './stage';
import { laneOf, type Strip, saveStrip } from './strips';

/** Blender's name for each structure, and the file of its mesh, if the game draws it in 3D. */
const MODELS: Record<StructureName, { subject: string; file?: string }> = {
  Y1: { subject: 'canopy', file: COLLAPSE_FILES.canopy },
  Y1B: { subject: 'canopy_b' },
  Y2: { subject: 'tower', file: COLLAPSE_FILES.tower },
};
const LETTERS = ['', 'R', 'G', 'T'] as const;
const KEYS = STRUCTURES.flatMap((name) => LETTERS.map((letter) => name + letter));
const ATLAS = 'src/crash3d/collapse/strips.data.ts';
const PAGE = '/art/structures/inPage.ts';

const meshOf = (subject: string, run: Run): Promise<CollapseMesh> =>
  blender({ module: 'structures', subject }, run, (folder) =>
    JSON.parse(readFileSync(join(folder, 'mesh.json'), 'utf8')),
  );

type Asked = { page: string; name: StructureName; mesh: CollapseMesh };
const takeFrames = async ({ page, name, mesh }: Asked): ReturnType<typeof import('./inPage').takeFrames> =>
  (await import(page)).takeFrames(name, mesh);

const readMotions = async ({ page, name, mesh }: Asked): Promise<Motion[]> =>
  (await import(page)).motionsFor(name, mesh);

async function make(run: Run): Promise<void> {
  const strips: Record<string, Strip & { ara?: Motion[] }> = {};
  await onGamePage(async (page) => {
    for (const name of STRUCTURES) {
      const { subject, file } = MODELS[name];
      const mesh = await meshOf(subject, run);
      if (file) writeFileSync(target(`public/assets/${file}`, run), JSON.stringify(mesh));
      const frames = await page.evaluate(takeFrames, { page: PAGE, name, mesh });
      for (const letter of LETTERS) {
        const key = name + letter;
        strips[key] = await saveStrip(key, frames[letter], laneOf(letter), run);
      }
      strips[`${name}R`].ara = await page.evaluate(readMotions, { page: PAGE, name, mesh });
    }
  });
  const about =
    'Strips in `assets/collapse`, in design units: frames, size, anchor, lane, boxes, and the motion to each next frame.';
  saveTable({ file: ATLAS, job: 'structures', about, name: 'KU_YK_ATLAS', rows: strips }, run);
}

export const jobs = (): Job[] => [
  {
    name: 'structures',
    sources: ['art/structures', 'art/plane/sheets.py', 'art/plane/livery.py', 'src/crash3d/collapse'],
    outputs: [
      ...Object.values(COLLAPSE_FILES).map((file) => `public/assets/${file}`),
      ...KEYS.flatMap((key) => [picture(`collapse/${key}`), picture(`collapse/${key}_lo`)]),
      ATLAS,
    ],
    make,
  },
];
