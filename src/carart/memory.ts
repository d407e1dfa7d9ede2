import { monoNow } from '../core/clock';
import { shell } from '../shell/state';
import { releaseWorkSurface } from './compose';
import { releaseBot, releaseShell } from './ownCar';
import { forgetDroppedCopies } from './peers/composePeer';
import { PEER_JOBS } from './peers/store';
import { pcdSifirla } from './peers/trafficPaint';
import { releaseSpareMasks } from './pixels/masks';
import { carart, KIT_DUZ_C, PEER_COMP, SPR_CACHE, TRF_TAB } from './state';

/** An entry that has gone unused for this many uses of its cache is one that the race has left behind. */
const STALE = { sprites: 256, composites: 600 };
/** Longer than the pauses between the cars that are made ahead, ms. */
const WORKSHOP_REST = 2500;

/** Frees all sprite sets, other cars' composites, traffic bases and the paint queue; tells how many went. */
export function releaseCarSprites(): number {
  const count = SPR_CACHE.size + PEER_COMP.size + TRF_TAB.size;
  SPR_CACHE.clear();
  PEER_COMP.clear();
  TRF_TAB.clear();
  pcdSifirla();
  releaseWorkshop();
  return count;
}

/** Frees what only composing needs. */
function releaseWorkshop(): void {
  carart.composedAt = null;
  KIT_DUZ_C.clear();
  releaseShell();
  releaseSpareMasks();
  releaseWorkSurface();
  forgetDroppedCopies();
}

/** Does so once composing has rested, but not in the garage, where the next paint is a tap away. On a timer. */
export function tidyWorkshop(): void {
  const { composedAt } = carart;
  if (composedAt !== null && monoNow() - composedAt > WORKSHOP_REST && shell.SCREEN !== 'garage') releaseWorkshop();
}

/** Frees the cars that were composed for a menu's cards and pictures; their uids begin with "_". */
export function releasePreviews(spared: readonly string[]): void {
  for (const uid of PEER_COMP.keys()) if (uid.startsWith('_') && !spared.includes(uid)) PEER_COMP.delete(uid);
  for (const uid of PEER_JOBS.keys()) if (uid.startsWith('_')) PEER_JOBS.delete(uid);
  forgetDroppedCopies();
}

/** Frees what was made for one drive: its rivals, and the sprites, which every loading screen bakes. */
export function releaseDriveCars(): void {
  releaseBot();
  SPR_CACHE.clear();
  for (const uid of PEER_COMP.keys()) if (!uid.startsWith('_') && !uid.startsWith('trf:')) PEER_COMP.delete(uid);
}

/** Frees only those that the race has left behind (sprites 256 uses old, composites 600). */
export function releaseStaleCarSprites(): number {
  const before = SPR_CACHE.size + PEER_COMP.size;
  for (const [key, set] of SPR_CACHE) if (carart.SPR_USE - set.used > STALE.sprites) SPR_CACHE.delete(key);
  for (const [uid, peer] of PEER_COMP) if (carart.PEER_USE - peer.u > STALE.composites) PEER_COMP.delete(uid);
  return before - SPR_CACHE.size - PEER_COMP.size;
}
