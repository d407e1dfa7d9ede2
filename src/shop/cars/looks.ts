import { previewOf } from '../../carart/peers/schedule';
import { readyPeer } from '../../carart/peers/store';
import type { PeerComposite } from '../../carart/state';
import { PEER_COMP } from '../../carart/state';
import { own } from '../../core/json';
import { ownsCar } from '../../garage/keys';
import { LOOK_SLOTS } from '../../garage/lookString';
import { garage, SKIN } from '../../garage/state';
import { newSurface } from '../../shell/surface';
import { BODY, GAR_ALL } from '../../vehicle/fitted';
import { LANSMAN_BOYA } from '../../vehicle/paints.data';
import { UPG, vehicle } from '../../vehicle/state';
import type { Thumbnail } from '../state';
import { SHOP_THUMBS, shop } from '../state';

// How each car looks in the shop, and its composed pictures.

const LEVEL_PARTS = ['paint', 'wing', 'exhaust'] as const;
const THUMB = { W: 352, H: 192 };

/** The big pictures stand in `PEER_COMP` under this and the car's key. */
export const HERO_ID = '_shop_';
const THUMB_ID = '_thumb_';

/** A car's look as ten numbers: paint, wing, exhaust, then the body slots. */
export function shopCfgArr(car: string): number[] {
  if (!ownsCar(car)) return [own(LANSMAN_BOYA, car) ?? 0, 0, 0, ...LOOK_SLOTS.map(() => 0)];
  if (car === vehicle.CAR || car === garage.GARCUR) {
    return [...LEVEL_PARTS.map((part) => UPG[part]), ...LOOK_SLOTS.map((slot) => BODY[slot].eq)];
  }
  const record = own(GAR_ALL, car);
  return [...LEVEL_PARTS.map((part) => record?.u[part] ?? 0), ...LOOK_SLOTS.map((slot) => record?.b[slot]?.eq ?? 0)];
}

/** The owned skin that a car wears; empty for none. */
export function skinWornBy(car: string): string {
  const skin = own(SKIN.eq, car);
  return skin && SKIN.own[skin] ? skin : '';
}

/** The composition key: it changes whenever the car's look does. */
export const gyCfg = (car: string): string => `${shopCfgArr(car).join('|')}|${skinWornBy(car)}`;

/** A car's big picture, if one shows its present look. */
export const currentHero = (car: string): PeerComposite | null => readyPeer(HERO_ID + car, car, gyCfg(car));

/** A car's big picture; null while it is not ready, and then it is made between frames once the stage is at rest. */
export function shopHero(car: string, goesFirst = false): PeerComposite | null {
  if (shop.CARSHOP_BUSY && !currentHero(car)) return null;
  return previewOf(HERO_ID + car, car, gyCfg(car), undefined, goesFirst);
}

/** A small picture of a car's real look, made between frames; null while it is not ready. */
export function shopThumb(car: string): Thumbnail | null {
  const cfg = gyCfg(car);
  const known = SHOP_THUMBS.get(car);
  if (known?.cfg === cfg) return known;
  const picture = currentHero(car) ?? previewOf(THUMB_ID + car, car, cfg);
  if (!picture) return null;
  PEER_COMP.delete(THUMB_ID + car);
  const thumbnail = { cv: shrunk(picture.cv, THUMB.W, THUMB.H), ok: true, ...THUMB, cfg };
  SHOP_THUMBS.set(car, thumbnail);
  return thumbnail;
}

export function shrunk(picture: CanvasImageSource, w: number, h: number): HTMLCanvasElement {
  const surface = newSurface(w, h);
  surface.imageSmoothingQuality = 'high';
  surface.drawImage(picture, 0, 0, w, h);
  return surface.canvas;
}
