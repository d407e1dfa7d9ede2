/** Notices a player who gets nowhere in a step, and suggests skipping. */

import { ev } from '../../account/events';
import { kmh } from '../../vehicle/motion';
import { S } from '../../vehicle/state';
import { ONB } from '../state';
import { ONB_STEPS } from './steps';

const ONB_ATLA_MS = 30_000;
/** The least progress in that time. */
const ONB_ATLA_ESIK = 0.25;

/** "Progress" in the current step; only a goal that is met reads 1. */
function onbIlerleme(): number {
  const step = ONB_STEPS[ONB.step];
  return step.goal() ? 1 : Math.min(0.999, step.progress());
}

function openWindow(): void {
  ONB.atlaT = S.time * 1000;
  ONB.atlaP = onbIlerleme();
}

/** Watches for a player who is stuck in the tutorial, to offer him a skip ("atla"). */
export function onbAtlaTick(): void {
  if (ONB.atlaAdim !== ONB.step) {
    ONB.atlaAdim = ONB.step;
    ONB.atlaGor = false;
    ONB.atlaV0 = kmh();
    openWindow();
  }
  if (ONB.atlaGor || S.time * 1000 - ONB.atlaT < ONB_ATLA_MS) return;
  ONB.atlaGor = onbIlerleme() - ONB.atlaP < ONB_ATLA_ESIK;
  if (ONB.atlaGor) ev(`onb_takildi_${ONB.step}`);
  openWindow();
}
