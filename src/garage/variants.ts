import { _L } from '../i18n/text';
import { KIT_CARS } from '../rules/carTables';
import { skinGemPrice } from '../rules/gems';
import { SKINS } from '../rules/skins.data';
import { shell } from '../shell/state';
import type { BodyPart } from '../vehicle/bodyParts.data';
import { BODY } from '../vehicle/fitted';
import { vehicle } from '../vehicle/state';
import { isSlotKey, SLOT_KEYS } from './keys';
import { skinAvail } from './skinOffer';
import { garage, SKIN, VIEW } from './state';

/** A card of a body slot: a catalogue variant, or a skin, which is paid in gems only. */
export interface Variant {
  /** Ready to show. */
  name: string;
  price: number;
  skin?: string;
  gem?: number;
}

/** Makes the active car's pictures anew on their next use. */
export function forgetCarPictures(): void {
  garage.COMP_KEY = null;
  garage.RCOMP_KEY = null;
}

/** The player is leafing through this slot's variants in the garage. */
export function isBrowsing(key: string): boolean {
  return shell.SCREEN === 'garage' && (garage.GTAB === 'body' || garage.GTAB === 'wheels') && garage.GARAGE_SEL === key;
}

/** The variant of a slot to draw: the one being looked at, else the fitted one. */
export function bodyVar(key: string): number {
  if (!isSlotKey(key)) return 0;
  return isBrowsing(key) ? VIEW[key] : BODY[key].eq;
}

/** The skins offered in the active car's kit slot, owned ones first. */
export function kitSkinKeys(): string[] {
  if (!KIT_CARS.has(vehicle.CAR)) return [];
  const offered = Object.keys(SKINS).filter((id) => SKINS[id].car === vehicle.CAR && skinAvail(id));
  return [...offered.filter((id) => SKIN.own[id]), ...offered.filter((id) => !SKIN.own[id])];
}

/** The skin that a negative kit index stands for: −1 is the first. */
export function varSkin(index: number): string | null {
  return index < 0 ? (kitSkinKeys()[-index - 1] ?? null) : null;
}

/** The skin that the active car wears, whatever is being previewed. */
export const wornSkin = (): string | null => SKIN.eq[vehicle.CAR] || null;

/** The card of a body slot's variant. */
export function partVar(part: BodyPart, index: number): Variant | undefined {
  const skin = part.key === 'kit' ? varSkin(index) : null;
  if (skin) return { name: SKINS[skin].label, price: 0, skin, gem: skinGemPrice(skin) };
  const variant = part.variants[index];
  return variant && { name: _L(variant.name), price: variant.price };
}

export function partOwned(part: BodyPart, index: number): boolean {
  if (index >= 0) return BODY[part.key].own.includes(index);
  const skin = varSkin(index);
  return skin !== null && Boolean(SKIN.own[skin]);
}

/** Whether a variant is fitted. Under a skin no kit is. */
export function partEq(part: BodyPart, index: number): boolean {
  const skin = wornSkin();
  return part.key === 'kit' && skin ? varSkin(index) === skin : BODY[part.key].eq === index;
}

/** The value of `VIEW` that shows what is fitted. */
export function eqViewIdx(key: string): number {
  const skin = key === 'kit' ? wornSkin() : null;
  const position = skin ? kitSkinKeys().indexOf(skin) : -1;
  if (position >= 0) return -position - 1;
  return isSlotKey(key) ? BODY[key].eq : 0;
}

/** The name of what is fitted for a body part. */
export function partEqName(part: BodyPart): string {
  const skin = part.key === 'kit' ? wornSkin() : null;
  return skin ? SKINS[skin].label : (partVar(part, BODY[part.key].eq)?.name ?? '');
}

/** Paint is locked ("boya kilitli") under a skin. */
export const boyaKilitli = (): boolean => wornSkin() !== null;

/** Puts every slot's view back on what is fitted; true if one differed. */
export function viewFitted(): boolean {
  let changed = false;
  for (const key of SLOT_KEYS) {
    const fitted = eqViewIdx(key);
    changed ||= VIEW[key] !== fitted;
    VIEW[key] = fitted;
  }
  return changed;
}

/** Ends the previews ("önizleme"). The costly car pictures are only remade if one differed, which is returned. */
export function garOnizlemeBitir(): boolean {
  const changed = viewFitted();
  if (changed) forgetCarPictures();
  return changed;
}

/** The previews' "watchman": ends them when the garage is left, so that none reaches a race. */
export function garOnizlemeBekci(): void {
  garOnizlemeBitir();
}
