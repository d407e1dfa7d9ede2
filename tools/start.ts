/** `npm start`: builds the game and serves it to this machine and its network. */
import { join } from 'node:path';
import { build } from 'vite';
import { ROOT } from './root';
import { serve } from './serve';

const FIRST_PORT = Number(process.env.PORT) || 5180;
const PORTS_TO_TRY = 50;
const outDir = join(ROOT, '.cache/game');

async function serveOnFreePort(): Promise<number> {
  for (let port = FIRST_PORT; ; port++) {
    try {
      return (await serve(outDir, port)).port;
    } catch (error) {
      const busy = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE';
      if (!busy || port >= FIRST_PORT + PORTS_TO_TRY) throw error;
      console.log(`Port ${port} is busy, taking the next one.`);
    }
  }
}

await build({ root: ROOT, logLevel: 'warn', build: { outDir, emptyOutDir: true, copyPublicDir: false } });
console.log(`\nTorvessa is ready: http://localhost:${await serveOnFreePort()}/yatay\n`);
console.log('Keys: Enter ignition, A clutch, S brake (W lets go), D throttle, E/Q gears, R/F lanes, B nitro.\n');
