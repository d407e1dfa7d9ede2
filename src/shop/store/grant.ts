/*
 * Brings the garage and the gem balance into line with a grant, whether it comes from a purchase
 * or is a full statement of the account. No-ads, gems and cars are applied first and saved
 * together, then skins, which save themselves. Without `tam` a grant can only add; with it, skins
 * missing from the list are removed and revocations are handed on.
 */
import { gemSet } from '../../account/gems';
import type { Grant } from '../../account/grant';
import { upgradeBlip } from '../../audio/sfx/chimes';
import { guard } from '../../core/guard';
import { own } from '../../core/json';
import { ownsCar } from '../../garage/keys';
import { lansmanTeslim } from '../../garage/paint';
import { saveCars, saveNoAds, saveSkins, saveUpg } from '../../garage/saves';
import { CARS_OWN, garage, SKIN } from '../../garage/state';
import { forgetCarPictures } from '../../garage/variants';
import { _L } from '../../i18n/text';
import { isKnownCar } from '../../rules/carTables';
import { SKINS } from '../../rules/skins.data';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { revkAl } from '../refunds/revocations';

// Each of these tells whether it has changed anything.

function takeNoAds({ noads }: Grant): boolean {
  if (!noads || garage.NOADS) return false;
  garage.NOADS = true;
  saveNoAds();
  return true;
}

function takeGems({ gemsNow, gems, late }: Grant): boolean {
  // A late grant carries an outdated balance, which must not overwrite a newer one.
  if (gemsNow === undefined || late) return false;
  gemSet(gemsNow);
  if (gems) showMsg(`💎 +${gems}${_L(' GEM hesabına yüklendi')}`, INK.gem, 3);
  return true;
}

function takeCars({ cars = [] }: Grant): boolean {
  const added = cars.filter((car) => isKnownCar(car) && !ownsCar(car));
  // Ownership is only set in memory here; `billGrant` saves it afterwards.
  for (const car of added) {
    CARS_OWN[car] = 1;
    if (lansmanTeslim(car)) saveUpg();
  }
  return added.length > 0;
}

function takeSkins({ skins = [], tam, late }: Grant): boolean {
  const added = skins.filter((id) => own(SKINS, id) && !SKIN.own[id]);
  // With `hatch` and `m2` owned, a complete list of only `m2` makes `hatch` the one to go.
  const gone = tam && !late ? Object.keys(SKIN.own).filter((id) => !skins.includes(id)) : [];
  if (added.length + gone.length === 0) return false;
  for (const id of added) {
    SKIN.own[id] = 1;
    // A new skin is put on at once; of two for the same car, the later one stays on.
    SKIN.eq[SKINS[id].car] = id;
  }
  for (const id of gone) delete SKIN.own[id];
  for (const [car, worn = ''] of Object.entries(SKIN.eq)) if (gone.includes(worn)) delete SKIN.eq[car];
  saveSkins();
  forgetCarPictures();
  return true;
}

/** Applies what the account is entitled to; true when anything changed. */
export function billGrant(grant: Grant): boolean {
  // The array makes all three run; joined by `||`, the first change would skip the rest.
  const received = [takeNoAds(grant), takeGems(grant), takeCars(grant)].includes(true);
  if (received) saveCars();
  const changed = takeSkins(grant) || received;
  if (changed) upgradeBlip();
  if (grant.tam) guard(revkAl, grant.revoke, grant.rvUid, grant.rvErr);
  return changed;
}
