import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { serve } from './serve';

test('code goes out compressed as the browser asks and is kept for good; the page is always asked for again', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'torvessa-serve-'));
  const code = 'drive();'.repeat(500);
  mkdirSync(join(folder, 'code'));
  writeFileSync(join(folder, 'code/game.js'), code);
  writeFileSync(join(folder, 'index.html'), 'old');
  const { server, port } = await serve(folder, 0, '127.0.0.1');
  onTestFinished(() => {
    server.close().closeAllConnections();
    rmSync(folder, { recursive: true });
  });
  const get = async (path: string, accepted: string) => {
    const reply = await fetch(`http://127.0.0.1:${port}${path}`, { headers: { 'accept-encoding': accepted } });
    return [reply.headers.get('content-encoding'), reply.headers.get('cache-control'), await reply.text()];
  };

  const forGood = expect.stringContaining('immutable');
  expect(await get('/code/game.js', 'gzip, deflate, br')).toEqual(['br', forGood, code]);
  expect(await get('/code/game.js', 'gzip, deflate')).toEqual(['gzip', forGood, code]);
  expect(await get('/code/game.js', 'identity')).toEqual([null, forGood, code]);
  expect(await get('/yatay', 'gzip')).toEqual(['gzip', 'no-cache', 'old']);
  expect(await get('/code/..%2Findex.html', 'gzip')).toEqual(['gzip', 'no-cache', 'old']);
  writeFileSync(join(folder, 'index.html'), 'rebuilt');
  expect(await get('/yatay', 'gzip')).toEqual(['gzip', 'no-cache', 'rebuilt']);
});
