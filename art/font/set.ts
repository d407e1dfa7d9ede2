/*
 * Makes the game's font files: a Python script builds the first faces and the icons, the Cyrillic
 * faces are copied from their package, and the licences of both packages are joined into one text.
 * The last two jobs list no sources, so their stamp stays the same whatever the packages hold, and
 * a change there does not make them due.
 */
import { execFileSync } from 'node:child_process';
import { copyFileSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Job } from '../lib/job';
import { root, target } from '../lib/paths';

const typeface = (name: string) => join(root, 'node_modules/@fontsource', name);
const LATIN = typeface('chakra-petch');
const CYRILLIC = typeface('exo-2');

const face = (name: string) => `public/assets/fonts/${name}.woff2`;
const FACES = ['text-400', 'text-700', 'icons'].map(face);

/** The first needs Debian's python3-fonttools and python3-brotli. */
export const jobs = (): Job[] => [
  {
    name: 'font',
    sources: ['art/font/build.py', 'art/font/icons.py'],
    outputs: FACES,
    make(run) {
      // The script gets a single folder, so all of `FACES` must share it. A non-zero exit throws
      // and fails the job.
      const folder = dirname(target(FACES[0], run));
      execFileSync('/usr/bin/python3', [join(root, 'art/font/build.py'), join(LATIN, 'files'), folder]);
    },
  },
  {
    name: 'cyrillic',
    sources: [],
    outputs: [400, 700].map((weight) => face(`cyrillic-${weight}`)),
    make(run) {
      for (const weight of [400, 700]) {
        const source = join(CYRILLIC, `files/exo-2-cyrillic-${weight}-normal.woff2`);
        copyFileSync(source, target(face(`cyrillic-${weight}`), run));
      }
    },
  },
  {
    name: 'licences',
    sources: [],
    outputs: ['public/assets/fonts/LICENSE.txt'],
    make(run) {
      const texts = [LATIN, CYRILLIC].map((from) => readFileSync(join(from, 'LICENSE'), 'utf8'));
      writeFileSync(target('public/assets/fonts/LICENSE.txt', run), texts.join('\n\n'));
    },
  },
];
