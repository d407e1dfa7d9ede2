/** The queue (kuyruk) of results. Each stays in storage until the server has settled it, so that no reward is lost. */

import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { report } from '../../core/guard';
import { fieldsOf, finite, isRecord, listOf, parseJson, textOf } from '../../core/json';
import { between } from '../../core/random';
import { _L } from '../../i18n/text';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { GOREV } from '../state';
import { collectCredit } from './credit';
import { gorevSsvHazirla, offersAd } from './doubling';
import { mayAskServer } from './gates';
import { gorevIstek, isRunId, type Reply, verdictIn } from './replies';
import { noteAllowance } from './status';
import { gorevToast } from './toast';
import type { QueueItem } from './types';

type Ended = Reply<'/gorevbitir'>;

const GOREV_KUYRUK_K = 'zq_gorev_bekle';
const MOST_ITEMS = 20;
const RETRY_MS = { first: 2000, most: 600_000 };
const LOGIN_REFUSALS = 3;
/** The only refusals that are final, by status. */
const FINAL: Record<number, string | undefined> = { 404: 'sid', 409: 'terk', 410: 'suresi_doldu' };

function itemsIn(stored: unknown): QueueItem[] {
  const { sid, uid, b, son, sk, n, t, hk, bl } = fieldsOf(stored);
  if (!isRunId(sid) || !isRecord(b) || typeof son !== 'number') return [];
  return [
    { sid, uid: textOf(uid), b, son, sk: finite(sk), n: finite(n), t: finite(t), hk: finite(hk), bl: bl ? 1 : 0 },
  ];
}

/** Storage is read once: the menu asks in every frame. */
function gorevKuyrukOku(): QueueItem[] {
  GOREV.kuyruk ??= listOf(parseJson(lsGet(GOREV_KUYRUK_K))).flatMap(itemsIn);
  return GOREV.kuyruk;
}

function gorevKuyrukYaz(items: QueueItem[]): void {
  GOREV.kuyruk = items.slice(-MOST_ITEMS);
  if (items.length) lsSet(GOREV_KUYRUK_K, JSON.stringify(GOREV.kuyruk));
  else lsRemove(GOREV_KUYRUK_K);
}

const isOwn = (item: QueueItem): boolean => item.uid === CLOUD.uid;
const isDue = (item: QueueItem): boolean => isOwn(item) && wallNow() >= item.t;
const allBut = ({ sid }: QueueItem): QueueItem[] => gorevKuyrukOku().filter((item) => item.sid !== sid);

/** The results of the signed-in account, and those of them that hold up a new start. */
export const gorevKuyrukUid = (): QueueItem[] => gorevKuyrukOku().filter(isOwn);
export const gorevKuyrukBlok = (): QueueItem[] => gorevKuyrukUid().filter((item) => !item.bl);

export function gorevKuyrukEkle(item: QueueItem): void {
  gorevKuyrukYaz([...allBut(item), item]);
}

/** A 200 that is no JSON is a hotel's login page or a cut connection, not a verdict. */
function gorevBitirKesin({ st, j, bozuk }: Ended): boolean {
  return st === 200 ? !bozuk : j.error !== undefined && j.error === FINAL[st];
}

function takeVerdict(item: QueueItem, j: Ended['j']): void {
  const verdict = verdictIn(j);
  const view = GOREV.sonuc;
  noteAllowance(j);
  if (view?.sid === item.sid) {
    view.durum = 'tamam';
    view.y = verdict;
    if (offersAd(view)) gorevSsvHazirla(view);
  }
  if (verdict.odul > 0) collectCredit();
}

function putOff(item: QueueItem, status: number): void {
  if (status === 401 || status === 403) {
    item.hk = (item.hk ?? 0) + 1;
    if (item.hk >= LOGIN_REFUSALS) item.bl = 1;
    if (item.hk === LOGIN_REFUSALS) gorevToast(_L('Bağlantı yok — tekrar dene'));
  } else if (status > 0) {
    item.hk = 0;
    item.bl = 0;
  }
  item.t = wallNow() + Math.min(RETRY_MS.most, RETRY_MS.first * 2 ** item.n++) * between(0.75, 1.25);
  gorevKuyrukYaz(gorevKuyrukOku());
}

function gorevBitirYanit(item: QueueItem, reply: Ended): void {
  const view = GOREV.sonuc?.sid === item.sid ? GOREV.sonuc : null;
  if (!gorevBitirKesin(reply)) {
    putOff(item, reply.st);
    if (view?.durum === 'gonder') view.durum = 'kuyruk';
    return;
  }
  gorevKuyrukYaz(allBut(item));
  if (reply.st === 200) takeVerdict(item, reply.j);
  else if (view) view.durum = 'gecersiz';
}

async function sendInTurn(force: boolean): Promise<void> {
  for (const item of gorevKuyrukOku()) {
    if (!(force ? isOwn(item) : isDue(item))) continue;
    const reply = await gorevIstek('/gorevbitir', item.b);
    if (isOwn(item)) gorevBitirYanit(item, reply);
  }
}

/** Sends the results that are due, with `zorla` all. True when none of this account is left. */
export function gorevKuyrukGonder(zorla: boolean): Promise<boolean> {
  if (!GOREV.kP && mayAskServer()) {
    GOREV.kP = sendInTurn(zorla)
      .catch(report)
      .then(() => {
        GOREV.kP = null;
        return gorevKuyrukUid().length === 0;
      });
  }
  return GOREV.kP ?? Promise.resolve(false);
}

/** For every frame of the menu and of the mission's screen. */
export function gorevKuyrukTick(): void {
  if (!GOREV.kP && gorevKuyrukOku().some(isDue)) void gorevKuyrukGonder(false);
}
