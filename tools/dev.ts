/** `npm run dev`: the game, rebuilt as it is changed, with a server of its own behind it. */
import { join } from 'node:path';
import { createServer } from 'vite';
import { localEnvironment, readSettings, runProgram } from '../server/frame/settings';
import { startServer } from '../server/server';
import { ROOT } from './root';
import { expectNoArguments } from './usage';

expectNoArguments('npm run dev');
await runProgram(async () => {
  // Never the real records, whatever the settings name.
  const own = {
    DATA_DIR: join(ROOT, '.cache/dev-data'),
    DATABASE_URL: '',
    REDIS_URL: '',
    HOST: '127.0.0.1',
    PORT: '0',
  };
  const { port } = await startServer(
    readSettings({ ...localEnvironment(ROOT), ...own, STAND_INS: '1', LOG_LEVEL: 'error' }),
  );
  const proxy = { '^/(torvessa|api|health)\\b': { target: `http://127.0.0.1:${port}`, ws: true } };
  const vite = await createServer({ root: ROOT, server: { proxy } });
  await vite.listen();
  vite.printUrls();
});
