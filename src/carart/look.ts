import { own } from '../core/json';
import { clamp } from '../core/math';
import { LOOK_SLOTS } from '../garage/lookString';
import { fabP, type PaintShades } from '../garage/paint';
import { skinEqNow } from '../garage/skins';
import { bodyVar } from '../garage/variants';
import { KIT_CARS, KIT_MAX } from '../rules/carTables';
import { SKINS, type Skin, type SkinWheels } from '../rules/skins.data';
import { img, imgOk } from '../shell/images';
import { BODY_PARTS } from '../vehicle/bodyParts.data';
import { type ArtLayer, CAR_ART, type CarArt } from '../vehicle/carArt';
import { CARS, type Car } from '../vehicle/cars';
import { PAINTS } from '../vehicle/paints.data';
import { S, UPG, vehicle } from '../vehicle/state';
import type { Look } from './state';
import { SHARED_TYRE, stokJantAd, stokJantGorsel } from './stockRims';

/** The body parts in the order in which they are laid on. */
const LAYERED_PARTS = ['kit', 'trunk', 'rfender', 'shell', 'skirt', 'hood', 'ffender', 'rbump', 'fbump'] as const;
const TOP_LEVEL = 3;

/** A car as it leaves the factory. */
function stockLook(car: string): Look {
  return {
    car,
    paint: 0,
    factoryColour: 0,
    wing: 0,
    exhaust: 0,
    skin: null,
    running: false,
    wheels: 0,
    kit: 0,
    trunk: 0,
    rfender: 0,
    shell: 0,
    skirt: 0,
    hood: 0,
    ffender: 0,
    rbump: 0,
    fbump: 0,
  };
}

const OWN_LOOK = stockLook('');
/** Its key; empty once it has changed. */
let ownKey = '';

function wear<Field extends keyof Look>(field: Field, value: Look[Field]): void {
  if (OWN_LOOK[field] === value) return;
  OWN_LOOK[field] = value;
  ownKey = '';
}

/** The player's car with whatever the garage is previewing. Asked every frame, so it is always the same record. */
export function ownLook(): Readonly<Look> {
  wear('car', vehicle.CAR);
  wear('paint', UPG.paint);
  wear('wing', UPG.wing);
  wear('exhaust', UPG.exhaust);
  wear('skin', skinEqNow());
  wear('running', S.running);
  wear('wheels', bodyVar('wheels'));
  for (const part of LAYERED_PARTS) wear(part, bodyVar(part));
  return OWN_LOOK;
}

/** Reads a look string. It may come from another player and its numbers become file names, so each is held to the catalogue. */
export function parseLook(car: string, text: string): Look {
  const fields = text.split('|');
  const number = (field: number, top: number) => clamp(Number.parseInt(fields[field], 10) || 0, 0, top);
  const look = stockLook(car);
  look.paint = number(0, PAINTS.length - 1);
  look.wing = number(1, TOP_LEVEL);
  look.exhaust = number(2, TOP_LEVEL);
  LOOK_SLOTS.forEach((slot, i) => {
    const variants = BODY_PARTS.find((part) => part.key === slot)?.variants.length ?? 1;
    look[slot] = number(3 + i, slot === 'kit' ? (own(KIT_MAX, car) ?? 0) : variants - 1);
  });
  const skin = fields[3 + LOOK_SLOTS.length];
  look.skin = own(SKINS, skin)?.car === car ? skin : null;
  return look;
}

export const skinOf = (look: Readonly<Look>): Skin | undefined => own(SKINS, look.skin);

const artOf = (car: string): CarArt => CAR_ART[car] ?? { prefix: car, rects: {} };

/** Names a composite: equal looks have equal keys. */
export function lookKey(look: Readonly<Look>): string {
  if (look !== OWN_LOOK) return spellKey(look);
  ownKey ||= spellKey(look);
  return ownKey;
}

function spellKey(look: Readonly<Look>): string {
  const skin = skinOf(look);
  if (skin && !skin.livery) return `${look.car}|skin:${look.skin}`;
  let key = `${look.car}|${look.paint}|${look.wing}|${look.exhaust}|${look.wheels}|L${skin?.img ?? ''}`;
  if (artOf(look.car).popup) key += look.running ? '|F1' : '|F0';
  for (const part of LAYERED_PARTS) key += `|${look[part]}`;
  return key;
}

/** The look's paint; null when the body stays as its picture has it. */
export function paintOfLook({ skin, paint, car, factoryColour }: Readonly<Look>): PaintShades | null {
  if (skin) return null;
  if (paint > 0) return PAINTS[paint] ?? null;
  return factoryColour === null ? null : fabP(0, car, factoryColour);
}

/** A picture that is laid over the car, and the area of the art record that it covers. */
interface Layer {
  picture: string;
  area: ArtLayer;
}

/** The layers of a look, bottom first. A part that the car's art has no area for has none. */
export function layersOf(look: Readonly<Look>): Layer[] {
  const { prefix, rects, popup } = artOf(look.car);
  const layers = LAYERED_PARTS.filter((part) => look[part] > 0).map((part): Layer => {
    const tight = part === 'fbump' && look.hood > 0 && rects.fbumpTight;
    return { picture: `${prefix}_${part}_${look[part]}`, area: tight ? 'fbumpTight' : part };
  });
  if (look.wing > 0) layers.push({ picture: `${prefix}_wing_${look.wing}`, area: 'wing' });
  // A kit has its own exhaust tip drawn in.
  if (look.exhaust > 0 && !KIT_CARS.has(look.car))
    layers.push({ picture: `${prefix}_exh_${look.exhaust}`, area: 'exhaust' });
  if (popup && look.running) layers.push({ picture: popup, area: 'popup' });
  return layers.filter(({ area }) => rects[area]);
}

export const rimPicture = (variant: number): string => `wheel_${variant}`;

/** The pictures that a look waits for; the player's by default. */
export function compNeeds(look = ownLook()): string[] {
  const names = [CARS[look.car].base];
  const skin = skinOf(look);
  if (skin) names.push(skin.img);
  names.push(...layersOf(look).map(({ picture }) => picture));
  if (look.wheels > 0) names.push(rimPicture(look.wheels));
  return names;
}

/** The pictures that a look's rims are drawn from. */
export function rimPictures({ car, wheels }: Readonly<Look>): string[] {
  if (wheels > 0) return [rimPicture(wheels)];
  return stokJantGorsel() ? [stokJantAd(car), SHARED_TYRE] : [];
}

/** All pictures that composing a look draws: its factory rims too, though it does not wait for their load. */
export const drawnPictures = (look: Readonly<Look>): string[] => [...compNeeds(look), ...rimPictures(look)];

/** Whether each of them has loaded or failed for good. Asking starts the loads, all at once. */
export function compReady(look = ownLook()): boolean {
  return compNeeds(look).filter((name) => !imgOk(name) && !img(name).failed).length === 0;
}

/** The look's skin when it is a loaded picture of the whole car, on which nothing else is drawn. */
export function wholeCarSkin(look: Readonly<Look>): Skin | null {
  const skin = skinOf(look);
  return skin && !skin.livery && imgOk(skin.img) ? skin : null;
}

/** Whether the look can be composed now. */
export function canCompose(look: Readonly<Look>): boolean {
  return wholeCarSkin(look) !== null || (compReady(look) && imgOk(CARS[look.car].base));
}

/** The "embedded wheels" of the skin that the player's car shows, if it has its own and belongs to car `C`. */
export function gomuluTeker(C: Car): SkinWheels | null {
  const skin = own(SKINS, skinEqNow());
  return skin?.tek && !skin.livery && CARS[skin.car] === C && imgOk(skin.img) ? skin.tek : null;
}
