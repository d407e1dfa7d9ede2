import { drawRestingCaliper } from '../../../carart/calipers/drawing';
import { jnt8GarajSP } from '../../../carart/calipers/sharpRims';
import { listOf } from '../../../carart/layers';
import { gomuluTeker, ownLook, rimPictures } from '../../../carart/look';
import { composeAhead, ownSpritesAt, wheelGeo } from '../../../carart/ownCar';
import { photoFrame, pulsingGold, saveAndClip } from '../../../carart/photoFrame';
import { carart } from '../../../carart/state';
import { clipCircle, strokeCircle } from '../../../carart/surfaces';
import type { Rect } from '../../../core/geometry';
import type { Job } from '../../../core/job';
import { neonColor } from '../../../garage/neon';
import { garage } from '../../../garage/state';
import { drawUnderglow, neonPool } from '../../../render/cars/underglow';
import { decodedAhead, drawable } from '../../../shell/decoded';
import { drawCovering } from '../../../shell/draw/cover';
import { framed } from '../../../shell/draw/panels';
import { withStops } from '../../../shell/draw/shapes';
import { imgOk } from '../../../shell/images';
import { KEPT, keptPicture } from '../../../shell/keptPicture';
import { inSpareTime } from '../../../shell/spareTime';
import { shell } from '../../../shell/state';
import { newSurface, withContext } from '../../../shell/surface';
import { currentHero } from '../../../shop/cars/looks';
import { type ArtRect, CAR_ART } from '../../../vehicle/carArt';
import { type Car, car, tireBottom } from '../../../vehicle/cars';
import { S, vehicle } from '../../../vehicle/state';
import { SIDE_VIEW } from '../layout';
import { type View, viewGeo } from './view';

const BACKDROP = 'garaj_bg';
const TO_DECODE = [BACKDROP];
const BARE_STUDIO = '#12182a';
/** Round a chosen part: a second veil, with which the room's comes to a half, and what is left of the car. */
const AROUND_PART = { veil: 'rgba(8,10,14,0.333)', car: 0.25 };
/** The polished floor mirrors this much of the car, base pixels, and this strongly at the tyres. */
const MIRROR = { depth: 200, opacity: 0.26 };
const OUTLINE_WIDTH = 2.5;
/** A distant car is drawn in strips that narrow towards its roof. */
const STRIPS = 24;
const ROOF_WIDTH = 0.96;

interface Photo {
  C: Car;
  view: View;
  distant: boolean;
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
  /** Has the room's picture decoded, unless the room is painted already. True once there is no need to wait. */
  const prepareRoom = (): boolean => KEPT.has(paintRoom) || decodedAhead(TO_DECODE);
  const drawRoom = (): void => {
    if (imgOk(BACKDROP) && prepareRoom()) drawKeptRoom();
    else framed(frame, 0, BARE_STUDIO);
  };
  return { frame, zoom, prepareRoom, drawRoom };
}

const GARAGE = photoPlace(SIDE_VIEW);

/** The player's car as a framed photo, with the selected part highlighted. The caller has asked `composeSide`. */
export function drawSidePhoto(selected: string | null, { frame, zoom, drawRoom } = GARAGE): void {
  const { ctx } = shell;
  const part = selected && standsOut(selected) ? selected : null;
  const photo = { C: car(), view: viewGeo(frame, zoom), distant: zoom < 1 };

  photoFrame(frame);
  saveAndClip(frame, 10);
  drawRoom();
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
  ctx.restore();
}

/** The showroom's picture of the car, in the place of one that is being composed. False when there is none either. */
export function drawStandIn(): boolean {
  const picture = currentHero(vehicle.CAR);
  if (!picture) return false;
  const photo = { C: car(), view: viewGeo(), distant: false };
  const { dx, dy, dw, dh } = photo.view;
  photoFrame(SIDE_VIEW);
  saveAndClip(SIDE_VIEW, 10);
  GARAGE.drawRoom();
  drawShadow(photo);
  shell.ctx.drawImage(picture.hi ?? picture.cv, dx, dy, dw, dh);
  shell.ctx.restore();
  return true;
}

/** Makes all that the photo of the garage's side tabs is put together from, for a composed car. */
function* makePieces(): Job {
  const photo = { C: car(), view: viewGeo(SIDE_VIEW, 1, true), distant: false };
  const unseen = newSurface(1, 1);
  unseen.scale(shell.RS, shell.RS);
  while (!GARAGE.prepareRoom() || !decodedAhead(rimPictures(ownLook()))) yield;
  for (const draw of [GARAGE.drawRoom, drawCar, drawReflection, drawNeon, kaliperGaraj]) {
    withContext(unseen, () => draw(photo));
    yield;
  }
}

/** The look whose pieces are being made, or are all there. */
const ahead = { key: '', job: null as Job | null };

function makeAhead(): boolean {
  if (shell.SCREEN !== 'garage' || garage.GTAB !== 'mech') return false;
  if (composeAhead()) return true;
  const key = garage.RCOMP_KEY;
  if (!key) return false;
  if (ahead.key !== key) Object.assign(ahead, { key, job: makePieces() });
  return ahead.job?.next().done === false;
}

/** For the garage's first tab, in every frame: the photo is a tap away. */
export function preparePhoto(): void {
  if (ahead.key !== garage.RCOMP_KEY) inSpareTime(makeAhead, 'soon');
}

const reflections = new WeakMap<HTMLCanvasElement, HTMLCanvasElement>();

function bakeReflection(body: HTMLCanvasElement, C: Car): HTMLCanvasElement {
  const scale = body.height / C.H;
  const depth = Math.ceil(MIRROR.depth * scale);
  const g = newSurface(body.width, depth);
  g.fillStyle = withStops(g.createLinearGradient(0, 0, 0, depth), [
    [0, `rgba(0,0,0,${MIRROR.opacity})`],
    [0.5, `rgba(0,0,0,${0.6 * MIRROR.opacity})`],
    [1, 'rgba(0,0,0,0)'],
  ]);
  g.fillRect(0, 0, body.width, depth);
  g.globalCompositeOperation = 'source-in';
  g.scale(1, -1);
  g.drawImage(body, 0, -tireBottom(C) * scale);
  reflections.set(body, g.canvas);
  return g.canvas;
}

function drawReflection(photo: Photo): void {
  const { C, view } = photo;
  const { body } = ownSpritesAt(photo.view.s);
  const picture = reflections.get(body) ?? bakeReflection(body, C);
  shell.ctx.drawImage(picture, view.dx, view.dy + tireBottom(C) * view.s, view.dw, MIRROR.depth * view.s);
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

function drawCar(photo: Photo): void {
  const { ctx } = shell;
  const { dx, dy, dw, dh } = photo.view;
  const picture = ownSpritesAt(photo.view.s).body;
  if (!photo.distant) {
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

/** Draws a part of the faded car again at full strength, inside an outline. */
function highlight(photo: Photo, part: string): void {
  const { ctx } = shell;
  const { C, view } = photo;
  const area = selRect(part);
  if (isWheelPart(part)) {
    const radius = (C.wr + 6) * view.s;
    for (const hub of C.wheels) {
      const x = view.dx + hub[0] * view.s;
      const y = view.dy + hub[1] * view.s;
      ctx.save();
      clipCircle(ctx, x, y, radius);
      drawCar(photo);
      ctx.restore();
      strokeCircle(ctx, x, y, radius + 3, pulsingGold(), OUTLINE_WIDTH);
    }
  } else if (area) {
    const rect = sideToView(area, view);
    saveAndClip(rect, 8);
    drawCar(photo);
    ctx.restore();
    framed(rect, 8, '', pulsingGold(), OUTLINE_WIDTH);
  } else {
    drawCar(photo);
  }
}

/** The calipers, and the holed rims over the photo's own. */
function kaliperGaraj(photo: Photo): void {
  const {
    C,
    view: { s, dx, dy, dw },
    distant,
  } = photo;
  if (gomuluTeker(C)) return;
  const { ctx } = shell;
  const wheels = wheelGeo();
  const rims = jnt8GarajSP(C, s) ?? ownSpritesAt(photo.view.s).rims;
  wheels.forEach(({ cx, cy, rT }, wheel) => {
    const squeeze = distant ? stripWidth(Math.min(STRIPS - 1, Math.floor((STRIPS * cy) / C.H))) : 1;
    ctx.save();
    ctx.translate(dx + (dw * (1 - squeeze)) / 2 + cx * s * squeeze, dy + cy * s);
    ctx.scale(squeeze, 1);
    drawRestingCaliper(vehicle.CAR, C, wheel, rims[wheel], rT, s);
    ctx.restore();
  });
}
