import { MSN3 } from './state';

/** A scene runs, in which the player's car drives itself. */
export const drivesItself = (): boolean => MSN3.ph === 'drop' || MSN3.ph === 'release' || MSN3.winCine !== null;
