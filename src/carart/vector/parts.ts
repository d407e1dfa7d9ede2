/*
 * Draws the mechanical parts and the wing of a side-view car on the shared canvas context, at
 * fixed places in the car's frame; only the wheel is told where to stand. Levels choose colours,
 * sizes and extra pieces. The caller sets the frame and the opacity first, and later pieces of a
 * part cover earlier ones.
 */
import { TAU } from '../../core/math';
import { framedArc, framedDisc, framedOval, rule, slab } from '../../shell/draw/panels';
import { withStops } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { RIM_COLS } from '../../vehicle/paints.data';
import { lines, shape } from './pen';

const FRAME = '#39465c';
const METAL = '#232b38';
const PLASTIC = '#1a212c';
const CHROME = '#c8d2e0';
const STEEL = '#8593a8';
const ALLOY = '#aab6c8';
const HOLLOW = '#10151f';
const RED = '#c0392b';

/** By level. */
const ENGINE_COVERS = [FRAME, '#4a5a74', '#7a4a2c', RED];
/**
 * Levels index this table and the engine covers without a clamp, so both hold for 0 to 3, and a
 * further level needs a colour in each.
 */
const CLUTCH_DISCS = ['#c9a15e', '#d8b06a', '#e0985a', '#e05548'];

/** Draws a wheel of the garage's cutaway car. */
export function gcWheel(x: number, y: number, rimVariant: number, tyreLevel: number): void {
  const { ctx } = shell;
  // Level 0 gives a radius of 15 and level 3 gives 16.8; the rim, its sheen and the spokes' length
  // follow from it.
  const radius = 15 + 0.6 * tyreLevel;
  // A variant beyond the colour table takes the last entry, though it still counts in full for the
  // arc and the spokes below.
  const [centre, middle, edge] = RIM_COLS[Math.min(rimVariant, RIM_COLS.length - 1)];
  const sheen = ctx.createRadialGradient(x - 2, y - 2, 1, x, y, 0.62 * radius);
  framedDisc(x, y, radius, '#14181f', '#000');
  framedDisc(
    x,
    y,
    0.62 * radius,
    withStops(sheen, [
      [0, centre],
      [0.7, middle],
      [1, edge],
    ]),
  );
  if (rimVariant >= 2) framedArc(x, y, 0.5 * radius, -0.9, 0.9, '', '#d63031', 3);

  const spokes = rimVariant >= 3 ? 7 : 5;
  for (let spoke = 0; spoke < spokes; spoke++) {
    ctx.save();
    ctx.translate(x, y);
    ctx.rotate((spoke * TAU) / spokes);
    // Only the length is stretched, so spokes keep their thickness at any level. At radius 15 they
    // end at 8.7, inside the rim's 9.3. Scaling here also keeps the path data constant, so the
    // pen's cache holds one path instead of one for each radius.
    ctx.scale(radius, 1);
    shape('M0 -2.2 L0.58 -1 V1 L0 2.2 Z', METAL);
    ctx.restore();
  }
  framedDisc(x, y, 3, CHROME);
}

/** Draws the exhaust of the garage's cutaway car. */
export function gcExhaust(level: number): void {
  slab(-12, 27, 7, 4, 2, STEEL);
  if (level === 1) {
    slab(-15, 26, 9, 6, 2.5, CHROME);
    framedDisc(-13.5, 29, 1.6, HOLLOW);
  } else if (level === 2) {
    // Runs for y 26 and 32 only, which gives two pipes, one above the other.
    for (let y = 26; y <= 32; y += 6) {
      slab(-15, y - 2.5, 9, 5, 2, CHROME);
      framedDisc(-13.5, y, 1.4, HOLLOW);
    }
  } else if (level >= 3) {
    framedOval(-14, 28.5, 4.5, 4, '#dfe7f0', '#6f7f95');
    framedOval(-14, 28.5, 2.6, 2.2, '#0d1119');
    framedOval(-14, 28.5, 3.6, 3.1, '', 'rgba(90,140,220,0.7)', 1.2);
  }
}

/** With `ghost`, a car without a wing shows where it would go. */
export function gcWing(level: number, ghost = false): void {
  if (level >= 2) {
    const tall = level >= 3;
    const top = tall ? -34 : -28;
    // The struts are as tall as the wing is high, so both versions end at y 4: from -24 down 28,
    // or from -30 down 34.
    slab(17, top + 4, 3.5, -top, 1, METAL);
    slab(30, top + 4, 3.5, -top, 1, METAL);
    slab(tall ? 3 : 8, top, tall ? 44 : 34, tall ? 5 : 4, 2, PLASTIC, FRAME);
    if (!tall) return;
    slab(3, top - 3, 2.5, 10, 1, RED);
    slab(44.5, top - 3, 2.5, 10, 1, RED);
  } else if (level === 1) {
    slab(14, -20.5, 24, 3.5, 1.5, PLASTIC, FRAME);
  } else if (ghost) {
    shell.ctx.setLineDash([3, 3]);
    lines('M10 -25 h28 v5 h-28 Z', 'rgba(255,209,102,0.7)', 1.5);
    // The dash pattern stays on the context, so without this later strokes would come out dashed
    // too.
    shell.ctx.setLineDash([]);
  }
}

/** Draws the engine of the garage's cutaway car. */
export function gcEngine(level: number): void {
  slab(97, 0, 28, 13, 3, HOLLOW, FRAME);
  slab(100, 2.5, 22, 8, 2, ENGINE_COVERS[level], 'rgba(0,0,0,0.4)');
  lines('M103 3.5 v6 M108 3.5 v6 M113 3.5 v6 M118 3.5 v6', 'rgba(255,255,255,0.22)', 0.8);
}

/** Draws the turbo of the garage's cutaway car. */
export function gcTurbo(level: number): void {
  const radius = 3.5 + 0.9 * level;
  framedDisc(113, 17, radius, level >= 3 ? '#6e3040' : '#2c3648', '#5c6b80');
  // Four blades a quarter turn apart, at about 0.5, 2.07, 3.64 and 5.21; the next angle would pass
  // a full turn. Each ends 1 short of the housing's edge.
  for (let angle = 0.5; angle < TAU; angle += TAU / 4) {
    rule(113, 17, 113 + (radius - 1) * Math.cos(angle), 17 + (radius - 1) * Math.sin(angle), ALLOY, 0.9);
  }
  if (level < 1) return;
  const coolerWidth = 3 + level;
  // The front edge stays at x 126 and the cooler grows backwards: level 1 is 4 wide from 122,
  // level 3 is 6 wide from 120.
  slab(126 - coolerWidth, 22, coolerWidth, 10, 1.5, ALLOY, FRAME, 0.7);
  for (let y = 24; y <= 30; y += 2) rule(126 - coolerWidth, y, 126, y, 'rgba(20,26,36,0.8)');
  if (level >= 3) shape('M98 0 L112 -3.5 V0 Z', PLASTIC);
}

/** Draws the clutch of the garage's cutaway car. */
export function gcClutch(level: number): void {
  slab(63, 33, 18, 9, 3, METAL, FRAME);
  framedOval(69, 37.5, 2, 5.5, STEEL);
  framedOval(74, 37.5, 1.8, 4.8, CLUTCH_DISCS[level]);
  if (level >= 2) framedOval(77.5, 37.5, 1.8, 4.8, CLUTCH_DISCS[level]);
}
