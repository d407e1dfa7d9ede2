/** What scales and needles are drawn with. */

import { arc, disc, line } from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { type Dial, scaleAngle } from './places';

/** A stroke along a dial's radius, between two distances from its middle. */
export function radial(colour: string, width: number, { x, y }: Dial, angle: number, from: number, to: number): void {
  const [dx, dy] = [Math.cos(angle), Math.sin(angle)];
  line(colour, width, x + from * dx, y + from * dy, x + to * dx, y + to * dy);
}

/** A coloured stretch of a scale, between two places on it. */
export function zone(colour: string, width: number, { x, y }: Dial, radius: number, from: number, to: number): void {
  arc(colour, width, x, y, radius, scaleAngle(from), scaleAngle(to));
}

/** A round-ended hand, with the shadow that it throws on the face. */
export function hand(colour: string, width: number, dial: Dial, angle: number, length: number, hub: number): void {
  const { ctx } = shell;
  const { x, y } = dial;
  const [dx, dy] = [length * Math.cos(angle), length * Math.sin(angle)];
  ctx.lineCap = 'round';
  line('rgba(0,0,0,0.45)', width + 0.8, x + 0.8, y + 1, x + dx + 0.8, y + dy + 1);
  line(colour, width, x, y, x + dx, y + dy);
  ctx.lineCap = 'butt';
  disc('#1a1d16', x, y, hub);
  disc('#9aa391', x - 0.2 * hub, y - 0.2 * hub, 0.42 * hub);
}
