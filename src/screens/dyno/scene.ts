import { kaliperTeker } from '../../carart/calipers/drawing';
import { composeSide, ownSpritesAt, wheelGeo } from '../../carart/ownCar';
import { saveAndClip } from '../../carart/photoFrame';
import type { SpriteSet, WheelGeo } from '../../carart/state';
import { drawCentred } from '../../carart/surfaces';
import type { Point, Rect } from '../../core/geometry';
import { clamp01, TAU } from '../../core/math';
import { _L } from '../../i18n/text';
import { R } from '../../shell/canvas';
import { decodedAhead, drawable } from '../../shell/decoded';
import { fading, framed, framedDisc, framedOval, rule } from '../../shell/draw/panels';
import { standAt } from '../../shell/draw/shapes';
import { writeCentred } from '../../shell/draw/text';
import { gradG } from '../../shell/gradients';
import { imgOk } from '../../shell/images';
import { KEPT, keptPicture } from '../../shell/keptPicture';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { car } from '../../vehicle/cars';
import { dyGauge } from './gauge';
import { DY, dynoCur, dynoOmega, gearShown, RUNNING, rpmOf } from './replay';

/** Width beyond 960 is shared between the scene and the panel. */
export const DYNO_SCENE = R((): Rect => ({ x: 24, y: 64, w: 440 + Math.max(0, shell.DW - 960) / 2, h: 388 }));

const BACKDROP = 'dyno_bg';
const TO_DECODE = [BACKDROP];
/** Only the picture's upper part shows: the floor is drawn. */
const BACKDROP_SHARE = 0.72;
const IDLE_NEEDLE = 900;
/** A roller's radius and its distance from the wheel's middle, as shares of the wheel's radius. */
const ROLLER_SIZE = 0.46;
const ROLLER_SPREAD = 0.62;
/** It turns against the wheel, at the same surface speed. */
const ROLLER_TURN = -2.17;
const KNURLS = 26;
/** At this wheel speed, rad/s, the marks on the rollers have blurred away. */
const BLUR_SPEED = 34;
/** How quickly the wheels follow the record, per second. */
const WHEEL_EASE = 4.8;

/** The car on the stand: where its picture's corner is, and design units per art pixel. */
interface Stand extends Point {
  scale: number;
}

function paintHall(): void {
  const { x, y, w, h } = DYNO_SCENE;
  const picture = drawable(BACKDROP);
  const scale = Math.max(w / picture.width, h / (BACKDROP_SHARE * picture.height));
  const width = picture.width * scale;
  shell.ctx.drawImage(picture, x + (w - width) / 2, y, width, picture.height * scale);
  framed(DYNO_SCENE, 0, 'rgba(9,12,17,0.32)');
}

const drawKeptHall = keptPicture(DYNO_SCENE, paintHall);

const canPaintHall = (): boolean => imgOk(BACKDROP) && decodedAhead(TO_DECODE);

/** The hall is bare until its picture has been decoded. */
function drawHall(): void {
  if (KEPT.has(paintHall) || canPaintHall()) drawKeptHall();
  else framed(DYNO_SCENE, 0, INK.well);
}

/** Has the hall painted for later. False while its picture is on its way. */
export function prepareHall(): boolean {
  if (!KEPT.has(paintHall) && canPaintHall()) drawKeptHall();
  return KEPT.has(paintHall);
}

function drawPlatform(floor: number): void {
  const platform = { x: DYNO_SCENE.x + 10, y: floor, w: DYNO_SCENE.w - 20, h: 26 };
  framed(platform, 6, fading(platform, '#3a4453', '#1b212b'), '#4a5568');
}

function arc(radius: number, from: number, to: number, colour: string, width: number): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.arc(0, 0, radius, from, to);
  ctx.strokeStyle = colour;
  ctx.lineWidth = width;
  ctx.stroke();
}

function steel(radius: number): CanvasGradient {
  return gradG(`roller|${radius}`, () => {
    const gradient = shell.ctx.createRadialGradient(-0.35 * radius, -0.4 * radius, 0.1 * radius, 0, 0, radius);
    gradient.addColorStop(0, '#d5dce6');
    gradient.addColorStop(0.55, '#8793a5');
    gradient.addColorStop(1, '#3c4554');
    return gradient;
  });
}

function drawRollerMarks(radius: number, angle: number, opacity: number): void {
  const { ctx } = shell;
  ctx.globalAlpha = opacity;
  ctx.beginPath();
  for (let i = 0; i < KNURLS; i++) {
    const at = angle + (i * TAU) / KNURLS;
    ctx.moveTo(Math.cos(at) * 0.86 * radius, Math.sin(at) * 0.86 * radius);
    ctx.lineTo(Math.cos(at) * radius, Math.sin(at) * radius);
  }
  ctx.strokeStyle = '#232a35';
  ctx.lineWidth = 0.8;
  ctx.stroke();
  arc(0.74 * radius, angle, angle + 0.68, INK.orange, 0.14 * radius);
  ctx.globalAlpha = 1;
}

interface Roller extends Point {
  radius: number;
  /** −1 left of its tyre, +1 right of it. */
  side: number;
  driven: boolean;
}

/** Wheel 0 is the rear one. */
const isDriven = (wheel: number): boolean => car().drive === 'awd' || wheel === (car().drive === 'fwd' ? 1 : 0);

function rollersOf(stand: Stand, floor: number): Roller[] {
  const wheelRadius = car().wr * stand.scale;
  const radius = ROLLER_SIZE * wheelRadius;
  return car().wheels.flatMap(([artX], wheel) =>
    [-1, 1].map((side) => ({
      x: stand.x + artX * stand.scale + side * ROLLER_SPREAD * wheelRadius,
      y: floor + 0.55 * radius,
      radius,
      side,
      driven: isDriven(wheel),
    })),
  );
}

function drawRollerBody({ radius }: Roller): void {
  framed({ x: -0.8 * radius, y: 0.4 * radius, w: 1.6 * radius, h: 0.8 * radius }, 2, '#2a323f', '#11161d');
  framedDisc(0, 0, radius, steel(radius), '#161b23');
}

function drawMarks({ radius, driven }: Roller): void {
  if (driven) drawRollerMarks(radius, ROLLER_TURN * DY.ang, 1 - 0.85 * clamp01(Math.abs(DY.w) / BLUR_SPEED));
  else drawRollerMarks(radius, 0, 1);
}

/** The hub over its marks, and the light on it. */
function drawHub({ radius, side }: Roller): void {
  const towardsTyre = -Math.PI / 2 - side * 0.45;
  framedDisc(0, 0, 0.52 * radius, '#566173', '#2a323f');
  framedDisc(0, 0, 0.28 * radius, '#a9b4c4');
  framedDisc(0, 0, 0.1 * radius, '#161b23');
  arc(0.92 * radius, 1.05 * Math.PI, 1.45 * Math.PI, 'rgba(255,255,255,0.45)', 1);
  arc(0.9 * radius, 0.05 * Math.PI, 0.7 * Math.PI, 'rgba(0,0,0,0.4)', 2);
  arc(0.88 * radius, towardsTyre - 0.5, towardsTyre + 0.5, 'rgba(0,0,0,0.35)', 0.24 * radius);
}

function drawPits(stand: Stand, floor: number): void {
  const wheelRadius = car().wr * stand.scale;
  for (const [artX] of car().wheels) {
    const x = stand.x + artX * stand.scale;
    framed({ x: x - 1.3 * wheelRadius, y: floor - 3, w: 2.6 * wheelRadius, h: 26 }, 4, '#07090d', '#2a323f');
  }
}

/** Layer by layer: in a test only the marks turn. */
function drawRollers(stand: Stand, floor: number): void {
  const rollers = rollersOf(stand, floor);
  const layer = (draw: (roller: Roller) => void): void => {
    for (const roller of rollers) {
      standAt(roller.x, roller.y);
      draw(roller);
      shell.ctx.restore();
    }
  };
  const area = { x: DYNO_SCENE.x, y: floor - 6, w: DYNO_SCENE.w, h: 40 };
  drawSteady(drawRollerBody, area, () => {
    drawPits(stand, floor);
    layer(drawRollerBody);
  });
  drawSteady(drawMarks, area, () => layer(drawMarks));
  drawSteady(drawHub, area, () => layer(drawHub));
}

function drawStraps(stand: Stand, r: Rect, floor: number): void {
  const { W, H, wheels } = car();
  // No lower than the hubs, or a high bumper would leave the strap hanging in the air.
  const hook = stand.y + Math.min(0.72 * H, wheels[0][1]) * stand.scale;
  const strap = (along: number, anchorX: number): void => {
    rule(stand.x + along * W * stand.scale, hook, anchorX, floor + 16, INK.amber, 2.5);
    framedDisc(anchorX, floor + 16, 3.5, '#a9b4c4', '#161b23');
  };
  strap(0.1, r.x + 22);
  strap(0.9, r.x + r.w - 22);
}

/** Trailing copies of a rim for the radians it turns in a frame. */
function blurCopies(sweep: number): number {
  if (shell.GQUAL === 'lo' || sweep < 0.35) return 0;
  return sweep < 0.8 ? 1 : 2;
}

/** A wheel's caliper, and its rim, which turns if it is driven. */
function drawWheel(sprites: SpriteSet, stand: Stand, geometry: WheelGeo, wheel: number): void {
  const { ctx } = shell;
  const rim = sprites.rims[wheel];
  if (!rim) return;
  const sweep = isDriven(wheel) ? Math.min(1.6, Math.abs(DY.w) * shell.FDT) : 0;
  const copies = blurCopies(sweep);
  const half = rim.r * stand.scale;
  ctx.save();
  ctx.translate(stand.x + geometry.cx * stand.scale, stand.y + geometry.cy * stand.scale);
  const picture = (kaliperTeker(sprites, wheel, geometry, stand.scale, 0, 0, car(), 0) ?? rim).cv;
  ctx.save();
  if (isDriven(wheel)) ctx.rotate(DY.ang);
  for (let copy = 0; copy <= copies; copy++) {
    drawCentred(ctx, picture, 0, 0, half);
    ctx.rotate(-sweep / (copies + 1));
    ctx.globalAlpha = 0.38;
  }
  ctx.restore();
  const skinsCaliper = sprites.kals[wheel];
  if (skinsCaliper) drawCentred(ctx, skinsCaliper.cv, 0, 0, skinsCaliper.r * stand.scale);
  ctx.restore();
}

/** The driven wheels ease towards the speed of the replay. */
export function turnWheels(dt: number): void {
  DY.w += (dynoOmega(dynoCur()) - DY.w) * Math.min(1, dt * WHEEL_EASE);
  DY.ang += DY.w * dt;
}

function drawCarOnRollers(r: Rect, floor: number): void {
  const { W, H, wr, wheels } = car();
  const scale = Math.min((r.w - 56) / W, (r.h - 90) / H);
  const lowest = Math.max(wheels[0][1], wheels[1][1]) + wr;
  // The tyres sink a little between the rollers.
  const stand = { x: r.x + (r.w - W * scale) / 2, y: floor + 5 - lowest * scale, scale };
  drawRollers(stand, floor);
  const sprites = ownSpritesAt(scale);
  const tyres = 2.2 * wr * scale;
  drawSteady(drawCarOnRollers, { ...r, y: stand.y, h: floor + 22 - stand.y }, () => {
    framedOval(r.x + r.w / 2, floor + 3, 0.46 * W * scale, 7, 'rgba(0,0,0,0.3)');
    drawStraps(stand, r, floor);
    shell.ctx.drawImage(sprites.body, stand.x, stand.y, W * scale, H * scale);
  });
  drawSteady(drawWheel, { ...r, y: floor + 8 - tyres, h: tyres }, () => {
    for (const [wheel, geometry] of wheelGeo().entries()) drawWheel(sprites, stand, geometry, wheel);
  });

  const now = DY.phase === RUNNING ? dynoCur() : null;
  dyGauge(r.x + r.w - 58, r.y + 56, 36, now ? rpmOf(now) : IDLE_NEEDLE, now ? gearShown(now) : 'N');
}

const floorOf = ({ y, h }: Rect): number => y + h - 34;

/** The scene without the car. */
export function drawEmptyStand(): void {
  saveAndClip(DYNO_SCENE, 12);
  drawHall();
  drawPlatform(floorOf(DYNO_SCENE));
  shell.ctx.restore();
  framed(DYNO_SCENE, 12, '', INK.faintLine, 1.5);
}

export function drawDynoCar(): void {
  if (composeSide()) drawCarOnRollers(DYNO_SCENE, floorOf(DYNO_SCENE));
  else writeCentred(_L('ARAÇ HAZIRLANIYOR…'), DYNO_SCENE, 13, INK.grey);
}
