import { relative } from 'node:path';
import type { Plugin } from 'vite';
import { ROOT } from './root.ts';

/**
 * In development and test builds every module lists its exports in `gameModules`, for the console and the tests. A build
 * for measuring has `only` those that it needs, because the collector pays for every one.
 */
export function exposeNames(only?: readonly string[]): Plugin {
  return {
    name: 'expose-names',
    enforce: 'post',
    transform(code, id) {
      const path = relative(ROOT, id).replaceAll('\\', '/');
      if (!/^src\/.*\.ts$/.test(path) || only?.includes(path) === false) return null;
      const listing = `import * as __self from '/${path}';\n(globalThis.gameModules ??= {})['${path}'] = __self;`;
      return { code: `${code}\n${listing}`, map: null };
    },
  };
}
