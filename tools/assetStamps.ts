import { createHash } from 'node:crypto';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import type { Plugin } from 'vite';
import { ASSET_GROUPS, assetGroup, STAMP_LENGTH, stampOf } from '../src/core/assetGroups.ts';
import { ROOT } from './root.ts';

/** The stamps of all groups of the files in a folder, in a row. */
export function folderStamps(folder: string): string {
  const groups = Array.from({ length: ASSET_GROUPS }, () => createHash('sha1'));
  const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((path) => path.replaceAll('\\', '/'));
  for (const path of paths.sort()) {
    const file = join(folder, path);
    if (statSync(file).isFile()) groups[assetGroup(path)].update(path).update(readFileSync(file));
  }
  return groups.map((hash) => hash.digest('base64url').slice(0, STAMP_LENGTH)).join('');
}

/** Gives a build the stamps of `public/assets`: the script as `ASSET_STAMPS`, the page in the addresses that it holds. */
export function assetStamps(): Plugin {
  let stamps = '';
  return {
    name: 'asset-stamps',
    apply: 'build',
    config() {
      stamps = folderStamps(join(ROOT, 'public/assets'));
      return { define: { ASSET_STAMPS: JSON.stringify(stamps) } };
    },
    // Only now does the page hold its styles, with the addresses of the fonts.
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const page = bundle['index.html'];
        if (page?.type !== 'asset') return;
        const stamped = (url: string, file: string) => `${url}?v=${stampOf(file, stamps)}`;
        page.source = String(page.source).replace(/\/assets\/([\w/-]+\.\w+)/g, stamped);
      },
    },
  };
}
