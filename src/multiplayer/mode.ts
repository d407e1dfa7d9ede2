/** The networked race, against players or a ghost. */

import { grown, inRect, type Point } from '../core/geometry';
import type { DriveMode } from '../drive/mode';
import { MPR } from '../drive/netRace';
import { laneButtonTap } from '../physics/lanes/laneChange';
import { mpRfnTap, reflexNitroReady } from '../physics/lanes/reflexNitro';
import { menuBarHit } from '../render/hud/barKeys';
import { navPush } from '../shell/navigation';
import { mpRfnBtn } from '../vehicle/controlLayout';
import { MPSB } from './hud/resultButtons';
import { mpBackToLobby } from './race/exit';
import { mpLobiTap, mpMenuKilit, mpRematchTap, mpSonucFaz, mpSonucMenuCik } from './race/resultPhase';
import { mprTick } from './race/tick';
import { MP_LOBBTN, MP_REMBTN } from './state';

const RESULT_LOCK_SECONDS = 1.2;

function resultTap(at: Point): void {
  if (MP_REMBTN.on && inRect(at, grown(MP_REMBTN, MPSB.pad))) mpRematchTap();
  else if (MP_LOBBTN.on && inRect(at, grown(MP_LOBBTN, MPSB.pad))) mpLobiTap();
  else if (!MPR.over) mpBackToLobby();
}

function reflexNitroTap(at: Point): boolean {
  if (MPR.mode !== 'elim' || !reflexNitroReady()) return false;
  const { cx, cy, r } = mpRfnBtn();
  if (Math.hypot(at.x - cx, at.y - cy) > r + 10) return false;
  mpRfnTap();
  return true;
}

function tap(at: Point): boolean {
  if (mpSonucFaz() && menuBarHit(at)) {
    if (!mpMenuKilit()) mpSonucMenuCik();
    return true;
  }
  if (MPR.fin === null && !MPR.elim) return laneButtonTap(at) || reflexNitroTap(at);
  // Who is eliminated only watches.
  if (MPR.resT <= RESULT_LOCK_SECONDS) return Boolean(MPR.elim);
  resultTap(at);
  return true;
}

/** Whoever is eliminated looks over another's shoulder: his own car, tank and pedals no longer matter. */
const isOut = (): boolean => MPR.elim > 0;

export const onlineRace: DriveMode = {
  on: () => MPR.on,
  pedalsLocked: isOut,
  hidesFuel: isOut,
  step: mprTick,
  tap,
  noRetry: true,
  /** From the garage the player returns to where the race came from. */
  towed() {
    mpBackToLobby();
    navPush('garage');
  },
  showsResult: () => MPR.fin !== null || Boolean(MPR.elim),
};
