/** Taps on the showroom's own controls. */

import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { mod } from '../../core/math';
import { MP } from '../../drive/racers';
import { GARAGE_BACK, TAB_MECH } from '../../garage/tabs';
import { shopVisKeys } from '../cars/filters';
import { AS_KG, AS_KW, asFGeo, asOk, asSerit, STRIP_PITCH } from './layout';
import { asAdim, asKartAc, asKartKapat, asSec } from './motion';
import { asCipAt, asKartAt } from './shelves';
import type { Zone } from './state';
import { ASEC } from './state';

/** A touch ("dokun") that did not move, on the strip or the cards. */
export function asDokun(zone: Exclude<Zone, 'sahne'>, g: Point): void {
  if (zone === 'serit') {
    const along = g.x - asSerit().x - AS_KG + ASEC.sx;
    if (mod(along, STRIP_PITCH) <= AS_KW) asSec(shopVisKeys()[Math.floor(along / STRIP_PITCH)]);
  } else if (asKartAt(g)) {
    asSec(asKartAt(g));
    asKartKapat();
  }
}

function chooseChip(engine: string): void {
  if (engine === ASEC.cyl) return;
  ASEC.cyl = engine;
  ASEC.ky = ASEC.vky = 0;
  upgradeBlip();
}

/** The stage's buttons are not drawn in the card view, so it swallows every tap but that on the garage's tab. */
function cardViewTap(g: Point): boolean {
  if (!MP.active && inRect(g, TAB_MECH)) return false;
  const chip = asCipAt(g);
  if (inRect(g, asFGeo().tum) || inRect(g, GARAGE_BACK)) {
    asKartKapat();
    upgradeBlip();
  } else if (chip !== null) chooseChip(chip);
  else asDokun('kart', g);
  return true;
}

/** A press on the showroom's own controls; false when it was on none. */
export function asTap(g: Point): boolean {
  if (ASEC.kart) return cardViewTap(g);
  if (inRect(g, asFGeo().tum)) asKartAc();
  else if (inRect(g, asOk(-1))) asAdim(-1);
  else if (inRect(g, asOk(1))) asAdim(1);
  else if (inRect(g, asSerit())) asDokun('serit', g);
  else return false;
  return true;
}
