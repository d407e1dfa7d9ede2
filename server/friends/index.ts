/** Friends: who they are, inviting them, and players' cards. */

import type { Service } from '../frame/service';
import { card } from './card';
import { acknowledge, invite, invites } from './invitations';
import { add, answer, end, friends as list } from './list';
import { createFriends, forgetOldRequests, noteWhoJoined } from './tables';

export const friends: Service = {
  name: 'friends',
  migrations: [createFriends, noteWhoJoined],
  routes: [list, add, answer, end, card, invites, invite, acknowledge],
  jobs: [forgetOldRequests],
};
