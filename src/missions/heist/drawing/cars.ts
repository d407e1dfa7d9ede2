/** What the heist adds to the crew's and the police's cars in the traffic. */

import type { Traffic } from '../../../drive/types/traffic';
import { _L } from '../../../i18n/text';
import { groundRow } from '../../../render/cars/parts';
import { laneGroundY } from '../../../render/lanes';
import { render } from '../../../render/state';
import { box, polygon } from '../../../shell/draw/shapes';
import { caption, lettered } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { ART_SCALE } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import type { Car } from '../../../vehicle/cars';
import { S } from '../../../vehicle/state';
import { lampGlow, PLAIN_BAR, turnBody } from '../../chase/looks/patrol';
import { PATROL_LETTERING } from '../../chase/patrolCar';
import { blink } from '../../chase/view';
import { isHeistCar } from '../cars';
import { MSN3 } from '../state';
import { MSN3_CFG as C } from '../tuning.data';
import type { Bot, Cop, HeistCar, Phase } from '../types';
import { msn3CopFxDraw } from './debris';
import { drawPartner } from './throw';

/**
 * A lamp is `lit` in its own half of the flash, `faint` in the other one's, and `off` while the
 * bar is dark.
 */
const RED = { lit: '#ff3b30', faint: 'rgba(255,59,48,0.25)', off: 'rgba(120,20,16,0.6)' };
const BLUE = {
  lit: '#408cff',
  faint: 'rgba(64,140,255,0.25)',
  off: 'rgba(20,50,120,0.6)',
};
const ALARMED: readonly Phase[] = ['fren', 'drop', 'pull', 'release'];

/**
 * Matched by identity of the traffic record, so a copy of the entry would find nothing.
 */
function copOf(car: Traffic): Cop | null {
  for (const cop of MSN3.cops) if (cop.tr === car) return cop;
  return null;
}

function botOf(car: Traffic): Bot | null {
  for (const bot of MSN3.bots) if (bot.tr === car) return bot;
  return null;
}

/** Scales what is drawn next about a point. */
function scaleAbout(x: number, y: number, scaleX: number, scaleY: number): void {
  // The offset keeps the point itself in place: mirrored about x = 50, the shift is 100, so 50
  // stays at 50 and 60 lands on 40. The change stays on the context for whatever is drawn next.
  shell.ctx.transform(scaleX, 0, 0, scaleY, x * (1 - scaleX), y * (1 - scaleY));
}

/** A crashed car hops, stands up on one wheel, and is squeezed in place of a turn. */
function crashPose({ hop, rot, ys }: HeistCar, liftDir: number, scale: number, car: Car): void {
  const { ctx } = shell;
  ctx.translate(0, (-hop * scale) / ART_SCALE);
  if (rot) {
    // The pivot is one wheel's foot on the ground row, measured from the body's origin. Moving
    // there and back round the turn keeps that foot in place while the rest of the car swings
    // about it.
    const x = (car.wheels[liftDir > 0 ? 1 : 0][0] - car.ox) * scale;
    const y = (groundRow(car) - car.oy) * scale;
    ctx.translate(x, y);
    ctx.rotate(rot);
    ctx.translate(-x, -y);
  }
  // Canvas transforms reach the drawing in reverse order, so the body is squeezed along its own
  // length first, then tilted, then lifted.
  squeeze(ys, scale, car);
}

function squeeze(breadth: number, scale: number, car: Car): void {
  // A breadth of 0 counts as none given, since scaling by it would flatten the body to nothing. A
  // negative one mirrors the car about its middle.
  if (breadth && breadth !== 1) scaleAbout((car.W / 2 - car.ox) * scale, 0, breadth, 1);
}

/** Before the body is drawn. */
export function msn3TrfXf(entry: Traffic, scale: number, car: Car): void {
  if (!isHeistCar(entry)) return;
  if (C.copOpak) shell.ctx.globalAlpha = render.RC_GA;
  const cop = entry.msn3 === 'cop' ? copOf(entry) : null;
  if (entry.msn3 === 'cop') {
    // Scaling about the ground row keeps the wheels on the road at any size. Coming first, it also
    // scales the hop and the tilt of a crash.
    scaleAbout((car.W / 2 - car.ox) * scale, (groundRow(car) - car.oy) * scale, C.copBoyK, C.copBoyK);
  }
  if (cop?.cr) {
    crashPose(entry, cop.cr.liftDir, scale, car);
    // The crash pose has already used `rot` as its tilt, so `turnBody` must not apply it again.
    return;
  }
  if (cop?.ram) squeeze(entry.ys, scale, car);
  turnBody(entry.rot, scale, car);
}

/** A car that has turned away is its mirror image, in which the lettering must still be read from left to right. */
function turnLetteringBack(body: HTMLCanvasElement, scale: number, { W, ox, oy }: Car): void {
  const { x, y, w, h } = PATROL_LETTERING;
  // Canvas pixels per pixel of the car's picture: with a body twice as wide as `W`, lettering at x
  // = 100 is read from 200.
  const k = body.width / W;
  const middle = (x + w / 2 - ox) * scale;
  scaleAbout(middle, 0, -1, 1);
  shell.ctx.drawImage(body, x * k, y * k, w * k, h * k, (x - ox) * scale, (y - oy) * scale, w * scale, h * scale);
  // A mirror undoes itself, so this gives the light bar and the lamps the transform they had
  // before.
  scaleAbout(middle, 0, -1, 1);
}

function drawLightBar(entry: HeistCar, scale: number, { bar = PLAIN_BAR, ox, oy }: Car): void {
  const [x, y] = [(bar.x0 - ox) * scale, (bar.y0 - oy) * scale];
  const [half, height] = [((bar.x1 - bar.x0) * scale) / 2, (bar.y1 - bar.y0) * scale];
  if (copOf(entry)?.crashed || !ALARMED.includes(MSN3.ph)) {
    box(RED.off, x, y, half, height);
    box(BLUE.off, x + half, y, half, height);
    return;
  }
  // The sine changes sign every π / 9, about 0.35 seconds, and the colours swap with it. The 1.7
  // puts a `cop3` car about 0.19 seconds ahead, so that the bars don't all flash together.
  const red = Math.sin(9 * S.time + (entry.cop3 ? 1.7 : 0)) > 0;
  // Centred on the lit half: with `half` at 20, red glows 10 from the bar's left end and blue 30.
  // It comes before the boxes, which would otherwise be covered by it.
  lampGlow(red ? RED.lit : BLUE.lit, x + half * (red ? 0.5 : 1.5), y + height / 2, (13 * scale) / ART_SCALE);
  box(red ? RED.lit : RED.faint, x, y, half, height);
  box(red ? BLUE.faint : BLUE.lit, x + half, y, half, height);
}

function drawBrakeLamp({ tailP: [x, y] }: Car, k: number): void {
  box('#ff2a1c', (x - 3) * k, (y - 3.2) * k, 10 * k, 6.4 * k);
}

/** An arrow over the roof, and the driver's name. */
function drawBadge(entry: HeistCar, scale: number, car: Car): void {
  const k = scale / ART_SCALE;
  const x = (car.W / 2 - car.ox) * scale;
  // The roof is reckoned from the higher wheel, as y grows downwards: a hub at 200 with a radius
  // of 30 gives 200 − 126 = 74, before the origin is taken off.
  const y = (Math.min(car.wheels[0][1], car.wheels[1][1]) - 4.2 * car.wr - car.oy) * scale;
  const bot = botOf(entry);
  const colour = bot && bot.stumble > 0 ? 'rgba(255,159,67,0.85)' : 'rgba(79,209,255,0.75)';
  polygon(colour, [x - 6 * k, y - 10 * k, x + 6 * k, y - 10 * k, x, y - 2 * k]);
  if (!bot) return;
  const face = boldFont(Math.max(7, Math.round(9 * k)));
  lettered(() => caption(_L(bot.ad), x, y - 13 * k, face, '#e8eef7', 'center'));
}

/** After the body. */
export function msn3TrfDeco(entry: Traffic, scale: number, car: Car, body: HTMLCanvasElement): void {
  if (!isHeistCar(entry)) return;
  const k = scale / ART_SCALE;
  // Must come before the bar and the lamps, which would otherwise be painted over by the piece of
  // body copied here.
  if (entry.ys < 0) turnLetteringBack(body, scale, car);
  if (entry.msn3 === 'cop') drawLightBar(entry, scale, car);
  else drawBadge(entry, scale, car);
  if (!entry.brk) return;
  const [tailX, tailY] = car.tailP;
  if (entry.msn3 === 'cop') lampGlow('#ff3228', (tailX - 3) * k, tailY * k, 20 * k);
  drawBrakeLamp(car, k);
}

/** A police car is about to cut in before the container. */
function drawWarning({ lane }: HeistCar, x: number, scale: number, car: Car): void {
  const k = scale / ART_SCALE;
  // Here `x` has to be added, because camera space doesn't start at the car's origin as it does
  // for the decoration.
  const middle = x + (car.W / 2 - car.ox) * scale;
  const face = boldFont(Math.round(Math.max(12, 20 * k)));
  caption('!', middle, laneGroundY(lane) - 70 * Math.max(0.7, k), face, '#ff4d3f', 'center');
}

/** In camera space, right after the car. */
export function msn3TrfFx(entry: Traffic, x: number, y: number, scale: number, car: Car): void {
  if (!isHeistCar(entry)) return;
  if (entry.msn3 === 'bot') {
    // Tied to the first bot alone, so the partner isn't drawn again for each of the others; with
    // no bots nothing matches.
    if (entry === MSN3.bots[0]?.tr) drawPartner(x, y, scale, car);
    return;
  }
  const cop = copOf(entry);
  if (!cop) return;
  msn3CopFxDraw(cop);
  if (cop.ahead && blink(12)) drawWarning(entry, x, scale, car);
}
