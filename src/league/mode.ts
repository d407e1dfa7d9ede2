import type { DriveMode } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { ligEndActive, ligEndHold } from './match/end';
import { prizeEndActive } from './prizes/end';

/** The end of a league match or a prize race. Its panel may outlast the race itself. */
export const matchEnd: DriveMode = {
  on: () => ligEndHold() || prizeEndActive() || (MPR.fin !== null && (MPR.prize || ligEndActive())),
  held: true,
  showsResult: true,
  // A car that is held would go on at the revs with which it crossed the line.
  carVolume: () => 0,
};
