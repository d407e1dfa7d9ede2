/** The daily mission: one a day for all, with a few paid entries. Its coins come with the next save. */

import type { Service } from '../frame/service';
import { adPoll, standInConfirmation } from './ads';
import { end } from './end';
import { createRuns, forgetOldRuns, indexRuns } from './runs';
import { openOrClose, start, status } from './start';

export const missions: Service = {
  name: 'missions',
  migrations: [createRuns, indexRuns],
  routes: [status, start, end, adPoll, standInConfirmation],
  jobs: [forgetOldRuns],
  commands: [openOrClose],
};
