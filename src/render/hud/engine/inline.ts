/** Four or six cylinders side by side. */

import { box, disc, line, plate, standAt, strokePath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { S } from '../../../vehicle/state';
import { DIM, GREY, OUTLINE } from '../style';
import type { OilPool } from './block';
import {
  borePaint,
  CUTAWAY,
  crankcasePaint,
  drawHead,
  drawOil,
  drawSquareBlock,
  drawSump,
  keptCasting,
  STEEL,
} from './block';
import { loadPaint } from './combustion';
import { drawBore, drawChamber, drawPiston, drawValves, rodReach } from './cylinder';
import { drawNitroKit } from './nitroBottle';

const CRANK = { y: 158, radius: 24, rod: 62 };
/** Seen from the side, a crank pin would not swing at all; a little of it makes the motion readable. */
const SWING = 0.4;
const HEAD_Y = 12;
/**
 * The width is 21 steps of 12, so the surface's last point lands exactly on the right edge.
 */
const POOL: OilPool = { x: 14, w: 252, level: CRANK.y + 20, bottom: CRANK.y + 30, step: 12, waves: 0.14 };

function engineOf(bore: number, gap: number, degrees: number[]) {
  const n = degrees.length;
  // The row is centred in the cutaway: four bores of 46 with gaps of 18 take 238 of 280, which
  // puts the first axis at 21 + 23 = 44 and the last, three pitches of 64 further, at 236.
  return {
    bore,
    pitch: bore + gap,
    first: Math.round((CUTAWAY.w - n * bore - (n - 1) * gap) / 2) + bore / 2,
    phases: degrees.map((angle) => (angle * Math.PI) / 180),
    borePaint: borePaint(bore),
    piston: { w: bore - 10, h: 26, groove: 7, crack: [-12, 3, -3, 12, 5, 6, 13, 21], paint: loadPaint(0, 26) },
  };
}

const FOUR = engineOf(46, 18, [0, 180, 180, 0]);
const SIX = engineOf(32, 10, [0, 120, 240, 240, 120, 0]);
const windowPaint = crankcasePaint(CRANK.y - 32, CRANK.y + 32);

function drawCylinder(engine: typeof FOUR, index: number): void {
  const x = engine.first + index * engine.pitch;
  const angle = S.crank + engine.phases[index];
  const pinX = Math.sin(angle) * CRANK.radius * SWING;
  const pinY = CRANK.y - Math.cos(angle) * CRANK.radius;
  // The rod's length counts up to the crown itself, which moves from 72 at the top of the stroke
  // to 120 at the bottom, where the bore ends. At 90° the pin is 9.6 aside and the crown at about
  // 96.8.
  const crown = pinY - rodReach(CRANK.rod, pinX);
  const broken = S.pistonBroken && index === S.brokenCyl;
  shell.ctx.translate(x, 0);
  // The cam turns at half the crank's speed, so the cylinder's phase is halved as well.
  drawValves(HEAD_Y, engine.phases[index] / 2);
  line(DIM, 5, 0, CRANK.y, pinX, pinY);
  disc(OUTLINE, 0, CRANK.y, 9);
  line(GREY, 7, 0, crown + 20, pinX, pinY);
  // It has to follow the rod, whose upper end at crown + 20 it covers.
  drawPiston(engine.piston, crown, index, broken);
  // Neighbours are a quarter or a sixth of a round apart, more than the 0.16 for which a chamber
  // glows at idle, so no two flicker at once. A broken cylinder shows no fire.
  if (!broken) drawChamber(engine.piston.w, HEAD_Y + 2, crown, angle, index, index / engine.phases.length);
  disc(STEEL, pinX, pinY, 7);
  shell.ctx.translate(-x, 0);
}

function paintCasting(engine: typeof FOUR): void {
  const n = engine.phases.length;
  drawSquareBlock();
  drawHead(6, -14, 268, 22);
  for (let bolt = 0; bolt <= n; bolt++) {
    const x = 30 + (bolt * 220) / n;
    disc(STEEL, x, -3, 3.4);
    box('#1a212c', x - 2, -3.5, 4, 1);
  }
  plate(windowPaint(), 12, CRANK.y - 32, 256, 64, 8);
  strokePath(OUTLINE, 1.5);
  for (let index = 0; index < n; index++) {
    const ctx = standAt(engine.first + index * engine.pitch, 0);
    drawBore(engine.borePaint(), HEAD_Y, engine.bore, 108);
    ctx.restore();
  }
  drawSump();
}

const drawCastingOfFour = keptCasting(() => paintCasting(FOUR));
const drawCastingOfSix = keptCasting(() => paintCasting(SIX));

export function drawInlineCutaway(cylinders: number): void {
  // Every count but 6 takes the four's phases, while the loop below runs to the count itself, so
  // callers must pass 4 or 6.
  const engine = cylinders === 6 ? SIX : FOUR;
  if (engine === SIX) drawCastingOfSix();
  else drawCastingOfFour();
  drawOil(POOL);
  for (let index = 0; index < cylinders; index++) drawCylinder(engine, index);
  drawNitroKit();
}
