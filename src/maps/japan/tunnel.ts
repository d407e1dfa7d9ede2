/** Japan's tunnels: a lining in the orange of sodium lamps, and portals in a wooded slope or a city's wall. */

import type { Job } from '../../core/job';
import { hash } from '../../render/hash';
import { box, line, plate, polygon, trace } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { every, fading, glazeAcross, glazeDown, glow, grain, ledge, rail, shadow, varyStones } from '../routes/brushes';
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
  TUN_H,
  TUN_W,
  WALL,
} from '../routes/lining';
import { leaves, needles } from '../routes/plants';
import { PY, paintPortalFace, paintRetainingWall, portalSprite } from '../routes/portals';
import { mirrored, type Sprite } from '../routes/sprites';
import { ink } from '../routes/stage';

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
  paintVault(SODIUM_GLOW);
  for (const x of [280, 370, 800, 890]) paintFan(x, 70);
  yield;
  paintWall();
  yield;
  paintLampRail();
  paintKerb('#f2b23a');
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

/** The slope rises from its toe at the sprite's edge to its brow above the face. */
const TOE_Y = TUN_H - 18;
const BROW = { x: PY - 12, y: 140 };

const slopeY = (x: number): number => TOE_Y + ((BROW.y - TOE_Y) * x) / BROW.x;

/** A beam of the concrete grid that holds the slope. */
function paintBeam(x0: number, y0: number, x1: number, y1: number): void {
  line(shadow(0.3), 2.2, x0 + 1, y0 + 1.2, x1 + 1, y1 + 1.2);
  line(ink('#a9ad9e', '#343a3a'), 2.2, x0, y0, x1, y1);
}

function* paintSlope(): Job {
  const { ctx } = shell;
  polygon(ink('#54803c', '#1b2a20'), [0, TUN_H, 0, TOE_Y, BROW.x, BROW.y, BROW.x, 0, PY + 20, 0, PY + 20, TUN_H]);
  grain('earth', 0.6);
  yield;
  ctx.save();
  trace([0, TOE_Y, BROW.x, BROW.y, BROW.x, TUN_H, 0, TUN_H]);
  ctx.clip();
  for (let i = 0; i < 260; i++) {
    const fleck = ink(hash(i) < 0.5 ? '#6c9a4a' : '#426a32', '#142018');
    box(fleck, hash(3.1 * i + 7) * PY, 120 + hash(1.7 * i + 3) * 220, 2, 1.5);
  }
  yield;
  for (let i = 1; i <= 8; i++) paintBeam((i / 9) * BROW.x, TUN_H, (i / 9) * BROW.x, 0);
  for (let y = TUN_H - 22; y > BROW.y; y -= 22) paintBeam(0, y, BROW.x, y);
  glazeAcross(fading(0, 0.3), 120, 0, 74, TUN_H);
  ctx.restore();
  ledge(ink('#b0aea2', '#3a3c3e'), 0, TUN_H - 8, PY, 8);
}

function paintTree(i: number): void {
  const x = hash(2.3 * i + 1) * (PY + 30) - 10;
  if (x < 60 && hash(1.3 * i) > 0.45) return;
  const foot = x < BROW.x ? slopeY(x) : BROW.y - 30 * hash(i + 9);
  const h = 26 + 34 * hash(5.1 * i);
  const half = (h * (0.34 + 0.1 * hash(7.7 * i))) / 2;
  if (hash(9.1 * i) < 0.7) needles(ink(i % 2 ? '#2c5a38' : '#356240', '#12221c'), x, foot + 4, foot - h, half, i);
  else leaves(ink('#4a7c3a', '#16281c'), x, foot - 0.45 * h, 0.42 * h, 0.42 * h, i);
}

const TREES = 70;
const TREES_IN_A_STEP = 3;
const BUSHES_IN_A_STEP = 4;

function* paintCountryPortal(): Job {
  yield* paintSlope();
  yield;
  paintPortalFace();
  for (let i = 0; i < TREES; i++) {
    if (i % TREES_IN_A_STEP === 0) yield;
    paintTree(i);
  }
  const mountain = ink('#27452e', '#0f1a16');
  box(mountain, PY - 14, 0, 34, 144);
  for (let i = 0; i < 16; i++) {
    if (i % BUSHES_IN_A_STEP === 0) yield;
    const y = 4 + 9 * i;
    leaves(mountain, PY + 3 + 6 * (hash(y) - 0.5), y, 16, 8, y);
  }
}

function paintCanopy(): void {
  const top = TUN_H - 122;
  for (let i = 0; i < 10; i++) {
    const x = PY - 14 - 11 * i;
    polygon(ink('#8e949a', '#30353c'), [x, top, x - 8, top, x - 14, top + 18, x - 6, top + 18]);
    line(shadow(0.3), 1, x - 0.5, top, x - 6.5, top + 18);
  }
  glazeDown(fading(0.3, 0), PY - 124, top, 114, 7);
  rail(ink('#7a8087', '#292d33'), PY - 124, top - 4, 114, 5);
}

function* paintCityPortal(): Job {
  const hedge = ink('#3f6a3a', '#16241c');
  paintRetainingWall();
  yield;
  every(30, PY - 66, PY + 20, (x) => box(shadow(0.12), x, 0, 2, TUN_H));
  box(hedge, PY - 74, 0, 94, 26);
  for (let i = 0; i < 14; i++) leaves(hedge, PY - 70 + 7 * i, 24, 6 + 4 * hash(i + 3), 6 + 4 * hash(i + 3), i);
  paintCanopy();
  paintPortalFace();
}

const ENTRIES = [portalSprite('p00', paintCityPortal), portalSprite('p01', paintCountryPortal)];
const EXITS = ENTRIES.map((entry, kir) => mirrored(`p1${kir}`, entry));

export const jpPortal = (cikis: boolean, outside: string): Sprite =>
  (cikis ? EXITS : ENTRIES)[outside === 'kent' ? 0 : 1];
