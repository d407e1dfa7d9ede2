/** What the server's speed is held against: a route that takes a JSON body and does nothing. */
import Fastify from 'fastify';
import { reportToParent } from './child';

const app = Fastify().all('/*', async () => ({ ok: 1 }));
reportToParent(Number(new URL(await app.listen({ host: '127.0.0.1', port: 0 })).port));
