import type { Rect } from '../../core/geometry';
import { MP } from '../../drive/racers';
import { ownsCar } from '../../garage/keys';
import { rules } from '../../rules/state';
import { R } from '../../shell/canvas';
import { shell } from '../../shell/state';
import type { FilterBar } from '../showroom/layout';
import { asFGeo, asVit } from '../showroom/layout';
import { asOn } from '../showroom/state';
import { SHOP } from '../state';
import { shopParaYetmez, shownCar } from './catalogue';
import { SHOPF } from './state';

// Where the car shop's stage and buttons stand, in the showroom layout and in the list layout.

/** The list's row pitch, and a row's height. */
export const SHOP_ROW = 60;
export const ROW_H = 52;

const LIST = R((): Rect => ({ x: 12, y: 110, w: 330, h: shell.DH - 164 }));
const LIST_STAGE = R((): Rect => ({ x: 356, y: 50, w: shell.DW - 368, h: shell.DH - 62 }));
const LIST_SKIN_BUTTON = R((): Rect => ({ x: 12, y: shell.DH - 44, w: 180, h: 32 }));
const LIST_BAR: FilterBar = {
  q: [0, 1, 2, 3, 4].map((i) => ({ x: 12 + i * 66.8, y: 50, w: 62.8, h: 26 })),
  fil: { x: 12, y: 80, w: 104, h: 24 },
  srt: { x: 122, y: 80, w: 124, h: 24 },
  dir: { x: 252, y: 80, w: 30, h: 24 },
  cnt: { x: 342, y: 92.5 },
};

/** The car shop's stage ("vitrin"), in either layout. */
export const shopVit = (): Rect => (asOn() ? asVit() : LIST_STAGE);
export const shopList = (): Rect => LIST;
export const shopRowY = (index: number): number => LIST.y + 6 + index * SHOP_ROW - SHOP.scroll;
/** The filter bar, in either layout. */
export const shopFGeo = (): FilterBar => (asOn() ? asFGeo() : LIST_BAR);
export const SKINSHOP_BTN = (): Rect => (asOn() && asFGeo(0).kap) || LIST_SKIN_BUTTON;

/** How far that list scrolls. */
export function shopMaxScroll(): number {
  return Math.max(0, SHOPF.c.length * SHOP_ROW + 12 - LIST.h);
}

/** The stage's row of buttons: favourite, select ("seç"), main action and tuning. */
export function shopRow(): Record<'fav' | 'sec' | 'main' | 'tune', Rect> {
  const stage = shopVit();
  const gap = 10;
  const left = stage.x + 12;
  const inner = stage.w - 24;
  const y = stage.y + stage.h - 58;
  // On a narrow stage the outer buttons give way to the two in the middle.
  const shortfall = Math.max(0, 196 - (inner - 104 - 116 - 3 * gap));
  const favW = Math.round(Math.max(62, 104 - shortfall / 2));
  const tuneW = Math.round(Math.max(72, 116 - shortfall / 2));
  const w = Math.max(88, Math.floor((inner - favW - tuneW - 4 * gap) / 2));
  return {
    fav: { x: Math.round(left), y: y + 5, w: favW, h: 38 },
    sec: { x: Math.round(left + favW + gap), y, w, h: 48 },
    main: { x: Math.round(left + favW + w + 2 * gap), y, w, h: 48 },
    tune: { x: Math.round(left + inner - tuneW), y: y + 5, w: tuneW, h: 38 },
  };
}

export const shopFavBtn = (): Rect => shopRow().fav;
/** The button that chooses ("seç") the car on show. */
export const shopSecBtn = (): Rect => shopRow().sec;
export const shopTuneBtn = (): Rect => shopRow().tune;

/** The button that completes the price with gems; only while coins are short. */
export const shopGemBtn = (): Rect | null => (shopParaYetmez(shownCar()) ? shopSecBtn() : null);

/** The main button. For a car that the coins can buy it stands alone in the middle. */
export function shopBtn(): Rect {
  const car = shownCar();
  if (ownsCar(car) || shopParaYetmez(car)) return shopRow().main;
  const stage = shopVit();
  // It keeps clear of the tuning button.
  const w = Math.min(320, stage.w - 2 * (shopTuneBtn().w + 22));
  return { x: Math.round(stage.x + (stage.w - w) / 2), y: stage.y + stage.h - 58, w, h: 48 };
}

/** The button that sells the car on show, where that is possible. */
export function shopSellBtn(): Rect | null {
  if (!rules.CARSELL_ON || MP.active || !ownsCar(shownCar())) return null;
  const stage = shopVit();
  return { x: stage.x + stage.w - 108, y: stage.y + 102, w: 96, h: 30 };
}
