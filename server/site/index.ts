import type { Service } from '../frame/service';
import { serveGame } from './files';
import { servePages } from './pages';

/** What a browser opens. */
export const site: Service = {
  name: 'site',
  routes: [
    { method: 'GET', url: '/yatay', access: 'open', mount: serveGame },
    { method: 'GET', url: '/torvessa/terms', access: 'open', mount: servePages },
  ],
};
