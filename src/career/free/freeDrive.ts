/** Free drive: four lanes, a full tank, no goal. */

import { playNetRequire } from '../../account/hooks';
import { isOneOf, parseRecord } from '../../core/json';
import { FD, FREE_TRF } from '../../drive/lanes';
import { clearLevel, resetLS } from '../../drive/level';
import { leaveModes } from '../../drive/mode';
import { FRO } from '../../drive/racers';
import { openLanes, restartTraffic } from '../../drive/traffic';
import { WX, weather } from '../../drive/weather/state';
import { mlBegin } from '../../loading/flow';
import { clearScreenDrops } from '../../render/fx/weather/windscreen';
import { go } from '../../shell/navigation';
import { lsGet, lsSet } from '../../shell/storage';
import { S } from '../../vehicle/state';
import { resetRun } from '../run/reset';
import { froStart } from './online';

const TANK = 45;
const FD_GAP0 = 2400;
/** Low, normal and heavy traffic. */
const FD_TRF = [
  { gapFactor: 2, pair: 0, cap: 0 },
  { gapFactor: 1, pair: 0, cap: 0 },
  { gapFactor: 0.3, pair: 0.55, cap: 10 },
];
const SETTINGS = [0, 1, 2];
const AUTOMATIC = 0;
const RAIN = 2;

/**
 * Only fills the settings, with normal traffic and automatic weather in place of unknown values;
 * startFreeRide applies them.
 */
export function loadFreeDrive(): void {
  const { t, w } = parseRecord(lsGet('zq_fd'));
  FD.trf = isOneOf(SETTINGS, t) ? t : 1;
  FD.wx = isOneOf(SETTINGS, w) ? w : AUTOMATIC;
}

/** Sets the weather that the player has chosen for free drive. */
export function fdApplyWx(): void {
  const automatic = FD.wx === AUTOMATIC;
  weather.RAINY = automatic ? Math.random() < 0.22 : FD.wx === RAIN;
  // Rolled only when automatic weather stays dry, so it holds for 0.78 * 0.2, about 16 % of rolls.
  // A chosen weather clears it.
  weather.KAPALI = automatic && !weather.RAINY && Math.random() < 0.2;
  if (!weather.RAINY) WX.flashT = WX.boltT = 0;
}

/** Sets the traffic that the player has chosen for free drive. */
export function fdApplyTrf(): void {
  const { gapFactor, pair, cap } = FD_TRF[FD.trf] ?? FD_TRF[1];
  // Changes the shared traffic object in place, as the drive mode refers to the same one. The gaps
  // come to 4800, 2400 and 720.
  Object.assign(FREE_TRF.traf, { gap: Math.round(FD_GAP0 * gapFactor), pair, cap });
}

/** Changes and stores one of free drive's settings. */
export function fdSet(setting: keyof typeof FD, value: number): void {
  // Choosing the current value again neither restarts the traffic nor rolls automatic weather
  // anew.
  if (FD[setting] === value) return;
  FD[setting] = value;
  lsSet('zq_fd', JSON.stringify({ t: FD.trf, w: FD.wx }));
  if (setting === 'trf') {
    fdApplyTrf();
    restartTraffic();
  } else {
    fdApplyWx();
    clearScreenDrops();
  }
}

export function startFreeRide(): void {
  // Stands first, so that a refusal leaves the current drive and its state untouched.
  if (!playNetRequire(startFreeRide)) return;
  leaveModes();
  clearLevel();
  resetRun();
  fdApplyWx();
  fdApplyTrf();
  S.fuel = S.fuelCap = TANK;
  resetLS();
  openLanes(4);
  // Comes after the density and the four lanes are set, so the new traffic starts from this ride's
  // values.
  restartTraffic();
  go('game');
  // The flag alone does not put the player online: froStart ends any earlier session, then goes on
  // only if the online mode is chosen too.
  if (FRO.flag) froStart();
  mlBegin('sp');
}
