/** For the tests of the fugitive series: a level of it, with nobody on the road but whom the test puts there. */

import { startLevel } from '../../../career/run/start';
import { chapterIndex, FRAME } from '../../../career/testKit';
import { LNS } from '../../../drive/lanes';
import { levelOver } from '../../../drive/level';
import { ML } from '../../../drive/loading';
import { S } from '../../../vehicle/state';
import { KU } from '../state';
import { kuTick } from '../tick';
import { KU_CFG as C } from '../tuning.data';
import type { FugitiveRun } from './types';

export const begin = (number: number): void => {
  startLevel(chapterIndex('kacak'), number - 1);
  ML.on = false;
};

/** The escape of a level has just begun; no waves of police come. */
export function flee(number: number): FugitiveRun {
  begin(number);
  if (!KU.sp) throw new Error(`level ${number} has not started`);
  Object.assign(KU, { ph: 'kacis', tPh: 0, copWaveI: C.copWave.length } satisfies Partial<typeof KU>);
  LNS.trf = [];
  Object.assign(S, { dist: 5000, speed: 30 });
  return KU.sp;
}

/** The player drives on at his speed, until the time is up or a result card lies over the road. */
export function drive(seconds: number, each?: () => void): void {
  for (let frame = 0; frame < Math.round(seconds / FRAME) && !levelOver(); frame++) {
    S.time += FRAME;
    S.dist += S.speed * FRAME;
    each?.();
    kuTick(FRAME);
  }
}
