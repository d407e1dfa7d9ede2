import { releaseWorkSurface } from './compose';
import { releaseShell } from './ownCar';
import { pcdSifirla } from './peers/trafficPaint';
import { releaseSpareMasks } from './pixels/masks';
import { carart, PEER_COMP, SPR_CACHE, TRF_TAB } from './state';

/** An entry that has gone unused for this many uses of its cache is one that the race has left behind. */
const STALE = { sprites: 256, composites: 600 };

/** Frees all sprite sets, other cars' composites, traffic bases and the paint queue; tells how many went. */
export function releaseCarSprites(): number {
  const count = SPR_CACHE.size + PEER_COMP.size + TRF_TAB.size;
  SPR_CACHE.clear();
  PEER_COMP.clear();
  TRF_TAB.clear();
  pcdSifirla();
  releaseShell();
  releaseSpareMasks();
  releaseWorkSurface();
  return count;
}

/** Frees only those that the race has left behind (sprites 256 uses old, composites 600). */
export function releaseStaleCarSprites(): number {
  const before = SPR_CACHE.size + PEER_COMP.size;
  for (const [key, set] of SPR_CACHE) if (carart.SPR_USE - set.used > STALE.sprites) SPR_CACHE.delete(key);
  for (const [uid, peer] of PEER_COMP) if (carart.PEER_USE - peer.u > STALE.composites) PEER_COMP.delete(uid);
  return before - SPR_CACHE.size - PEER_COMP.size;
}
