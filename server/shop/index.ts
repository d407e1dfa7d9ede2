/** Gems, purchases and offers. Nothing here changes coins or a save's revision. */

import type { GemsReply } from '../../src/rules/wire/shop';
import { playerRoute } from '../frame/routes';
import type { Service } from '../frame/service';
import { adCounts, adLog } from './adLog';
import { commands } from './commands';
import { isListed, shownBalance } from './holdings';
import { offerRoutes, offersFor, runningCampaign } from './offers';
import { purchase } from './purchase';
import { gemSpend } from './spend';
import { migrations } from './tables';

/**
 * Asking only reads: `offersFor` tells which offers are open to the player, but a window begins to
 * run only with a POST to its own route. With no campaign running, `kamp` is undefined and drops
 * out of the JSON.
 */
const wallet = playerRoute({
  method: 'GET',
  path: 'gems',
  async handle(call): Promise<GemsReply> {
    const { uid } = call.player;
    return {
      ok: true,
      gems: await shownBalance(call.db, uid),
      yasak: (await isListed(call.db, 'purchaseBans', uid)) ? 1 : 0,
      kamp: await runningCampaign(call),
      yeni: await offersFor(call, uid),
    };
  },
});

/**
 * `purchase` and `adLog` decline the route's transaction; `purchase` opens its own once the store
 * has answered.
 */
export const shop: Service = {
  name: 'shop',
  migrations,
  routes: [wallet, purchase, gemSpend, ...offerRoutes, adLog],
  commands: [...commands, adCounts],
};
