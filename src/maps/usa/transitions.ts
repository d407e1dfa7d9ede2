/** What joins the USA's regions: its tunnels with their portals, its overpass, and the great bridge's anchorages. */

import { box } from '../../shell/draw/shapes';
import { type Built, type Gate, portal } from '../routes/built';
import { tunelKaro } from '../routes/lining';
import { overpass } from '../routes/overpass';
import { paintWordBars, yazi } from '../routes/signs';

export const usTunelKaro = tunelKaro({
  glow: 'rgba(220,235,255,0.20)',
  tube: '#e8f2ff',
  stripe: '#2f6f9e',
  sign: '#1d7a46',
  reflector: '#f2c23a',
});

/** The regions whose tunnels begin in a hillside; the others have a retaining wall. */
const US_KIR = ['mr', 'col', 'la', 'krs'];
const HILLSIDE = portal('agizY', 242);
const RETAINING_WALL = portal('agizD', 242);

export const usPortal = (cikis: boolean, outside: string): Built =>
  (US_KIR.includes(outside) ? HILLSIDE : RETAINING_WALL)[cikis ? 1 : 0];

const OVERPASS = overpass('ustLevha', {
  board: ['#1d6b3f', '#1d5a3c'],
  border: ['#f2f6f2', '#a9c2b2'],
  lettering: ['#f2f6f2', '#b5c9bc'],
  glow: 'rgba(200,255,210,0.16)',
  face(lettering) {
    // biome-ignore format: a table
    paintWordBars(lettering, [[142, 68, 46, 3.4], [142, 76, 36, 3.4], [142, 84, 42, 3]]);
    box('#f4f4f0', 116, 67, 20, 20);
    box('#b8282a', 117, 68, 18, 5);
    box('#1d3f8a', 117, 73, 18, 12);
    yazi('10', '#ffffff', 126, 80, 8);
  },
});
export const usUst: Gate = () => OVERPASS;

const ANCHORAGE: Built = { key: 'ankraj', footX: 101 };
export const usAnkraj: Gate = () => ANCHORAGE;

export const US_BUILT = ['agizY', 'agizD', 'ust', 'ankraj'];
