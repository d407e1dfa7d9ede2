/** The Bosphorus 3D map: Istanbul's two shores, over two suspension bridges and through the undersea tunnel. */

import type { MapCode } from '../../drive/maps/module';
import { RACE_VIEW } from '../../drive/racers';
import { S } from '../../vehicle/state';
import { B3EKO, fromPortalToPortal } from '../acoustics';
import { drawGirder, drawPier } from '../bosphorus/concrete';
import { drawViaducts } from '../bosphorus/viaduct';
import { onOwnGrid } from '../pictures/draw';
import { B3 } from '../state';
import { b3ClipFront, b3KopruArka, b3KopruDeck, b3KopruKlip, b3KopruOn } from './bridge';
import { b3IsitPlan, b3Uzak } from './far';
import { vapurCiz } from './ferry';
import { b3DevirGeri } from './freeRevs';
import { tunnelJump } from './jump';
import { b3Kare, b3Lastik, silenceLanding } from './landing';
import { bosphorusPictures } from './pictures';
import { BOSPHORUS_ROUTE, b3Egim, b3KenarOk, b3TunelU, nearestBridge } from './route';
import { b3AracEgim, b3TunelArka, b3TunelOrt } from './tunnel';
import { b3IsitHazirla } from './warmUp';

export function b3OnYukle(): void {
  bosphorusPictures.preload();
  b3IsitHazirla();
  // While `RACE_VIEW` is on, its distance counts instead of the own car's.
  b3IsitPlan(RACE_VIEW.on ? RACE_VIEW.dist : S.dist, 0);
}

/**
 * Paint order matters: the deck comes second, so it covers the tunnel's drawing wherever the two
 * overlap.
 */
function drawBehindRoad(px: number, horizon: number): void {
  b3TunelArka(px, horizon);
  b3KopruDeck(px);
}

/**
 * `sound.step` can leave the shown engine speed and limiter cut in `S`, so `restoreRevs` has to
 * run before physics reads them; `silence` restores them as well. `bridgeAt` returns the same
 * cached object while the distance stays the same, so its callers must not write to it.
 */
const bosphorus3d: MapCode = {
  layers: {
    far: onOwnGrid(b3Uzak),
    water: b3KopruArka,
    behindRoad: drawBehindRoad,
    roadClip: b3KopruKlip,
    verge: drawViaducts,
    light: b3TunelOrt,
    front: b3KopruOn,
  },
  paving: () => 1,
  props: [drawPier, drawGirder],
  clipFront: b3ClipFront,
  allowsProp: b3KenarOk,
  drawShip: vapurCiz,
  bridgeAt: nearestBridge,
  grade: b3Egim,
  tiltCars: b3AracEgim,
  jump: tunnelJump,
  sound: { step: b3Kare, tyres: b3Lastik, silence: silenceLanding, restoreRevs: b3DevirGeri },
  echo: { acoustics: B3EKO, hedef: fromPortalToPortal(b3TunelU) },
  preload: b3OnYukle,
  busy: bosphorusPictures.busy,
  ready: bosphorusPictures.ready,
  releaseOwn: bosphorusPictures.release,
};

/** Publishes the route, and gives the map's code. */
export function openBosphorus(): MapCode {
  // `B3` lives in the shared state module, so the route can be read there without importing this
  // map. A repeated call assigns the same route and returns the same table.
  B3.route = BOSPHORUS_ROUTE;
  return bosphorus3d;
}
