/** The police chase: as a daily mission, and as a level of the career's police series. */

import { career } from '../../drive/level';
import { type DriveMode, leaveModes } from '../../drive/mode';
import { _L } from '../../i18n/text';
import { missions } from '../state';
import { spPolisTick } from './career';
import { msnHitSoft, msnKafaKaza, msnYanSiyir } from './crash/collisions';
import { msnHit } from './damage';
import { msnSevGeriAl } from './difficulty';
import { msnRelease, msnTap } from './hud/touches';
import { msnLaneBlock } from './moves/nudge';
import { chasePicture } from './picture';
import { msnRadioStop } from './sound/radio';
import { msnSirenStop } from './sound/siren';
import { msnLeave } from './start';
import { MSN, MSN_KAM } from './state';
import { msnTick } from './tick';
import { MSN_TRF } from './tuning';
import './messages';
import { inDailyChase, pzGuc, pzK } from './powerPenalty';

function tidy(offRace: boolean): void {
  if (MSN.on && (offRace || (MSN.sp && !career.LEVEL))) leaveModes();
  if (missions.MSN_SEV_YEDEK && !MSN.on) msnSevGeriAl();
}

function silence(): void {
  msnSirenStop();
  msnRadioStop(true);
}

const inArrest = (): boolean => MSN.ph === 'cine';

/** The player drives a lent patrol car after a thief. */
export const chase: DriveMode = {
  on: () => MSN.on,
  showsResult: () => MSN.ph === 'result',
  traffic: MSN_TRF,
  step: msnTick,
  leave: msnLeave,
  silence,
  tidy,
  caption: () => ({ title: MSN.sp ? '' : _L('POLİS'), subtitle: '' }),
  delayed(seconds) {
    MSN.t0S += seconds;
  },
  ...chasePicture,

  tap: msnTap,
  move: (event) => MSN.variant.move?.(event) ?? false,
  release: msnRelease,
  takesLaneChange: msnLaneBlock,
  fatalCrash: msnKafaKaza,
  crash: msnHit,
  nudge: msnHitSoft,
  scrape: msnYanSiyir,

  timeScale: () => Math.min(1, MSN.slowK),
  power: pzGuc,
  agility: () => (inDailyChase() ? 1 - pzK() : 1),

  scripted: true,
  hidesFuel: true,
  ownCast: true,
  ramming: true,
  hardImpacts: true,
  ownStatus: true,
  noRetry: true,
  barLocked: inArrest,
  pedalsLocked: () => MSN.apb !== null || inArrest(),
  closeUp: () => MSN_KAM.e > 0,
  cutScene: () => MSN.tr !== null && inArrest(),
};

/** What a chase has besides when it is a level. It stands before the level in the list, and so takes its step. */
export const policeSeries: DriveMode = {
  on: () => MSN.on && MSN.sp !== null,
  step: spPolisTick,
  freeNitro: true,
};
