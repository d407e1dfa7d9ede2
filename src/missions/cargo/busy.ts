import { gemUcusta } from '../../account/gems';
import { CLOUD, GEMS } from '../../account/state';
import { _L } from '../../i18n/text';
import { gorevKalkan } from '../../shell/shield';
import { gorevMesgul } from '../daily/gates';
import { gorevToast } from '../daily/toast';
import { GOREV, missions } from '../state';

function reason(): string | null {
  if (gorevMesgul()) return _L('Çevrimiçi oyun sürerken görev başlatılamaz');
  if (GEMS.busy || gemUcusta()) return _L('Satın alma tamamlanıyor — biraz sonra tekrar dene');
  const saving = CLOUD.busy || CLOUD.kUcus > 0 || gorevKalkan();
  return saving || (GOREV.bIstek && !missions.OGK_GIR) ? _L('Kaydediliyor…') : null;
}

/** True, with a message that says why, while no run may start. */
export function kuMesgul(): boolean {
  const why = reason();
  if (why) gorevToast(why);
  return why !== null;
}
