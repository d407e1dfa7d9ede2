import { isRecord, own } from '../../core/json';
import { SKIN } from '../../garage/state';
import { SKINS } from '../../rules/skins.data';
import { vehicle } from '../../vehicle/state';
import type { SoundProfile } from '../profiles/profile';
import { SND_PROF } from '../profiles/table';
import { profil } from '../samples/profile';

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

/** A developer's trial of other numbers for one car. The game never sets it. */
let trial: { car: string; profile: SoundProfile } | null = null;

/** Whether a value can stand in for a profile's number or list of numbers. */
function fits(value: unknown, original: unknown): boolean {
  if (!Array.isArray(original)) return typeof original === 'number' && Number.isFinite(value);
  return Array.isArray(value) && value.length === original.length && value.every(Number.isFinite);
}

/** Lets the active car sound with those of the fields that fit its profile. Anything but a record ends the trial. */
export function tryProfile(fields: unknown): void {
  trial = null;
  if (!isRecord(fields)) return;
  const profile = carProfile();
  const changes = Object.entries(fields).filter(([name, value]) => fits(value, Reflect.get(profile, name)));
  trial = { car: vehicle.CAR, profile: { ...profile, ...Object.fromEntries(changes) } };
}

/** The active car's profile as the table has it. */
export function carProfile(): SoundProfile {
  const { CAR } = vehicle;
  if (trial?.car === CAR) return trial.profile;
  const variant = BLOWER_VARIANTS.get(CAR);
  return variant && wornSkin(CAR) === variant.bl ? variant : (own(SND_PROF, CAR) ?? SND_PROF.hatch);
}

/** The sound (ses) profile that the active car is heard with. */
export const sesProfil = (): SoundProfile => profil(carProfile());

/** The `lfa` keeps its note clean: no blow-off, and no random crackle while it is healthy. */
export function sndLfaSelected(): boolean {
  return vehicle.CAR === 'lfa';
}
