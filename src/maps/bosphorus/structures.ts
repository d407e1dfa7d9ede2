/** The bridge's masonry and steel: towers and anchorages. */

import { keptGradient } from '../../render/bake';
import { box, fillPath, standAt, verticalGradient } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { bridgeColours } from './colours.data';
import { drawLeg, drawWedge } from './concrete';
import { BOGAZ_FAR_DX, BOGAZ_TOWER_W, DECK_DROP, SADDLE_HEIGHT } from './geometry';

const FAR_TOWER_W = 0.7 * BOGAZ_TOWER_W;
/**
 * Both tops lie above the cable, whose y at the towers is 10, so the legs reach past it.
 */
const NEAR_TOP = -12;
const FAR_TOP = 6;
const FLOOD_REACH = 130;

/** The light that a tower's lower belt throws up its face at night; it is 1 high and stands on y 0. */
const floodlight = keptGradient('towerFlood', () =>
  verticalGradient(-1, 0, [
    [0, 'rgba(255,214,150,0)'],
    [1, 'rgba(255,214,150,0.5)'],
  ]),
);

function drawFloodlight(x: number, y: number, width: number): void {
  // The scale stretches the 1-high gradient to FLOOD_REACH, so the width is divided by the same
  // number to keep its size.
  const ctx = standAt(x, y, FLOOD_REACH);
  box(floodlight(), 0, -1, width / FLOOD_REACH, 1);
  ctx.restore();
}

/**
 * The corners must come in order round the outline, or the sides cross.
 */
function quad(
  colour: string,
  ax: number,
  ay: number,
  bx: number,
  by: number,
  cx: number,
  cy: number,
  dx: number,
  dy: number,
): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.moveTo(ax, ay);
  ctx.lineTo(bx, by);
  ctx.lineTo(cx, cy);
  ctx.lineTo(dx, dy);
  fillPath(colour);
}

/** The two beams over the road, from the near leg to the far one. */
function drawPortal(towerX: number, horizon: number, colour: string): void {
  // Both ends are the right edges of their legs: 46 and 48 + 32.2 = 80.2 from `towerX`.
  const near = towerX + BOGAZ_TOWER_W / 2;
  const far = towerX + BOGAZ_FAR_DX + FAR_TOWER_W / 2;
  quad(colour, near, NEAR_TOP + 6, far, FAR_TOP + 6, far, FAR_TOP + 18, near, NEAR_TOP + 18);
  quad(colour, near, horizon - 36, far, horizon - 34, far, horizon - 27, near, horizon - 27);
}

/**
 * The two sides are drawn by separate calls, and only the near one adds the beams, so they are
 * painted once.
 */
export function bogazTower(towerX: number, horizon: number, near: boolean, night: boolean, low: boolean): void {
  const colours = bridgeColours(night);
  const { belt } = near ? colours.near : colours.far;
  const w = near ? BOGAZ_TOWER_W : FAR_TOWER_W;
  const middle = near ? towerX : towerX + BOGAZ_FAR_DX;
  const x = middle - w / 2;
  const top = near ? NEAR_TOP : FAR_TOP;
  drawLeg(middle, top, w / BOGAZ_TOWER_W);
  box(belt, x - 6, top + 6, w + 12, 18);
  box(belt, x - 5, horizon - 38, w + 10, 14);
  if (near) drawPortal(towerX, horizon, colours.portal);
  if (night) {
    // The light stands on the lower belt's upper edge and is left out on the low tier.
    if (!low) drawFloodlight(x, horizon - 38, w);
    box('rgba(255,90,90,0.55)', middle - 6, top - 5.5, 12, 11);
    box('#ffe9b0', x + 4, horizon - 30, w - 8, 2);
  }
  // The lamp shows by day too; at night it must follow its wider glow to stay on top.
  box('#f04a4a', middle - 3, top - 2.5, 6, 5);
}

/** The block that holds a cable's end; its long slope faces the bridge. */
export function bogazAnkraj(
  endX: number,
  horizon: number,
  night: boolean,
  low: boolean,
  facesRight: boolean,
  near: boolean,
): void {
  const colours = bridgeColours(night);
  const { body } = near ? colours.near : colours.far;
  const s = near ? 1 : 0.72;
  const x = near ? endX : endX + BOGAZ_FAR_DX;
  // Scaling the height keeps the foot at deck level on either side. The near top is horizon + 82 -
  // 112 = horizon - 30, the very y at which `bogazCableY` ends the cable.
  const top = horizon + DECK_DROP - SADDLE_HEIGHT * s;
  const ctx = standAt(x, top);
  // Mirroring about the saddle's own x turns the slope round without moving the saddle.
  ctx.scale(facesRight ? 1 : -1, 1);
  drawWedge(0, 0, s);
  ctx.restore();
  // From here the boxes are centred on `x`, so they need no mirroring and use plain coordinates
  // again.
  box(body, x - 17 * s, top - 11 * s, 34 * s, 16 * s);
  box(colours.saddle, x - 8 * s, top - 5 * s, 16 * s, 10 * s);
  if (night) box('rgba(255,170,90,0.5)', x - 5 * s, top - 16 * s, 10 * s, 5 * s);
  if (!low) box(colours.capLight, x - 17 * s, top - 11 * s, 34 * s, 2);
}
