import { own } from '../../core/json';
import { SKINS } from '../../garage/skins.data';
import { SKIN } from '../../garage/state';
import { vehicle } from '../../vehicle/state';
import type { SoundProfile } from '../profiles/profile';
import { SND_PROF } from '../profiles/table';

/** The supercharged variants, by the car that they belong to. */
const BLOWER_VARIANTS = new Map(
  Object.entries(SND_PROF).flatMap(([key, profile]) =>
    key.endsWith('_bl') ? [[key.slice(0, -3), profile] as const] : [],
  ),
);

/** The picture name of the skin that the car wears, if the player owns it. */
function wornSkin(car: string): string | undefined {
  const id = SKIN.eq[car];
  return id && SKIN.own[id] ? own(SKINS, id)?.img : undefined;
}

/** The sound (ses) profile of the active car. */
export function sesProfil(): SoundProfile {
  const { CAR } = vehicle;
  const variant = BLOWER_VARIANTS.get(CAR);
  return variant && wornSkin(CAR) === variant.bl ? variant : (own(SND_PROF, CAR) ?? SND_PROF.hatch);
}

/** The `lfa` keeps its note clean: no blow-off, and no random crackle while it is healthy. */
export function sndLfaSelected(): boolean {
  return vehicle.CAR === 'lfa';
}
