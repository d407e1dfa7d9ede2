/** Which parts exist for a car, and the pictures that they need. */
import { mod } from '../core/math';
import { _L } from '../i18n/text';
import { KIT_MAX } from '../rules/carTables';
import { img } from '../shell/images';
import { BODY_PARTS, type BodyPart } from '../vehicle/bodyParts.data';
import { CAR_ART } from '../vehicle/carArt';
import { vehicle } from '../vehicle/state';
import { MECH_PARTS, type UpgradePart, VIS_PARTS } from '../vehicle/upgrades.data';
import { varSkin } from './variants';

/** For finding a part by its key. */
export const ALL_PARTS: readonly (UpgradePart | BodyPart)[] = [...MECH_PARTS, ...VIS_PARTS, ...BODY_PARTS];

/** The car's highest kit variant. */
export function kitMax(id = vehicle.CAR): number {
  return KIT_MAX[id] ?? 10;
}

/** The car has this slot. */
export function slotAvail(part: BodyPart, id = vehicle.CAR): boolean {
  return (part.cars?.includes(id) ?? true) && !part.not?.includes(id);
}

/** The variant exists for the car, whether or not the slot does. A negative kit is one of the active car's liveries. */
export function bodyAvail(part: BodyPart, variant: number, id = vehicle.CAR): boolean {
  if (variant < 0) return part.key === 'kit' && !!varSkin(variant);
  if (variant >= part.variants.length || (part.key === 'kit' && variant > kitMax(id))) return false;
  return part.variants[variant].cars?.includes(id) ?? true;
}

/** The next variant that exists, going round in direction ±1. */
export function bodyStep(part: BodyPart, from: number, dir: number): number {
  const count = part.variants.length;
  for (let steps = 1; steps <= count; steps++) {
    const variant = mod(from + dir * steps, count);
    if (bodyAvail(part, variant)) return variant;
  }
  return 0;
}

/** The slot's name as it is shown. */
export function bodyName(part: BodyPart): string {
  return _L(part.altName?.[vehicle.CAR] ?? part.name);
}

/** "Image name" of a variant's layer; empty when it needs none. */
export function bodyImgAdi(part: BodyPart | null | undefined, variant = 0, id = vehicle.CAR): string {
  if (!part || variant <= 0) return '';
  return part.key === 'wheels' ? `wheel_${variant}` : `${CAR_ART[id]?.prefix ?? id}_${part.key}_${variant}`;
}

/** "Image is there": false only once the variant's picture has failed. Asking starts its load. */
export function bodyImgVar(part: BodyPart | null | undefined, variant = 0): boolean {
  const name = bodyImgAdi(part, variant);
  return !name || !img(name).failed;
}
