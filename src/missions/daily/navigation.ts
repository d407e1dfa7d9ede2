/** The ways into the daily mission: from the menu, and once more from the race. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { navPush } from '../../shell/navigation';
import { GOREV } from '../state';
import { offersAd } from './doubling';
import { gorevDon } from './leave';
import { gorevKuyrukGonder } from './queue';
import { gorevBaslat } from './start';
import { gorevDurumCek } from './status';

export function gorevAc(): void {
  upgradeBlip();
  navPush('gorev');
  GOREV.donus = false;
  GOREV.ov = null;
  void gorevDurumCek();
  void gorevKuyrukGonder(true);
}

/** Plays again, unless there is a result that the player should see first. */
export function gorevTekrar(): void {
  gorevDon();
  const view = GOREV.sonuc;
  if (view && (view.durum === 'gonder' || offersAd(view))) return;
  GOREV.sonuc = null;
  void gorevBaslat(undefined, GOREV.sonSev);
}
