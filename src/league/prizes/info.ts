/** The day's terms by the server, and whether the player may enter. */

import { cloudPush, cloudRegister } from '../../account/hooks';
import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { markUnsaved } from '../../account/unsaved';
import { listOf, own, textOf, type Unchecked } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { onbFlag, onbLegacy } from '../../firstrun/flags';
import { nitroDailyCheck } from '../../garage/allowances';
import { garage, NITROD } from '../../garage/state';
import { _L, _T } from '../../i18n/text';
import { mpApkEski, UPDATE_NEEDED } from '../../multiplayer/versionFloor';
import type { PrizeInfoReply } from '../../rules/wire/prizes';
import { myZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { PRIZE, PRIZE_FEE } from '../state';
import { fetchBalance, PRIZE_WAIT_MS } from './cancel';
import { prizeLocalScope, prizeScopeStr, prizeVehicleKey } from './terms';

const REFRESH_SECONDS = 15;
const PUSH_AGAIN_MS = 250;
const NO_INFO = _T('Sunucu bilgisi alınamadı — tekrar dene.');

const REASONS: Record<string, string> = {
  off: _T('Sokak Yarışı şu an kapalı.'),
  age: _T('Hesabın en az 1 günlük olmalı.'),
  races: _T('Önce en az 3 normal çevrimiçi yarış bitir.'),
  daily: _T('Bugünlük 20 Sokak Yarışı hakkını kullandın.'),
  schema: _T('Sunucu bu mod için henüz hazır değil.'),
  surum: UPDATE_NEEDED,
};

/** Why ("why") the server bars an entry, in words. */
export function prizeWhyText(code: string): string {
  const text = own(REASONS, code);
  if (text) return _L(text);
  return code && `${_L('Giriş yapılamıyor (') + code}).`;
}

/** Who asks, and with which car. Whatever is answered to another is void. */
export const entrant = () => ({ uid: CLOUD.uid, token: CLOUD.token, vehicle: prizeVehicleKey() });

export function isEntrant({ uid, token, vehicle }: ReturnType<typeof entrant>): boolean {
  const now = entrant();
  return uid === now.uid && token === now.token && vehicle === now.vehicle;
}

/** Why there are no terms to show. */
export const noInfoText = (): string => (PRIZE.info?.err === 'schema' ? prizeWhyText('schema') : _L(NO_INFO));

export const hasNitro = (): boolean => NITROD.left >= 1;
export const knowsTheGame = (): boolean => onbFlag('zq_onbt') || onbLegacy();

function carFault(scopes: unknown): string {
  if (prizeLocalScope(scopes, myZQR()) >= 0) return '';
  const day = prizeScopeStr(scopes);
  return `${_L('Aracın (ZQR ')}${myZQR()}${_L(') günün aralıklarına uymuyor: ')}${day}${_L('. Başka araç veya modifiye seviyesi seç.')}`;
}

/** Why the player can't enter; empty when he can. */
export function prizeCheck(): string {
  const { info } = PRIZE;
  if (mpApkEski()) return _L('Yeni sürüm için Google Play’den güncelle.');
  nitroDailyCheck();
  if (!hasNitro()) return _L("Çantanda en az 1 nitro olmalı. 🔵 NİTRO MAĞAZASI'ndan al veya reklam izle.");
  if (!knowsTheGame()) return _L('Önce öğreticiyi tamamla.');
  if (!info?.ok) return noInfoText();
  if (!info.on) return prizeWhyText('off');
  if (!info.eligible) return prizeWhyText(textOf(info.why));
  const fault = carFault(info.scopes);
  if (fault) return fault;
  return garage.MONEY < PRIZE_FEE ? _L('Katılım bedeli 2.500 🪙. Oyun parası bakiyen yetersiz.') : '';
}

/** Pushes the save once for each account and car, so that the server knows the car before it is entered. */
export function prizeSaveProactive(): void {
  const { uid, token, vehicle } = entrant();
  const signature = `${uid}/${token}/${vehicle}`;
  if (signature === PRIZE.proactiveSig) return;
  PRIZE.proactiveSig = signature;
  if (!hasAccount()) return;
  markUnsaved();
  if (!CLOUD.busy) {
    cloudPush();
    return;
  }
  setTimeout(() => {
    if (MPL.showPrize && PRIZE.proactiveSig === signature && CLOUD.dirty && !CLOUD.busy) cloudPush();
  }, PUSH_AGAIN_MS);
}

/** An entry that the server still holds can be given back; a refund comes with the next save. */
function takeInfo(info: Unchecked<PrizeInfoReply>): void {
  PRIZE.info = info;
  PRIZE.id ??= textOf(info.pending) || null;
  if (info.refunded) fetchBalance();
}

/** Asks for the day's terms, and unless `force` is set not too often. */
export async function prizeInfoFetch(force = false): Promise<void> {
  if (!hasAccount() || (!force && S.time - PRIZE.infoT < REFRESH_SECONDS)) return;
  PRIZE.infoT = S.time;
  const request = ++PRIZE.infoReq;
  const asker = entrant();
  if (MPL.showPrize) prizeSaveProactive();
  const { status, ok, body } = await askServer('/mp/prizeinfo', { ms: PRIZE_WAIT_MS });
  if (request !== PRIZE.infoReq || !isEntrant(asker) || !MPL.showPrize) return;
  if (ok && body?.ok) takeInfo(body);
  else if (status > 0) PRIZE.info = { ok: 0, err: textOf(body?.error) || `http${status}` };
  else PRIZE.info ??= { ok: 0, err: 'net' };
}

export const scopesOf = (): unknown[] => (PRIZE.info?.ok ? listOf(PRIZE.info.scopes) : []);

/** Opens the lobby's panel for prize races, and asks for the day's terms. */
export function prizePanelOpen(): void {
  Object.assign(MPL, { showPrize: true, showRooms: false, showCreate: false, err: '' });
  PRIZE.err = '';
  if (!hasAccount()) cloudRegister();
  void prizeInfoFetch(true);
}
