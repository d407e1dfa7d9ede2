/** PostgreSQL, Redis and nginx on loopback, each with a folder that goes with it. */

import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { chmodSync, chownSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { ROOT } from '../../tools/root';
import { findProgram } from '../../tools/serverPrograms.mjs';
import { onPostgres } from './stores';

interface Machine {
  url: string;
  /** What it has printed. */
  output(): string;
  /**
   * Resolves once the program has ended and its folder is deleted, so read whatever is needed from
   * there first.
   */
  stop(): Promise<void>;
}

const newFolder = (): string => mkdtempSync(join(tmpdir(), 'torvessa-machine-'));
const program = (name: string): string => findProgram(name) ?? name;

/** Below those that the system gives to connections: one of these could take a port before its program does. */
let nextPort = 20_000 + 10 * (process.pid % 1000);

/**
 * Counts upwards and never hands out a number twice in one process, even if the earlier port is
 * still unused. Process 4321 begins at 20000 + 10 * 321 = 23210.
 */
export async function freePort(): Promise<number> {
  for (;;) {
    const port = nextPort++;
    const holder = createServer();
    // A port in use makes `once` reject on the error event, which counts as not free.
    const isFree = await once(holder.listen(port, '127.0.0.1'), 'listening').then(Boolean, () => false);
    if (!isFree) continue;
    // The port must be released before the caller's program can bind it.
    await once(holder.close(), 'close');
    return port;
  }
}

/**
 * An attempt counts only if it resolves to something truthy; a rejection means not yet. The pauses
 * alone add up to 2400 * 50 ms, two minutes, before it gives up.
 */
async function untilItWorks(attempt: () => Promise<unknown>, output: () => string): Promise<void> {
  for (let tries = 0; tries < 2400; tries++) {
    if (await attempt().then(Boolean, () => false)) return;
    await sleep(50);
  }
  throw new Error(`It did not start:\n${output()}`);
}

async function run(name: string, args: string[], url: string, folder: string, user = {}): Promise<Machine> {
  const child = spawn(program(name), args, { cwd: folder, ...user });
  const ended = once(child, 'close');
  const interrupt = () => child.kill('SIGINT');
  // If the test process exits without calling `stop`, the child still gets its signal.
  process.once('exit', interrupt);
  let printed = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream.on('data', (text) => {
      printed += text;
    });
  }
  const output = () => printed;
  // The default argument opens a new socket on each call, so every try is a fresh connection.
  const knock = (socket = connect(Number(new URL(url).port), '127.0.0.1')) =>
    once(socket, 'connect').then(() => socket.end());
  await untilItWorks(knock, output);
  return {
    url,
    output,
    async stop() {
      process.off('exit', interrupt);
      interrupt();
      // The program may write to its folder until it has ended, so the deletion waits for that.
      await ended;
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

/** PostgreSQL refuses to run as root. */
function postgresUser(): { uid?: number; gid?: number } {
  if (process.getuid?.() !== 0) return {};
  const id = (flag: string) => Number(execFileSync('id', [flag, 'postgres'], { encoding: 'utf8' }));
  return { uid: id('-u'), gid: id('-g') };
}

async function startPostgres(): Promise<Machine> {
  const [folder, port, user] = [newFolder(), await freePort(), postgresUser()];
  // `initdb` runs as this user and could not write into a folder that belongs to root.
  if (user.uid && user.gid) chownSync(folder, user.uid, user.gid);
  const fresh = ['-D', '.', '-U', 'game', '-A', 'trust', '-E', 'UTF8', '--no-locale', '--no-sync'];
  execFileSync(program('initdb'), fresh, { cwd: folder, stdio: 'pipe', ...user });
  // Listens on TCP only, without a Unix socket, and skips fsync: the data need not survive a
  // crash.
  const args = ['-D', '.', '-h', '127.0.0.1', '-p', String(port), '-k', '', '-F', '-N', '300'];
  return run('postgres', args, `postgres://game@127.0.0.1:${port}`, folder, user);
}

export async function startRedis(port?: number): Promise<Machine> {
  // A given port lets a test start Redis again at the same address; with snapshots off and a new
  // folder it comes back empty.
  const at = String(port ?? (await freePort()));
  return run(
    'redis-server',
    ['--bind', '127.0.0.1', '--port', at, '--save', ''],
    `redis://127.0.0.1:${at}`,
    newFolder(),
  );
}

/** Starts the stores of the run on several machines; gives what stops them. */
export async function startSharedStores(): Promise<() => Promise<unknown>> {
  const [postgres, redis] = await Promise.all([startPostgres(), startRedis()]);
  Object.assign(process.env, { BENCH_POSTGRES: postgres.url, BENCH_REDIS: redis.url });
  // PostgreSQL accepts connections while still starting up but refuses queries, so an open port is
  // not enough.
  await untilItWorks(() => onPostgres('select 1').then(() => true), postgres.output);
  return () => Promise.all([postgres.stop(), redis.stop()]);
}

/** The shipped configuration in front of two processes, without its certificate. Its logs go into `output`. */
export async function startNginx([first, second]: number[]): Promise<Machine> {
  const [folder, port] = [newFolder(), await freePort()];
  // `mkdtemp` leaves the folder to its owner alone, but under root the nginx workers run as
  // another user.
  chmodSync(folder, 0o755);
  // Port 5181 becomes the first process and 5182 the second.
  const site = readFileSync(join(ROOT, 'server/nginx.conf'), 'utf8')
    .replace(/127\.0\.0\.1:518([12])\b/g, (_, which) => `127.0.0.1:${which === '1' ? first : second}`)
    .replace(/listen 443 .*/, `listen 127.0.0.1:${port};`)
    .replace(/^\s*ssl_.*/gm, '')
    .replaceAll('/var/log/nginx/', `${folder}/`);
  const temporary = ['client_body', 'proxy', 'fastcgi', 'uwsgi', 'scgi'].map((use) => `${use}_temp_path ${use};`);
  // With `daemon off` nginx stays the child itself, so the signal and the wait in `stop` reach the
  // real server.
  writeFileSync(
    join(folder, 'nginx.conf'),
    `daemon off; pid pid; events { worker_connections 8192; } http { ${temporary.join(' ')}\n${site} }`,
  );
  const nginx = await run(
    'nginx',
    ['-p', folder, '-c', 'nginx.conf', '-e', 'stderr'],
    `http://127.0.0.1:${port}`,
    folder,
  );
  // Read afresh on each call, so ask for `output` before `stop` removes the logs.
  const logs = () => ['torvessa.log', 'torvessa-error.log'].map((name) => readFileSync(join(folder, name), 'utf8'));
  return { ...nginx, output: () => nginx.output() + logs().join('') };
}
