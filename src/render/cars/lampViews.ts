/** Where a car's lamps (far: headlamp) are in its present dress: a skin or a body kit may move them. */

import { own } from '../../core/json';
import { roundTo } from '../../core/math';
import { bodyVar } from '../../garage/variants';
import type { Skin } from '../../rules/skins.data';
import { SKINS } from '../../rules/skins.data';
import { ART_SCALE } from '../../shell/raceLayout';
import type { Car, Pair } from '../../vehicle/cars';
import { CARS } from '../../vehicle/cars';

/** A car's lamps in car units. `_sk` names the skin or kit that has moved them. */
export type LampView = Pick<Car, 'light' | 'lensP' | 'lensU' | 'popupU' | 'beam' | 'farGizli' | 'rlight' | 'tailP'> & {
  _sk?: string;
};

type Ellipse = Car['lensP'];
type Outlined = Car | Skin;

const kitViews = new WeakMap<Car, Map<number, LampView>>();
const skinViews = new WeakMap<Skin, LampView>();

export function centroid(points: readonly Pair[]): Pair {
  let x = 0;
  let y = 0;
  for (const point of points) {
    x += point[0];
    y += point[1];
  }
  return [x / points.length, y / points.length];
}

const centredOn = ([x, y]: Pair, [, , rx, ry, degrees]: Ellipse): Ellipse => [x, y, rx, ry, degrees];

/** Turns the outlines of a car or skin from pixels of `C`'s picture into car units; false when it has no lens. */
function convertOutlines(owner: Outlined, C: Car): boolean {
  const { lensPoly, lightAt, popupPoly, popup } = owner;
  if (!lensPoly || lensPoly.length < 3) return false;
  const inUnits = ([x, y]: Pair): Pair => [(x - C.ox) * ART_SCALE, (y - C.oy) * ART_SCALE];
  owner.lensU = lensPoly.map(inUnits);
  const [x, y] = centroid(owner.lensU);
  owner.light = lightAt ? [...lightAt] : [roundTo(x, 1), roundTo(y, 1)];
  if (popupPoly) owner.popupU = popupPoly.map(inUnits);
  else if (popup) owner.popupU = [...inUnits([popup[0], popup[1]]), ...inUnits([popup[2], popup[3]])];
  return true;
}

export function lensFromPoly(key: string): void {
  const C = CARS[key];
  if (convertOutlines(C, C)) C.lensP = centredOn(C.light, C.lensP);
}

export function skinLensFromPoly(key: string): void {
  const skin = SKINS[key];
  const C = own(CARS, skin.car);
  if (C) convertOutlines(skin, C);
}

/** Runs once, when the catalogue is complete. */
export function loadLamps(): void {
  for (const key in CARS) lensFromPoly(key);
  for (const key in SKINS) skinLensFromPoly(key);
}

/** The kit on the own car, or the one that the garage is previewing. */
export const farKv = (): number => Math.trunc(bodyVar('kit')) || 0;

function viewOf({ light, lensP, lensU, popupU, beam, farGizli, rlight, tailP }: Car, tag: string): LampView {
  return { light, lensP, lensU, popupU, beam, farGizli, rlight, tailP, _sk: tag };
}

function kitView(C: Car, kit: number): LampView {
  const [headX = 0, headY = 0, tailX = 0, tailY = 0] = (C.kitFar?.[kit] ?? []).map((pixels) => pixels * ART_SCALE);
  const moved = (point: readonly number[]): Pair => [point[0] + headX, point[1] + headY];
  const view = viewOf(C, `kit${kit}`);
  if (headX || headY) {
    view.light = moved(C.light);
    view.lensU = C.lensU?.map(moved);
    view.lensP = centredOn(moved(C.lensP), C.lensP);
  }
  if (tailX || tailY) view.tailP = centredOn([C.tailP[0] + tailX, C.tailP[1] + tailY], C.tailP);
  return view;
}

export function farKit(C: Car, kit: number): LampView {
  const views = kitViews.get(C) ?? new Map<number, LampView>();
  const view = views.get(kit) ?? kitView(C, kit);
  kitViews.set(C, views.set(kit, view));
  return view;
}

function skinView(C: Car, skin: Skin, key: string): LampView {
  const view = viewOf(C, key);
  if (skin.lensU && skin.light) {
    view.light = skin.light;
    view.lensU = skin.lensU;
    view.lensP = centredOn(skin.light, C.lensP);
  }
  view.popupU = skin.popupU ?? C.popupU;
  view.tailP = skin.tailP ?? C.tailP;
  skinViews.set(skin, view);
  return view;
}

/** The lamps of a car in a skin and a kit. A skin covers the kit, so it wins. */
export function farC(C: Car, skinKey: string | null, kit: number): LampView {
  const skin = own(SKINS, skinKey);
  if (!skinKey || !skin || CARS[skin.car] !== C) return kit && C.kitFar?.[kit] ? farKit(C, kit) : C;
  if (!skin.lensU && !skin.tailP) return C;
  return skinViews.get(skin) ?? skinView(C, skin, skinKey);
}
