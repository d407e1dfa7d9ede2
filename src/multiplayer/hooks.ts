import { hook } from '../core/hook';

/** Opens the list of friends over a room that has just been opened to invite one. The list comes with the later screens. */
export const inviteFriends = hook((): void => {});
