/** What an opponent leaves behind: flames, smoke, oil, sparks and spray, in camera space. */

import { guard } from '../../../core/guard';
import { finite } from '../../../core/json';
import { lerp } from '../../../core/math';
import type { Peer, PeerView } from '../../../drive/racers';
import { PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { oilDrop } from '../../fx/debris/oil';
import { egzPeerKayit } from '../../fx/exhaust/mouths';
import { nfxPeer } from '../../fx/exhaust/nitroFlames';
import { laneOwnS } from '../../lanes';
import { happens, OIL_SMOKE, STEAM, vary } from '../parts';
import { type Placed, SPRAY_SPEED } from './placed';

/** Values of a peer's `b` and `br`. */
const BROKEN_PISTON = 1;
/**
 * A peer's `b` of this value steams from the bonnet, while a broken piston smokes from the
 * exhaust; either one also drips oil.
 */
const CRACKED_BLOCK = 2;
/**
 * Compared with `br`, not with `b`. A smaller positive `br` still brightens the tail lamps but
 * makes no tyre smoke.
 */
const WHEELS_LOCKED = 2;
/** A car scrapes when it is lowered this far and faster than this, km/h. */
const SCRAPING = { lowered: 1.9, kmh: 3 };

/**
 * The countdown lives in the peer's view, so it carries over from frame to frame. It starts at 0,
 * which lets the first drop fall as soon as damage shows.
 */
function dripOil(placed: Placed, view: PeerView, pipeX: number): void {
  view.oilT -= shell.FDT;
  if (view.oilT > 0) return;
  const { position, speed, lane, k } = placed;
  view.oilT = Math.abs(speed) > 0.6 ? vary(0.2, 0.12) : 1.4;
  // The pipe's offset is in screen units, so dividing by PXM turns it into metres along the road
  // before it joins `position`.
  oilDrop(position + (pipeX - placed.x + 4 * k) / PXM, lane, (vary(5, 7) * k) / laneOwnS(lane));
}

function damageSmoke(placed: Placed, damage: number, pipeX: number, pipeY: number): void {
  const { C, x, y, k } = placed;
  if (damage === BROKEN_PISTON && happens(0.8)) {
    placed.emit(pipeX - 2, pipeY - 1, vary(-30, -30), vary(-9, -12), 0.25, vary(0.9, 0.6), vary(6, 6), OIL_SMOKE);
  } else if (damage === CRACKED_BLOCK && happens(0.3)) {
    const bonnetX = x + vary(C.hoodP[0], 10) * k;
    placed.emit(bonnetX, y + C.hoodP[1] * k, vary(-5, 10), vary(-22, -14), 0.3, vary(0.7, 0.4), vary(3, 4), STEAM);
  }
}

function brakeSmoke(placed: Placed): void {
  if (Math.abs(placed.speed) <= 2 || !happens(0.9)) return;
  for (let wheel = 0; wheel < placed.C.wheels.length; wheel++) {
    const x = placed.x + placed.hubX(wheel) + vary(-3, 6) * placed.k;
    placed.emit(x, placed.ground - 2, vary(-25, -35), vary(-6, -12), 0.3, vary(0.5, 0.4), vary(4, 5), '222,224,228');
  }
}

function scrapeSparks(placed: Placed, view: PeerView, lowered: number, kmh: number): void {
  if (lowered < SCRAPING.lowered || kmh <= SCRAPING.kmh) {
    // Dropping the remainder keeps an old fraction of a spark out of the next scrape.
    view.scrAcc = 0;
    return;
  }
  // The speed factor is 1.5 at 60 km/h and stops growing at 66. With FDT at 1/60 and the rate of
  // 80, 60 km/h adds 80 * 1.5 / 60 = 2 sparks a frame.
  view.scrAcc += shell.FDT * (shell.EQN === 0 ? 45 : 80) * Math.min(1.6, 0.5 + kmh / 60);
  // Only whole sparks are thrown; the fraction left over waits for the next frame, so the rate
  // holds at any frame rate.
  for (; view.scrAcc >= 1; view.scrAcc--) {
    const x = placed.x + lerp(placed.hubX(0), placed.hubX(1), Math.random());
    const colour = Math.random() < 0.55 ? '255,240,170' : '255,190,80';
    const life = vary(0.12, 0.22);
    placed.emit(x, placed.ground - 1, vary(-160, -260), vary(-8, -42), 0.25, life, vary(1.6, 1.8), colour).str = 1;
  }
}

/**
 * Works in camera space with the car's place already added in, so it must be called after the
 * car's own transform has been restored.
 */
export function opponentEffects(placed: Placed, uid: string, peer: Peer, view: PeerView, carKey: string): void {
  const { C, k, lane, ground, relative, speed } = placed;
  const pipeX = placed.x + C.exhP[0] * k;
  const pipeY = placed.y + C.exhP[1] * k;
  const kmh = Math.abs(speed) * KMH_PER_MS;
  guard(egzPeerKayit, uid, peer, pipeX, pipeY, k, lane, ground, relative, carKey);
  nfxPeer(uid, !!peer.n, pipeX, pipeY, k, lane, ground, relative, carKey, 0, kmh);
  if (peer.b) {
    damageSmoke(placed, peer.b, pipeX, pipeY);
    dripOil(placed, view, pipeX);
  }
  if (peer.br === WHEELS_LOCKED) brakeSmoke(placed);
  scrapeSparks(placed, view, finite(peer.as), kmh);
  if (Math.abs(speed) > SPRAY_SPEED) placed.spray(0.5, pipeX, 40, 60);
}
