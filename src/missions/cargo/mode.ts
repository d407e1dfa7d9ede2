/** The cargo flight, and the career's fugitive series that runs on its engine. */

import type { DriveMode } from '../../drive/mode';
import { gorevTekrar } from '../daily/navigation';
import { kuAracSesK, kuHit, kuLeave, kuMove, kuPanelOn, kuRelease, kuTap, kuTick } from '../hooks';
import { missions } from '../state';
import { cargoPicture } from './picture';
import { kasK } from './sound/carFade';
import { KU, KU_TRF } from './state';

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
  retry() {
    kuLeave();
    gorevTekrar();
  },
  caption: () => ({ title: '', subtitle: '' }),
  ...cargoPicture,

  tap: kuTap,
  move: kuMove,
  release: kuRelease,
  crash: () => kuHit('civ'),

  engineVolume: kuAracSesK,
  carVolume: kasK,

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
