/** The game itself. */

import { existsSync } from 'node:fs';
import { join, posix, resolve } from 'node:path';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { fieldsOf, textOf } from '../../src/core/json';
import type { Server } from '../frame/service';

const FOR_GOOD = 'max-age=31536000, immutable';
/** Kept, but asked for again each time. */
const CHECKED = 'no-cache';

const pathAsked = ({ params }: FastifyRequest): string => posix.join('/', textOf(fieldsOf(params)['*']));

/** A failure's answer sets its own rule, so only a file that is there is kept. */
const send = (reply: FastifyReply, path: string, rule: string) => reply.header('cache-control', rule).sendFile(path);

/** The page, and its code, which has its hash in its name. A release has both compressed beside them. */
async function serveBuild(app: FastifyInstance, root: string): Promise<void> {
  await app.register(fastifyStatic, {
    root,
    serve: false,
    cacheControl: false,
    preCompressed: true,
  });
  app.addHook('onRequest', async (_request, reply) => void reply.header('vary', 'accept-encoding'));
  for (const url of ['/yatay', '/yatay/', '/index.html'])
    app.get(url, (_request, reply) => send(reply, '/index.html', CHECKED));
  app.get('/code/*', (request, reply) => send(reply, `/code${pathAsked(request)}`, FOR_GOOD));
}

/** Pictures and sounds, which the game asks for with a stamp `v` of their content. */
async function serveMedia(app: FastifyInstance, root: string): Promise<void> {
  await app.register(fastifyStatic, { root, serve: false, cacheControl: false, dotfiles: 'ignore' });
  app.get('/*', (request, reply) => {
    const path = pathAsked(request);
    return send(reply, path, path.startsWith('/assets/') && fieldsOf(request.query).v ? FOR_GOOD : CHECKED);
  });
}

/** The game has one address, which is also the native shell's. A shared link brings its query along. */
export const toGame = ({ url }: FastifyRequest, reply: FastifyReply): FastifyReply =>
  reply.redirect(`/yatay${/\?.*/.exec(url)?.[0] ?? ''}`);

export function serveGame(app: FastifyInstance, { settings: { gameDir } }: Server): void {
  app.get('/', toGame);
  app.register((scope) => serveBuild(scope, gameDir));
  // A release holds a copy of the media; a quick build leaves them where they are.
  app.register((scope) => serveMedia(scope, existsSync(join(gameDir, 'assets')) ? gameDir : resolve('public')));
}
