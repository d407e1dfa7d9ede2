/*
 * Describes the career level as a drive mode that is active for as long as `career.LEVEL` is set.
 */
import { career, LS } from '../../drive/level';
import type { DriveMode } from '../../drive/mode';
import { MPR } from '../../drive/netRace';
import { drawHeli } from '../police/helicopter';
import { cutOffPolice } from '../police/units';
import { levelTick } from './tick';

/** A level of the career, with its result card. */
export const careerLevel: DriveMode = {
  on: () => career.LEVEL !== null,
  step: levelTick,
  draw: { overWorld: drawHeli },
  level: () => career.LEVEL,
  enteringLane(lane) {
    // Does nothing without `LS.pol`, or while `MPR.on` is set.
    if (LS.pol && !MPR.on) cutOffPolice(LS.pol, lane);
  },
};
