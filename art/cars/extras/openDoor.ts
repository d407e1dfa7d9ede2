// The driver's door in three stages of opening, and the cabin behind it, for the opening film.
import { type Canvas, createCanvas, ImageData } from '@napi-rs/canvas';
import type { Body } from '../body/body';
import { seat } from '../body/cabin';
import { doorLine } from '../body/doors';
import { bounds, box, lerp, oval, type Point, RAD } from '../draw/curves';
import { HEIGHT, type Pixels, WIDTH } from '../draw/develop';
import { type Pen, type Shape, withStops } from '../draw/sheet';

/**
 * In picture pixels, counted from the top left corner of the full WIDTH by HEIGHT canvas.
 */
export type Rect = [x: number, y: number, w: number, h: number];

/**
 * A cropped drawing with the place it came from. The pixels cover the rectangle alone, so their
 * width and height equal rect[2] and rect[3], and rect[0] and rect[1] say where to lay them back
 * on the full picture.
 */
export interface Cutting {
  rect: Rect;
  pixels: Pixels;
}

/**
 * Degrees from shut. doorFrames returns one cutting per entry, in this order.
 */
const ANGLES = [30, 54, 70];
/** The camera's distance and the door's thickness, in door lengths. */
const CAMERA = 8;
const THICKNESS = 0.1;
/** The door's frame reaches this far beyond the glass, mm. */
const FRAME = 30;

/** The front door with its window frame. */
function opening(body: Body): Point[] {
  const middle = body.car.doors[1];
  // x grows towards the nose, so this keeps the glass from 50 mm behind doors[1] forwards, and
  // only points clearly above the belt. The lower part of the outline comes from doorLine.
  const upper = body.glassLine.filter(([x, h]) => x > middle - 50 && h > body.belt(x) + 20);
  return [...doorLine(body), ...upper.map(([x, h]): Point => [x + FRAME * 0.3, h + FRAME])];
}

function inMillimetres(body: Body): [Canvas, Pen] {
  const canvas = createCanvas(WIDTH, HEIGHT);
  const pen = canvas.getContext('2d');
  const { scale, originX, ground } = body.placing;
  // The negative vertical scale makes heights grow upwards from the road: at a scale of 0.3, a
  // height of 1000 mm lands 300 pixels above the ground row. Whatever is drawn with this pen is
  // therefore given in millimetres, line widths and gradients included.
  pen.setTransform(scale, 0, 0, -scale, originX, ground);
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  return [canvas, pen];
}

/** The smallest rectangle round what is drawn. */
function cut(canvas: Canvas): Cutting {
  const pen = canvas.getContext('2d');
  const { data } = pen.getImageData(0, 0, WIDTH, HEIGHT);
  let [left, top, right, bottom] = [WIDTH, HEIGHT, 0, 0];
  // Pixels are visited row by row, so y never decreases and the last hit is the bottom. Any alpha
  // above zero counts as drawn. At least one such pixel is needed, or the bounds keep their
  // starting values and the size comes out negative.
  for (let i = 0; i < WIDTH * HEIGHT; i++) {
    if (!data[i * 4 + 3]) continue;
    const [x, y] = [i % WIDTH, Math.floor(i / WIDTH)];
    [left, top, right, bottom] = [Math.min(left, x), Math.min(top, y), Math.max(right, x), y];
  }
  // Both bounds are inclusive, hence the added one: columns 10 to 14 make a width of 5.
  const rect: Rect = [left, top, right - left + 1, bottom - top + 1];
  return { rect, pixels: { data: pen.getImageData(...rect).data, width: rect[2], height: rect[3] } };
}

export function cabin(body: Body): Cutting {
  const [canvas, pen] = inMillimetres(body);
  const outline = opening(body);
  const { x0, h0, x1, h1 } = bounds(outline);
  const belt = body.belt(x0);
  // The gradient runs from the shape's own top down to its foot, so stop 0 is the upper edge
  // whatever the shape's size.
  const fill = (shape: Shape, stops: string) => {
    const points = body.points(shape);
    const size = bounds(points);
    body.path(pen, points);
    pen.fillStyle = withStops(pen.createLinearGradient(0, size.h1, 0, size.h0), stops);
    pen.fill();
  };
  const stroke = (shape: Shape, width: number, colour: string, closed = true) => {
    body.path(pen, shape, closed);
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    pen.stroke();
  };
  body.path(pen, outline);
  // This clip stays in force to the end, so later shapes may overshoot the opening freely.
  // Painting goes from back to front; changing the order changes what covers what.
  pen.clip();
  fill(box(x0, h0, x1, h1), '0:#0c0e11 0.5:#23262b 1:#0b0c0e');
  // The upper outline again, drawn in towards a point near its rear lower corner. A point 400 mm
  // above belt + 30 ends up 320 mm above it, which leaves a dark border round the pane.
  fill(
    outline.filter(([, h]) => h > belt - 60).map(([x, h]): Point => [lerp(x0 + 90, x, 0.84), lerp(belt + 30, h, 0.8)]),
    '0:#2a4456 1:#5a7e94',
  );
  fill(box(x0 + 200, belt - 250, x1 - 380, belt - 200, 20), '0:#383c43 1:#1b1d21');
  // The film seats the driver's hips at 0.4 of the width and 0.7 of the height.
  const [hipX, hipH] = [lerp(x0, x1, 0.4), lerp(h1, h0, 0.74)];
  seat(body, pen, hipX - 260, belt + 110, false);
  const cloth = '0:#6a6258 0.5:#47413a 1:#26231f';
  fill(
    `${hipX - 380},${belt + 150},30 ${hipX - 392},${belt + 290},40 ${hipX - 280},${belt + 300},40 ${hipX - 250},${belt + 156},30`,
    cloth,
  );
  fill(
    `${hipX - 370},${belt + 110},50 ${hipX - 230},${belt + 130},60 ${hipX - 60},${hipH},30 ${hipX - 250},${hipH - 90},40`,
    cloth,
  );
  fill(
    `${hipX - 230},${hipH},40 ${hipX + 270},${hipH + 50},70 ${hipX + 280},${hipH - 90},30 ${hipX - 230},${hipH - 130},30`,
    cloth,
  );
  stroke(`${hipX - 290},${belt + 80} ${hipX - 140},${hipH - 30},60 ${hipX + 240},${hipH - 10}`, 7, '#1e1b18', false);
  fill(box(hipX - 180, h0, hipX + 220, hipH - 120), '0:#08090a 1:#141517');
  stroke(`${hipX + 380},${h0 + 60} ${hipX + 330},${hipH + 110}`, 16, '#0a0a0b', false);
  fill(oval(hipX + 328, hipH + 124, 26), '0:#55595f 1:#141517');
  fill(
    `${x1 - 250},${belt + 50},50 ${x1 + 20},${belt + 30} ${x1 + 20},${belt - 380} ${x1 - 150},${belt - 280},60 ${x1 - 270},${belt - 130},50`,
    '0:#3c3f45 0.3:#1f2125 1:#0d0e10',
  );
  stroke(`${x1 - 200},${belt - 130} ${x1 - 370},${belt - 40}`, 46, '#111214', false);
  stroke(oval(x1 - 380, belt - 30, 30, 180, 20), 28, '#060607');
  // Narrower than the dark ring beneath and shifted only 6 mm, so it stays within that ring and
  // reads as a highlight.
  stroke(oval(x1 - 386, belt - 30, 30, 180, 20), 6, '#4a4f57');
  fill(box(x0, h0, x1, h0 + 56), '0:#8a9099 0.4:#44484f 1:#1a1c1f');
  // The clip hides the outer half of this line, leaving 22 mm inside the opening.
  stroke(outline, 44, '#09090a');
  return cut(canvas);
}

/** The leaf, cut from the painted car, swung towards the viewer about its front edge. */
export function doorFrames(body: Body, painted: Pixels): Cutting[] {
  const outline = opening(body);
  const car = createCanvas(WIDTH, HEIGHT);
  car.getContext('2d').putImageData(new ImageData(painted.data, WIDTH, HEIGHT), 0, 0);
  const [leaf, pen] = inMillimetres(body);
  body.path(pen, outline);
  pen.clip();
  pen.save();
  // The painted car is already in picture pixels, so it must be copied without the millimetre
  // transform. The clip to the door was set before and survives the reset.
  pen.resetTransform();
  pen.drawImage(car, 0, 0);
  pen.restore();

  // Clear glass, between the door's post and the mirror, so that the driver shows through it.
  const { x0, x1, h0, h1 } = bounds(outline);
  // The glass's foremost point. The path below leaves out a corner 190 mm long and 170 mm high
  // behind it, where the painted mirror stays untouched.
  const tip = bounds(body.glassLine).x1;
  pen.save();
  body.path(
    pen,
    `${body.car.doors[1] + 56},b ${body.car.doors[1] + 10},${h1} ${tip},${h1} ${tip},b+170 ${tip - 190},b+170 ${tip - 190},b`,
  );
  pen.clip();
  body.path(pen, body.glassLine);
  pen.clip();
  // Clearing respects both clips, so only the glass inside the path becomes transparent. The tint
  // that follows is translucent, which keeps the pane see-through in the finished cutting.
  pen.clearRect(x0, h0, x1 - x0, h1 - h0);
  pen.fillStyle = withStops(
    pen.createLinearGradient(0, h1, 0, body.belt(x0)),
    '0:rgba(160,196,224,0.42) 1:rgba(70,100,126,0.2)',
  );
  pen.fillRect(x0, h0, x1 - x0, h1 - h0);
  pen.restore();
  body.path(pen, outline);
  pen.lineWidth = 14;
  pen.strokeStyle = '#101114';
  pen.stroke();

  // The hinge column stays fixed while the leaf turns, and the belt's row there is the eye level
  // about which the perspective grows.
  const [hinge, eye] = body.toPicture([x1, body.belt(x1)]);
  const [[free, bottom], length] = [body.toPicture([x0, h0]), (x1 - x0) * body.placing.scale];
  return ANGLES.map((degrees) => {
    const canvas = createCanvas(WIDTH, HEIGHT);
    const out = canvas.getContext('2d');
    const [cos, sin] = [Math.cos(degrees * RAD), Math.sin(degrees * RAD)];
    // Magnification at a distance along the leaf, in pixels from the hinge. It is 1 at the hinge;
    // at 30 degrees the free edge gets 8 / 7.5, about 1.07.
    const nearer = (along: number) => CAMERA / (CAMERA - (along / length) * sin);
    for (let x = Math.floor(hinge - length * cos * nearer(length)); x <= hinge; x++) {
      // Undoes the projection, finding which leaf column shows at picture column x. With a length
      // of 300 at 30 degrees, the free edge appears about 277 pixels from the hinge, and 277 put
      // in here gives 300 back.
      const along = (hinge - x) / (cos + ((hinge - x) * sin) / (CAMERA * length));
      // The perspective is built from strips one pixel wide, each stretched vertically. The offset
      // eye * (1 - nearer) keeps the eye row in place while everything above and below spreads
      // away from it.
      out.drawImage(leaf, hinge - along, 0, 1, HEIGHT, x, eye * (1 - nearer(along)), 1, HEIGHT * nearer(along));
    }
    // Darkens only what is already drawn and keeps its transparency, so the empty surroundings
    // stay empty for cut.
    out.globalCompositeOperation = 'source-atop';
    out.fillStyle = `rgba(0,0,0,${0.26 * sin})`;
    out.fillRect(0, 0, WIDTH, HEIGHT);
    // The door's rear face shows behind its skin.
    out.globalCompositeOperation = 'destination-over';
    // Starts 8 pixels inside the free edge. The rectangle then runs 30 pixels further under the
    // skin, so that no gap opens between the two.
    const edge = hinge - (hinge - free - 8) * cos * nearer(length);
    const thick = THICKNESS * length * sin;
    out.fillStyle = withStops(out.createLinearGradient(edge - thick, 0, edge, 0), '0:#101113 0.4:#3c3f45 1:#1b1c1f');
    out.beginPath();
    out.roundRect(edge - thick, eye - 10, thick + 30, (bottom - eye) * nearer(length) - 4, 9);
    out.fill();
    return cut(canvas);
  });
}
