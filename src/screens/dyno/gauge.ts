/*
 * Draws a round rev counter in two layers about the origin: a face with its scale, and a reading
 * with needle, number and gear. dyGauge hands each layer to drawSteady with its area and the
 * gauge's place on the screen. Ticks and needle both get their direction from angleOf, so they
 * agree for every car's RTOP().
 */
import { clamp01 } from '../../core/math';
import { framed, framedArc, framedDisc, rule } from '../../shell/draw/panels';
import { write, writeCentred } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { drawSteady } from '../../shell/steady';
import { RTOP } from '../../vehicle/revs';

/** The dial runs clockwise from the lower left; its last stretch is red. */
const START = 0.75 * Math.PI;
/**
 * The sweep is 270 degrees, from 135 at the lower left to 405 at the lower right, which leaves a
 * quarter open at the bottom.
 */
const SWEEP = 1.5 * Math.PI;
const RED_SHARE = 0.18;

/**
 * Half of RTOP() points straight up; revs beyond it stop at the end of the scale.
 */
const angleOf = (rpm: number): number => START + SWEEP * clamp01(rpm / RTOP());

/** Around the origin, as all of the gauge. */
function spoke(angle: number, from: number, to: number, colour: string, width: number): void {
  const [across, down] = [Math.cos(angle), Math.sin(angle)];
  rule(across * from, down * from, across * to, down * to, colour, width);
}

function drawFace(radius: number): void {
  framedDisc(0, 0, radius + 10, 'rgba(10,13,19,0.9)', INK.line, 1.5);
  framedArc(0, 0, radius - 2, START + SWEEP * (1 - RED_SHARE), START + SWEEP, '', '#c0392b', 5);
  // With a top of 7500 the last tick is at 7 and the last number is 6, as odd thousands get a tick
  // but no number.
  for (let thousands = 0; thousands * 1000 <= RTOP(); thousands++) {
    const angle = angleOf(thousands * 1000);
    spoke(angle, radius - 7, radius - 1, INK.grey, 1.5);
    if (thousands % 2 > 0) continue;
    const at = radius - 15;
    write(String(thousands), Math.cos(angle) * at, Math.sin(angle) * at, boldFont(8), INK.grey, 'center');
  }
}

function drawReading(radius: number, rpm: number, gear: string): void {
  const box = { x: -16, y: radius + 8, w: 32, h: 22 };
  // The hub is drawn after the needle to cover its root.
  spoke(angleOf(rpm), 0, radius - 9, INK.orange, 2);
  framedDisc(0, 0, 3, INK.white);
  write(String(Math.round(rpm)), 0, 0.75 * radius, boldFont(10), INK.gold, 'center');
  framed(box, 6, INK.well, INK.line);
  writeCentred(gear, box, 13, INK.teal);
}

/** Draws the dynamometer's tachometer. */
export function dyGauge(x: number, y: number, radius: number, rpm: number, gear: string): void {
  const side = 2 * (radius + 12);
  const area = { x: -side / 2, y: -side / 2, w: side, h: side };
  drawSteady(drawFace, area, () => drawFace(radius), x, y);
  // The gear's box ends 30 units below the radius, but the face's area ends at 12; the extra 24
  // make room for it.
  drawSteady(drawReading, { ...area, h: side + 24 }, () => drawReading(radius, rpm, gear), x, y);
}
