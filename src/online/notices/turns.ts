/** The menu's notices come one after the other. */

import { NOTE } from '../../account/inbox';
import { glGateOn } from '../../account/signin';
import { ONB } from '../../firstrun/state';
import { CREW } from '../../league/state';
import { onScreen } from '../../shell/navigation';
import { GFXW } from '../../shell/state';
import { G428, GIFTQ, RATE, SOFTK, SWAPN, WNEW, YENI8N } from '../state';

/** What every notice waits for. */
export function menuIsBusy(): boolean {
  if (!onScreen('menu') || ONB.on || GFXW.on || GFXW.pending) return true;
  return WNEW.on || YENI8N.on || G428.on || glGateOn();
}

/** What all but the notice about the controls wait for too: a gift box, or the crew's speech. */
export const somebodySpeaks = (): boolean => GIFTQ.list.length > 0 || CREW.on;

/** What those about new cars and updates wait for. */
export const anyNoticeFirst = (): boolean => menuIsBusy() || somebodySpeaks() || SWAPN.on || RATE.on || NOTE.on;

/** Whether one of the server's notices covers the menu: inbox, gifts, new cars, an update, the rate prompt. */
export const menuNoticeOpen = (): boolean =>
  NOTE.on || GIFTQ.list.length > 0 || YENI8N.on || G428.on || SWAPN.on || RATE.on || SOFTK.on;
