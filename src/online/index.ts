/** The start of the gates, the inbox and the menu's notices. The cloud save has its own. */

import { loadLock } from './gates/lock';
import { loadMaintenance } from './gates/maintenance';
import { startReachability } from './gates/reachability';
import { loadInbox } from './inbox/store';
import { loadNewCarsNotice } from './notices/newCars';
import { loadRating } from './notices/rating';
import { startSwapNotice } from './notices/swappedControls';
import { startPerformanceLog } from './perf/log';
import './presence/heartbeat';
import { loadSignIn } from '../account/signin';
import { loadStatusId } from './presence/statusServer';
import { startSignIn } from './signin/link';
import { SERT, SOFTK } from './state';
import { watchStoreVisit } from './updates/store';

/** After the account. */
export function loadOnline(): void {
  loadLock();
  loadMaintenance();
  loadStatusId();
  loadSignIn();
  loadInbox();
  // Reads the earlier answer and the list of banned accounts, both of which the rating window
  // consults before it opens.
  loadRating();
  // Must come before the menu's first step, as the window's check relies on the stored mark to
  // know that the notice was already dismissed.
  loadNewCarsNotice();
}

export function startOnline(): void {
  startReachability();
  startSignIn();
  startSwapNotice();
  startPerformanceLog();
  // The forced and the soft update notice each have their own state, so each is watched
  // separately.
  watchStoreVisit(SERT);
  watchStoreVisit(SOFTK);
}
