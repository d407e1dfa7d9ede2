/** Asks the server from time to time who invites the player, who wants to be his friend, and what else there is. */

import { askServer, authHdr, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { monoNow } from '../../core/clock';
import type { Unchecked } from '../../core/json';
import { holdInvitations } from '../../league/friends/invitations';
import { listNewRequests } from '../../league/friends/list';
import { invitationFrom, requestFrom } from '../../league/friends/replies';
import { takeRequests } from '../../league/friends/requests';
import { FREQ, INV } from '../../league/state';
import type { InvitesReply } from '../../rules/wire/friends';
import { noteAl } from '../inbox/intake';
import { noteUid } from '../inbox/store';
import { freqInboxSync } from './requests';

const INV_POLL_MS = 15_000;
const WAIT_MS = 8000;
/** After failures the pause grows, up to so many times its length. */
const LONGEST_PAUSE = 4;

/** Another account begins with nothing, and without the answers that are on their way to the one before. */
function bindToAccount(): void {
  const { uid, token } = CLOUD;
  if (INV.owner === uid && INV.ownerToken === token) return;
  INV.answered.clear();
  Object.assign(INV, { owner: uid, ownerToken: token, list: [], busy: false, seq: INV.seq + 1 });
  INV.t = Number.NEGATIVE_INFINITY;
  Object.assign(FREQ, { owner: uid, list: [], busy: false, seq: FREQ.seq + 1 });
}

function take({ invites, freqs, msg }: Unchecked<InvitesReply>): void {
  if (Array.isArray(invites)) holdInvitations(invites.map(invitationFrom));
  if (Array.isArray(freqs)) {
    const requests = freqs.map(requestFrom);
    takeRequests(requests);
    freqInboxSync(requests);
    void listNewRequests();
  }
  noteAl(msg);
}

async function poll(): Promise<void> {
  const [seq, askedAs] = [++INV.seq, authHdr().Authorization];
  Object.assign(INV, { t: monoNow(), busy: true });
  const { ok, body } = await askServer('/mp/invites?msg=1', { ms: WAIT_MS });
  if (seq !== INV.seq) return;
  INV.busy = false;
  if (askedAs !== authHdr().Authorization) return;
  if (ok && body) {
    INV.fail = 0;
    take(body);
  } else INV.fail++;
}

/** Keeps the invitations fresh; called in every frame of the screens that show them. */
export function invPoll(): void {
  bindToAccount();
  noteUid(CLOUD.uid);
  holdInvitations(INV.list);
  const pause = INV_POLL_MS * Math.min(LONGEST_PAUSE, 1 + INV.fail);
  if (!INV.busy && hasAccount() && monoNow() - INV.t >= pause) void poll();
}
