import { own } from '../core/json';
import { SKINS } from '../rules/skins.data';
import { IMG, img } from '../shell/images';
import { CARS_PENDING } from '../vehicle/carGates';

/** The skin shop asks for every skin in its first frame. To load two pictures takes a slow device's frame half its time. */
let loading = '';

/** Asking starts the picture's load, in its turn. */
function hasFailed(name: string): boolean {
  if (!IMG.has(name)) {
    if (loading && !img(loading).complete) return false;
    loading = name;
  }
  return img(name).failed;
}

/** A skin can be offered: its car pack is open and neither of its pictures has failed. Asking starts their load. */
export function skinAvail(id: string): boolean {
  const skin = own(SKINS, id);
  if (!skin) return false;
  const inPack = skin.yeni8 || skin.a43 || skin.f4 || skin.s2;
  return !(inPack && CARS_PENDING[skin.car]) && !hasFailed(skin.img) && !hasFailed(skin.prev);
}
