/** The shield (kalkan) over the profile while a car is lent, and what is caught up when it falls. */

import { cloudHizli } from '../account/hooks';
import { CLOUD } from '../account/state';
import { guard } from '../core/guard';
import { saveDmg } from '../garage/damageStore';
import { saveCars, saveNeon, saveNoAds, saveShop, saveSkins } from '../garage/saves';
import { saveGears, saveGtp } from '../garage/tuning';
import { gorevKalkan, gorevKalkanErtele } from '../shell/shield';
import type { SignedKey } from '../shell/storedKeys';
import { MSN } from './chase/state';
import { gorevTahsilDene } from './daily/credit';
import { MSN3 } from './heist/state';
import { deliverPutOff } from './hooks';
import { GOREV } from './state';

const SAVES: [keys: SignedKey[], save: () => void][] = [
  [['zq_gar', 'zq_money', 'zq_upg', 'zq_body'], saveShop],
  [['zq_cars'], saveCars],
  [['zq_skin'], saveSkins],
  [['zq_neon'], saveNeon],
  [['zq_gt'], saveGears],
  [['zq_gtp'], saveGtp],
  [['zq_dmg', 'zq_dmgs'], saveDmg],
  [['zq_noads'], saveNoAds],
];

gorevKalkan.define(() => (MSN.loan !== null && !MSN.inBS) || (MSN3.loan !== null && !MSN3.inBS));

gorevKalkanErtele.define((key) => void GOREV.kalkanBek.add(key));

/** The shield has fallen: delivers and stores what it has held back. */
export function gorevKalkanKapandi(): void {
  if (gorevKalkan()) return;
  const skipped = new Set(GOREV.kalkanBek);
  GOREV.kalkanBek.clear();
  const delivered = guard(deliverPutOff);
  for (const [keys, save] of SAVES) if (keys.some((key) => skipped.has(key))) guard(save);
  if (delivered) saveShop();
  if (GOREV.tahsil) gorevTahsilDene();
  else if (CLOUD.dirty) cloudHizli();
}
