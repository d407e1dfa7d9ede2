/** What the tunnels' portals have in common. Each is painted as an entry; an exit is its mirror image. */

import type { Job } from '../../core/job';
import { sideways } from '../../render/scenery/props';
import { box, polygon } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { every, fading, glazeAcross, glazeDown, grain, ledge, recess, sheen, varyStones } from './brushes';
import { TUN_H } from './lining';
import { type Sprite, slowPanel } from './sprites';
import { ink } from './stage';

/** The x of the line on which the tunnel begins. */
export const PY = 206;
const PW = 300;
/** Room left of a portal for the trees at the toe of its slope. */
const OVERHANG = 36;

/** A portal `w` wide whose face line lies at `faceX`. */
export const portalSprite = (key: string, paint: () => Job, w = PW, faceX = PY): Sprite =>
  slowPanel(key, w + OVERHANG, TUN_H, faceX + OVERHANG, function* () {
    shell.ctx.translate(OVERHANG, 0);
    yield* paint();
  });

/** The wall that holds a town back from the tunnel. */
export function paintRetainingWall(): void {
  box(ink('#b9b4a8', '#3e3c38'), 136, 0, 90, TUN_H);
  varyStones([136, -18, 90, TUN_H + 18], 30, 36, 0.05);
  every(36, 18, TUN_H, (y) => {
    recess(ink('#a29d92', '#33312e'), 136, y, 90, 2);
    glazeDown(fading(0.1, 0), 136, y + 2, 90, 14);
  });
  box(sheen(0.35), 136, 0, 1.5, TUN_H);
  glazeDown(fading(0, 0.28), 136, 290, 90, 50);
  glazeAcross(fading(0, 0.26), 136, 0, 90, TUN_H);
  grain('stone', 0.3);
}

/** The shadow that a portal throws on the tunnel's wall, from its inner edge on. */
export function paintMouthShadow(x: number): void {
  box(sideways(x, x + 44, fading(0.55, 0)), x, 0, 44, TUN_H);
}

/** The concrete pier in which the tunnel's wall ends. */
export function paintPortalFace(): void {
  glazeAcross(fading(0, 0.34), 182, 186, 10, 154);
  polygon(ink('#c9c5b8', '#4c4a45'), [192, 340, 192, 188, 198, 180, 224, 180, 224, 340]);
  polygon(ink('#dedad0', '#5a5853'), [192, 340, 192, 188, 196, 186, 196, 340]);
  varyStones([196, 189, 28, 151], 28, 30, 0.045);
  glazeAcross(fading(0, 0.26), 208, 180, 16, 160);
  glazeDown(fading(0, 0.24), 192, 290, 32, 50);
  ledge(ink('#9e9a8e', '#3a3835'), 189, 182, 38, 7, 8);
  grain('stone', 0.16);
  paintMouthShadow(224);
}
