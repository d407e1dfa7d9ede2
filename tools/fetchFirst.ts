import type { Plugin } from 'vite';

/** Vite wraps each `import()` into a function of its own, which gets the scripts that it takes. Ours stands in for it. */
export function fetchFirst(): Plugin {
  return {
    name: 'fetch-first',
    apply: 'build',
    enforce: 'pre',
    config: () => ({
      build: {
        modulePreload: {
          polyfill: false,
          // A script that needs no other would not be in the list.
          resolveDependencies: (script, all, { hostType }) =>
            hostType === 'js' ? [...new Set([script, ...all])] : all,
        },
      },
    }),
    load: {
      filter: { id: /preload-helper/ },
      handler: () => "export { importFetched as __vitePreload } from '/src/shell/laterCode.ts';",
    },
  };
}
