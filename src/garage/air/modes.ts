import { LNS } from '../../drive/lanes';
import { career } from '../../drive/level';
import { modeHas } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { shell } from '../../shell/state';
import { AIRK } from '../state';

/** The accessories work only in free lane driving and in a live multiplayer race. */
export function airkModOk(): boolean {
  if (!AIRK.on || shell.SCREEN !== 'game' || GHOST.on || modeHas('scripted')) return false;
  return MPR.on ? MP.active : LNS.on && !career.LEVEL && !MP.active;
}

/** Whether the high beam is on. */
export function airkSelOn(): boolean {
  return modeHas('flashes') || (AIRK.sel === 1 && airkModOk());
}
