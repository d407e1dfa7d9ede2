/** Servers in processes of their own, which can be killed and measured. */

import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, renameSync, rmSync } from 'node:fs';
import { basename, join } from 'node:path';
import { build } from 'vite';
import { ROOT } from '../../tools/root';
import type { Environment } from '../frame/settings';
import type { Send } from './players';

const bundles = new Map<string, Promise<string>>();

/** One file starts several times sooner than the sources. It lies in the project, to find the native packages. */
export async function bundle(entry: string): Promise<string> {
  const folder = join(ROOT, '.cache/processes', basename(entry, '.ts'));
  mkdirSync(folder, { recursive: true });
  // Another test may be starting the same files just now, so each is replaced in one step.
  const draft = mkdtempSync(`${folder}-`);
  await build({
    root: ROOT,
    configFile: false,
    logLevel: 'error',
    ssr: { noExternal: true, external: ['better-sqlite3', 'pg', 'ioredis', 'ws'] },
    build: {
      ssr: entry,
      target: 'node20',
      outDir: draft,
      copyPublicDir: false,
      rolldownOptions: { output: { entryFileNames: 'main.js', chunkFileNames: '[name].js' } },
    },
  });
  for (const name of readdirSync(draft)) renameSync(join(draft, name), join(folder, name));
  rmSync(draft, { recursive: true });
  return join(folder, 'main.js');
}

let strangers = 0;

/** With `TRUST_PROXY`, each request seems to come from another address. */
export const sendTo =
  (origin: string): Send =>
  (url, init) => {
    const headers = new Headers(init?.headers);
    headers.set('x-forwarded-for', `10.${(++strangers >> 16) & 255}.${(strangers >> 8) & 255}.${strangers & 255}`);
    return fetch(origin + url, { ...init, headers });
  };

export interface ServerProcess {
  pid: number | undefined;
  port: number;
  origin: string;
  send: Send;
  /** What it has printed. */
  output(): string;
  /** Its processor time and its memory. With `aheadMs`, its clock runs so far ahead from now on. */
  ask(aheadMs?: number): Promise<{ cpuMicros: number; bytes: number }>;
  /** Gives its exit code, null if the signal ended it. */
  kill(signal?: NodeJS.Signals): Promise<number | null>;
}

/** Fails with what the process has printed, if it ends instead of listening. */
export async function spawnServer(env: Environment, entry = 'server/testing/entry.ts'): Promise<ServerProcess> {
  const file = bundles.get(entry) ?? bundle(entry);
  bundles.set(entry, file);
  const child = fork(await file, {
    env: { HOST: '127.0.0.1', PORT: '0', TRUST_PROXY: '127.0.0.1', ...env },
    execArgv: [],
    silent: true,
  });
  let printed = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream?.on('data', (text) => {
      printed += text;
    });
  }
  const ended = once(child, 'close').then(([code]) => code);
  const answer = async () => {
    const [message] = await Promise.race([once(child, 'message'), ended.then(() => [])]);
    if (!message) throw new Error(printed);
    return message;
  };
  const { port } = await answer();
  const origin = `http://127.0.0.1:${port}`;
  return {
    pid: child.pid,
    port,
    origin,
    send: sendTo(origin),
    output: () => printed,
    ask(aheadMs) {
      child.send(aheadMs ?? 'usage');
      return answer();
    },
    kill(signal = 'SIGKILL') {
      child.kill(signal);
      return ended;
    },
  };
}
