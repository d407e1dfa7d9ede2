import { clamp01 } from '../../core/math';
import { framed, framedDisc, rule } from '../../shell/draw/panels';
import { write, writeCentred } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { RTOP } from '../../vehicle/revs';

/** The dial runs clockwise from the lower left; its last stretch is red. */
const START = 0.75 * Math.PI;
const SWEEP = 1.5 * Math.PI;
const RED_SHARE = 0.18;

/** Draws the dynamometer's tachometer. */
export function dyGauge(x: number, y: number, radius: number, rpm: number, gear: string): void {
  const { ctx } = shell;
  const ceiling = RTOP();
  const angleOf = (revs: number): number => START + SWEEP * clamp01(revs / ceiling);
  const spoke = (angle: number, from: number, to: number, colour: string, width: number): void =>
    rule(
      x + Math.cos(angle) * from,
      y + Math.sin(angle) * from,
      x + Math.cos(angle) * to,
      y + Math.sin(angle) * to,
      colour,
      width,
    );

  framedDisc(x, y, radius + 10, 'rgba(10,13,19,0.9)', INK.line, 1.5);
  ctx.beginPath();
  ctx.arc(x, y, radius - 2, START + SWEEP * (1 - RED_SHARE), START + SWEEP);
  ctx.strokeStyle = '#c0392b';
  ctx.lineWidth = 5;
  ctx.stroke();
  for (let thousands = 0; thousands * 1000 <= ceiling; thousands++) {
    const angle = angleOf(thousands * 1000);
    spoke(angle, radius - 7, radius - 1, INK.grey, 1.5);
    if (thousands % 2 > 0) continue;
    const at = radius - 15;
    write(String(thousands), x + Math.cos(angle) * at, y + Math.sin(angle) * at, boldFont(8), INK.grey, 'center');
  }
  spoke(angleOf(rpm), 0, radius - 9, INK.orange, 2);
  framedDisc(x, y, 3, INK.white);
  write(String(Math.round(rpm)), x, y + 0.75 * radius, boldFont(10), INK.gold, 'center');

  const box = { x: x - 16, y: y + radius + 8, w: 32, h: 22 };
  framed(box, 6, INK.well, INK.line);
  writeCentred(gear, box, 13, INK.teal);
}
