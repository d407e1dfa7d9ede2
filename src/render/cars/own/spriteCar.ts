/** The own car from its composed picture, in the car's frame: the wheels stay on the road while the body moves. */

import { fenderOverSP } from '../../../carart/fenders';
import { TYRE_DISC_MARGIN, wheelGeo } from '../../../carart/ownCar';
import { carRows, type Rows } from '../../../carart/pixels/image';
import { carSprites } from '../../../carart/sprites';
import type { SpriteSet, WheelGeo } from '../../../carart/state';
import { carart } from '../../../carart/state';
import { copiedPixels, drawCentred } from '../../../carart/surfaces';
import { monoNow } from '../../../core/clock';
import { lerp } from '../../../core/math';
import { jumpHeight } from '../../../drive/maps/current';
import { MPR } from '../../../drive/netRace';
import { airkOfs } from '../../../garage/air/rideHeight';
import { skinEqNow } from '../../../garage/skins';
import { garage } from '../../../garage/state';
import { ART_SCALE, PXM } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { freePixels } from '../../../shell/surface';
import type { Car } from '../../../vehicle/cars';
import { KMH_PER_MS } from '../../../vehicle/constants';
import { S } from '../../../vehicle/state';
import { fovInvX, fovInvY, fovZ } from '../../camera';
import { kfxRot } from '../../fx/skins/lift';
import { draftDemoOn, drawDraftDemo, drawDraftSec } from '../../fx/slipstream/slipstream';
import { carShadow, mirrorInRoad, roadMirrors } from '../../shadow';
import { CARWHL, render, TSUS } from '../../state';
import { trqRoll } from '../../torqueRoll';
import { airkHoled } from '../holedBody';
import { farC, farKv } from '../lampViews';
import { drawTurned, shadowReach } from '../parts';
import { fenderOverCiz } from './fenders';
import { drawLightPool, drawOwnLamps, drawTailGlow } from './lamps';
import { PITCH_PIVOT } from './suspension';
import { drawOwnWheel, FRONT, hubPlace, hubX, REAR } from './wheels';

/** Lowered further than this (car units), the body is drawn over the tyres. */
const LOWERED = 0.05;
/** How fast the rims turn in the mirror image on a wet road, rad/s. */
const MIRROR_SPIN = 7;
/** A car that leaps this high (car units) has left its mirror image, which would fall on the kerb. */
const MIRROR_LOST = 6;
/** The rear bumper's x in the picture. */
const BUMPER_PIXELS = 18;
/** The gap to the car ahead while none is known, m. */
const USUAL_DRAFT_GAP = 8;

/** The sprite key and the discs to cut that go with the drive sprite's wheels `of`. */
const dress = { of: null as readonly WheelGeo[] | null, key: '', discs: [] as WheelGeo[] };
/** The point about which the body pitches. */
const pivot = { x: 0, y: 0 };

export function ownSprites(C: Car, wheels: readonly WheelGeo[]): SpriteSet {
  if (dress.of !== wheels) {
    dress.of = wheels;
    dress.key = `me|${garage.RCOMP_KEY}`;
    dress.discs = wheels.map((wheel) => ({ ...wheel, rT: wheel.rT + TYRE_DISC_MARGIN }));
  }
  return carSprites(dress.key, carart.RCOMP, C.W, C.H, dress.discs, ART_SCALE * shell.RSD * C.art);
}

const cameraX = (m: DOMMatrix, x: number, y: number) => fovInvX((m.a * x + m.c * y + m.e) / shell.RSD) - S.wOff;
const cameraY = (m: DOMMatrix, x: number, y: number) => fovInvY((m.b * x + m.d * y + m.f) / shell.RSD);
const contactY = (C: Car, { cy, rT }: WheelGeo) => (cy + rT - C.oy) * ART_SCALE;

/** Tells the tyre smoke where the tyres touch the road. */
function noteContacts(m: DOMMatrix, C: Car, [rear, front]: readonly WheelGeo[]): void {
  CARWHL.rx = cameraX(m, hubX(C, rear), contactY(C, rear));
  CARWHL.ry = cameraY(m, hubX(C, rear), contactY(C, rear));
  CARWHL.fx = cameraX(m, hubX(C, front), contactY(C, front));
  CARWHL.fy = cameraY(m, hubX(C, front), contactY(C, front));
  CARWHL.bx = cameraX(m, (BUMPER_PIXELS - C.ox) * ART_SCALE, contactY(C, rear));
  CARWHL.s = Math.max(0.3, Math.hypot(m.a, m.b) / shell.RSD / C.art / fovZ());
  CARWHL.t = S.time;
}

/** Saves the context and pitches it with the body; the caller restores it. */
function pitchWithBody(C: Car): CanvasRenderingContext2D {
  const { ctx } = shell;
  ctx.save();
  kfxRot(C, ART_SCALE);
  ctx.translate(pivot.x, pivot.y);
  ctx.rotate(-(S.pitch + S.jolt + TSUS.p));
  ctx.translate(-pivot.x, -pivot.y);
  return ctx;
}

/** The rows of a body's picture that hold the car. The others are four in ten, and cost as much at a slant. */
const carRowsOf = new WeakMap<HTMLCanvasElement, Rows>();

function measureRows(body: HTMLCanvasElement): Rows {
  const pixels = copiedPixels(body);
  const rows = carRows(pixels);
  freePixels(pixels);
  carRowsOf.set(body, rows);
  return rows;
}

/** Draws a sprite set's body, or the same without its wheels. */
function drawCarRows({ body }: SpriteSet, picture: HTMLCanvasElement, C: Car, bounce: number): void {
  const { top, bottom } = carRowsOf.get(body) ?? measureRows(body);
  const { width, height } = picture;
  const unit = (C.H * ART_SCALE) / height;
  const x = -C.ox * ART_SCALE;
  const y = bounce - C.oy * ART_SCALE + top * unit;
  shell.ctx.drawImage(picture, 0, top, width, bottom - top, x, y, C.W * ART_SCALE, (bottom - top) * unit);
}

function drawBody(sprites: SpriteSet, picture: HTMLCanvasElement, C: Car, bounce: number, rolls: boolean): void {
  const ctx = pitchWithBody(C);
  const squash = rolls ? trqRoll(C, ART_SCALE) : 1;
  if (squash !== 1) ctx.transform(1, 0, 0, squash, 0, render.TRQ_A * (1 - squash));
  drawCarRows(sprites, picture, C, bounce);
  ctx.restore();
}

function drawSlipstream(m: DOMMatrix): void {
  const seen = S.draftLeadDev !== null && Math.abs(m.a) > 1e-6 ? (S.draftLeadDev - m.e - 20 * m.c) / m.a : null;
  const lead = seen ?? (S.draftGap || USUAL_DRAFT_GAP) * PXM;
  drawDraftSec(shell.ctx, S.draftFx, S.time, Math.abs(S.speed) * KMH_PER_MS, shell.EQN, lead);
}

function drawMirrorImage(
  C: Car,
  sprites: SpriteSet,
  wheels: readonly WheelGeo[],
  ground: number,
  bounce: number,
  clearness: number,
): void {
  const { ctx } = shell;
  ctx.save();
  mirrorInRoad(ground, S.laneVis);
  ctx.globalAlpha *= clearness;
  // Too faint for a filter to show.
  ctx.imageSmoothingEnabled = false;
  ctx.save();
  kfxRot(C, ART_SCALE);
  drawCarRows(sprites, sprites.body, C, bounce);
  ctx.restore();
  const angle = Math.abs(S.speed) > 0.5 ? (-MIRROR_SPIN * monoNow()) / 1000 : 0;
  for (let wheel = 0; wheel < wheels.length; wheel++) {
    const { x, y } = hubPlace(C, wheels[wheel], wheel);
    const tyre = sprites.tires[wheel];
    const rim = sprites.rims[wheel];
    if (tyre) drawCentred(ctx, tyre.cv, x, y, tyre.r * ART_SCALE);
    if (rim) drawTurned(rim.cv, x, y, rim.r * ART_SCALE, angle);
  }
  const lips = fenderOverSP(sprites, C);
  if (lips) {
    kfxRot(C, ART_SCALE);
    ctx.transform(ART_SCALE, 0, 0, ART_SCALE, -C.ox * ART_SCALE, bounce - C.oy * ART_SCALE);
    for (const { cv, x0, y0, w, h } of lips) ctx.drawImage(cv, x0, y0, w, h);
  }
  ctx.restore();
}

/** `m` is the transform of the car's frame, and `ground` the y in it of the tyres, which leave the road in a leap. */
export function drawSpriteCar(C: Car, m: DOMMatrix, ground: number, bounce: number): void {
  const wheels = wheelGeo();
  const lamps = farC(C, skinEqNow(), farKv());
  const leap = jumpHeight(S.dist, S.speed) / C.art;
  carShadow((hubX(C, wheels[REAR]) + hubX(C, wheels[FRONT])) / 2, ground + leap, shadowReach(C) * ART_SCALE, 0);
  drawTailGlow(lamps, ground + leap);
  if (shell.SCREEN === 'game') noteContacts(m, C, wheels);

  pivot.x = (lerp(wheels[REAR].cx, wheels[FRONT].cx, PITCH_PIVOT) - C.ox) * ART_SCALE;
  pivot.y = (lerp(wheels[REAR].cy, wheels[FRONT].cy, PITCH_PIVOT) - C.oy) * ART_SCALE;
  const sprites = ownSprites(C, wheels);
  // Before any disc is drawn: the first call takes the fender's lips out of them.
  fenderOverSP(sprites, C);
  const lowered = airkOfs() > LOWERED;
  const overTyres = lowered || TSUS.ust;

  if (!overTyres) drawBody(sprites, sprites.body, C, bounce, true);
  if (draftDemoOn()) drawDraftDemo(sprites.body, C);
  else if (MPR.on && S.draftFx > 0.02) drawSlipstream(m);
  if (roadMirrors() && leap < MIRROR_LOST) drawMirrorImage(C, sprites, wheels, ground, bounce, 1 - leap / MIRROR_LOST);
  drawOwnWheel(C, sprites, wheels, REAR);
  drawOwnWheel(C, sprites, wheels, FRONT);
  fenderOverCiz(sprites, C, ART_SCALE, pivot.x, pivot.y, bounce, !lowered);
  if (overTyres) drawBody(sprites, airkHoled(sprites, wheels, C), C, bounce, !lowered);

  const ctx = pitchWithBody(C);
  ctx.translate(0, bounce);
  drawOwnLamps(C, lamps, dress.key);
  ctx.restore();
  drawLightPool(lamps);
}
