/** What joins Europe's regions: the green mouths of its tunnels, its overpasses, and the towers of the Rhine bridge. */

import { box } from '../../shell/draw/shapes';
import { type Built, type Gate, portal } from '../routes/built';
import { overpass } from '../routes/overpass';
import { paintBoard, yazi } from '../routes/signs';
import { lettered, standing } from '../routes/sprites';
import { ink } from '../routes/stage';
import { EU_UST_AD } from './signs.data';

/** The style of a region's portals: 0 lowland, 1 rock and spruce, 2 alpine meadow. */
const EU_PTIP: Readonly<Record<string, number>> = { ams: 0, pld: 0, obn: 0, rkp: 0, ren: 1, bav: 1, alp: 2 };
const PORTALS = [0, 1, 2].map((style) => portal(`agiz${style}`, 292));

export const euPortal = (cikis: boolean, outside: string): Built => PORTALS[EU_PTIP[outside] ?? 0][cikis ? 1 : 0];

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

/** The sign is in the style of the country ahead. */
function variant(index: number, paintSymbol: () => void): Built {
  const lines = EU_UST_AD[index];
  return overpass(`ust${index}`, {
    board: ['#1d4f9e', '#1a3f74'],
    border: ['#f2f6f2', '#a9b8c8'],
    lettering: ['#f2f6f2', '#b5c0cc'],
    glow: 'rgba(200,220,255,0.16)',
    face(lettering) {
      paintSymbol();
      if (lines.length === 1) yazi(lines[0], lettering, 171, 77.5, 16, 58);
      else for (const [row, text] of lines.entries()) yazi(text, lettering, 171, 70.5 + 14 * row, 12, 58);
    },
  });
}

const DUTCH = variant(0, paintDutchSymbol);
const GERMAN = variant(1, paintGermanSymbol);

export const euUst: Gate = (beyond) => (beyond === 'pld' ? DUTCH : GERMAN);

/** The plate with the river's name. */
const euRhein = lettered(
  standing('rhein', [-46, -143, 46, -117], () => {
    const letters = ink('#f4f6f4', '#9fb0c4');
    paintBoard(ink('#1d4f9e', '#1a3462'), letters, [-45, -141, 90, 22], 2.5, 1.6);
    yazi('Rhein', letters, 0, -129.5, 15, 76);
  }),
);
const TOWER: Built = { key: 'ankraj', footX: 101, sign: euRhein };
export const euAnkraj: Gate = () => TOWER;

export const EU_BUILT = ['agiz0', 'agiz1', 'agiz2', 'ust', 'ankraj'];
