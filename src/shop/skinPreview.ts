import { composePeerCar } from '../carart/peers/composePeer';
import { readyPeer } from '../carart/peers/store';
import { PEER_COMP, type PeerComposite } from '../carart/state';
import { own } from '../core/json';
import { variantCount } from '../garage/levels';
import { SKINS } from '../garage/skins.data';
import { imgOk } from '../shell/images';
import { shop } from './state';

/** Each livery is shown on rims of its own, so that the shop's cards differ. */
function heroRims(id: string): number {
  const liveries = Object.keys(SKINS).filter((key) => SKINS[key].livery);
  return 1 + (Math.max(0, liveries.indexOf(id)) % Math.max(1, variantCount('wheels') - 1));
}

/**
 * A skin's preview on its car; null while it is not ready. It takes the frame's one composition. A `large` one has a
 * big copy (`hi`) besides and is not kept, to spare memory.
 */
export function skinHero(id: string, large = false): PeerComposite | null {
  const skin = own(SKINS, id);
  if (!skin) return null;
  const uid = `${large ? '_studio_' : '_skin_'}${id}`;
  const look = `0|0|0|0|0|0|0|0|${heroRims(id)}|0`;
  const ready = readyPeer(uid, skin.car, look);
  if (ready) return ready;
  if (shop.CARSHOP_BUSY || !imgOk(skin.img)) return null;
  shop.CARSHOP_BUSY = true;
  const made = composePeerCar(uid, skin.car, look, { skin: id });
  if (large) PEER_COMP.delete(uid);
  return made;
}
