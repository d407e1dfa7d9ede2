/** What is built across the road between two regions: pictures that stand on its plane, and the signs on them. */

import { HORIZON } from '../../shell/raceLayout';
import { inView } from '../pictures/draw';
import { drawWhole } from './layers';
import { drawSprite, type Sprite, shine } from './sprites';
import { stage } from './stage';

export interface Built {
  /** Its picture. */
  key: string;
  /** How far the line on which it stands lies from that picture's left edge. */
  footX: number;
  /** It is seen from behind. */
  mirrored?: boolean;
  /** Names are lettered by the game, and have a light of their own. */
  sign?: Sprite;
  signLight?: Sprite;
}

/** Something large that stands on a border between two sections, chosen by the one beyond it. */
export type Gate = (beyond: string) => Built;

/** A tunnel's portal as its entry and as its exit. */
type Portal = readonly [entry: Built, exit: Built];

/** The entry's tunnel begins `footX` from the left edge of its picture. */
export const portal = (key: string, footX: number): Portal => [
  { key, footX },
  { key, footX, mirrored: true },
];

/** Draws what shows of it with its line at `x`. */
export function drawBuilt({ key, footX, mirrored = false, sign, signLight }: Built, x: number): void {
  const sheet = stage.store.kat(key);
  if (!sheet) return;
  const left = x - (mirrored ? sheet.w - footX : footX);
  if (!inView(left, left + sheet.w)) return;
  drawWhole(key, sheet, left, HORIZON, mirrored);
  if (sign) drawSprite(sign, x);
  if (signLight) shine(signLight, x);
}
