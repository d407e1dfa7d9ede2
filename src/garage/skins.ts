import { isRecord, own } from '../core/json';
import { curChapterKey } from '../drive/level';
import { modeHas } from '../drive/mode';
import { SKINS } from '../rules/skins.data';
import { getS } from '../shell/storage';
import { saveSkins } from './saves';
import { garage, SKIN, VIEW } from './state';
import { forgetCarPictures, isBrowsing, varSkin, wornSkin } from './variants';

const POLICE_LIVERY = 'rs6c8_polis';

/** Keeps only skins of the catalogue, and on each car only a skin that is its own and owned. */
export function loadSkins(): void {
  const stored = getS('zq_skin');
  if (!isRecord(stored)) return;
  for (const [id, owned] of isRecord(stored.own) ? Object.entries(stored.own) : []) {
    if (owned && Object.hasOwn(SKINS, id)) SKIN.own[id] = 1;
  }
  for (const [car, id] of isRecord(stored.eq) ? Object.entries(stored.eq) : []) {
    if (typeof id === 'string' && own(SKINS, id)?.car === car && SKIN.own[id]) SKIN.eq[car] = id;
  }
}

/** Gives the player a skin and puts it on its car. */
export function grantSkin(id: string): void {
  SKIN.own[id] = 1;
  SKIN.eq[SKINS[id].car] = id;
  saveSkins();
  forgetCarPictures();
}

/** The skin to draw on the active car now, previews included. */
export function skinEqNow(): string | null {
  if (garage.GTAB === 'body' && isBrowsing('kit')) {
    const previewed = varSkin(VIEW.kit);
    if (previewed || VIEW.kit >= 0) return previewed;
  }
  const skin = wornSkin();
  if (!skin || !SKIN.own[skin]) return null;
  // Nobody flees from the police in a police car.
  return skin === POLICE_LIVERY && pfxKacak() ? null : skin;
}

/** The underglow that comes with the active car's skin. */
export function skinNeon(): string | null {
  const skin = wornSkin();
  return (skin && SKINS[skin]?.neon) || null;
}

/** Whether the player is fleeing from the police. */
export function pfxKacak(): boolean {
  return modeHas('fleeing') || curChapterKey() === 'kacak';
}
