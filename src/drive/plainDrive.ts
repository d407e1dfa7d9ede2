import { shell } from '../shell/state';
import { LNS } from './lanes';
import { career } from './level';
import { modeHas } from './mode';
import { MPR } from './netRace';
import { GHOST, MP } from './racers';

/** The switches' buttons show in a plain free drive. */
export const inPlainFreeDrive = (): boolean =>
  shell.SCREEN === 'game' && !MPR.on && !career.LEVEL && !modeHas('lesson');

/** Free drive has no flag: it is the lane road when nothing else leads the drive. */
export const onFreeRoad = (): boolean => LNS.on && !career.LEVEL && !MPR.on && !modeHas('scripted');

/** Whether a free drive is on show that others may join: no room and no ghost wait behind it. */
export const froCtxOk = (): boolean => shell.SCREEN === 'game' && onFreeRoad() && !MP.active && !GHOST.on;
