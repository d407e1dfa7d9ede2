/** The large pictures of the cars that a new player meets: without any skin, and null while they are not ready. */
import { composePeerCar } from '../carart/peers/composePeer';
import { previewOf } from '../carart/peers/schedule';
import type { PeerComposite } from '../carart/state';

const STOCK_LOOK = '0|0|0|0|0|0|0|0|0|0';
const NO_SKIN = { skin: null };

const largest = (car: PeerComposite | null): HTMLCanvasElement | null => car && (car.hi ?? car.cv);

/** A car on offer, made between frames. */
export const newCarPicture = (car: string): HTMLCanvasElement | null =>
  largest(previewOf(`_intro_offer_${car}`, car, STOCK_LOOK, NO_SKIN));

/** The film can't begin without its car, so that one is made at once. */
export const filmCarPicture = (car: string, cfg: string): HTMLCanvasElement | null =>
  largest(composePeerCar(`_intro_${car}`, car, cfg, NO_SKIN));
