/** The ways to the mission's screen: from the menu, and back from a run. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import { silenceEngine } from '../../audio/silence';
import { guard } from '../../core/guard';
import { navPush, navReset, resetTarget } from '../../shell/navigation';
import { shell } from '../../shell/state';
import { msn3Leave, msnLeave } from '../hooks';
import { GOREV } from '../state';
import { offersAd } from './doubling';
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

/** Leaves the mission that runs, and returns (dön) to the screen. */
export function gorevDon(): void {
  guard(msnLeave);
  guard(msn3Leave);
  GOREV.donus = false;
  navReset('gorev');
  silenceEngine();
}

/** Plays again from the race, unless there is a result that the player should see first. */
export function gorevTekrar(): void {
  gorevDon();
  const view = GOREV.sonuc;
  if (view && (view.durum === 'gonder' || offersAd(view))) return;
  GOREV.sonuc = null;
  void gorevBaslat(undefined, GOREV.sonSev);
}

resetTarget.define(function backToMissions(wanted) {
  if (!GOREV.donus || shell.SCREEN !== 'game' || (wanted !== 'menu' && wanted !== 'levels')) return wanted;
  GOREV.donus = false;
  return 'gorev';
});
