import { own } from '../core/json';
import { SKINS } from '../rules/skins.data';
import { img } from '../shell/images';
import { CARS_PENDING } from '../vehicle/carGates';

/** A skin can be offered: its car pack is open and neither of its pictures has failed. Asking starts their load. */
export function skinAvail(id: string): boolean {
  const skin = own(SKINS, id);
  if (!skin) return false;
  const inPack = skin.yeni8 || skin.a43 || skin.f4 || skin.s2;
  return !(inPack && CARS_PENDING[skin.car]) && !img(skin.img).failed && !img(skin.prev).failed;
}
