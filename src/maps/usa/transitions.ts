/** What joins the USA's regions: its tunnels with their portals, and its overpass. */

import type { Job } from '../../core/job';
import { hash } from '../../render/hash';
import { box, polygon } from '../../shell/draw/shapes';
import { fading, glaze, glazeAcross, glazeDown, grain } from '../routes/brushes';
import { tunelKaro } from '../routes/lining';
import { type OverpassSign, overpass, overpassGlow } from '../routes/overpass';
import { shrub } from '../routes/plants';
import { paintPortalFace, paintRetainingWall, portalSprite } from '../routes/portals';
import type { Gate } from '../routes/routeMap';
import { paintWordBars, yazi } from '../routes/signs';
import { mirrored, type Sprite } from '../routes/sprites';
import { ink } from '../routes/stage';

export const usTunelKaro = tunelKaro({
  glow: 'rgba(220,235,255,0.20)',
  tube: '#e8f2ff',
  stripe: '#2f6f9e',
  sign: '#1d7a46',
  reflector: '#f2c23a',
});

/** The regions whose tunnels begin in a hillside; the others have a retaining wall. */
const US_KIR = ['mr', 'col', 'la', 'krs'];

function* paintHillside(): Job {
  polygon(ink('#b59a5a', '#3a3424'), [0, 340, 0, 320, 176, 130, 194, 0, 230, 0, 230, 340]);
  box(ink('#7c6a40', '#262216'), 192, 0, 38, 140);
  glazeAcross(fading(0, 0.3), 150, 0, 80, 340);
  grain('earth', 0.62);
  yield;
  for (let i = 0; i < 300; i++) {
    const speck = ink(hash(i) < 0.5 ? '#c7aa66' : '#9c8448', '#2e2a1e');
    glaze(speck, 206 * hash(3.1 * i + 7), 120 + 220 * hash(1.7 * i + 3), 2, 1.5);
  }
  glazeDown(fading(0, 0.24), 0, 300, 230, 40);
  yield;
  for (let i = 0; i < 40; i++) {
    const x = 172 * hash(2.3 * i + 1);
    const slope = 320 - (190 * x) / 176;
    const y = slope + 12 + hash(4.7 * i) * (340 - slope - 14);
    const green = ink(hash(1.9 * i) < 0.5 ? '#5d6a3a' : '#4a5a30', '#141a10');
    shrub(green, x, y, 4 + 7 * hash(5.1 * i), 2.5 + 3 * hash(6.3 * i), i);
  }
}

const ENTRIES = [0, 1, 2, 3].map((index) =>
  portalSprite(`p${index}`, function* () {
    if (index & 1) yield* paintHillside();
    else paintRetainingWall();
    yield;
    paintPortalFace();
  }),
);
/** The portals by their index: 4 for an exit, 2 for one beside the bay, 1 for a hillside. */
const US_PK = [...ENTRIES, ...ENTRIES.map((entry, index) => mirrored(`p${index + 4}`, entry))];

export function usPortal(cikis: boolean, outside: string): Sprite {
  const side = cikis ? 4 : outside === 'gg' || outside === 'mr' ? 2 : 0;
  return US_PK[side + (US_KIR.includes(outside) ? 1 : 0)];
}

const INTERSTATE: OverpassSign = {
  board: ['#1d6b3f', '#1d5a3c'],
  border: ['#f2f6f2', '#a9c2b2'],
  lettering: ['#f2f6f2', '#b5c9bc'],
  face(lettering) {
    // biome-ignore format: a table
    paintWordBars(lettering, [[142, 68, 46, 3.4], [142, 76, 36, 3.4], [142, 84, 42, 3]]);
    box('#f4f4f0', 116, 67, 20, 20);
    box('#b8282a', 117, 68, 18, 5);
    box('#1d3f8a', 117, 73, 18, 12);
    yazi('10', '#ffffff', 126, 80, 8);
  },
};

function paintIcePlant(): void {
  for (let k = 0; k < 110; k++) {
    const petal = ink(hash(3.3 * k) < 0.5 ? '#d65a82' : '#e0c050', '#3a2230');
    box(petal, hash(2.7 * k + 1) * 340, 162 + hash(1.3 * k + 5) * 24, 2.2, 1.6);
  }
}

const OVERPASS = overpass('ust', INTERSTATE, paintIcePlant);

export const usUst: Gate = { sprite: () => OVERPASS, light: overpassGlow('rgba(200,255,210,0.16)') };
