/** `npm start`: builds the game, and runs it with its server for this machine and its network. */
import { join } from 'node:path';
import { build } from 'vite';
import { localEnvironment, readSettings, runProgram } from '../server/frame/settings';
import { serveUntilSignal } from '../server/server';
import { ROOT } from './root';
import { keepSigningKey } from './signingKey';

await runProgram(async () => {
  keepSigningKey(ROOT);
  const outDir = join(ROOT, '.cache/game');
  const given = Object.entries(localEnvironment(ROOT)).filter(([, value]) => value);
  const settings = readSettings({ STAND_INS: '1', LOG_LEVEL: 'error', ...Object.fromEntries(given), GAME_DIR: outDir });
  await build({ root: ROOT, logLevel: 'warn', build: { outDir, emptyOutDir: true, copyPublicDir: false } });
  const { port } = await serveUntilSignal(settings);
  console.log(`\nTorvessa is ready: http://localhost:${port}/yatay\n`);
  console.log('Keys: Enter ignition, A clutch, S brake (W lets go), D throttle, E/Q gears, B nitro.\n');
  if (settings.standIns)
    console.log('Store, ads and sign-in are stand-ins: purchases are free. Keep it off the internet.\n');
});
