/** The cargo flight, and the career's fugitive series that runs on its engine. */

import type { DriveMode } from '../../drive/mode';
import { kuAracSesK, kuHit, kuLeave, kuMove, kuPanelOn, kuRelease, kuTap, kuTick } from '../hooks';
import { KU, KU_TRF, missions } from '../state';
import { cargoPicture } from './picture';

/** The player flees from the police, and at last into a cargo plane. */
export const cargoFlight: DriveMode = {
  on: () => KU.on,
  showsResult: () => KU.ph === 'sonuc',
  traffic: KU_TRF,
  step: kuTick,
  leave: kuLeave,
  tidy(offRace) {
    if (offRace && (KU.on || KU.loanBiz)) kuLeave();
  },
  caption: () => ({ title: '', subtitle: '' }),
  ...cargoPicture,

  tap: kuTap,
  move: kuMove,
  release: kuRelease,
  crash: () => kuHit('civ'),

  engineVolume: kuAracSesK,

  scripted: true,
  sparesEngine: true,
  hidesFuel: true,
  hardImpacts: true,
  fleeing: true,
  raining: () => Boolean(missions.KU_HV?.yag),
  steeringLocked: () => KU.oto,
  ownControls: kuPanelOn,
};

/** What the flight has besides in the career. No level is set while it runs, only again under its result card. */
export const fugitiveSeries: DriveMode = {
  on: () => KU.on && KU.sp !== null,
  level: () => KU.sp,
  timeScale: () => Math.min(1, KU.slowK),
};
