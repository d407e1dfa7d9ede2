/** What the Bosphorus has made ahead ("ısıt") besides its pictures. */

import { bakeRipples, bakeStains, ripplePicture } from '../pictures/finishes';
import { canopySprites } from './canopy';
import { bosphorusPictures, lowTier } from './pictures';
import { LEGS } from './towers';
import { tunnelSprites } from './tunnel';
import { b3HGS, b3Portal, nicheSprite } from './tunnelSprites';

/** Queues all that is painted in code, which would otherwise stall the frame that first shows it. */
export function b3IsitHazirla(): void {
  const sprites = [
    ...LEGS.flat(),
    ...[nicheSprite, b3Portal].flatMap((sprite) => [() => sprite(false), () => sprite(true)]),
    b3HGS,
    ...canopySprites(),
    ...tunnelSprites(),
  ];
  if (!lowTier()) bosphorusPictures.bakeAhead('ripples', ripplePicture, bakeRipples);
  bosphorusPictures.bakeAhead('stains', () => null, bakeStains);
  for (const [index, sprite] of sprites.entries()) bosphorusPictures.bakeAhead(String(index), sprite);
}
