/** The inner wall of a tunnel. Rows are counted from the top of its tile; the last lies on the horizon. */

import type { Job } from '../../core/job';
import { hash } from '../../render/hash';
import { box, line, oval, plate } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { bevel, every, fading, glaze, glazeDown, glow, grain, ledge, rail, shadow, varyStones } from './brushes';
import { byDay, type Sprite, slowPanel } from './sprites';

export const TUN_W = 1100;
/** The height of the lining and of the portals. */
const TUN_H = 340;
/** The rows at which the wall and the kerb begin. */
export const WALL = 240;
export const KERB = 310;

/** A lining that looks the same at every hour, since it has its own lamps. One canvas for all of it would take too long. */
export function lining(paint: () => Job): Sprite {
  const strip = ['tun', 'tun2', 'tun3', 'tun4'].map((key, piece, { length }) => ({
    ...slowPanel(key, TUN_W / length, TUN_H, 0, function* () {
      shell.ctx.translate((-piece * TUN_W) / length, 0);
      yield* byDay(paint());
    }),
    ownLight: true,
  }));
  return { ...strip[0], strip };
}

/** The vault, which the lamps under it light from below. */
export function* paintVault(lamplight: string): Job {
  box('#2a2d31', 0, 0, TUN_W, WALL);
  varyStones([0, 0, TUN_W, WALL], 110, 40, 0.018);
  yield;
  every(110, 0, TUN_W, (x) => {
    box('#33373c', x, 0, 2, WALL);
    box(shadow(0.4), x + 2, 0, 0.7, WALL);
  });
  grain('stone', 0.16);
  yield;
  glazeDown(fading(0.55, 0), 0, 0, TUN_W, 215);
  // biome-ignore format: a table
  glazeDown([[0, 'rgba(0,0,0,0)'], [1, lamplight]], 0, 196, TUN_W, WALL - 196);
}

/** A jet fan on two rods, with its inlet on the left. */
export function paintFan(x: number, w: number): void {
  oval(shadow(0.3), x + w / 2, 200, 0.56 * w, 5);
  for (const rod of [x + 0.25 * w, x + 0.75 * w]) line('#3c4046', 1.6, rod, 168, rod, 181);
  box('#4a4f56', x, 180, w, 18);
  // biome-ignore format: a table
  glazeDown([[0, shadow(0.5)], [0.45, shadow(0)], [0.76, 'rgba(255,255,255,0.2)'], [1, shadow(0.2)]], x, 180, w, 18);
  for (const band of [0.25, 0.75, 0.97]) bevel(x + band * w - 1.5, 180, 3, 18, 0.6);
  plate('#1a1c1f', x + 4, 183, 8, 12, 2.5);
}

export function paintLampRail(): void {
  rail('#3a3e44', 0, 226, TUN_W, 10);
}

/** The pool that a lamp throws on the wall under it. */
export function paintWash(colour: string, x: number, w: number): void {
  glow(colour, x, WALL, w, 20);
}

/** The wall darkens towards the road, where the spray reaches it. */
export function paintGrime(): void {
  glazeDown(fading(0.3, 0), 0, WALL, TUN_W, 3);
  glazeDown(fading(0, 0.34), 0, 262, TUN_W, KERB - 262);
  every(11, 0, TUN_W, (x) => glazeDown(fading(0, 0.16 * hash(x)), x, KERB - 26 * hash(x + 3), 11, 26 * hash(x + 3)));
}

/** The green sign of an emergency exit, lit from within. */
export function paintExitSign(green: string, w: number, h: number): void {
  glow('rgba(70,220,130,0.3)', 557, 249, w + 6, h + 6);
  ledge(green, 560, 252, w, h, 3);
  box('#eef6f0', 565, 256, w - 10, 4);
}

export function* paintKerb(reflector: string): Job {
  box('#6f7378', 0, KERB, TUN_W, 18);
  box('#54585d', 0, 328, TUN_W, 12);
  varyStones([0, KERB, TUN_W, 30], 55, 18, 0.035);
  yield;
  glazeDown(fading(0.4, 0), 0, KERB, TUN_W, 7);
  glaze('rgba(255,255,255,0.2)', 0, 327.3, TUN_W, 0.9);
  glazeDown(fading(0, 0.35), 0, 328, TUN_W, 12);
  grain('stone', 0.09);
  every(55, 10, TUN_W, (x) => ledge(reflector, x, 318, 6, 3, 1.5));
}

/** The colours that tell one country's tiled tunnel from another's. */
interface TiledColours {
  glow: string;
  tube: string;
  stripe: string;
  sign: string;
  reflector: string;
}

function paintTiles(stripe: string): void {
  box('#d9dcd8', 0, WALL, TUN_W, KERB - WALL);
  box(stripe, 0, 286, TUN_W, 4);
  varyStones([0, WALL, TUN_W, KERB - WALL], 22, 11, 0.035);
  box('rgba(200,220,255,0.10)', 0, WALL, TUN_W, 26);
  every(22, 0, TUN_W, (x) => box('#c4c7c3', x, WALL, 1, KERB - WALL));
  every(11, 251, KERB, (y) => box('#c4c7c3', 0, y, TUN_W, 1));
  glaze(shadow(0.12), 0, WALL, TUN_W, KERB - WALL);
  paintGrime();
}

/** A tunnel ("tünel") with white tiles ("karo") and a row of tubes. */
export const tunelKaro = (colours: TiledColours): Sprite =>
  lining(function* () {
    yield* paintVault(colours.glow);
    for (const x of [260, 356, 780, 876]) paintFan(x, 76);
    yield;
    paintTiles(colours.stripe);
    yield;
    paintLampRail();
    yield* paintKerb(colours.reflector);
    yield;
    every(66, 0, TUN_W, (x) => {
      // The tile's end leaves the last lamp less room.
      const cut = Math.max(0, x + 54 - TUN_W);
      paintWash('rgba(255,255,250,0.4)', x + 12, 42 - cut);
      glow(colours.glow, x + 8, 224, 50 - cut, 16);
      glow(colours.tube, x + 14, 229, 38 - cut, 4);
      plate(colours.tube, x + 14, 229, 38 - cut, 4, 2);
      plate('#ffffff', x + 20, 230, 26 - cut, 2, 1);
    });
    paintExitSign(colours.sign, 26, 13);
  });
