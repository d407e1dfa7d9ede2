/** The nitro bottle under the cutaway, which is also its button. */

import type { Rect } from '../../../core/geometry';
import { lerp } from '../../../core/math';
import { _L } from '../../../i18n/text';
import { MPR } from '../../../multiplayer/state';
import { roundRect } from '../../../shell/canvas';
import type { Stops } from '../../../shell/draw/shapes';
import {
  box,
  disc,
  fillPath,
  plate,
  radialGradient,
  standAt,
  strokePath,
  tint,
  verticalGradient,
} from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { keptPicture } from '../../../shell/keptPicture';
import { shell } from '../../../shell/state';
import { NOS_DUR } from '../../../vehicle/constants';
import { ENGBOX } from '../../../vehicle/controlLayout';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { DIM, GREY, throb } from '../style';

/** Where the panel puts the cutaway's space, and the cutaway's corner in that space. */
export const CUTAWAY_FRAME = { x: 14, y: 50, scale: 0.78 };
export const NOS_CUT = { cx: 6, cy: 8 };

/** From the cutaway's corner. */
const TUBE = { x: 2, y: 228, w: 280, h: 72 };
const RADIUS = TUBE.h / 2;
const MIDDLE_X = TUBE.x + TUBE.w / 2;
const MIDDLE_Y = TUBE.y + RADIUS;
const OUTLET = { x: TUBE.x + TUBE.w - 2, y: MIDDLE_Y - 0.28 * TUBE.h };

/** The nitro bottle, which is its button. */
export function nosTubeRect(): Rect {
  const scale = CUTAWAY_FRAME.scale * ENGBOX.s;
  return {
    x: ENGBOX.x + CUTAWAY_FRAME.x * ENGBOX.s + (NOS_CUT.cx + TUBE.x) * scale,
    y: ENGBOX.y + CUTAWAY_FRAME.y * ENGBOX.s + (NOS_CUT.cy + TUBE.y) * scale,
    w: TUBE.w * scale,
    h: TUBE.h * scale,
  };
}

function shading(...colours: string[]): () => CanvasGradient {
  const stops: Stops = colours.map((colour, index) => [index / (colours.length - 1), colour]);
  return keptGradient(`nitro${colours[0]}`, () => verticalGradient(TUBE.y, TUBE.y + TUBE.h, stops));
}

const FITTINGS = { glint: 'rgba(255,255,255,0.3)', knob: GREY, outlet: '#9fb0c8', hose: '#46536a' };
const LOOKS = {
  live: { ...FITTINGS, body: shading('#2f7fd0', '#3f9be6', '#173d72'), outline: '#8fd0ff', tag: '#8fd0ff' },
  idle: { ...FITTINGS, body: shading('#24486e', '#2c5a86', '#12283f'), outline: '#0e2748', tag: '#46617e' },
  used: {
    glint: 'rgba(255,255,255,0.1)',
    knob: '#6a7484',
    outlet: '#6a7484',
    hose: '#3a424e',
    body: shading('#4a5262', '#5a6474', '#3a424e'),
    outline: '#2a323e',
    tag: DIM,
  },
};
const gasPaint = shading('rgba(170,225,255,0.95)', 'rgba(90,180,255,0.75)');
const mistPaint = keptGradient('nitroMist', () =>
  radialGradient(0, 0, 1, 16, [
    [0, 'rgba(120,200,255,0.7)'],
    [1, 'rgba(120,200,255,0)'],
  ]),
);

const traceTube = (): void => roundRect(TUBE.x, TUBE.y, TUBE.w, TUBE.h, RADIUS);

function drawBurnGauge(): void {
  const { ctx } = shell;
  ctx.save();
  ctx.clip();
  box(gasPaint(), TUBE.x, TUBE.y, TUBE.w * (S.nosDelay > 0 ? 1 : Math.max(0, S.nosT / NOS_DUR)), TUBE.h);
  ctx.restore();
}

function write(text: string, colour: string): void {
  label(text, MIDDLE_X, MIDDLE_Y, boldFont(26), colour, 'center', TUBE.w - 90);
}

function drawState(offered: boolean): void {
  if (S.nosOn) write(S.nosDelay > 0 ? 'N₂O …' : `N₂O  ${Math.max(0, S.nosT).toFixed(1)}`, '#06263f');
  else if (offered) write(_L('N₂O — BAS!'), '#eaf6ff');
  else if (S.nos <= 0) write('N₂O ✓', '#8a94a4');
  else if (S.running) write(_L('N₂O — BAS'), '#eaf6ff');
  else write('N₂O', '#7f93ad');
}

function drawHose(colour: string, endX: number, endY: number): void {
  const { ctx } = shell;
  const bendX = OUTLET.x + 12;
  ctx.beginPath();
  ctx.moveTo(OUTLET.x, OUTLET.y);
  ctx.quadraticCurveTo(bendX, endY, endX, endY);
  strokePath('#2c3648', 5);
  strokePath(colour, 2.5);
  if (!S.nosOn) return;

  standAt(endX, endY);
  disc(mistPaint(), 0, 0, 16);
  ctx.restore();
  for (let bubble = 0; bubble < 6; bubble++) {
    const along = (2.4 * S.time + bubble / 6) % 1;
    const x = lerp(lerp(OUTLET.x, bendX, along), lerp(bendX, endX, along), along);
    const y = lerp(lerp(OUTLET.y, endY, along), endY, along);
    ctx.globalAlpha = 0.45 + 0.5 * Math.sin(Math.PI * along);
    disc('rgb(150,210,255)', x, y, 2.6);
  }
  ctx.globalAlpha = 1;
}

/** A reflex nitro of a networked race waits to be taken. */
const onOffer = (): boolean => MPR.on && MPR.green && MPR.rfn?.st === 2;
const isLive = (): boolean => Boolean(S.nosOn) || onOffer() || (S.running && S.nos > 0);
const lookNow = () => (S.nos <= 0 && !S.nosOn ? LOOKS.used : isLive() ? LOOKS.live : LOOKS.idle);

function paintBottle(): void {
  const look = lookNow();
  traceTube();
  fillPath(look.body());
  if (S.nosOn) drawBurnGauge();
  strokePath(look.outline, isLive() ? 2.5 : 1.5);
  plate(look.glint, TUBE.x + RADIUS, TUBE.y + 0.16 * TUBE.h, TUBE.w - 2 * RADIUS - 8, 0.11 * TUBE.h, 3);
  disc(look.knob, TUBE.x + 0.55 * RADIUS, MIDDLE_Y, 0.62 * RADIUS);
  plate(look.outlet, TUBE.x + TUBE.w - 6, MIDDLE_Y - 0.18 * TUBE.h, 10, 0.36 * TUBE.h, 2);
  drawState(onOffer());
  label(_L('NİTRO'), MIDDLE_X, TUBE.y - 8, boldFont(12), look.tag);
}

const drawRestingBottle = keptPicture({ x: TUBE.x, y: TUBE.y - 16, w: TUBE.w + 4, h: TUBE.h + 16 }, paintBottle);

/** The bottle, with its hose led to a point of the engine: the middle of its underside unless another is given. */
export function drawNitroKit(hoseX = 150, hoseY = 200): void {
  const look = lookNow();
  if (isLive()) {
    roundRect(TUBE.x - 6, TUBE.y - 6, TUBE.w + 12, TUBE.h + 12, RADIUS + 6);
    tint('rgb(60,140,255)', 0.1 + 0.14 * throb(onOffer() ? 12 : 6));
  }
  if (S.nosOn) paintBottle();
  else drawRestingBottle(look, onOffer());
  drawHose(look.hose, hoseX, hoseY);
}
