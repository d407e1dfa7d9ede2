import { TAPE } from '../../audio/sfx/state';
import { career, LNS } from '../../career/state';
import { ONB } from '../../firstrun/state';
import { KU, MSN, MSN3 } from '../../missions/state';
import { GHOST, MP, MPR } from '../../multiplayer/state';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import { airkHudOn, airkSelOn } from '../hooks';
import { AIRK } from '../state';

/** The accessories work only in free lane driving and in a live multiplayer race. */
export function airkModOk(): boolean {
  if (!AIRK.on || shell.SCREEN !== 'game' || GHOST.on || ONB.on || MSN.on || MSN3.on || KU.on) return false;
  return MPR.on ? MP.active : LNS.on && !career.LEVEL && !MP.active;
}

airkHudOn.define(function airkHudOn(): boolean {
  const raceOver = MPR.on && (MPR.fin !== null || Boolean(MPR.elim));
  return airkModOk() && S.tow <= 0 && !TAPE.ui && !raceOver;
});

airkSelOn.define(function airkSelOn(): boolean {
  return AIRK.sel === 1 && airkModOk();
});
