import { onTestFinished } from 'vitest';
import { testServer } from './kit';
import { startNginx } from './machines';
import { sendTo, spawnServer } from './processes';

/** Two processes behind nginx, and on the same stores a third server, through which the test looks at the records. */
export async function cluster() {
  const keeper = await testServer();
  const ahead = keeper.clock.now() - Date.now();
  const spawn = async (PORT = '0', CLOCK_AHEAD = String(ahead)) => {
    const running = await spawnServer({ ...keeper.stores.env, PORT, CLOCK_AHEAD });
    onTestFinished(async () => void (await running.kill()));
    return running;
  };
  const processes = await Promise.all([spawn(), spawn()]);
  const nginx = await startNginx(processes.map(({ port }) => port));
  onTestFinished(nginx.stop);
  return { keeper, ahead, spawn, processes, nginx, send: sendTo(nginx.url) };
}
