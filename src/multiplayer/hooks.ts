import { hook } from '../core/hook';

/** Opens the list of friends over the room, to invite one. */
export const inviteFriends = hook((): void => {});
