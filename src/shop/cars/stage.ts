import { kaliperVitrin } from '../../carart/calipers/sharpRims';
import { saveAndClip } from '../../carart/photoFrame';
import { ORAN, oranK } from '../../carart/photoGeometry';
import type { PeerComposite } from '../../carart/state';
import { hexA } from '../../core/color';
import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import type { Job } from '../../core/job';
import { own } from '../../core/json';
import { starterPending } from '../../firstrun/flags';
import { unitSign } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import { HP_REAL } from '../../rules/carTables';
import { askLarge } from '../../shell/ask';
import { drawCovering } from '../../shell/draw/cover';
import { framed, slab } from '../../shell/draw/panels';
import { asKisa, fittedFont, widthOf, write, writeCentred, writeCut, writeFitted } from '../../shell/draw/text';
import { boldFont, font, setFont } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';
import { INK } from '../../shell/palette';
import { drawPart, rehearse } from '../../shell/rehearse';
import { Jobs } from '../../shell/spareTime';
import { shell } from '../../shell/state';
import { drawSteady } from '../../shell/steady';
import { CARSHOP_DESC } from '../../vehicle/carDescriptions.data';
import { CARS, tireBottom } from '../../vehicle/cars';
import { gearCountKey } from '../../vehicle/gears';
import { carZQR } from '../../vehicle/rating';
import { S } from '../../vehicle/state';
import { drawHall } from '../showroom/backdrop';
import { asCw, asGy, statBarWidth, statPanel } from '../showroom/layout';
import { asElips, asGolge } from '../showroom/shadow';
import { ASEC, asOn, asR } from '../showroom/state';
import { asRozetCiz } from '../showroom/strip';
import { shopStokTork, shownCar } from './catalogue';
import { shopVit } from './layout';
import { gyYedek } from './placeholder';
import { GYK } from './state';
import { stagePicture } from './warmUp';

// The stage: the car on show, its name and description, and its three stat bars.

const PLATE_FILL = 'rgba(12,17,26,0.94)';
const PLATE_EDGE = 'rgba(190,215,245,0.2)';
/** What fills a bar: horsepower, Nm, and the kilograms between an empty and a full bar of lightness. */
const FULL_BAR = { hp: 480, torque: 700, heavy: 2000, light: 1000 };

/** Draws the list layout's backdrop. */
function drawGaragePhoto(stage: Rect): void {
  framed(stage, 0, INK.well);
  if (!imgOk('garaj_bg')) return;
  drawCovering(img('garaj_bg'), stage);
  framed(stage, 0, 'rgba(0,0,0,0.45)');
}

/** The car that is being drawn, its big picture if there is one, its size, and how far below its top the floor is. */
const standing = { car: '', hero: null as PeerComposite | null, box: { x: 0, y: 0, w: 0, h: 0 }, floor: 0 };

const drawShadow = (hero = standing.hero): void => asGolge(CARS[standing.car], hero, standing.box, standing.floor);

function drawWheels(): void {
  const { car, hero, box } = standing;
  const C = CARS[car];
  if (hero) guard(kaliperVitrin, car, C, hero, box.x, box.y, box.w / C.W);
}

/** The big pictures whose mirror image, sharp rims and calipers have been made: together they take longer than a frame. */
const finished = new WeakSet<PeerComposite>();
const finishing = new Jobs();

const drawMirror = (): void => drawShadow();

function* finishPicture(hero: PeerComposite): Job<boolean> {
  yield* rehearse(() => [drawMirror, drawWheels].forEach(drawPart));
  // The player may have moved on meanwhile.
  if (standing.hero === hero) finished.add(hero);
  return true;
}

/** Until it is, the car stands there without them. */
const isFinished = (hero: PeerComposite): boolean =>
  finished.has(hero) || askLarge(finishing, standing.car, () => finishPicture(hero), false) === true;

function drawStandIn(): void {
  const { car, box, floor } = standing;
  if (!GYK.kat && (!asOn() || !gyYedek(car, box)))
    write(_L('yükleniyor…'), box.x + box.w / 2, floor - 40, font(13), INK.white, 'center');
}

function drawDescription(car: string, stage: Rect, panelLeft: number): void {
  const { ctx } = shell;
  const { label, mass, drive } = CARS[car];
  const x = stage.x + 22;
  const room = Math.max(120, panelLeft - x - 14);
  const titleFace = fittedFont(label, room, 24, 16);
  // A soft shadow alone would leave the name faint on the bright windows.
  setFont(ctx, titleFace);
  ctx.textAlign = 'left';
  ctx.textBaseline = 'middle';
  ctx.lineJoin = 'round';
  ctx.lineWidth = 4;
  ctx.strokeStyle = 'rgba(10,13,19,0.8)';
  ctx.strokeText(asKisa(label, room, titleFace), x, stage.y + 31);
  writeCut(label, x, stage.y + 31, titleFace, asOn() ? '#ffffff' : INK.gold, room);

  const description = _L(own(CARSHOP_DESC, car) ?? '');
  const figures = `${mass} ${unitSign('kg')} · ${drive.toUpperCase()} · ${gearCountKey(car)}${_L(' ileri · ZQR ')}${carZQR(car)}`;
  const face = fittedFont(description, room, 12, 9, 0.5, font);
  const textWidth = Math.min(room, Math.max(widthOf(description, face), widthOf(figures, font(11))));
  slab(stage.x + 14, stage.y + 48, textWidth + 16, 44, 8, PLATE_FILL, PLATE_EDGE);
  writeCut(description, x, stage.y + 62, face, INK.white, room);
  writeCut(figures, x, stage.y + 80, font(11), '#aab6c8', room);
}

function drawStat(stage: Rect, row: number, label: string, share: number, value: string, colour: string): void {
  const length = statBarWidth(stage);
  const x = statPanel(stage).x + 98;
  const y = stage.y + 31 + row * 22;
  writeFitted(label, x - 8, y, 10, '#aab6c8', 'right', 84);
  slab(x, y - 4, length, 8, 4, 'rgba(255,255,255,0.12)');
  slab(x, y - 4, Math.max(8, length * Math.min(1, share)), 8, 4, colour);
  write(value, x + length + 8, y, boldFont(12), INK.white);
}

function drawStats(car: string, stage: Rect): void {
  const hp = own(HP_REAL, car) ?? 80;
  const torque = shopStokTork(car);
  const { mass } = CARS[car];
  const lightness = Math.max(0.1, (FULL_BAR.heavy - mass) / FULL_BAR.light);
  framed(statPanel(stage), 10, PLATE_FILL, PLATE_EDGE);
  drawStat(stage, 0, _L('GÜÇ'), hp / FULL_BAR.hp, hp + _L(' BG'), INK.orange);
  drawStat(stage, 1, _L('TORK SINIFI'), torque / FULL_BAR.torque, `${torque} ${unitSign('Nm')}`, INK.gold);
  drawStat(stage, 2, _L('HAFİFLİK'), lightness, `${mass} ${unitSign('kg')}`, INK.teal);
}

function drawTutorialNotice(stage: Rect): void {
  const r = { x: stage.x + 14, y: stage.y + stage.h - 112, w: stage.w - 28, h: 38 };
  const colour = asR('uyari', INK.gold);
  const pulse = 0.62 + 0.38 * (0.5 + 0.5 * Math.sin(3 * S.time));
  framed(r, 10, asR('uyariZ', 'rgba(40,30,10,0.94)'), hexA(colour, pulse), 2);
  writeCentred(_L('🏁 Önce eğitimi bitir — sonunda ilk aracını giriş paranınla satın alacaksın.'), r, 13, colour);
}

/** The car, its wheels and its shadow step to the next pixel together. */
const onPixels = (at: number): number => Math.round(at * shell.RS) / shell.RS;

/** The car with all that goes with it, from the corner of its picture. */
function drawStanding(): void {
  const { hero, box, floor } = standing;
  const isWhole = hero !== null && isFinished(hero);
  if (asOn()) drawShadow(isWhole ? hero : null);
  else asElips(box.w / 2, floor + 4, 0.42 * box.w, 10, 0.45, 0.45);
  if (hero) shell.ctx.drawImage(hero.hi ?? hero.cv, 0, 0, box.w, box.h);
  else drawStandIn();
  if (isWhole) drawWheels();
}

function drawCar(): void {
  const car = shownCar();
  const C = CARS[car];
  const stage = shopVit();
  const floor = asOn() ? asGy(stage) : stage.y + 0.8 * stage.h;
  const w = (asOn() ? asCw(stage) : 0.81 * stage.w) * oranK(C, ORAN.vit);
  const scale = w / C.W;
  const h = C.H * scale;
  const x = onPixels(stage.x + (stage.w - w) / 2 + (asOn() ? ASEC.dx : 0));
  const y = onPixels(floor - tireBottom(C) * scale);
  Object.assign(standing, { car, hero: stagePicture(car), box: { x: 0, y: 0, w, h }, floor: floor - y });
  // The shadow is wider than the car, and the mirror image ends with the stage.
  const area = { x: -0.1 * w, y: 0, w: 1.2 * w, h: stage.y + stage.h - y };
  drawSteady(drawCar, area, drawStanding, x, y);
}

function drawAboutCar(): void {
  const car = shownCar();
  const stage = shopVit();
  drawDescription(car, stage, statPanel(stage).x);
  drawStats(car, stage);
  if (asOn()) asRozetCiz(car, stage);
}

function drawFacts(): void {
  const stage = shopVit();
  drawSteady(drawFacts, { ...stage, h: 124 }, drawAboutCar);
  if (starterPending()) drawTutorialNotice(stage);
}

/** The stage without the car. */
export function drawEmptyStage(): void {
  const stage = shopVit();
  saveAndClip(stage, 14);
  if (asOn()) drawHall();
  else drawGaragePhoto(stage);
  shell.ctx.restore();
  framed(stage, 14, '', INK.line, 1.5);
}

/** A clip on whole pixels costs nothing. It spares the stage's edge. */
function clipToStage(): void {
  const { x, y, w, h } = shopVit();
  const [left, top] = [onPixels(x + 1), onPixels(y + 1)];
  shell.ctx.beginPath();
  shell.ctx.rect(left, top, onPixels(x + w - 1) - left, onPixels(y + h - 1) - top);
  shell.ctx.clip();
}

export function drawStage(): void {
  shell.ctx.save();
  clipToStage();
  drawPart(drawCar);
  shell.ctx.restore();
  drawPart(drawFacts);
}
