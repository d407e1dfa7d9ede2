/** What the Bosphorus has made ahead ("ısıt") besides its pictures. */

import { ripplePicture } from '../pictures/finishes';
import { canopySprites } from './canopy';
import { bosphorusPictures, lowTier } from './pictures';
import { LEGS } from './towers';
import { tunnelSprites } from './tunnel';
import { b3HGS, b3Portal, b3TunelKaro, nicheSprite } from './tunnelSprites';

/** Queues all that is painted in code, which would otherwise stall the frame that first shows it. */
export function b3IsitHazirla(): void {
  const sprites = [
    () => (lowTier() ? null : ripplePicture()),
    ...LEGS.flat(),
    ...[b3TunelKaro, nicheSprite, b3Portal].flatMap((sprite) => [() => sprite(false), () => sprite(true)]),
    b3HGS,
    ...canopySprites(),
    ...tunnelSprites(),
  ];
  for (const [index, sprite] of sprites.entries()) bosphorusPictures.bakeAhead(String(index), sprite);
}
