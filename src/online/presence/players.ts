/** The list of players who are online, page by page, and inviting one of them to the own room. */

import { ONLINE, type OnlinePlayer } from '../../account/inbox';
import { askServer, authHdr, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { fieldsOf, own, textOf, wholeFrom } from '../../core/json';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L, _T } from '../../i18n/text';
import { INVITE_REFUSALS } from '../../league/friends/invitations';
import type { InviteBody, OnlineReply } from '../../rules/wire/presence';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import type { ScreenName } from '../../shell/state';

const PANEL_SCREENS: readonly ScreenName[] = ['mplobby', 'mproom', 'mplb'];

const COUNT_FRESH_MS = 5 * 60_000;
const PAGE_WAIT_MS = 8000;
const PAGE_RETRY_MS = 10_000;
const COOL_DOWN_MS = 20_000;
const MESSAGE_SECONDS = 3.2;

const REFUSALS = { ...INVITE_REFUSALS, offline: _T('Oyuncu artık çevrimdışı.') };

/** Whether the panel is open ("açık"). It closes once its screens are left. */
export function onlAcik(): boolean {
  ONLINE.on &&= onScreen(...PANEL_SCREENS);
  return ONLINE.on;
}

/** Whether the count is fresh ("taze") enough to be shown. */
export const onlTaze = (): boolean => ONLINE.t > 0 && wallNow() - ONLINE.t < COUNT_FRESH_MS;

export const onlWho = (): OnlinePlayer[] => (ONLINE.pick ? ONLINE.who.filter(({ u }) => u !== CLOUD.uid) : ONLINE.who);

/** Seconds until a player can be invited again. */
export const onlCool = ({ u }: OnlinePlayer): number =>
  Math.max(0, Math.ceil(((ONLINE.cool.get(u) ?? 0) - wallNow()) / 1000));

function onlNot(msg: string, msgCol: string = INK.green): void {
  Object.assign(ONLINE, { msg, msgCol, msgT: MESSAGE_SECONDS });
}

function takePage(who: unknown[], next: string): void {
  for (const { u, n, av, c, st } of who.map(fieldsOf<OnlineReply['who'][number]>)) {
    if (!u || typeof u !== 'string' || ONLINE.who.some((listed) => listed.u === u)) continue;
    ONLINE.who.push({ u, n: textOf(n), av: wholeFrom(av), c: wholeFrom(c), st: st === 'busy' ? 'busy' : 'menu' });
  }
  Object.assign(ONLINE, { pageDone: !next || next === ONLINE.next, next, t: wallNow() });
  // The count comes with the heartbeats, and may be older than the list that stands below it.
  ONLINE.n = Math.max(ONLINE.n, ONLINE.who.length);
}

export function onlLoadPage(): void {
  if (!ONLINE.on || ONLINE.pageBusy || ONLINE.pageDone || wallNow() < ONLINE.retryAt || !hasAccount()) return;
  const [opening, askedAs] = [ONLINE.pageSeq, authHdr().Authorization];
  ONLINE.pageBusy = true;
  void askServer(`/mp/online?after=${encodeURIComponent(ONLINE.next)}`, { ms: PAGE_WAIT_MS }).then(({ ok, body }) => {
    if (opening !== ONLINE.pageSeq) return;
    ONLINE.pageBusy = false;
    if (!ONLINE.on || askedAs !== authHdr().Authorization) return;
    if (ok && Array.isArray(body?.who)) return takePage(body.who, textOf(body.next));
    ONLINE.retryAt = wallNow() + PAGE_RETRY_MS;
    onlNot(_L('Sunucuya bağlanılamadı — interneti kontrol et.'), INK.orange);
  });
}

/** Opens the panel; with `pick` each row has a button that invites. */
export function onlOpen(pick = false): void {
  Object.assign(ONLINE, { on: true, pick, msg: '', msgT: 0, scroll: 0, who: [] });
  Object.assign(ONLINE, { pageSeq: ONLINE.pageSeq + 1, pageBusy: false, next: '', pageDone: false, retryAt: 0 });
  onlLoadPage();
}

async function invite({ u, n }: OnlinePlayer): Promise<void> {
  ONLINE.busy = true;
  ONLINE.cool.set(u, wallNow() + COOL_DOWN_MS);
  const invitation: InviteBody = { to: u, room: MP.code, pw: MPL.lastPw };
  const { body } = await askServer('/mp/pinvite', { json: invitation });
  ONLINE.busy = false;
  if (body?.ok || body?.error === 'slow') ONLINE.cool.set(u, wallNow() + COOL_DOWN_MS);
  else ONLINE.cool.delete(u);

  if (!body) onlNot(_L('Davet gönderilemedi — internet?'), INK.red);
  else if (body.ok) onlNot((n || _L('Oyuncu')) + _L(' davet edildi'));
  else onlNot(_L(own(REFUSALS, body.error) ?? _T('Davet gönderilemedi.')), INK.orange);
}

/** Sends a private invitation to the room that the player is in. */
export function pinvSend(player: OnlinePlayer): void {
  if (!MP.code) onlNot(_L('Önce bir oda oluştur/katıl — davet oda kodunu taşır.'), INK.orange);
  else if (player.u !== CLOUD.uid && !ONLINE.busy && !onlCool(player)) void invite(player);
}
