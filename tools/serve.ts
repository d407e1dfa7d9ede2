import { createReadStream, readFileSync, type Stats, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { extname, join, posix, sep } from 'node:path';
import { pipeline } from 'node:stream';
import { brotliCompressSync, constants, gzipSync } from 'node:zlib';
import { attempt } from '../src/core/guard';
import { ROOT } from './root';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.webp': 'image/webp',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.woff2': 'font/woff2',
  '.ogg': 'audio/ogg',
  '.mp3': 'audio/mpeg',
};

const COMPRESSIBLE = ['.html', '.js', '.css', '.json'];
/** Nearly the smallest, and quick enough to make a first visitor wait for it. */
const BROTLI = { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } };
/** Browsers take Brotli only from secure addresses and this machine; a phone in the network gets gzip. */
const PACKERS: [encoding: string, pack: (bytes: Buffer) => Buffer][] = [
  ['br', (bytes) => brotliCompressSync(bytes, BROTLI)],
  ['gzip', gzipSync],
];
/** Compressed files, by encoding and file, with the tag of the version that was compressed. */
const packed = new Map<string, { etag: string; bytes: Buffer }>();

/** Code has its hash in its name, and media a stamp in their query. */
function cacheRule(url = ''): string {
  return /^\/code\/|^\/assets\/.*\?v=/.test(url) ? 'max-age=31536000, immutable' : 'no-cache';
}

function compressed(file: string, etag: string, accepted = ''): { encoding: string; bytes: Buffer } | undefined {
  const packer = PACKERS.find(([name]) => accepted.split(/\s*,\s*/).includes(name));
  if (!packer || !COMPRESSIBLE.includes(extname(file))) return undefined;
  const [encoding, pack] = packer;
  const key = `${encoding} ${file}`;
  const known = packed.get(key);
  const bytes = known?.etag === etag ? known.bytes : pack(readFileSync(file));
  packed.set(key, { etag, bytes });
  return { encoding, bytes };
}

function send(file: string, stats: Stats, request: IncomingMessage, response: ServerResponse): void {
  const etag = `W/"${stats.size}-${stats.mtimeMs}"`;
  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  const headers = { 'content-type': type, 'cache-control': cacheRule(request.url), vary: 'accept-encoding', etag };
  if (request.headers['if-none-match'] === etag) {
    response.writeHead(304, headers).end();
    return;
  }
  const small = attempt(() => compressed(file, etag, request.headers['accept-encoding']?.toString()), undefined);
  if (small) {
    const { encoding, bytes } = small;
    response.writeHead(200, { ...headers, 'content-encoding': encoding, 'content-length': bytes.length }).end(bytes);
    return;
  }
  response.writeHead(200, { ...headers, 'content-length': stats.size });
  // Unlike `pipe`, this closes the file when the browser hangs up.
  pipeline(createReadStream(file), response, () => {});
}

function answer(folders: string[], request: IncomingMessage, response: ServerResponse): void {
  const asked = attempt(() => decodeURIComponent(new URL(request.url ?? '/', 'http://game').pathname), '');
  // The game has one address, which is also the native shell's.
  if (asked === '/') {
    response.writeHead(302, { location: `/yatay${/\?.*/.exec(request.url ?? '')?.[0] ?? ''}` }).end();
    return;
  }
  const path = /^\/yatay\/?$/.test(asked) ? '/index.html' : posix.normalize(asked);
  for (const folder of folders) {
    const file = join(folder, path);
    const stats = file.startsWith(folder + sep) ? attempt(() => statSync(file), undefined) : undefined;
    if (!stats?.isFile()) continue;
    send(file, stats, request, response);
    return;
  }
  response.writeHead(404).end();
}

/** Serves a build, with the media straight from `public/`. Port 0 takes any free one; a busy port is an error. */
export function serve(buildDir: string, port: number, host?: string): Promise<{ server: Server; port: number }> {
  const server = createServer((request, response) => answer([buildDir, join(ROOT, 'public')], request, response));
  return new Promise((resolve, reject) => {
    server.once('error', reject).listen(port, host, () => {
      const address = server.address();
      resolve({ server, port: typeof address === 'object' && address ? address.port : port });
    });
  });
}
