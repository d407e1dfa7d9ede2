/** The thief is caught: by the player, or by a partner who has cut him off. */

import { _L } from '../../../i18n/text';
import { showMsg } from '../../../vehicle/message';
import { CHASE_COL } from '../helpers';
import { MSN } from '../state';
import { msnCrashStart } from '../takedown/start';
import type { Emp } from './types';

/** The player's catch stops him in the lane that he is in. */
export function p2Yakala(who: Exclude<Emp['bitti'], ''>): void {
  const { emp } = MSN;
  if (!emp || emp.bitti || MSN.ph !== 'go') return;
  emp.bitti = who;
  emp.st = null;
  MSN.pitHow = who;
  if (emp.ai) {
    emp.ai.p.mode = 'leave';
    emp.ai.p.tr.brk = 0;
  }
  showMsg(_L('🚧 KAÇAĞIN ÖNÜ KESİLDİ, DURDURULDU'), CHASE_COL.caught, 2.2);
  msnCrashStart('kes', who === 'oyuncu');
}
