import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { brotliCompressSync, gzipSync } from 'node:zlib';
import { expect, onTestFinished, test } from 'vitest';
import { markOfKey } from '../../src/rules/signature';
import { readSettings } from '../frame/settings';
import { testServer } from '../testing/kit';
import { withRelease } from './release';

test('code goes out compressed as the browser asks; what has a stamp is kept for good, the page never', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'torvessa-site-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const code = 'drive();';
  const files = {
    secret: 'secret',
    'game/index.html': 'page',
    'game/assets/car.webp': 'car',
    'game/code/a.js': code,
    'game/code/a.js.br': brotliCompressSync(code),
    'game/code/a.js.gz': gzipSync(code),
  };
  for (const [name, content] of Object.entries(files)) {
    mkdirSync(dirname(join(folder, name)), { recursive: true });
    writeFileSync(join(folder, name), content);
  }
  const { origin } = await testServer({ env: { GAME_DIR: join(folder, 'game') } });
  const get = async (path: string, accepted = 'gzip, deflate, br') => {
    const reply = await fetch(origin + path, { headers: { 'accept-encoding': accepted } });
    return [reply.headers.get('content-encoding'), reply.headers.get('cache-control'), await reply.text()];
  };

  const forGood = expect.stringContaining('immutable');
  expect(await get('/code/a.js')).toEqual(['br', forGood, code]);
  expect(await get('/code/a.js', 'gzip, deflate')).toEqual(['gzip', forGood, code]);
  expect(await get('/code/a.js', 'identity')).toEqual([null, forGood, code]);
  expect(await get('/assets/car.webp?v=k3&r=1')).toEqual([null, forGood, 'car']);
  expect(await get('/assets/car.webp')).toEqual([null, 'no-cache', 'car']);
  expect(await get('/yatay')).toEqual([null, 'no-cache', 'page']);
  const missing = [
    '/assets/no.webp?v=1',
    '/code/no.js',
    '/code/..%2Findex.html',
    '/..%2Fsecret',
    '/assets',
    '/%00',
    '/%ff',
  ];
  for (const path of missing)
    expect([path, ...(await get(path))]).toEqual([path, null, 'no-store', expect.not.stringContaining('server')]);
  expect((await fetch(`${origin}/torvessa/?ref=ABC234`)).url).toBe(`${origin}/yatay?ref=ABC234`);

  // Whatever the address by which a page is had, no other site may show it within its own.
  for (const page of [
    '/yatay',
    '/index.html',
    '//index.html',
    '/%69ndex.html',
    '/assets/..%2Findex.html',
    '/torvessa/terms',
  ])
    expect([page, (await fetch(origin + page)).headers.get('content-security-policy')]).toEqual([
      page,
      "frame-ancestors 'self'",
    ]);
});

test('a folder without a release, or with one that signs by another key, is refused in plain words', () => {
  const GAME_DIR = mkdtempSync(join(tmpdir(), 'torvessa-release-'));
  onTestFinished(() => rmSync(GAME_DIR, { recursive: true }));
  const [key, other] = ['k'.repeat(44), 'o'.repeat(44)];
  const open = (VITE_SURK = '') => withRelease(readSettings({ GAME_DIR, VITE_SURK }));
  expect(() => open()).toThrow('holds no release');
  writeFileSync(join(GAME_DIR, 'index.html'), 'page');
  writeFileSync(join(GAME_DIR, 'signed-by.txt'), markOfKey(key));
  expect(open(key).signingKey).toBe(key);
  for (const wrong of [other, '']) expect(() => open(wrong)).toThrow('another VITE_SURK');
});

test("the three pages name the operator, in the reader's language", async () => {
  const server = await testServer({ env: { OPERATOR_NAME: 'Fast & <Co>', OPERATOR_ADDRESS: 'Road 1' } });
  const read = async (page: string, language: string) =>
    (await server.direct(`/torvessa/${page}`, { headers: { 'accept-language': language } })).text();
  for (const page of ['terms', 'privacy', 'deletion'])
    expect(await read(page, 'de')).toMatch(/Fast &#38; &#60;Co&#62;.*Road 1/s);
  expect(await read('privacy', 'tr-TR,en')).toContain('<h1>Gizlilik Politikası</h1>');
  const folder = await (await fetch(`${server.origin}/torvessa/`)).text();
  expect(folder).toMatch(/href="terms".*href="privacy".*href="deletion"/);
});
