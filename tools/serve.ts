import { createReadStream, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { extname, join, sep } from 'node:path';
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

function answer(folders: string[], request: IncomingMessage, response: ServerResponse): void {
  const asked = attempt(() => decodeURIComponent(new URL(request.url ?? '/', 'http://game').pathname), '');
  // The bare address would give the portrait layout, which has no room for the pedals.
  if (asked === '/') {
    response.writeHead(302, { location: `/yatay${/\?.*/.exec(request.url ?? '')?.[0] ?? ''}` }).end();
    return;
  }
  const path = /^\/yatay\/?$/.test(asked) ? '/index.html' : asked;
  for (const folder of folders) {
    const file = join(folder, path);
    const stats = file.startsWith(folder + sep) ? attempt(() => statSync(file), undefined) : undefined;
    if (!stats?.isFile()) continue;
    const etag = `"${stats.size}-${stats.mtimeMs}"`;
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    if (request.headers['if-none-match'] === etag) response.writeHead(304).end();
    else {
      response.writeHead(200, {
        'content-type': type,
        'content-length': stats.size,
        'cache-control': 'no-cache',
        etag,
      });
      createReadStream(file)
        .on('error', () => response.destroy())
        .pipe(response);
    }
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
