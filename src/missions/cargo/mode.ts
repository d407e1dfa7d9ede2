/** The cargo flight, and the career's fugitive series that runs on its engine. */

import { guard } from '../../core/guard';
import type { DriveMode } from '../../drive/mode';
import { missions } from '../state';
import { kuPanelOn } from './camera';
import { enterPocket } from './demolition/pocket';
import { kuYkSinBitir } from './demolition/slowMotion';
import { kuYkPerde } from './hud/structures';
import { kuMove, kuRelease, kuTap } from './hud/touches';
import { kuLeave } from './leave';
import { kuHit } from './outcome';
import { cargoPicture } from './picture';
import { kuVitesKanca } from './police/gearChange';
import { kuThKipDegisti } from './radio/transmission';
import { kuSpSelGorunur } from './series/controls';
import { silence as endSounds } from './sound';
import { kasK, kasTick } from './sound/carFade';
import { KU, KU_TRF } from './state';
import { kuTick } from './tick';
import { KU_CFG } from './tuning.data';

/** When the game stops for whatever reason, it doesn't come back in slow motion. */
function silence(): void {
  guard(kuYkSinBitir);
  endSounds();
}

/** A factor on the car's engine, which is faint while the player sits in the plane. */
const kuAracSesK = (): number => (KU.oto ? 0.5 : 1);

/** The player flees from the police, and at last into a cargo plane. */
export const cargoFlight: DriveMode = {
  on: () => KU.on,
  showsResult: () => KU.ph === 'sonuc',
  traffic: KU_TRF,
  step: kuTick,
  leave: kuLeave,
  silence,
  caption: () => ({ title: '', subtitle: '' }),
  ...cargoPicture,

  tap: kuTap,
  move: kuMove,
  release: kuRelease,
  crash: () => kuHit('civ', KU_CFG.civDmg),
  gearChange: kuVitesKanca,
  takesLaneChange: (dir) => guard(enterPocket, dir) === true,

  engineVolume: kuAracSesK,
  carVolume: kasK,
  beforeSound: kasTick,
  qualityChanged: kuThKipDegisti,

  scripted: true,
  hidesFuel: true,
  hardImpacts: true,
  fleeing: true,
  ownStatus: true,
  // A free drive would take the place of the day's one run.
  noRetry: () => KU.gorev !== 0,
  // At night the map's moon lights the land.
  ownSky: () => !missions.KU_HV?.gece,
  raining: () => Boolean(missions.KU_HV?.yag),
  steeringLocked: () => KU.oto,
  // A held pedal would race the engine of the car that drives itself, or that stands behind the result card.
  pedalsLocked: () => KU.oto || (KU.ph === 'sonuc' && !KU.sp),
  ownControls: kuPanelOn,
  // From then on touches are for the last scene and the card alone.
  barLocked: () => KU.res !== null,
};

const inSlowMotion = (): boolean => Boolean(KU.sp?.yk?.cin);

/**
 * What the flight has besides in the career. No level is set while it runs, only again under its result card. It stands
 * before the level in the list, and so keeps the step there: the police have still to come to rest.
 */
export const fugitiveSeries: DriveMode = {
  on: () => KU.on && KU.sp !== null,
  traffic: KU_TRF,
  step: kuTick,
  draw: { overWorld: kuYkPerde },
  honks: () => KU.kornaBas && kuSpSelGorunur(),
  flashes: () => KU.selBas && kuSpSelGorunur(),
  level: () => KU.sp,
  timeScale: () => Math.min(1, KU.slowK),
  selfPropelled: inSlowMotion,
  closeUp: inSlowMotion,
};
