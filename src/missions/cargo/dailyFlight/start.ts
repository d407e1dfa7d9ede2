/** Starts a run of the daily mission. */

import { guard, report } from '../../../core/guard';
import { randomBelow } from '../../../core/random';
import { clearLevel } from '../../../drive/level';
import { leaveModes } from '../../../drive/mode';
import { weather } from '../../../drive/weather/state';
import { mlBegin } from '../../../loading/flow';
import { startSeededRoute } from '../../../maps/registry';
import { go } from '../../../shell/navigation';
import { S } from '../../../vehicle/state';
import { ogkIzin } from '../../daily/enter';
import { msn3LoanOn } from '../../heist/loan';
import { busyElsewhere, kuMesgul } from '../busy';
import { kuKacisKur, kuRollStart, prepareCrashes, prepareFlight, takeRoad, takeSlot } from '../opening';
import { kuZorlukKur } from '../police/difficulty';
import { kuKonus } from '../radio/dialogue';
import { kuHaritaSec } from '../road/start';
import { kuHavaBasla } from '../sky/weather';
import { KU, kuFaz, kuYeni } from '../state';
import { DAILY_FLIGHT } from './card';

function begin(): void {
  const nightBefore = weather.NIGHT;
  kuYeni();
  Object.assign(KU, { on: true, variant: DAILY_FLIGHT, nOnce: nightBefore } satisfies Partial<typeof KU>);
  guard(kuKacisKur);
  prepareCrashes();
  prepareFlight();
  msn3LoanOn();
  clearLevel();
  takeRoad(kuHaritaSec());
  kuHavaBasla(nightBefore);
  // A forced map waits for its seed before it loads the pictures of the place.
  guard(startSeededRoute, randomBelow(2 ** 32));
  takeSlot();
  S.nos = 0;
  kuRollStart();
  kuZorlukKur();
  kuFaz('radio');
  go('game');
  mlBegin('sp');
  kuKonus('radio');
}

/** Starts the daily run, if the service has given permission; true if it runs. */
export function kuStart(): boolean {
  if (!ogkIzin() || busyElsewhere() || kuMesgul()) return false;
  try {
    begin();
    return true;
  } catch (error) {
    report(error);
    leaveModes();
    return false;
  }
}
