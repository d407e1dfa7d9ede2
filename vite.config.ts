import { defineConfig } from 'vite';
import { assetStamps } from './tools/assetStamps.ts';
import { compileAhead } from './tools/compileAhead.ts';
import { exposeNames } from './tools/exposeNames.ts';
import { fetchFirst } from './tools/fetchFirst.ts';
import { precompress } from './tools/precompress.ts';
import { markKey } from './tools/signingKey.ts';

export default defineConfig(({ mode }) => ({
  plugins: [
    assetStamps(),
    fetchFirst(),
    ...(mode === 'production' ? [compileAhead(), markKey(), precompress()] : [exposeNames()]),
  ],
  // "assets" is the folder of the pictures and sounds.
  build: { target: 'es2022', assetsDir: 'code', chunkSizeWarningLimit: 2000 },
  server: { open: '/yatay' },
}));
