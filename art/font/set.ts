import { execFileSync } from 'node:child_process';
import { copyFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Job } from '../lib/job';
import { root, target } from '../lib/paths';

const TYPEFACE = join(root, 'node_modules/@fontsource/chakra-petch');
const LICENCE = 'public/assets/fonts/LICENSE.txt';

/** Needs Debian's python3-fonttools and python3-brotli. */
export const jobs = (): Job[] => [
  {
    name: 'font',
    sources: ['art/font/build.py'],
    outputs: [LICENCE, ...['text-400', 'text-700', 'coin'].map((face) => `public/assets/fonts/${face}.woff2`)],
    make(run) {
      const licence = target(LICENCE, run);
      copyFileSync(join(TYPEFACE, 'LICENSE'), licence);
      execFileSync('/usr/bin/python3', [join(root, 'art/font/build.py'), join(TYPEFACE, 'files'), dirname(licence)]);
    },
  },
];
