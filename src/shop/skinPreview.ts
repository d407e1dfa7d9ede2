import { composePeerCar } from '../carart/peers/composePeer';
import { PEER_COMP, type PeerComposite } from '../carart/state';
import { guard } from '../core/guard';
import { own } from '../core/json';
import { variantCount } from '../garage/levels';
import { SKINS } from '../garage/skins.data';
import { SKIN } from '../garage/state';
import { imgOk } from '../shell/images';
import { shop } from './state';

/** Each livery is shown on rims of its own, so that the shop's cards differ. */
function heroRims(id: string): number {
  const liveries = Object.keys(SKINS).filter((key) => SKINS[key].livery);
  return 1 + (Math.max(0, liveries.indexOf(id)) % Math.max(1, variantCount('wheels') - 1));
}

/** A skin's preview on its car; null while it is not ready. It takes the frame's one composition. */
export function skinHero(id: string): PeerComposite | null {
  const skin = own(SKINS, id);
  if (!skin) return null;
  const look = `0|0|0|0|0|0|0|0|${heroRims(id)}|0`;
  const ready = PEER_COMP.get(`_skin_${id}`);
  if (ready?.key === `${skin.car}@${look}`) return ready;
  if (shop.CARSHOP_BUSY || !imgOk(skin.img)) return null;
  shop.CARSHOP_BUSY = true;
  const worn = SKIN.eq[skin.car];
  SKIN.eq[skin.car] = id;
  const made = guard(composePeerCar, `_skin_${id}`, skin.car, look);
  if (worn) SKIN.eq[skin.car] = worn;
  else delete SKIN.eq[skin.car];
  return made ?? null;
}
