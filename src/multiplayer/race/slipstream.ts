/** Driving close behind a rival in his lane. */

import { clamp01 } from '../../core/math';
import { MPR } from '../../drive/netRace';
import { MP } from '../../drive/racers';
import { _L } from '../../i18n/text';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { gapInLane } from './rivals';

/** How near the rival must be, m, and how fast the player. */
const DRAFT_MIN = 2;
const DRAFT_MAX = 18;
const DRAFT_KMH = 100;
/** Slipstreams do not fill the nitro bottle. */
const SLIP_NOS_ON: boolean = false;

/** The first rival in whose slipstream the player drives. */
function rivalAhead(): string | null {
  for (const uid in MP.peers) {
    const gap = gapInLane(uid, MP.peers[uid]);
    if (gap <= DRAFT_MIN || gap >= DRAFT_MAX) continue;
    S.draftGap = gap;
    return uid;
  }
  return null;
}

const towards = (value: number, target: number, share: number): number => {
  const next = value + (target - value) * Math.min(1, share);
  return next < 0.01 ? 0 : next;
};

/** In races of all kinds it takes a little of the air's drag away. */
export function slipstreamStep(dt: number, racing: boolean): void {
  const leader = racing && kmh() > DRAFT_KMH ? rivalAhead() : null;
  if (leader !== null) S.draftUid = leader;
  const target = leader === null ? 0 : 1;
  S.draftK = towards(S.draftK, target, 4 * dt);
  S.draftFx = towards(S.draftFx, target, (target > S.draftFx ? 4 : 1.1) * dt);
}

/** Would fill the nitro bottle in a slipstream. */
export function slipstreamNitroStep(dt: number, racing: boolean): void {
  if (!SLIP_NOS_ON || !racing || S.nos || S.nosOn) return;
  MPR.nosChg = clamp01(MPR.nosChg + (rivalAhead() === null ? -dt / 10 : dt / 5));
  if (MPR.nosChg < 1) return;
  MPR.nosChg = 0;
  S.nos = S.nosDraft = 1;
  showMsg(_L('SLIPSTREAM — NİTRO DOLDU 🔵'), INK.blue, 1.6);
}

/** The pull at a distance: full from 9 to 16 m, fading out at 6 and at 22. */
function pullAt(gap: number): number {
  if (gap <= 6 || gap >= 22) return 0;
  return Math.min(1, (gap - 6) / 3, (22 - gap) / 6);
}

/** In an elimination race it pulls the car along. */
export function eliminationDraft(racing: boolean): void {
  MPR.draft = 0;
  if (!racing || S.speed <= 8) return;
  for (const uid in MP.peers) MPR.draft = Math.max(MPR.draft, pullAt(gapInLane(uid, MP.peers[uid])));
}
