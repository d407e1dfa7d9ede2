/** Prize races: two players pay, and the first takes both fees. */

import type { Service } from '../frame/service';
import {
  createEntries,
  dropUnpaidRefunds,
  forgetOldEntries,
  indexClosedCredits,
  indexOpenEntries,
  refundAbandoned,
} from './entries';
import { bind, cancel, close, enter, giveUp, info, status } from './routes';
import { openOrClose } from './terms';

export const prizes: Service = {
  name: 'prizes',
  migrations: [createEntries, indexOpenEntries, dropUnpaidRefunds, indexClosedCredits],
  routes: [info, enter, cancel, bind, giveUp, status, close],
  jobs: [refundAbandoned, forgetOldEntries],
  commands: [openOrClose],
};
