/** Rooms in which friends meet and race, and recorded runs to race against. */

import type { Service } from '../frame/service';
import { entry, listenForOthers } from './entry';
import { ghost, ghostTop } from './ghosts/boards';
import { createGhosts, dropUnfinished, indexLots } from './ghosts/tables';
import { forgetOldBoards, upload } from './ghosts/upload';
import { endRaces, keepSharing } from './life';
import { create, list } from './list';
import { settleLate } from './race/settle';
import { createRaces, forgetOldRaces, indexDays, noteNewcomers } from './race/tables';
import { payout, result } from './results';

export const rooms: Service = {
  name: 'rooms',
  migrations: [createRaces, createGhosts, noteNewcomers, indexDays, indexLots, dropUnfinished],
  routes: [entry, create, list, result, payout, ghost, ghostTop, upload],
  jobs: [settleLate, forgetOldRaces, forgetOldBoards],
  async start(server) {
    await listenForOthers(server);
    keepSharing(server);
  },
  drain: endRaces,
};
