import { writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { Plugin } from 'vite';

/** Nearly the smallest, and quick enough for every start. */
const BROTLI = { params: { [constants.BROTLI_PARAM_QUALITY]: 9 } };

/** Writes page and code compressed beside themselves. Browsers take Brotli only from secure addresses, so gzip too. */
export function precompress(): Plugin {
  return {
    name: 'precompress',
    async writeBundle({ dir = '' }, bundle) {
      const texts = Object.values(bundle).filter(({ fileName }) => /\.(html|js|css|json)$/.test(fileName));
      const writing = texts.map(async (output) => {
        const content = output.type === 'chunk' ? output.code : output.source;
        await writeFile(join(dir, `${output.fileName}.br`), await promisify(brotliCompress)(content, BROTLI));
        await writeFile(join(dir, `${output.fileName}.gz`), await promisify(gzip)(content));
      });
      await Promise.all(writing);
    },
  };
}
