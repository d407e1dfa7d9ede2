/** Inviting friends: the own code, entering another's, and what both get. The server keeps and pays all of it. */

import { cloudRegister } from '../../account/hooks';
import { askServer } from '../../account/server';
import { CLOUD } from '../../account/state';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { fieldsOf, finite, listOf, own, textOf, type Unchecked, wholeFrom } from '../../core/json';
import { fmtMoney } from '../../i18n/figures';
import { _L, _T } from '../../i18n/text';
import { cleanFriendCode, FRIEND_CODE_LENGTH, frShare } from '../../league/friendCode';
import { FRND } from '../../league/state';
import type { ReferralBody, ReferralInfo, ReferralRefusal, ReferralReply } from '../../rules/wire/rewards';
import { navPush } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { askText } from '../../shell/widgets/textEntry';

/** What the server has last told, and until then its usual figures. */
export const REFI = {
  code: '',
  /** Friends who have joined, those of them who have reached the milestone, and the most that bring a box. */
  invited: 0,
  done: 0,
  cap: 50,
  /** The friend's balance that brings both rewards, and his own. */
  milestone: 10_000,
  welcome: 2000,
  /** This player may still enter a code; has joined with one. */
  canEnter: false,
  referred: false,
  busy: false,
  /** The error line; the message line, with the seconds that it has left. */
  err: '',
  msg: '',
  msgT: 0,
  /** The boxes: key, coins, probability. */
  tiers: [
    { k: 'bronz', amt: 5000, p: 0.55 },
    { k: 'gumus', amt: 8000, p: 0.3 },
    { k: 'altin', amt: 15_000, p: 0.12 },
    { k: 'elmas', amt: 40_000, p: 0.03 },
  ],
};

/** Each box's name and colour. */
export const REF_TIER_UI = {
  bronz: { n: _T('BRONZ'), c: '#c98a4b' },
  gumus: { n: _T('GÜMÜŞ'), c: '#c8d2e0' },
  altin: { n: _T('ALTIN'), c: INK.gold },
  elmas: { n: _T('ELMAS'), c: '#7fe3ff' },
};

const REFUSALS: Record<ReferralRefusal, string> = {
  code: _T('Böyle bir kod yok.'),
  already: _T('Zaten bir davetle katılmışsın.'),
  late: _T('Kod girme süresi geçmiş (yalnız yeni oyuncular).'),
  self: _T('Kendi kodunu giremezsin.'),
  device_used: _T('Bu cihazda daha önce davet kullanılmış.'),
};

function say(msg: string, seconds: number): void {
  Object.assign(REFI, { msg, msgT: seconds, err: '' });
}

function takeInfo(info: Unchecked<ReferralInfo>): void {
  REFI.code = textOf(info.code);
  for (const count of ['invited', 'done'] as const) REFI[count] = wholeFrom(info[count]);
  for (const figure of ['cap', 'milestone', 'welcome'] as const) REFI[figure] = wholeFrom(info[figure]) || REFI[figure];
  for (const flag of ['canEnter', 'referred'] as const) REFI[flag] = wholeFrom(info[flag]) === 1;
  const tiers = listOf(info.tiers).map(fieldsOf<ReferralInfo['tiers'][number]>);
  if (tiers.length) REFI.tiers = tiers.map(({ k, amt, p }) => ({ k: textOf(k), amt: wholeFrom(amt), p: finite(p) }));
}

/** The list of friends knows the code too. */
async function refOpenFallback(): Promise<void> {
  const { body } = await askServer('/mp/friends');
  const code = textOf(body?.code);
  if (code) REFI.code = code;
  else REFI.err = body ? _L('Kod alınamadı — tekrar dene.') : _L('Kod alınamadı — internet?');
}

async function loadInfo(): Promise<void> {
  REFI.busy = true;
  const { body } = await askServer('/mp/refinfo');
  REFI.busy = false;
  if (body?.ok && !body.error) takeInfo(body);
  else await refOpenFallback();
}

export function refOpen(): void {
  navPush('invite');
  Object.assign(REFI, { err: '', msg: '', msgT: 0, canEnter: false, referred: false });
  if (CLOUD.uid) void loadInfo();
  else {
    cloudRegister();
    REFI.err = _L('Sunucuya bağlanılamadı — interneti kontrol et.');
  }
}

export function refShare(): void {
  FRND.code = REFI.code || FRND.code;
  if (FRND.code) frShare((message) => say(message, 3));
  else REFI.err = _L('Kodun henüz hazır değil — biraz bekle.');
}

function joined({ inviter, pending }: Unchecked<ReferralReply>): void {
  Object.assign(REFI, { canEnter: false, referred: true });
  const name = textOf(inviter) || _L('arkadaşın');
  const friends = _L('🎉 Davet kabul edildi — ') + name + _L(' ile arkadaş oldunuz. ');
  const rewards = `🪙${fmtMoney(REFI.milestone)}${_L(' bakiyeye ulaşınca ikinize de ödül!')}`;
  say(pending ? `⌛ ${name}${_L(' — istek gönderildi, onaylayınca eklenir')}` : friends + rewards, 6);
  upgradeBlip();
}

/** Sends what the player has typed, if it can be a code. */
export async function refEnter(typed: string | null): Promise<void> {
  const entry: ReferralBody = { code: cleanFriendCode(typed) };
  if (entry.code.length !== FRIEND_CODE_LENGTH) {
    if (entry.code) REFI.err = _L('Kod 6 karakter olmalı.');
    return;
  }
  Object.assign(REFI, { busy: true, err: '', msg: '' });
  const { body } = await askServer('/mp/refenter', { json: entry });
  REFI.busy = false;
  if (!body) REFI.err = _L('Sunucuya ulaşılamadı.');
  else if (body.ok) joined(body);
  else REFI.err = _L(own(REFUSALS, body.error) ?? _T('Olmadı — tekrar dene.'));
}

export function refEnterAsk(): void {
  askText(_L('Arkadaşının 6 haneli davet kodu'), FRIEND_CODE_LENGTH, (typed) => void refEnter(typed));
}
