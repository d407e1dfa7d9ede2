import { fillPath } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';

/** A pine's right half from below the tip down: shares of its half-width and of its height. */
export type PineTiers = readonly (readonly [across: number, up: number])[];

/** A pine's silhouette on (x, y), whose trunk goes `root` below that. */
export function drawPine(
  paint: string,
  x: number,
  y: number,
  height: number,
  halfWidth: number,
  tiers: PineTiers,
  root: number,
): void {
  const { ctx } = shell;
  const trunk = tiers[tiers.length - 1][0] * halfWidth;
  ctx.beginPath();
  ctx.moveTo(x, y - height);
  for (const [across, up] of tiers) ctx.lineTo(x + across * halfWidth, y - up * height);
  ctx.lineTo(x + trunk, y + root);
  ctx.lineTo(x - trunk, y + root);
  for (let i = tiers.length - 1; i >= 0; i--) ctx.lineTo(x - tiers[i][0] * halfWidth, y - tiers[i][1] * height);
  fillPath(paint);
}
