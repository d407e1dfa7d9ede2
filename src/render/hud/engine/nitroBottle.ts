/** The nitro bottle under the cutaway, which is also its button. */

import type { Rect } from '../../../core/geometry';
import { grown } from '../../../core/geometry';
import { lerp } from '../../../core/math';
import { MPR } from '../../../drive/netRace';
import { decimalText } from '../../../i18n/figures';
import { _L } from '../../../i18n/text';
import { roundRect } from '../../../shell/canvas';
import { disc, fillPath, radialGradient, standAt, strokePath, tint } from '../../../shell/draw/shapes';
import { label } from '../../../shell/draw/text';
import { boldFont } from '../../../shell/fonts';
import { keptPicture } from '../../../shell/keptPicture';
import { shell } from '../../../shell/state';
import { NOS_DUR } from '../../../vehicle/constants';
import { ENGBOX } from '../../../vehicle/controlLayout';
import { S } from '../../../vehicle/state';
import { keptGradient } from '../../bake';
import { across, casting, down, evenly, fillRounded, ROD } from '../materials';
import { DIM, throb } from '../style';

/** Where the panel puts the cutaway's space, and the cutaway's corner in that space. */
export const CUTAWAY_FRAME = { x: 14, y: 50, scale: 0.78 };
export const NOS_CUT = { cx: 6, cy: 8 };

/** From the cutaway's corner. */
const TUBE = { x: 2, y: 228, w: 280, h: 72 };
const RADIUS = TUBE.h / 2;
const MIDDLE_Y = TUBE.y + RADIUS;
const OUTLET = { x: TUBE.x + TUBE.w - 14, y: MIDDLE_Y - 0.28 * TUBE.h };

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
  return keptGradient(`nitro${colours[0]}`, () => down(TUBE, evenly(...colours)));
}

const LOOKS = {
  live: {
    body: shading('#123c78', '#6cc0ff', '#2a86e0', '#1a5fb4', '#0b2650', '#1c5596'),
    hose: '#7f8da3',
    tag: '#8fd0ff',
  },
  idle: {
    body: shading('#0d2340', '#3e6c9c', '#214a78', '#17365c', '#08162b', '#122d4e'),
    hose: '#46536a',
    tag: '#6485a8',
  },
  used: { body: shading('#20252e', '#667182', '#454e5c', '#333a46', '#14181f', '#2a303a'), hose: '#3a424e', tag: DIM },
};
/** The bottle's parts from left to right: the cylinder with two straps, its neck, and the valve. */
const CYLINDER = { ...TUBE, w: TUBE.w - 26 };
const STRAPS = [24, 206];
const TEXT_X = TUBE.x + 121;
const BRASS = evenly('#6b4a16', '#ffe6a3', '#c9973a', '#7a5518', '#3a280a');
const gasPaint = shading('rgba(170,225,255,0.95)', 'rgba(90,180,255,0.75)');
const mistPaint = keptGradient('nitroMist', () =>
  radialGradient(0, 0, 1, 16, [
    [0, 'rgba(120,200,255,0.7)'],
    [1, 'rgba(120,200,255,0)'],
  ]),
);

function traceCylinder(): void {
  const { ctx } = shell;
  ctx.beginPath();
  ctx.roundRect(CYLINDER.x, CYLINDER.y, CYLINDER.w, CYLINDER.h, [14, RADIUS, RADIUS, 14]);
}

function drawBurnGauge(): void {
  const { ctx } = shell;
  ctx.save();
  traceCylinder();
  ctx.clip();
  // Not a `box`, which would bake the gradient anew for every width.
  ctx.fillStyle = gasPaint();
  ctx.fillRect(TUBE.x, TUBE.y, CYLINDER.w * (S.nosDelay > 0 ? 1 : Math.max(0, S.nosT / NOS_DUR)), TUBE.h);
  ctx.restore();
}

function write(text: string, colour: string): void {
  label(text, TEXT_X, MIDDLE_Y + 2, boldFont(30), colour, 'center', STRAPS[1] - STRAPS[0] - 24);
}

function drawState(offered: boolean): void {
  if (S.nosOn) write(S.nosDelay > 0 ? 'N₂O …' : `N₂O  ${decimalText(Math.max(0, S.nosT), 1)}`, '#06263f');
  else if (offered) write(_L('N₂O — BAS!'), '#eaf6ff');
  else if (S.nos <= 0) write('N₂O ✓', '#b4bdca');
  else if (S.running) write(_L('N₂O — BAS'), '#eaf6ff');
  else write('N₂O', '#a9bdd6');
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

function paintValve(): void {
  const neck = { x: CYLINDER.x + CYLINDER.w - 6, y: MIDDLE_Y - 12, w: 26, h: 24 };
  const outlet = { x: OUTLET.x - 5, y: OUTLET.y, w: 10, h: 14 };
  const wheel = { x: TUBE.x + TUBE.w - 7, y: MIDDLE_Y - 19, w: 9, h: 38 };
  fillRounded(outlet, 2, across(outlet, BRASS));
  fillRounded(neck, 3, down(neck, BRASS));
  fillRounded(wheel, 4, down(wheel, ROD));
}

function paintBottle(): void {
  const look = lookNow();
  paintValve();
  traceCylinder();
  casting(isLive() ? '#3c8cff' : '#000', 10, 0, () => fillPath(look.body()));
  fillPath(
    across(CYLINDER, [
      [0, 'rgba(0,0,0,0.4)'],
      [0.08, 'rgba(0,0,0,0)'],
      [0.86, 'rgba(0,0,0,0)'],
      [1, 'rgba(0,0,0,0.45)'],
    ]),
  );
  for (const x of STRAPS) {
    const strap = { x: TUBE.x + x, y: TUBE.y - 2, w: 12, h: TUBE.h + 4 };
    casting('#000', 3, 0, () => fillRounded(strap, 2.5, down(strap, ROD)));
  }
  if (!S.nosOn) casting('rgba(0,10,30,0.9)', 3, 2, () => drawState(onOffer()));
  label(_L('NİTRO'), TUBE.x + 4, TUBE.y - 9, boldFont(15), look.tag, 'left', 44);
}

const drawBottle = keptPicture(grown(TUBE, 16), paintBottle);

/** The bottle, with its hose led to a point of the engine: the middle of its underside unless another is given. */
export function drawNitroKit(hoseX = 150, hoseY = 200): void {
  const look = lookNow();
  if (isLive()) {
    roundRect(CYLINDER.x - 6, CYLINDER.y - 6, CYLINDER.w + 12, CYLINDER.h + 12, 26);
    tint('rgb(60,140,255)', 0.04 + 0.14 * throb(onOffer() ? 12 : 6));
  }
  drawBottle(look, onOffer(), Boolean(S.nosOn));
  if (S.nosOn) {
    drawBurnGauge();
    drawState(false);
  }
  drawHose(look.hose, hoseX, hoseY);
}
