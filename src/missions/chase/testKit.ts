/** For the chase's tests and tools: a daily chase without the service, and frames without a browser. */

import { ML } from '../../drive/loading';
import { leaveModes } from '../../drive/mode';
import { GOREV } from '../state';
import { msnStart } from './start';

/** Starts a daily chase, past its loading screen, as if the server had opened a run of this difficulty. */
export function startDailyChase(sev: number): void {
  leaveModes();
  GOREV.oturum = { sid: 'run', gun: '', gorev: 'polis', tip: 'tam', sev, son: 0, sk: 0, uid: '' };
  GOREV.izin = 1;
  msnStart();
  // Nobody is to be told how it ends.
  GOREV.oturum = null;
  ML.on = false;
}
