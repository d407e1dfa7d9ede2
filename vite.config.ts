import { defineConfig } from 'vite';
import { assetStamps } from './tools/assetStamps.ts';
import { compileAhead } from './tools/compileAhead.ts';
import { exposeNames } from './tools/exposeNames.ts';
import { precompress } from './tools/precompress.ts';

export default defineConfig(({ mode }) => ({
  plugins: mode === 'production' ? [assetStamps(), compileAhead(), precompress()] : [assetStamps(), exposeNames()],
  // "assets" is the folder of the pictures and sounds.
  build: { target: 'es2022', assetsDir: 'code', chunkSizeWarningLimit: 2000 },
  server: { open: '/yatay' },
}));
