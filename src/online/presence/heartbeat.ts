/** Tells the server that the player is online. Its reply brings the verdict on a name, the inbox, and small switches. */

import { presencePing } from '../../account/hooks';
import { ONLINE } from '../../account/inbox';
import { bakimAktif } from '../../account/maintenance';
import { type Answer, askServer, authHdr, hasAccount } from '../../account/server';
import { gpgSetLinked } from '../../account/signin';
import { AVA, NICK, PRES } from '../../account/state';
import { monoNow, wallNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { fieldsOf, textOf, type Unchecked } from '../../core/json';
import { fpsLockTarget } from '../../graphics/frameRate';
import { apkSurum } from '../../host/appBuild';
import { GAME_VC } from '../../rules/build';
import type { PresenceReply } from '../../rules/wire/presence';
import type { AnswerTo } from '../../rules/wire/replies';
import { PLOG } from '../../shell/diagnostics';
import { type NetTicket, playNetReceipt, playNetTicket } from '../gates/reachability';
import { giftApply } from '../inbox/gifts';
import { noteAl } from '../inbox/intake';
import { gateApkIci } from '../updates/store';
import { pinvMenu } from './invitation';
import { nickAccepted, nickTaken } from './nameVerdict';

/** The least time between two. The server counts a player as online for 150 s. */
const PRES_HB_MS = 80_000;
const LOST_AFTER_MS = 20_000;

/**
 * Fields that are absent leave the account link, the gifts and the online count as they were, but
 * a missing `pl` switches the log off.
 */
function takeNews({ gpg, gift, on, msg, pl }: Unchecked<PresenceReply>): void {
  if (gpg !== undefined) gpgSetLinked(Boolean(gpg));
  if (gift) giftApply(gift);
  if (typeof on === 'number') Object.assign(ONLINE, { n: Math.trunc(on), t: wallNow() });
  noteAl(msg);
  PLOG.on = Boolean(pl);
  if (PLOG.on) fpsLockTarget();
}

/**
 * A refused name ends the handling early, so the rest of that reply is not applied. The receipt is
 * handed over before the name is judged, so a taken name does not cost it.
 */
function takeAnswer({ ok, body }: Answer<'/presence'>, sentNick: string, ticket: NetTicket): void {
  const reply = fieldsOf<AnswerTo<'/presence'>>(body);
  const serverNick = textOf(reply.nick);
  if (!ok) {
    PLOG.on = false;
    if (reply.error === 'nick_taken' || reply.error === 'nick_taken_full') nickTaken(sentNick, serverNick, reply.why);
    return;
  }
  if (reply.ok === 1) playNetReceipt(ticket, 'presence');
  PRES.sent = true;
  if (reply.nick_error === 'taken' || reply.nick_error === 'bad') {
    nickTaken(sentNick, serverNick, reply.nick_error);
    return;
  }
  nickAccepted(sentNick, serverNick);
  takeNews(reply);
}

async function beat(): Promise<void> {
  PRES.busy = true;
  // Set on sending, so a beat that fails also waits the full 80 s before the next.
  PRES.t = monoNow();
  // Taken before the wait, since the name and the account may change during it; the verdict must
  // be matched to the name that was sent.
  const [nick, askedAs, ticket] = [NICK.n, authHdr().Authorization, playNetTicket()];
  const json = {
    nick,
    av: AVA.i,
    vc: GAME_VC,
    apkvc: apkSurum() ?? undefined,
    plat: gateApkIci() ? 'apk' : 'web',
    hb: PRES.sent ? 1 : 0,
    st: pinvMenu() ? 'menu' : 'busy',
  };
  const answer = await askServer('/presence', { json, ms: LOST_AFTER_MS });
  // Cleared before the answer is handled: a refused name may set off another ping at once, which
  // would be skipped while this is still true.
  PRES.busy = false;
  // An answer without a status, or one to a request made under other credentials, is dropped.
  if (answer.status && askedAs === authHdr().Authorization) guard(takeAnswer, answer, nick, ticket);
}

// May be called as often as wanted, as the conditions hold back surplus calls. Setting `PRES.t` to
// -Infinity, as a new name does, makes the next beat due immediately.
presencePing.define(() => {
  if (hasAccount() && NICK.n && !bakimAktif() && !PRES.busy && monoNow() - PRES.t >= PRES_HB_MS) void beat();
});
