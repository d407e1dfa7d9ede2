/** The fugitive series lies around the cargo mission, and changes nothing while no level of it runs. */

import { kuDrawHud, kuLeave, kuTap, kuTick } from '../../hooks';
import { kuSonucCiz } from '../hooks';
import { KU } from '../state';
import { staggerFirst } from './aggression';
import { tapButtons } from './buttons';
import { labelCrashes } from './crash/cause';
import { mendRenderer } from './crash/repair';
import { simulateCrashes } from './crash/start';
import { drawSeriesPolice } from './drawing';
import { blindThePolice } from './flash';
import { drawSeriesHud } from './hud';
import { kuSpTemizle } from './leave';
import './level';
import { bendPolice } from './police';
import { countEarlyWin } from './result';
import './start';
import { stepSeries } from './tick';

/** The career's card takes the touches; until it comes there is nothing to touch. */
function wrapTouches(): void {
  kuTap.wrap((tap) => (at, finger) => {
    const run = KU.sp;
    if (!run) return tap(at, finger);
    if (run.bitti) return false;
    return KU.ph === 'sonuc' || tapButtons(at, finger) || tap(at, finger);
  });
}

function wrapRun(): void {
  kuTick.wrap((step) => (dt) => {
    if (KU.on && KU.sp && dt > 0) stepSeries(KU.sp, dt, step);
    else step(dt);
  });
  kuLeave.wrap((leave) => () => {
    const run = KU.sp;
    if (run) countEarlyWin(run);
    const left = leave();
    if (run) kuSpTemizle(run);
    return left;
  });
}

export function openSeries(): void {
  bendPolice();
  wrapRun();
  blindThePolice();
  labelCrashes();
  simulateCrashes();
  mendRenderer();
  staggerFirst();
  drawSeriesPolice();
  wrapTouches();
  kuDrawHud.wrap((draw) => () => {
    if (KU.sp?.bitti) return;
    draw();
    if (KU.sp) drawSeriesHud();
  });
  // The career's card shows the result.
  kuSonucCiz.wrap((draw) => () => {
    if (!KU.sp) draw();
  });
}
