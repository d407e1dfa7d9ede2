/** The player's crash, which is seen before the result: the choice of how it is shown. */

import { guard } from '../../../core/guard';
import { dikHafif } from '../../../crash3d/timeline/choice';
import { particles } from '../../../render/fx/state';
import { PXM } from '../../../shell/raceLayout';
import { S } from '../../../vehicle/state';
import { MSN } from '../state';
import { MSN_CFG } from '../tuning';
import { msnEzilBasla } from './crushed';
import { POLIS2_KZF } from './simulation';
import { msnFizikBasla, scriptedFlip } from './thrown';
import type { HeadOn, PlayerCrash } from './types';
import { msnKuKaza } from './wreck';

function choose(crash: HeadOn, withoutWreck: boolean): PlayerCrash {
  if (crash.tip === 'ezil') return msnEzilBasla(crash);
  const asWreck = !withoutWreck && (POLIS2_KZF.on || !dikHafif(crash.v0));
  return (asWreck && guard(msnKuKaza, crash)) || (POLIS2_KZF.on ? msnFizikBasla(crash) : scriptedFlip(crash));
}

export function msnPlTaklaBasla(withoutWreck = false): void {
  if (MSN_CFG.kafaTakla && MSN.kaza) MSN.pk ??= guard(choose, MSN.kaza, withoutWreck) ?? null;
}

/** The exhaust's smoke follows the view, in which the car stands still. A wreck slides away from it. */
function leaveSmokeOnRoad(dt: number): void {
  for (const puff of particles) if (puff.sec === 'road' && !puff.str) puff.x -= S.speed * PXM * dt;
}

export function msnPlTaklaTick(dt: number): void {
  if (!MSN.pk) return;
  if (MSN.pk.on) leaveSmokeOnRoad(dt);
  MSN.pk.step(dt);
}

/** The wreck's 3D context is gone: the crash begins again without it. */
function msnKuYedek(): void {
  MSN.pk = null;
  msnPlTaklaBasla(true);
}

/** In place of the own car, and in its frame. */
export function msnPlTaklaCiz(x: number, y: number, ground: number, scale: number): void {
  if (MSN.pk?.draw(x, y, ground, scale)) return;
  msnKuYedek();
  MSN.pk?.draw(x, y, ground, scale);
}
