/** The large pictures of the cars that a new player meets. */
import { composePeerCar } from '../carart/peers/composePeer';
import { readyPeer } from '../carart/peers/store';
import { shop } from '../shop/state';

/**
 * A car without any skin, in the look `cfg`; null while it is not ready. Composing is dear, so one frame starts only
 * one: its screen clears `CARSHOP_BUSY` first.
 */
export function newCarPicture(car: string, cfg = '0|0|0|0|0|0|0|0|0|0'): HTMLCanvasElement | null {
  const uid = `_intro_${car}`;
  let composite = readyPeer(uid, car, cfg);
  if (!composite && !shop.CARSHOP_BUSY) {
    shop.CARSHOP_BUSY = true;
    composite = composePeerCar(uid, car, cfg, { skin: null });
  }
  return composite && (composite.hi ?? composite.cv);
}
