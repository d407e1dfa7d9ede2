/** Multiplying a reward by an ad. The ad network tells the server that it was watched; the game only asks after it. */

import { CLOUD } from '../../account/state';
import { adShowSsv } from '../../ads/rewarded';
import { wallNow } from '../../core/clock';
import { attempt } from '../../core/guard';
import { bridges } from '../../host/bridges';
import { _L } from '../../i18n/text';
import { GOREV } from '../state';
import { collectCredit } from './credit';
import { GOREV_MIN_PV, gorevPv, gorevSimdi } from './gates';
import { coinsIn, gorevIstek } from './replies';
import { noteAllowance } from './status';
import type { ResultView } from './types';

const TAG = 'g2x';
const POLLS = { most: 15, everyMs: 2000, withinMs: 30_000 };

/** Resolves after so many ms. */
export const gorevBekle = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

export function offersAd({ durum, y, ad }: ResultView): boolean {
  return durum === 'tamam' && ad === 'yok' && Boolean(y?.teklif && y.reklam_kalan > 0);
}

/** What the ad network hands on to the server; empty if that would refuse it. */
function gorevSsvArg({ sid, y }: ResultView): string {
  const text = `${TAG}|${sid}|${y?.teklif?.nonce ?? ''}`;
  return /^g2x\|[a-z0-9]{16,32}\|[a-z0-9]{16}$/.test(text) && /^[a-z0-9]{6,16}$/.test(CLOUD.uid) ? text : '';
}

/** Has an ad loaded ahead. */
export function gorevSsvHazirla(view: ResultView): void {
  const custom = gorevSsvArg(view);
  if (!custom || gorevPv() < GOREV_MIN_PV) return;
  attempt(() => bridges.ZQADS?.prepareRewardedSsv?.(CLOUD.uid, custom), undefined);
}

/** One poll; true when the server has the confirmation. The first names the ad network. */
async function gorevReklamYokla(view: ResultView, ilk: boolean, net: string): Promise<boolean> {
  const watched = ilk ? { e: 1, net: /^[\w.:-]{1,48}$/.test(net) ? net : undefined } : {};
  const { st, j } = await gorevIstek('/gorevreklam', { sid: view.sid, ...watched });
  if (st !== 200 || j.durum !== 'onaylandi') return false;
  view.ad = 'katlandi';
  view.y2 = { odul: coinsIn(j.odul), odul2x: coinsIn(j.odul2x) };
  if (view.y) view.y.reklam_kalan = 0;
  noteAllowance(j);
  collectCredit();
  return true;
}

async function verify(view: ResultView, net: string): Promise<void> {
  const began = wallNow();
  view.ad = 'dogrula';
  for (let polls = 1; GOREV.sonuc === view; polls++) {
    if (await gorevReklamYokla(view, polls === 1, net)) return;
    if (polls === POLLS.most || wallNow() - began >= POLLS.withinMs) break;
    await gorevBekle(POLLS.everyMs);
  }
  view.ad = 'suruyor';
}

function adEnded(view: ResultView, watched: boolean, error = '', net = ''): void {
  if (GOREV.sonuc !== view) return;
  if (watched) {
    void verify(view, net);
    return;
  }
  view.ad = 'yok';
  const none = error === 'noad' || error === 'yok';
  view.not = none ? _L('Reklam şu an hazır değil') : _L('Katlama yapılmadı. Reklam hakkın duruyor.');
}

/** Shows the ad that the last result offers. */
export function gorevReklam2x(): void {
  const view = GOREV.sonuc;
  if (!view?.y?.teklif || !offersAd(view)) return;
  const custom = gorevSsvArg(view);
  if (gorevSimdi() > view.y.teklif.son) {
    view.y.teklif = null;
    view.not = _L('Katlama süresi doldu');
  } else if (custom) {
    view.ad = 'izleniyor';
    view.not = '';
    adShowSsv(TAG, CLOUD.uid, custom, (watched, error, net) => adEnded(view, watched, error, net));
  } else adEnded(view, false, 'noad');
}
