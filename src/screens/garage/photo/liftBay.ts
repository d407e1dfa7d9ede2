/** The chassis photo as the garage shows it: under a work lamp, on the marked floor of a lift bay. */

import { SCHEMATIC_BACKGROUND } from '../../../carart/chassis/schematic';
import { middleOf } from '../../../core/geometry';
import { decodedAhead, drawable } from '../../../shell/decoded';
import { framed } from '../../../shell/draw/panels';
import { box, line, radialGradient, type Stops, strokePath, trace } from '../../../shell/draw/shapes';
import { KEPT, keptPicture } from '../../../shell/keptPicture';
import { shell } from '../../../shell/state';
import { vehicle } from '../../../vehicle/state';
import { SIDE_VIEW } from '../layout';

/** As an overlay it lifts the dark steel without burning out the chrome. Middle grey changes nothing. */
const LAMP: Stops = [
  [0, '#e4e2dc'],
  [0.6, '#ccd2d8'],
  [1, '#606870'],
];
/** The floor's joints fade out towards the car. */
const JOINTS: Stops = [
  [0.45, 'rgba(150,200,240,0)'],
  [0.8, 'rgba(150,200,240,0.13)'],
];
const TILES_ACROSS = 20;
const MARK = { inset: 14, length: 30, colour: 'rgba(255,209,102,0.55)' };

export const chassisPhoto = (): string => `chassis_${vehicle.CAR}`;

/** Runs `paint` where the frame is a square around the origin, so that round light falls as an oval. Gives it half a side. */
function inSquaredFrame(paint: (half: number) => void): void {
  const { ctx } = shell;
  const { x, y } = middleOf(SIDE_VIEW);
  ctx.save();
  ctx.transform(1, 0, 0, SIDE_VIEW.h / SIDE_VIEW.w, x, y);
  paint(SIDE_VIEW.w / 2);
  ctx.restore();
}

function paintLamp(half: number): void {
  shell.ctx.globalCompositeOperation = 'overlay';
  box(radialGradient(0, 0, 0, 1.4 * half, LAMP), -half, -half, 2 * half, 2 * half);
}

function paintJoints(half: number): void {
  const ink = radialGradient(0, 0, 0, 1.4 * half, JOINTS);
  const squash = SIDE_VIEW.w / SIDE_VIEW.h;
  for (let i = -TILES_ACROSS / 2; i <= TILES_ACROSS / 2; i++) {
    const at = (2 * half * i) / TILES_ACROSS;
    line(ink, 1, at, -half, at, half);
    line(ink, squash, -half, at * squash, half, at * squash);
  }
}

function paintCornerMarks(): void {
  const middle = middleOf(SIDE_VIEW);
  for (const across of [-1, 1]) {
    for (const down of [-1, 1]) {
      const x = middle.x + across * (SIDE_VIEW.w / 2 - MARK.inset);
      const y = middle.y + down * (SIDE_VIEW.h / 2 - MARK.inset);
      trace([x - across * MARK.length, y, x, y, x, y - down * MARK.length]);
      strokePath(MARK.colour, 2.5);
    }
  }
}

function paintBay(): void {
  const { x, y, w, h } = SIDE_VIEW;
  shell.ctx.drawImage(drawable(chassisPhoto()), x, y, w, h);
  inSquaredFrame(paintLamp);
  inSquaredFrame(paintJoints);
  paintCornerMarks();
}

const drawKeptBay = keptPicture(SIDE_VIEW, paintBay);

/** Only once the photo has loaded. The bay is bare until it has been decoded, and then this answers false. */
export function drawLiftBay(): boolean {
  const ready = KEPT.get(paintBay)?.a === vehicle.CAR || decodedAhead([chassisPhoto()]);
  if (ready) drawKeptBay(vehicle.CAR);
  else framed(SIDE_VIEW, 0, SCHEMATIC_BACKGROUND);
  return ready;
}
