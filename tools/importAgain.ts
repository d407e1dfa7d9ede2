import { basename } from 'node:path';
import type { Plugin } from 'vite';

/**
 * Has a script of this folder whose import fails imported from another address, a new one each time: some browsers
 * remember the failure and never ask for the first one again. Only for scripts without a state, as there could be two.
 */
export function importAgain(folder: string): Plugin {
  return {
    name: 'import-again',
    apply: 'build',
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const outputs = Object.values(bundle).filter((output) => output.type === 'chunk');
        const names = outputs
          .filter((chunk) => chunk.facadeModuleId?.includes(folder))
          .map((c) => basename(c.fileName));
        const again = (found: string, file: string) =>
          names.includes(file) ? `${found}.catch(() => import('./${file}?r=' + Date.now()))` : found;
        for (const chunk of outputs) chunk.code = chunk.code.replace(/\bimport\([`'"]\.\/([\w.-]+)[`'"]\)/g, again);
      },
    },
  };
}
