/** Europe's overpasses, whose signs are in the style of the country ahead. */

import { box } from '../../shell/draw/shapes';
import { overpass, overpassGlow } from '../routes/overpass';
import type { Gate } from '../routes/routeMap';
import { yazi } from '../routes/signs';
import type { Sprite } from '../routes/sprites';
import { EU_UST_AD } from './signs.data';

/**
 * Both symbols are nested boxes around the same centre, (126, 77), to the left of the lettering.
 * Their colours stay the same by night, unlike the board's pairs.
 */
function paintDutchSymbol(): void {
  box('#c8282a', 116, 69, 20, 16);
  box('#f4f4f0', 118, 71, 16, 12);
  box('#c8282a', 121, 75, 10, 4);
}

function paintGermanSymbol(): void {
  box('#f4f4f0', 116, 67, 20, 20);
  box('#1d4f9e', 118, 69, 16, 16);
  box('#f4f4f0', 121, 74, 10, 2.4);
  box('#f4f4f0', 125, 71, 2.4, 11);
}

/**
 * `index` picks the lines of `EU_UST_AD` and also makes the sprite's key, so each variant needs
 * its own.
 */
function variant(index: number, paintSymbol: () => void): Sprite {
  const lines = EU_UST_AD[index];
  return overpass(`ust${index}`, {
    board: ['#1d4f9e', '#1a3f74'],
    border: ['#f2f6f2', '#a9b8c8'],
    lettering: ['#f2f6f2', '#b5c0cc'],
    face(lettering) {
      paintSymbol();
      // One line stands at 77.5. Two stand at 70.5 and 84.5, in smaller type, so that the pair
      // keeps the same middle.
      if (lines.length === 1) yazi(lines[0], lettering, 171, 77.5, 16, 58);
      else for (const [row, text] of lines.entries()) yazi(text, lettering, 171, 70.5 + 14 * row, 12, 58);
    },
  });
}

const DUTCH = variant(0, paintDutchSymbol);
const GERMAN = variant(1, paintGermanSymbol);

export const euUst: Gate = {
  // Whatever region lies beyond, other than `pld`, gets the second variant.
  sprite: (beyond) => (beyond === 'pld' ? DUTCH : GERMAN),
  light: overpassGlow('rgba(200,220,255,0.16)'),
};
