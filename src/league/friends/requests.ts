/** Who wants to be the player's friend. */

import { NOTE } from '../../account/inbox';
import type { InvitesReply } from '../../rules/wire/friends';
import { FREQ } from '../state';

type Request = InvitesReply['freqs'][number];

export const freqKey = ({ uid, ts }: Pick<Request, 'uid' | 'ts'>): string => `${uid}:${ts}`;

/** Whether the player has answered the request with this key. */
export const freqResolvedKey = (key: string): boolean => NOTE.freqResolved.some((outcome) => outcome.key === key);

/** Takes the requests of a reply, which may have left before the player's last answer. */
export function takeRequests(requests: Request[]): void {
  FREQ.list = requests.filter((request) => !freqResolvedKey(freqKey(request)));
}
