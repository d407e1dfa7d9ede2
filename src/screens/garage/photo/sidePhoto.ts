import { drawRestingCaliper } from '../../../carart/calipers/drawing';
import { listOf } from '../../../carart/layers';
import { composeSide, isComposing, wheelGeo } from '../../../carart/ownCar';
import { PHOTO_EDGE, photoFrame, pulsingGold, saveAndClip } from '../../../carart/photoFrame';
import { carart } from '../../../carart/state';
import { clipCircle } from '../../../carart/surfaces';
import { grown, type Point, type Rect } from '../../../core/geometry';
import { neonColor } from '../../../garage/neon';
import { drawUnderglow, neonPool } from '../../../render/cars/underglow';
import { decodedAhead, drawable } from '../../../shell/decoded';
import { drawCovering } from '../../../shell/draw/cover';
import { framed, framedDisc } from '../../../shell/draw/panels';
import { imgOk } from '../../../shell/images';
import { KEPT, keptPicture } from '../../../shell/keptPicture';
import { shell } from '../../../shell/state';
import { drawSteady } from '../../../shell/steady';
import { currentHero } from '../../../shop/cars/looks';
import { type ArtRect, CAR_ART } from '../../../vehicle/carArt';
import { type Car, car, tireBottom } from '../../../vehicle/cars';
import { S, vehicle } from '../../../vehicle/state';
import { SIDE_VIEW } from '../layout';
import { MIRROR, PhotoPieces, type Pieces } from './pieces';
import { type View, viewGeo } from './view';

const BACKDROP = 'garaj_bg';
const TO_DECODE = [BACKDROP];
const BARE_STUDIO = '#12182a';
/** Round a chosen part: a second veil, with which the room's comes to a half, and what is left of the car. */
const AROUND_PART = { veil: 'rgba(8,10,14,0.333)', car: 0.25 };
const OUTLINE_WIDTH = 2.5;
/** A distant car is drawn in strips that narrow towards its roof. */
const STRIPS = 24;
const ROOF_WIDTH = 0.96;

interface Photo {
  C: Car;
  view: View;
  distant: boolean;
  /** The car's picture, and what goes with it; without these it is the showroom's. */
  body: HTMLCanvasElement;
  pieces: Pieces | null;
}

const isWheelPart = (part: string): boolean => part === 'wheels' || part === 'brakes';
/** Paint and a kit are all of the car: there is nothing to set them off against. */
const standsOut = (part: string): boolean => part !== 'paint' && part !== 'kit';
const stripWidth = (strip: number): number => ROOF_WIDTH + ((1 - ROOF_WIDTH) * strip) / (STRIPS - 1);

/** Where a photo hangs, and how far it is zoomed. Each place keeps its own picture of the room behind the car. */
export function photoPlace(frame: Rect, zoom = carart.VIEW_ZOOM) {
  const paintRoom = () => {
    drawCovering(drawable(BACKDROP), frame);
    framed(frame, 0, 'rgba(8,10,14,0.25)');
  };
  const drawKeptRoom = keptPicture(frame, paintRoom);
  const hasRoom = (): boolean => KEPT.has(paintRoom);
  const canPaint = (): boolean => imgOk(BACKDROP) && decodedAhead(TO_DECODE);
  /** The room is bare until its picture has been decoded. */
  const drawRoom = (): void => {
    if (hasRoom() || canPaint()) drawKeptRoom();
    else framed(frame, 0, BARE_STUDIO);
  };
  /** Has the room painted for later. False while its picture is on its way. */
  const prepareRoom = (): boolean => {
    if (!hasRoom() && canPaint()) drawKeptRoom();
    return hasRoom();
  };
  return { frame, zoom, drawRoom, prepareRoom, pieces: new PhotoPieces() };
}

const GARAGE = photoPlace(SIDE_VIEW);

export const { prepareRoom } = GARAGE;

/** The car's picture as far as it is made. The showroom's stands in for one that is still being composed. */
function pictureFor(C: Car, { s }: View, place: typeof GARAGE): Pick<Photo, 'body' | 'pieces'> | null {
  const standIn = currentHero(vehicle.CAR);
  const pieces = composeSide() ? place.pieces.take(C, s) : null;
  const body = pieces?.body ?? standIn?.hi ?? standIn?.cv;
  return body ? { body, pieces } : null;
}

/**
 * The player's car as a framed photo, with the selected part highlighted. The room is empty for as long as its first
 * picture takes. False, with nothing drawn, while the files for that are missing.
 */
export function drawSidePhoto(selected: string | null, place = GARAGE): boolean {
  const { frame, zoom } = place;
  const C = car();
  const view = viewGeo(frame, zoom);
  const picture = pictureFor(C, view, place);
  if (!picture && !isComposing() && !place.pieces.areComing) return false;

  const photo = picture && { C, view, distant: zoom < 1, ...picture };
  const part = selected && standsOut(selected) ? selected : null;
  drawSteady(place, grown(frame, PHOTO_EDGE), () => {
    photoFrame(frame);
    saveAndClip(frame, 10);
    place.drawRoom();
    if (photo) drawInRoom(photo, frame, part);
    shell.ctx.restore();
  });
  if (photo && part) outlinePart(photo, part);
  return true;
}

function drawInRoom(photo: Photo, frame: Rect, part: string | null): void {
  const { ctx } = shell;
  if (part) framed(frame, 0, AROUND_PART.veil);
  const opacity = part ? AROUND_PART.car : 1;
  ctx.globalAlpha = opacity;
  drawReflection(photo);
  ctx.globalAlpha = 1;
  drawShadow(photo);
  drawNeon(photo);
  ctx.globalAlpha = opacity;
  drawCar(photo);
  ctx.globalAlpha = 1;
  if (part) highlight(photo, part);
  if (!part || isWheelPart(part)) kaliperGaraj(photo);
}

/** For the garage's first tab, in every frame: the photo is a tap away. */
export const preparePhoto = (): void => GARAGE.pieces.prepare(car(), viewGeo(SIDE_VIEW, 1, true).s);

function drawReflection({ C, view, pieces }: Photo): void {
  if (!pieces) return;
  const y = view.dy + tireBottom(C) * view.s;
  shell.ctx.drawImage(pieces.mirror, view.dx, y, view.dw, MIRROR.depth * view.s);
}

/** A wide soft shadow, a deep one under the floor pan, and a black one where each tyre touches. */
function drawShadow({ C, view: { s, dx, dw, floor } }: Photo): void {
  const { ctx } = shell;
  const pool = neonPool('#000000');
  const shade = (x: number, halfWidth: number, halfHeight: number) =>
    ctx.drawImage(pool, x - halfWidth, floor - halfHeight, 2 * halfWidth, 2 * halfHeight);
  shade(dx + dw / 2, 0.66 * dw, 70 * s);
  shade(dx + dw / 2, 0.58 * dw, 30 * s);
  for (const [x] of C.wheels) shade(dx + x * s, 1.3 * C.wr * s, 14 * s);
}

function drawNeon({ C, view: { s, dx, dy } }: Photo): void {
  const colour = neonColor();
  if (!colour) return;
  const { ctx } = shell;
  const ground = (tireBottom(C) - C.oy) * s;
  ctx.save();
  ctx.translate(dx + C.ox * s, dy + C.oy * s);
  drawUnderglow(ctx, colour, C, wheelGeo(), s, ground, true, S.time, ground - (C.tireR || C.wr) * s * 0.8, true);
  ctx.restore();
}

function drawCar({ view, body: picture, distant }: Photo): void {
  const { ctx } = shell;
  const { dx, dy, dw, dh } = view;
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

/** Where a part's outline runs: round both wheels, or a rectangle. */
const wheelRadius = ({ C, view }: Photo): number => (C.wr + 6) * view.s;
const hubsOf = ({ C, view: { s, dx, dy } }: Photo): Point[] =>
  C.wheels.map(([x, y]) => ({ x: dx + x * s, y: dy + y * s }));
function areaOf(part: string, { view }: Photo): Rect | null {
  const area = selRect(part);
  return area ? sideToView(area, view) : null;
}

/** Draws a part of the faded car again at full strength. */
function highlight(photo: Photo, part: string): void {
  const { ctx } = shell;
  const area = areaOf(part, photo);
  if (isWheelPart(part)) {
    for (const { x, y } of hubsOf(photo)) {
      ctx.save();
      clipCircle(ctx, x, y, wheelRadius(photo));
      drawCar(photo);
      ctx.restore();
    }
  } else if (area) {
    saveAndClip(area, 8);
    drawCar(photo);
    ctx.restore();
  } else drawCar(photo);
}

/** The outline round it beats. */
function outlinePart(photo: Photo, part: string): void {
  const area = areaOf(part, photo);
  if (isWheelPart(part)) {
    for (const { x, y } of hubsOf(photo)) framedDisc(x, y, wheelRadius(photo) + 3, '', pulsingGold(), OUTLINE_WIDTH);
  } else if (area) framed(area, 8, '', pulsingGold(), OUTLINE_WIDTH);
}

/** The calipers, and the holed rims over the photo's own. */
function kaliperGaraj({ C, view: { s, dx, dy, dw }, distant, pieces }: Photo): void {
  if (!pieces) return;
  const { ctx } = shell;
  const { wheels, rims } = pieces;
  rims.forEach((rim, wheel) => {
    const { cx, cy, rT } = wheels[wheel];
    const squeeze = distant ? stripWidth(Math.min(STRIPS - 1, Math.floor((STRIPS * cy) / C.H))) : 1;
    ctx.save();
    ctx.translate(dx + (dw * (1 - squeeze)) / 2 + cx * s * squeeze, dy + cy * s);
    ctx.scale(squeeze, 1);
    drawRestingCaliper(vehicle.CAR, C, wheel, rim, rT, s);
    ctx.restore();
  });
}
