/** The sign on the road bridge ("üst geçit") that crosses over ours and hides the seam between two regions. */

import { polygon } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { glaze, glow, pole } from './brushes';
import type { Built } from './built';
import { paintBoard } from './signs';
import { glowing, lettered, standing } from './sprites';
import { ink } from './stage';

/** The bridge's own size, and the slope at either side of it. */
const UW = 340;
const UH = 190;
const WING = 130;

interface OverpassSign {
  /** By day and by night. */
  board: readonly [string, string];
  border: readonly [string, string];
  lettering: readonly [string, string];
  glow: string;
  /** Paints its symbol and its words. */
  face(lettering: string): void;
}

function paintSign({ board, border, lettering, face }: OverpassSign): void {
  for (const x of [126, 210]) pole('#5a6066', x, 56, 4, 6);
  glaze('rgba(8,12,24,0.24)', 110.5, 63, 124, 34);
  paintBoard(ink(...board), ink(...border), [108, 60, 124, 34], 2, 1.4);
  polygon(ink(...lettering), [212, 66, 220, 75, 215, 75, 215, 90, 209, 90, 209, 75, 204, 75]);
  face(ink(...lettering));
}

/** The bridge with this sign, which is painted in the bridge's own coordinates. */
export const overpass = (key: string, sign: OverpassSign): Built => ({
  key: 'ust',
  footX: WING + UW / 2,
  sign: lettered(
    standing(key, [-64, -136, 64, -94], () => {
      shell.ctx.translate(-UW / 2, -UH);
      paintSign(sign);
    }),
  ),
  signLight: glowing(`${key}L`, [-74, -142, 74, -84], () => glow(sign.glow, -62, -130, 124, 34)),
});
