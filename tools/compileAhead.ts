import type { Plugin } from 'vite';

const HINT = '//# allFunctionsCalledOnLoad\n';

/**
 * Has Chromium compile each script as a whole while it loads, beside the game's thread. Otherwise every function is
 * compiled at its first call, and on a slow phone the first frames of a race wait for hundreds of them.
 */
export function compileAhead(): Plugin {
  return {
    name: 'compile-ahead',
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        for (const output of Object.values(bundle)) if (output.type === 'chunk') output.code = HINT + output.code;
      },
    },
  };
}
