import { S } from '../vehicle/state';
import { MPR } from './netRace';
import { RACE_VIEW } from './racers';

/** An eliminated car stays on the road for so long, s. */
export const SEEN_OUT = 1;

/** Whether the player only watches others: the own car has left the picture, and nothing may come from it. */
export const onlyWatching = (): boolean => RACE_VIEW.on || (MPR.on && MPR.elim > 0 && S.time - MPR.elimT > SEEN_OUT);
