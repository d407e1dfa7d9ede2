import type { Route, Service } from '../frame/service';
import { serveGame } from './files';
import { servePages } from './pages';

/** Within another site's page, taps meant for that would reach the game, with the player's own account. */
const unframed =
  (serve: Route['mount']): Route['mount'] =>
  (app, server) =>
    void app.register(async (scope) => {
      scope.addHook('onSend', async (_request, reply) => {
        if (String(reply.getHeader('content-type')).startsWith('text/html'))
          reply.header('content-security-policy', "frame-ancestors 'self'");
      });
      serve(scope, server);
    });

/** What a browser opens. */
export const site: Service = {
  name: 'site',
  routes: [
    { method: 'GET', url: '/yatay', access: 'open', mount: unframed(serveGame) },
    { method: 'GET', url: '/torvessa/terms', access: 'open', mount: unframed(servePages) },
  ],
};
