/** Ends a run, and gives back all that it has changed. */

import { guard } from '../../core/guard';
import { roundTo } from '../../core/math';
import { kuGlBirak } from '../../crash3d/gl/context';
import { RACE_VIEW } from '../../drive/racers';
import { weather } from '../../drive/weather/state';
import { removeTraffic } from '../chase/helpers';
import { ogkSonuc } from '../report';
import { missions } from '../state';
import { kuDuzKapat } from './road/start';
import { kuSpTemizle } from './series/leave';
import { countEarlyWin } from './series/result';
import { kuHavaBitir } from './sky/weather';
import { silence } from './sound';
import { KU } from './state';

function giveUp(): void {
  if (KU.gorev !== 1 || KU.res) return;
  ogkSonuc({ ok: 0, why: 'vazgec', t: roundTo(KU.t, 1), hp: Math.round(KU.hp), rank: '-' });
}

function endRun(): boolean {
  if (!KU.on) return false;
  guard(giveUp);
  // The mission's weather gives the night back by itself.
  if (KU.nOnce !== null && !missions.KU_HV) weather.NIGHT = KU.nOnce;
  for (const release of [silence, kuGlBirak, kuHavaBitir, kuDuzKapat]) guard<[], unknown>(release);
  removeTraffic((car) => Boolean(car.ku));
  if (KU.oto) RACE_VIEW.on = RACE_VIEW.ku = false;

  // biome-ignore format: one concern a line
  Object.assign(KU, {
    on: false, ph: 'off', oto: false, nOnce: null,
    P: null, wr: null, zc: null, cops: [], emp: null,
    pm: null, dlg: null, dlgQ: [],
  } satisfies Partial<typeof KU>);
  KU.fx.length = 0;
  KU.ptr.clear();
  return true;
}

/** True if a run has ended. Safe at any time. The result and the logs can be read until the next run. */
export function kuLeave(): boolean {
  const run = KU.sp;
  if (run) countEarlyWin(run);
  const left = endRun();
  if (run) kuSpTemizle(run);
  return left;
}
