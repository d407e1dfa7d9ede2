import { gemUcusta } from '../../account/gems';
import { GEMS } from '../../account/state';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { ONB } from '../../firstrun/state';
import { _L } from '../../i18n/text';
import { MSN } from '../chase/state';
import { gorevMesgul } from '../daily/gates';
import { gorevToast } from '../daily/toast';
import { MSN3 } from '../heist/state';
import { isSaving } from '../saveWait';
import { GOREV, missions } from '../state';
import { KU } from './state';

/** Why no run may start now, if so. */
export function whyBusy(): string | null {
  if (gorevMesgul()) return _L('Çevrimiçi oyun sürerken görev başlatılamaz');
  if (GEMS.busy || gemUcusta()) return _L('Satın alma tamamlanıyor — biraz sonra tekrar dene');
  return isSaving() || (GOREV.bIstek && !missions.OGK_GIR) ? _L('Kaydediliyor…') : null;
}

/** True, with a message that says why, while no run may start. */
export function kuMesgul(): boolean {
  const why = whyBusy();
  if (why) gorevToast(why);
  return why !== null;
}

/** Another drive has the road. */
export const busyElsewhere = (): boolean => KU.on || MSN.on || MSN3.on || MPR.on || MP.active || ONB.on;
