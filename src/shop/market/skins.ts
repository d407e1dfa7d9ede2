import { upgradeBlip } from '../../audio/sfx/chimes';
import type { Point, Rect } from '../../core/geometry';
import { inRect } from '../../core/geometry';
import { ownsCar } from '../../garage/keys';
import { saveSkins } from '../../garage/saves';
import { skinAvail } from '../../garage/skinOffer';
import { SKIN } from '../../garage/state';
import { forgetCarPictures } from '../../garage/variants';
import { SKINS } from '../../rules/skins.data';
import { R } from '../../shell/canvas';
import { vehicle } from '../../vehicle/state';
import { gemBuySkin } from '../gemsSkins';
import { SKSH } from '../state';
import { billPrice } from '../store/prices';
import { headerTap, mkGeo } from './frame';

// The skin shop's stock, selection and taps.

const CARD = { w: 172, h: 108, across: 182, down: 118 };
/** The grid's heading. */
export const HEADING_H = 36;

export const SKIN_GRID = R((): Rect => ({ x: mkGeo().L, y: mkGeo().top, w: 372, h: mkGeo().h }));
export const SKIN_ACTION = R((): Rect => ({ x: mkGeo().P + mkGeo().W - 324, y: 440, w: 300, h: 52 }));

/** The skins on offer, in catalogue order. */
export const skinKeys = (): string[] => Object.keys(SKINS).filter(skinAvail);

/** The selected skin; at first one for the driven car, if there is any. */
export function skinSel(): string | null {
  if (SKSH.sel && skinAvail(SKSH.sel)) return SKSH.sel;
  const skins = skinKeys();
  SKSH.sel = skins.find((id) => SKINS[id].car === vehicle.CAR) ?? skins[0] ?? null;
  return SKSH.sel;
}

/** `eq`: its car wears it. `live`: the store lists a price for it. */
export function skinState(id: string): { ownCar: boolean; ownSkin: boolean; eq: boolean; live: boolean } {
  const { car } = SKINS[id];
  const ownCar = ownsCar(car);
  const live = billPrice(`skin_${id}${ownCar ? '_d' : ''}`) !== '';
  return { ownCar, ownSkin: Boolean(SKIN.own[id]), eq: SKIN.eq[car] === id, live };
}

export function skinCard(index: number): Rect {
  return {
    x: SKIN_GRID.x + 9 + CARD.across * (index % 2),
    y: SKIN_GRID.y + HEADING_H + CARD.down * Math.floor(index / 2) - Math.round(SKSH.scroll),
    w: CARD.w,
    h: CARD.h,
  };
}

/** How far that grid scrolls. */
export function skinMaxScroll(): number {
  return Math.max(0, CARD.down * Math.ceil(skinKeys().length / 2) - 356);
}

/** Whether a point lies in the skin shop's grid. */
export function skinGridHit(g: Point): boolean {
  return inRect(g, SKIN_GRID) && g.y >= SKIN_GRID.y + HEADING_H;
}

/** Puts an owned skin on or takes it off; buys any other. */
export function skinAct(id: string): void {
  const { ownSkin, eq } = skinState(id);
  if (!ownSkin) {
    gemBuySkin(id);
    return;
  }
  if (eq) delete SKIN.eq[SKINS[id].car];
  else SKIN.eq[SKINS[id].car] = id;
  saveSkins();
  forgetCarPictures();
  upgradeBlip();
}

/** A tap on the skin shop. */
export function skinShopTap(g: Point): void {
  if (headerTap(g)) return;
  const selected = skinSel();
  const tapped = skinGridHit(g) && skinKeys().find((_, i) => inRect(g, skinCard(i)));
  if (tapped && tapped !== selected) {
    SKSH.sel = tapped;
    upgradeBlip();
  } else if (selected && inRect(g, SKIN_ACTION)) skinAct(selected);
}
