import { relative } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './root.ts';

/** In development and test builds every module lists its exports in `gameModules`, for the console and the tests. */
export function exposeNames(): Plugin {
  return {
    name: 'expose-names',
    enforce: 'post',
    transform(code, id) {
      const path = relative(ROOT, id).replaceAll('\\', '/');
      if (!/^src\/.*\.ts$/.test(path)) return null;
      const listing = `import * as __self from '/${path}';\n(globalThis.gameModules ??= {})['${path}'] = __self;`;
      return { code: `${code}\n${listing}`, map: null };
    },
  };
}
