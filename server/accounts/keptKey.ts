/** A browser's way back to its account: see `src/rules/keptKey.ts`. */

import type { FastifyRequest } from 'fastify';
import { keptKeyMark } from '../../src/rules/keptKey';
import { Refusal } from '../frame/refusal';
import type { Route, Server } from '../frame/service';
import { authenticate } from './login';

type Headers = FastifyRequest['headers'];

/** The longest that browsers allow. Each save begins it anew. */
const LASTS_S = 400 * 24 * 3600;

/** The asking page's address: behind a proxy only this tells of TLS. The packaged app, which runs from a file, has none. */
function pageOf({ origin = '' }: Headers): URL | undefined {
  return /^https?:/.test(origin) && URL.canParse(origin) ? new URL(origin) : undefined;
}

/** By the prefix a browser takes it from nobody but the host itself, and only encrypted. */
const keyCookie = ({ protocol, port }: URL): string => `${protocol === 'https:' ? '__Host-' : ''}zq_key${port}=`;

/** Has the browser keep for so long the key with which it has sent the request, once that is granted. */
const keeping =
  (seconds: number) =>
  (route: Route): Route => ({
    ...route,
    mount: (app, server) =>
      void app.register(async (scope) => {
        scope.addHook('onSend', async ({ headers }, reply) => {
          const page = pageOf(headers);
          if (!page || reply.statusCode !== 200) return;
          const key = headers.authorization?.replace('Bearer ', '');
          const rules = `; Path=/; Max-Age=${seconds}; SameSite=Lax${page.protocol === 'https:' ? '; Secure' : ''}`;
          reply.header('set-cookie', [`${keyCookie(page)}${key}; HttpOnly${rules}`, keptKeyMark(page) + rules]);
        });
        route.mount(scope, server);
      }),
  });

export const keepsKey = keeping(LASTS_S);
export const dropsKey = keeping(0);

/** The account whose key the asking browser has kept, unless it is gone. */
export async function ownerOfKeptKey(server: Server, headers: Headers): Promise<string | undefined> {
  const page = pageOf(headers);
  const name = page && keyCookie(page);
  const cookie = name && headers.cookie?.split('; ').find((text) => text.startsWith(name));
  if (!cookie) return;
  try {
    return (await authenticate(server, `Bearer ${cookie.slice(name.length)}`)).uid;
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
  }
}
