import { onTestFinished } from 'vitest';
import { testServer } from './kit';
import { freePort, startNginx } from './machines';
import { sendTo, spawnServer } from './processes';

/** Two processes behind nginx, and on the same stores a third server, through which the test looks at the records. */
export async function cluster() {
  const keeper = await testServer();
  const ahead = keeper.clock.now() - Date.now();
  const spawn = async (port?: number, clockAhead = ahead) => {
    const where = { PORT: String(port ?? (await freePort())), CLOCK_AHEAD: String(clockAhead) };
    const running = await spawnServer({ ...keeper.stores.env, ...where });
    onTestFinished(async () => void (await running.kill()));
    return running;
  };
  const processes = await Promise.all([spawn(), spawn()]);
  const nginx = await startNginx(processes.map(({ port }) => port));
  onTestFinished(nginx.stop);
  return { keeper, ahead, spawn, processes, nginx, send: sendTo(nginx.url) };
}
