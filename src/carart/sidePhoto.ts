/*
 * Composes the garage photo in layers inside a clipped frame: backdrop and shadow, neon glow, car,
 * then calipers. One `Photo` record carries the car, the view and the chosen picture through all
 * the steps. With a part selected, the car is drawn dimmed and then again at full strength through
 * a clip around the part. The view turns base pixels into screen pixels by its scale `s` and
 * offset `dx`, `dy`, and whatever is laid over a distant car must follow the same narrowing as its
 * strips.
 */
import type { Rect } from '../core/geometry';
import { TAU } from '../core/math';
import { plate } from '../garage/ink';
import { neonColor } from '../garage/neon';
import { drawUnderglow } from '../garage/underglow';
import { SIDE_VIEW } from '../screens/garage/layout';
import { img, imgOk } from '../shell/images';
import { shell } from '../shell/state';
import { type ArtRect, CAR_ART } from '../vehicle/carArt';
import { type Car, car, tireBottom } from '../vehicle/cars';
import { S, vehicle } from '../vehicle/state';
import { drawRestingCaliper } from './calipers/drawing';
import { jnt8GarajSP } from './calipers/sharpRims';
import { TYRE_DISC_MARGIN } from './fenders';
import { listOf } from './layers';
import { gomuluTeker } from './look';
import { composeRoad, wheelGeo } from './ownCar';
import { photoFrame, pulsingGold, saveAndClip } from './photoFrame';
import { GAR_PREVIEW_ZOOM, ORAN, onGarageSideTab, oranK, type View, viewGeo } from './photoGeometry';
import { carSprites } from './sprites';
import { carart } from './state';
import { clipCircle, strokeCircle } from './surfaces';

const BACKDROP = 'garaj_bg';
const DIMMED = 0.25;
const OUTLINE_WIDTH = 2.5;
/** A distant car is drawn in strips that narrow towards its roof. */
const STRIPS = 24;
const ROOF_WIDTH = 0.96;

interface Photo {
  C: Car;
  view: View;
  picture: HTMLCanvasElement;
  distant: boolean;
}

const isWheelPart = (part: string): boolean => part === 'wheels' || part === 'brakes';
/**
 * Runs evenly from 0.96 at the roof, strip 0, to 1 at the bottom, strip 23; strip 12 gets about
 * 0.981.
 */
const stripWidth = (strip: number): number => ROOF_WIDTH + ((1 - ROOF_WIDTH) * strip) / (STRIPS - 1);

/** The player's car as a framed photo, with the selected part highlighted. The caller has asked `composeSide`. */
export function drawSidePhoto(selected: string | null, frame: Rect = SIDE_VIEW, zoom = carart.VIEW_ZOOM): void {
  // Paint has no area of its own to outline, so it shows the whole car undimmed.
  const part = selected === 'paint' ? null : selected;
  // Without a backdrop the composite's own studio has to do.
  const staged = composeRoad() && imgOk(BACKDROP);
  const photo = {
    C: car(),
    view: viewGeo(frame, zoom),
    picture: staged ? carart.RCOMP : carart.COMP,
    distant: zoom < 1,
  };

  photoFrame(frame);
  // This clip holds until the last `restore`, and cuts off what the backdrop and glow paint beyond
  // the frame.
  saveAndClip(frame, 10);
  if (staged) drawStage(frame, photo, Boolean(part));
  drawNeon(photo);
  shell.ctx.imageSmoothingQuality = 'high';
  if (part) drawHighlighted(photo, part);
  else drawCar(photo);
  // Calipers are drawn at full strength, so they would stand out from the dimmed car while some
  // other part is highlighted.
  if (staged && (!part || isWheelPart(part))) kaliperGaraj(photo);
  shell.ctx.restore();
}

function drawStage(frame: Rect, { C, view }: Photo, darker: boolean): void {
  const { ctx } = shell;
  const { x, y, w, h } = frame;
  const backdrop = img(BACKDROP);
  // The larger ratio fills the frame both ways. A 1000 × 800 backdrop in a 400 × 200 frame takes
  // 0.4, not 0.25, and loses 60 pixels at the top and at the bottom.
  const cover = Math.max(w / backdrop.width, h / backdrop.height);
  const width = backdrop.width * cover;
  const height = backdrop.height * cover;
  ctx.drawImage(backdrop, x + (w - width) / 2, y + (h - height) / 2, width, height);
  ctx.fillStyle = darker ? 'rgba(8,10,14,0.5)' : 'rgba(8,10,14,0.25)';
  ctx.fillRect(x, y, w, h);

  const inGarage = onGarageSideTab();
  const shadowWidth = inGarage ? view.dw : w * oranK(C, ORAN.gar);
  ctx.beginPath();
  ctx.ellipse(x + w / 2, view.floor + 3, 0.4 * shadowWidth, inGarage ? 8 * GAR_PREVIEW_ZOOM : 8, 0, 0, TAU);
  ctx.fillStyle = 'rgba(0,0,0,0.4)';
  ctx.fill();
}

function drawNeon({ C, view: { s, dx, dy } }: Photo): void {
  const colour = neonColor();
  if (!colour) return;
  const { ctx } = shell;
  // Measured from the car's `ox`, `oy` point, because the context is moved there before the glow
  // is drawn.
  const ground = (tireBottom(C) - C.oy) * s;
  ctx.save();
  ctx.translate(dx + C.ox * s, dy + C.oy * s);
  drawUnderglow(ctx, colour, C, wheelGeo(), s, ground, true, S.time, ground - (C.tireR || C.wr) * s * 0.8, true);
  ctx.restore();
}

function drawCar({ picture, view: { dx, dy, dw, dh }, distant }: Photo): void {
  const { ctx } = shell;
  if (!distant) {
    ctx.drawImage(picture, dx, dy, dw, dh);
    return;
  }
  const rows = picture.height / STRIPS;
  for (let strip = 0; strip < STRIPS; strip++) {
    const width = dw * stripWidth(strip);
    // The strips overlap a little, or seams would show.
    ctx.drawImage(
      picture,
      0,
      strip * rows,
      picture.width,
      rows + 1,
      dx + (dw - width) / 2,
      dy + (dh * strip) / STRIPS,
      width,
      dh / STRIPS + 0.6,
    );
  }
}

/** The main rectangle of a part on the player's car. */
function selRect(part: string): ArtRect | undefined {
  const areas: Partial<Record<string, ArtRect | readonly ArtRect[]>> = CAR_ART[vehicle.CAR]?.rects ?? {};
  return listOf(areas[part])[0];
}

const sideToView = ([x, y, w, h]: ArtRect, { s, dx, dy }: View): Rect => ({
  x: dx + x * s,
  y: dy + y * s,
  w: w * s,
  h: h * s,
});

/** The car dimmed, and the part over it at full strength inside an outline. */
function drawHighlighted(photo: Photo, part: string): void {
  const { ctx } = shell;
  const { C, view } = photo;
  // The opacity must be back at 1 before the second drawing, or the selected part would be as
  // faint as the rest.
  ctx.globalAlpha = DIMMED;
  drawCar(photo);
  ctx.globalAlpha = 1;

  const area = selRect(part);
  // Wheels are outlined by circles around the hubs, so their rectangle goes unused.
  if (isWheelPart(part)) {
    const radius = (C.wr + 6) * view.s;
    for (const hub of C.wheels) {
      const x = view.dx + hub[0] * view.s;
      const y = view.dy + hub[1] * view.s;
      ctx.save();
      clipCircle(ctx, x, y, radius);
      drawCar(photo);
      ctx.restore();
      // Stroked after the `restore`, since the clip would cut away a ring that lies outside it.
      strokeCircle(ctx, x, y, radius + 3, pulsingGold(), OUTLINE_WIDTH);
    }
  } else if (area) {
    const rect = sideToView(area, view);
    saveAndClip(rect, 8);
    drawCar(photo);
    ctx.restore();
    plate(rect, 8, '', pulsingGold(), OUTLINE_WIDTH);
  } else {
    // A part without a rectangle gets no outline: the full-strength car simply covers the dimmed
    // one.
    drawCar(photo);
  }
}

/** The calipers, and the holed rims over the photo's own. */
function kaliperGaraj({ C, view: { s, dx, dy, dw }, distant }: Photo): void {
  if (gomuluTeker(C)) return;
  const { ctx } = shell;
  const wheels = wheelGeo();
  // Widens copies, so the caliper loop below still gets the tyre radius without the margin. It
  // runs only when `jnt8GarajSP` yields no rims.
  const withMargin = () => wheels.map((wheel) => ({ ...wheel, rT: wheel.rT + TYRE_DISC_MARGIN }));
  const rims = jnt8GarajSP(C, s) ?? carSprites(`me|${carart.RCOMP_KEY}`, carart.RCOMP, C.W, C.H, withMargin(), s).rims;
  wheels.forEach(({ cx, cy, rT }, wheel) => {
    // Takes the width of the strip that holds the hub: at three quarters of the car's height that
    // is strip 18, about 0.991. The `min` keeps a hub on the bottom edge in strip 23.
    const squeeze = distant ? stripWidth(Math.min(STRIPS - 1, Math.floor((STRIPS * cy) / C.H))) : 1;
    ctx.save();
    // Narrowed strips are centred, so x starts half the lost width further in; y is not squeezed.
    ctx.translate(dx + (dw * (1 - squeeze)) / 2 + cx * s * squeeze, dy + cy * s);
    ctx.scale(squeeze, 1);
    drawRestingCaliper(vehicle.CAR, C, wheel, rims[wheel], rT, s);
    ctx.restore();
  });
}
