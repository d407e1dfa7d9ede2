/** A device that also runs the gates, the presence, the inbox and the rewards, in frames that draw nothing. */
import { loadOnline, startOnline } from '../../../src/online';
import { playNetProbe } from '../../../src/online/gates/reachability';
import { stepGates } from '../../../src/online/gates/window';
import { noteTick } from '../../../src/online/inbox/intake';
import { dailyFetch } from '../../../src/online/rewards/daily';
import { updNagFetch } from '../../../src/online/updates/manifest';
import { onScreen } from '../../../src/shell/navigation';
import { start as startSaves } from './game';

export * from '../../../src/account/inbox';
export * from '../../../src/account/maintenance';
export * from '../../../src/account/name';
export * from '../../../src/account/signin';
export * from '../../../src/drive/racers';
export * from '../../../src/league/friends/card';
export * from '../../../src/league/friends/invitations';
export * from '../../../src/league/friends/list';
export * from '../../../src/league/state';
export * from '../../../src/multiplayer/versionFloor';
export * from '../../../src/online/friends/poll';
export * from '../../../src/online/friends/requests';
export * from '../../../src/online/gates/hardUpdate';
export * from '../../../src/online/gates/lock';
export * from '../../../src/online/gates/maintenance';
export * from '../../../src/online/gates/maintenancePanel';
export * from '../../../src/online/gates/panel';
export * from '../../../src/online/gates/reachability';
export * from '../../../src/online/gates/window';
export * from '../../../src/online/hooks';
export * from '../../../src/online/inbox/acknowledge';
export * from '../../../src/online/inbox/deleting';
export * from '../../../src/online/inbox/gifts';
export * from '../../../src/online/inbox/intake';
export * from '../../../src/online/inbox/store';
export * from '../../../src/online/notices/rating';
export * from '../../../src/online/notices/softUpdate';
export * from '../../../src/online/notices/swappedControls';
export * from '../../../src/online/notices/whatsNew';
export * from '../../../src/online/presence/invitation';
export * from '../../../src/online/presence/players';
export * from '../../../src/online/presence/statusServer';
export * from '../../../src/online/rewards/daily';
export * from '../../../src/online/rewards/referral';
export * from '../../../src/online/signin/link';
export * from '../../../src/online/state';
export * from '../../../src/online/updates/banner';
export * from '../../../src/online/updates/oldAppNote';
export * from '../../../src/shell/state';
export * from './game';

/**
 * Two frames a second, so what a frame does after a change of screen or visibility comes up to
 * half a second later.
 */
const FRAME_MS = 500;

/**
 * What runs depends on where the player is: the gates and the notes on each screen, the probe and
 * the update check outside a drive, and the daily reward in the menu alone.
 */
function frame(): void {
  // A hidden page skips the whole frame, but its interval goes on. So the first frame after the
  // game is brought back does the work again, with no need of a restart.
  if (document.hidden) return;
  stepGates();
  noteTick();
  // A drive ends the frame here, after the gates and the notes have had their turn.
  if (onScreen('game')) return;
  playNetProbe();
  updNagFetch();
  if (onScreen('menu')) dailyFetch();
}

/**
 * The saves and the account are loaded first, then the online services start, and the frames
 * follow half a second later.
 */
export function start(): void {
  startSaves();
  loadOnline();
  startOnline();
  // Nothing here stops the interval. It ends with the launch, since a device runs no timer of a
  // game that was closed or killed, and the next launch sets its own.
  setInterval(frame, FRAME_MS);
}
