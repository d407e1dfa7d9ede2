import { monoNow } from '../core/clock';
import { onPicturesLost, onRelease, ZQ_ONBELLEK_KAYIT } from '../shell/cache';
import { inSpareTime } from '../shell/spareTime';
import { shell } from '../shell/state';
import { freeSoon } from '../shell/surface';
import { releaseWorkSurfaces } from './compose';
import { releaseShell } from './ownCar';
import { forgetDroppedCopies } from './peers/composePeer';
import { PEER_JOBS } from './peers/store';
import { releaseSpareMask } from './pixels/masks';
import { carart, KIT_DUZ_C, PEER_COMP } from './state';

/**
 * Longer than the pauses between the cars that are made ahead, ms. In the menus the next car is a tap away, and to take
 * fresh memory for it costs a slow device a frame.
 */
const WORKSHOP_REST = { driving: 2500, menus: 30_000 };

/** Frees what only composing needs, but for the masks. */
function releaseWorkshop(): void {
  carart.composedAt = null;
  KIT_DUZ_C.clear();
  releaseShell();
  releaseWorkSurfaces();
  forgetDroppedCopies();
}

/** Does so once composing has rested, but not in the garage, where the shell takes the next paint. On a timer. */
export function tidyWorkshop(): void {
  const { composedAt } = carart;
  const rest = shell.SCREEN === 'game' ? WORKSHOP_REST.driving : WORKSHOP_REST.menus;
  if (composedAt === null || monoNow() - composedAt <= rest || shell.SCREEN === 'garage') return;
  releaseWorkshop();
  inSpareTime(releaseSpareMask);
}

/** Frees the cars whose uids pass a test. Nobody holds on to one: whoever draws it asks for it in each frame. */
function dropCars(goes: (uid: string) => boolean): void {
  PEER_COMP.drop(({ cv, hi }, uid) => {
    if (!goes(uid)) return false;
    freeSoon(cv);
    freeSoon(hi);
    return true;
  });
}

/** Frees the cars that were composed for a menu's cards and pictures; their uids begin with "_". */
export function releasePreviews(spared: readonly string[]): void {
  dropCars((uid) => uid.startsWith('_') && !spared.includes(uid));
  PEER_JOBS.clear((uid) => uid.startsWith('_'));
  forgetDroppedCopies();
}

// Those under way, too: only a preview's picture is filled in several steps.
onPicturesLost(() => releasePreviews([]));
// A drive's rivals go with it; the menus' cars and the traffic stay.
onRelease('drive', () => dropCars((uid) => !uid.startsWith('_') && !uid.startsWith('trf:')));
ZQ_ONBELLEK_KAYIT('car_workshop', () => {
  releaseWorkshop();
  while (releaseSpareMask());
});
