/** The login reward. The server keeps the cycle and pays; the game asks, claims, and fetches the gift. */

import { gemSet } from '../../account/gems';
import { cloudHizli } from '../../account/hooks';
import { askServer } from '../../account/server';
import { oyunSimdi } from '../../account/serverDay';
import { CLOUD, GEMS } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { monoNow, wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fieldsOf, type Unchecked, wholeFrom } from '../../core/json';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { GAME_VC } from '../../rules/build';
import type { DailyClaimBody, DailyClaimReply } from '../../rules/wire/rewards';
import { senkronHazir } from '../cloud/openingSync';
import { collectClaimed, giftApply, giftClaimSafe } from '../inbox/gifts';
import { noteOtoEkle } from '../inbox/store';

const DAILY_TO_MS = 15_000;
const CLAIM_WAIT_MS = 20_000;
/** The back-off ("geri") after each failure in a row. */
const DAILY_GERI_MS = [5000, 10_000, 20_000, 40_000, 60_000];
const ASK_AGAIN_MS = 60_000;
const DAILY_KAPI_MAX_MS = 10_000;
const REWARD_SHOWN_SECONDS = 2.6;

export const PREPARING = _T('Hazırlanıyor…');
const NO_ANSWER = _T('Ödül alınamadı — internet?');
const IN_THE_INBOX = _T('Ödülün gelen kutunda — oradan alabilirsin.');

export const DAILY = {
  /** Days claimed in this cycle, whether today's can be, cycles completed, and the server's time of the next day. */
  idx: 0,
  can: false,
  cycles: 0,
  next: 0,
  loaded: false,
  busy: false,
  /** The screen's error line; its reward line, with the seconds that this has left. */
  err: '',
  msg: '',
  msgT: 0,
  /** Failed questions in a row, and the wall time of the next. */
  failN: 0,
  retryAt: 0,
};

/** Whether its "gate is open": a claim must not cross a restore at the launch. */
export const dailyKapiAcik = (): boolean => monoNow() >= DAILY_KAPI_MAX_MS || (guard(senkronHazir) ?? true);

/** The time that is left ("kalan") until the next reward; empty once it is due. */
export function dailyKalan(): string {
  const left = DAILY.next - oyunSimdi();
  const [hours, minutes] = [Math.floor(left / 3_600_000), Math.floor(left / 60_000) % 60];
  if (left <= 0) return '';
  return `${hours ? hours + _L(' sa ') : ''}${minutes}${_L(' dk')}`;
}

function dailyGeri(): void {
  DAILY.retryAt = wallNow() + DAILY_GERI_MS[Math.min(DAILY.failN++, DAILY_GERI_MS.length - 1)];
}

/** The state is of an earlier day. */
const isPast = (): boolean => DAILY.next > 0 && oyunSimdi() >= DAILY.next;

/** Loads the state: once a day, or whenever it is forced to. */
export function dailyFetch(force = false): void {
  const isKnown = DAILY.loaded && !isPast();
  if (DAILY.busy || !CLOUD.uid || (!force && (isKnown || wallNow() < DAILY.retryAt))) return;
  DAILY.busy = true;
  void askServer('/daily', { ms: DAILY_TO_MS }).then(({ ok, body }) => {
    DAILY.busy = false;
    if (!ok || !body || body.error) return dailyGeri();
    for (const figure of ['idx', 'cycles', 'next'] as const) DAILY[figure] = wholeFrom(body[figure]);
    // A clock that is ahead would have the menu ask in every frame.
    const retryAt = isPast() ? wallNow() + ASK_AGAIN_MS : 0;
    Object.assign(DAILY, { can: Boolean(body.can), loaded: true, failN: 0, retryAt });
    if (!DAILY.can && DAILY.err === _L(NO_ANSWER)) DAILY.err = _L(IN_THE_INBOX);
  });
}

async function fetchGift(gift: unknown): Promise<void> {
  const { id: number, claim } = fieldsOf<DailyClaimReply['gift']>(gift);
  const id = wholeFrom(number);
  if (claim !== 1) giftApply(gift);
  else if (await giftClaimSafe(id)) {
    noteOtoEkle(id);
    collectClaimed();
  } else DAILY.err = _L(IN_THE_INBOX);
}

function takeReward({ idx, cycles, next, coin, gem, gift }: Unchecked<DailyClaimReply>): void {
  const gems = wholeFrom(gem);
  Object.assign(DAILY, { idx: wholeFrom(idx), cycles: wholeFrom(cycles), next: wholeFrom(next) || DAILY.next });
  DAILY.can = false;
  DAILY.msg = `+🪙${fmtMoney(wholeFrom(coin))}${gems ? `  +💎${gems}` : ''}`;
  DAILY.msgT = REWARD_SHOWN_SECONDS;
  upgradeBlip();
  void fetchGift(gift);
  if (gems) gemSet(GEMS.bal + gems);
  cloudHizli();
}

export async function dailyClaim(): Promise<void> {
  if (DAILY.busy || !DAILY.can || !CLOUD.uid) return;
  DAILY.err = dailyKapiAcik() ? '' : _L(PREPARING);
  if (DAILY.err) return;
  DAILY.busy = true;
  const claim: DailyClaimBody = { vc: GAME_VC };
  const { ok, body } = await askServer('/dailyclaim', { json: claim, ms: CLAIM_WAIT_MS });
  DAILY.busy = false;
  if (!body) {
    // The server may have booked it all the same: the state will tell.
    Object.assign(DAILY, { loaded: false, retryAt: wallNow() + DAILY_GERI_MS[0] });
    DAILY.err = _L(NO_ANSWER);
  } else if (body.error === 'done') {
    DAILY.can = false;
    DAILY.err = _L('Bugünkü ödülü zaten aldın.');
  } else if (!ok || body.error || body.idx === undefined) DAILY.err = _L('Ödül alınamadı — tekrar dene.');
  else takeReward(body);
}
