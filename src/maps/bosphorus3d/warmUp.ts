/** What the Bosphorus has made ahead ("ısıt") besides its pictures. */

import { bakeRipples, bakeStains, ripplePicture } from '../pictures/finishes';
import type { Sheet } from '../pictures/sheet';
import { canopySprites } from './canopy';
import { B3_AGIZ, B3_TUNEL, CANOPY } from './layers.data';
import { b3Kat, bosphorusPictures, lowTier } from './pictures';
import { tunnelSprites } from './tunnel';
import { b3HGS, nicheSprite } from './tunnelSprites';

const TUNNEL_PICTURES = [...B3_TUNEL, B3_AGIZ, CANOPY];
/** The wall from which the tunnel's columns have been painted ahead, or are about to be. */
const AHEAD = { wall: null as Sheet | null };

/** Has the tunnel's columns painted, once all their pictures have come. */
export function b3IsitTunel(): void {
  const wall = b3Kat(B3_TUNEL[0]);
  if (!wall || wall === AHEAD.wall || !TUNNEL_PICTURES.every(b3Kat)) return;
  AHEAD.wall = wall;
  const columns = [...tunnelSprites(), ...canopySprites()];
  for (const [index, column] of columns.entries()) bosphorusPictures.bakeAhead(`tunnel${index}`, column);
}

/** Queues all that is painted in code, which would otherwise stall the frame that first shows it. */
export function b3IsitHazirla(): void {
  AHEAD.wall = null;
  const sprites = [() => nicheSprite(false), () => nicheSprite(true), b3HGS];
  if (!lowTier()) bosphorusPictures.bakeAhead('ripples', ripplePicture, bakeRipples);
  bosphorusPictures.bakeAhead('stains', () => null, bakeStains);
  for (const [index, sprite] of sprites.entries()) bosphorusPictures.bakeAhead(String(index), sprite);
}
