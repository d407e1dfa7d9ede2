import { maps } from '../../drive/maps/state';
import { MPL } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { go } from '../../shell/navigation';
import { mpBotClear } from '../bots/roster';
import { MATCHES } from '../matches';
import { mpSeriesReset } from '../race/series';
import { mpVoteReset } from '../votes/limit';

/** Leaves the room, and forgets all but the kind of race. */
export function forgetRoom(): void {
  MP.leave();
  mpBotClear();
  mpSeriesReset();
  mpVoteReset();
  Object.assign(MPL, { players: [], host: '', lastCode: '', lastPw: '' });
  Object.assign(MPL, { m3: -1, mapIdx: -1, trfIdx: 0, laneOn: 0, jumpOn: 0, wxIdx: 0 });
  Object.assign(MPL, { showRooms: false, showCreate: false, invAfter: false });
  maps.MAP_FORCE = null;
  for (const match of MATCHES) match.roomLeft?.();
}

/** Leaves the room for the lobby. */
export function mpRoomLeave(): void {
  forgetRoom();
  go('mplobby');
}
