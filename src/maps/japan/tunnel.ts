/** Japan's tunnels: a lining in the orange of sodium lamps, and portals in a wooded slope or a city's wall. */

import { box, plate } from '../../shell/draw/shapes';
import { every, glow, shadow, varyStones } from '../routes/brushes';
import { type Built, portal } from '../routes/built';
import {
  KERB,
  lining,
  paintExitSign,
  paintFan,
  paintGrime,
  paintKerb,
  paintLampRail,
  paintVault,
  paintWash,
  TUN_W,
  WALL,
} from '../routes/lining';

const SODIUM_GLOW = 'rgba(255,150,40,0.22)';
/** The wall's panels and the lamps repeat after so many units. */
const BAY = 88;

function paintWall(): void {
  box('#8e8678', 0, WALL, TUN_W, KERB - WALL);
  varyStones([0, WALL, TUN_W, KERB - WALL], BAY, 36, 0.035);
  box('rgba(255,170,70,0.10)', 0, WALL, TUN_W, 26);
  every(BAY, 0, TUN_W, (x) => box(shadow(0.3), x, WALL, 1.4, KERB - WALL));
  box(shadow(0.26), 0, 276, TUN_W, 1.2);
  box('#e8e2d4', 0, 290, TUN_W, 6);
  every(44, 0, TUN_W, (x) => box('#c0392b', x, 290, 22, 6));
  paintGrime();
}

export const jpTunelKaro = lining(function* () {
  yield* paintVault(SODIUM_GLOW);
  for (const x of [280, 370, 800, 890]) paintFan(x, 70);
  yield;
  paintWall();
  yield;
  paintLampRail();
  yield* paintKerb('#f2b23a');
  yield;
  every(BAY, 0, TUN_W, (x) => {
    // The tile's end leaves the last lamp less room.
    const cut = Math.max(0, x + 70 - TUN_W);
    paintWash('rgba(255,176,80,0.42)', x + 16, 56 - 1.3 * cut);
    glow(SODIUM_GLOW, x + 14, 224, 60 - 1.3 * cut, 16);
    glow('#ffb347', x + 22, 229, 44 - cut, 5);
    plate('#ffb347', x + 22, 229, 44 - cut, 5, 2);
    plate('#fff0c8', x + 30, 230, 28 - cut, 2, 1);
  });
  paintExitSign('#1d8a4a', 22, 12);
});

const IN_TOWN = portal('agizT', 242);
const IN_THE_HILLS = portal('agizK', 242);

export const jpPortal = (cikis: boolean, outside: string): Built =>
  (outside === 'kent' ? IN_TOWN : IN_THE_HILLS)[cikis ? 1 : 0];

export const JP_BUILT = ['agizT', 'agizK', 'ankraj0', 'ankraj1'];
