/** The logo rises out of the sea, and the water runs off it. */

import type { Rect } from '../../core/geometry';
import { guard } from '../../core/guard';
import { TAU } from '../../core/math';
import { between } from '../../core/random';
import { _L } from '../../i18n/text';
import { keptGradient } from '../../render/bake';
import { LIGHT } from '../../render/hud/style';
import { box, disc, oval, standAt, strokePath, verticalGradient } from '../../shell/draw/shapes';
import { label } from '../../shell/draw/text';
import { boldFont } from '../../shell/fonts';
import { img, imgOk } from '../../shell/images';
import { shell } from '../../shell/state';
import { S } from '../../vehicle/state';
import type { Ring, Speck, Stream } from './reel';
import { INTRO, PHASE, stepAll } from './reel';
import { introLampDraw } from './seafront';
import { introSplashSfx } from './sounds';
import { G } from './stage';

/**
 * Ceilings on what is alive at once. A full list turns new drops or rings away and leaves the old
 * ones to finish.
 */
const MOST = { drops: 160, rings: 60 };
const COUNT = { streams: 12, rings: 10, foam: 26 };
/** How long each lasts, s. */
const SECONDS = { foam: 1.3, ring: 0.9, burst: 0.75, curtain: 0.7 };
/**
 * In design units per second squared, like the speeds of the drops.
 */
const GRAVITY = 980;

/**
 * Sets up the splash for the rise. It runs as the launch shot ends, so streams, rings and foam are
 * in place when introSplashTick first steps them. Streams start up to 40 units above the logo's
 * top and so appear one after another.
 */
export function introSplashStart(): void {
  const { x, w } = G.logo;
  INTRO.foamT = SECONDS.foam;
  INTRO.spl = [];
  INTRO.sheets = Array.from({ length: COUNT.streams }, () => ({
    x: x + w * between(0.05, 0.95),
    y: between(-40, 0),
    w: between(2.5, 8.5),
    len: between(30, 90),
    v: between(110, 240),
    a: between(0.35, 0.65),
  }));
  // One ring in the middle of each tenth of the logo's width. A start time below 0 lets some live
  // up to 0.2 s longer, so they do not all vanish together.
  INTRO.rings = Array.from({ length: COUNT.rings }, (_, i) => ({
    x: x + (w * (i + 0.5)) / COUNT.rings,
    y: between(2, 10),
    t: between(-0.2, 0),
    r0: between(12, 28),
  }));
  guard(introSplashSfx);
}

/**
 * Drops fly away from the nearer side of the logo, and more weakly as the burst goes on: at 0.55 s
 * the upward speed is halved. The burst ends at 0.75 s, before either factor could turn negative.
 */
function throwDrop(): void {
  const along = Math.random();
  INTRO.spl.push({
    x: G.logo.x - 10 + (G.logo.w + 20) * along,
    y: -2,
    vx: (along < 0.5 ? -1 : 1) * between(40, 260) * (1 - INTRO.pt / 0.9) + between(-30, 30),
    vy: -between(200, 720) * (1 - INTRO.pt / 1.1),
    r: between(1.4, 5),
  });
}

function fall(drop: Speck, dt: number): boolean {
  drop.vy += GRAVITY * dt;
  drop.x += drop.vx * dt;
  drop.y += drop.vy * dt;
  // A drop is done when it is falling and has reached the water line. About half of those leave a
  // ring, wider for a bigger drop, as long as there is room.
  if (drop.vy <= 0 || drop.y < 0) return true;
  if (Math.random() < 0.5 && INTRO.rings.length < MOST.rings) {
    INTRO.rings.push({ x: drop.x, y: between(2, 8), t: 0, r0: 2 + 2 * drop.r });
  }
  return false;
}

function runDown(stream: Stream, dt: number): boolean {
  stream.y += stream.v * dt;
  // y is the head of the stream, counted from the logo's top. The stream lives on until its tail
  // has passed the logo's lower edge too.
  return stream.y - stream.len <= G.logo.h;
}

function spread(ring: Ring, dt: number): boolean {
  ring.t += dt;
  return ring.t <= SECONDS.ring;
}

export function introSplashTick(dt: number): void {
  const bursting = INTRO.ph === PHASE.rise && INTRO.pt < SECONDS.burst;
  // Fourteen drops a frame for the first 0.3 s, then five until the burst is over. Drops in the
  // air go on falling after that.
  const drops = !bursting ? 0 : INTRO.pt < 0.3 ? 14 : 5;
  for (let i = 0; i < drops && INTRO.spl.length < MOST.drops; i++) throwDrop();
  stepAll(INTRO.spl, dt, fall);
  stepAll(INTRO.sheets, dt, runDown);
  stepAll(INTRO.rings, dt, spread);
  INTRO.foamT = Math.max(0, INTRO.foamT - dt);
}

/**
 * Without the picture the name is written out over a red bar, in a size taken from the logo's
 * width.
 */
function drawLogo({ x, y, w, h }: Rect): void {
  if (imgOk('intro_logo')) {
    shell.ctx.drawImage(img('intro_logo'), x, y, w, h);
    return;
  }
  const type = boldFont(Math.round(0.16 * w));
  label(_L('TOR'), x + w / 2, y + 0.32 * h, type, LIGHT);
  label(_L('VESSA'), x + w / 2, y + 0.68 * h, type, LIGHT);
  box('#c9303a', x + 0.15 * w, y + 0.85 * h, 0.7 * w, 0.05 * h);
}

/** From a stream's tail at y -1 to its head at 0. */
const streamPaint = keptGradient('film:stream', () =>
  verticalGradient(-1, 0, [
    [0, 'rgba(200,230,255,0)'],
    [1, 'rgb(210,235,255)'],
  ]),
);

function drawRunOff({ x, y, w, h }: Rect): void {
  const { ctx } = shell;
  if (INTRO.ph === PHASE.rise && INTRO.pt < SECONDS.curtain) {
    const drained = INTRO.pt / SECONDS.curtain;
    ctx.globalAlpha = 0.42 * (1 - drained);
    // The sheet of water slides down by the share that has drained and pales as it goes. The clip
    // set by drawRisingLogo cuts off what hangs below the water line.
    box('rgb(170,210,240)', x, y + h * drained, w, h);
    ctx.globalAlpha = 1;
  }
  for (const stream of INTRO.sheets) {
    if (stream.y <= 0) continue;
    // Keeps a stream from showing above the logo. With its head at 15 and a length of 60, a
    // quarter is drawn, from -0.25 to 0 in the stretched context, which is 15 units.
    const shown = Math.min(1, stream.y / stream.len);
    standAt(stream.x, y + stream.y);
    ctx.scale(1, stream.len);
    ctx.globalAlpha = stream.a;
    box(streamPaint(), -stream.w / 2, -shown, stream.w, shown);
    ctx.restore();
    oval('rgba(255,240,230,0.55)', stream.x, y + stream.y, 0.45 * stream.w, 0.8 * stream.w);
  }
}

// From here on y counts from the water line.

function drawFoam({ x, w }: Rect): void {
  const strength = INTRO.foamT / SECONDS.foam;
  const ms = S.time * 1000;
  shell.ctx.globalAlpha = 0.75 * strength;
  for (let i = 0; i < COUNT.foam; i++) {
    // Each blob swells and shrinks at its own point of the sine, and all of them shrink to half as
    // the foam dies.
    const r = (4 + 3 * Math.sin(1.7 * i + ms / 130)) * (0.5 + 0.5 * strength);
    oval(
      'rgb(235,245,255)',
      x - 24 + ((w + 48) * i) / (COUNT.foam - 1),
      2.5 * Math.sin(2.3 * i + ms / 90),
      1.8 * r,
      0.7 * r,
    );
  }
  shell.ctx.globalAlpha = 1;
}

function drawSpray(): void {
  if (INTRO.foamT > 0) drawFoam(G.logo);
  for (const { x, y, vx, vy, r } of INTRO.spl) {
    // A drop is drawn out along its flight, in a breath of mist, and catches the low sun.
    const flight = Math.atan2(vy, vx);
    // Roughly the way covered in 16 ms: a drop of radius 4 at 500 units a second is drawn with 2 +
    // 8 = 10.
    const length = 0.5 * r + 0.016 * Math.hypot(vx, vy);
    oval('rgba(255,214,200,0.05)', x, y, 3 * length + 8, 4 * r, flight);
    oval('rgba(255,226,214,0.55)', x, y, length, 0.42 * r, flight);
    disc('rgba(255,250,235,0.95)', x - 0.15 * r, y - 0.15 * r, 0.26 * r);
  }
}

function drawRipples(): void {
  const { ctx } = shell;
  // The water line fades in until the logo is half risen, and is dimmed to half while it floats.
  // The alpha left over at the end is undone by the caller's restore.
  ctx.globalAlpha = 0.35 * Math.min(1, 2 * INTRO.logoE) * (INTRO.ph === PHASE.float ? 0.5 : 1);
  box('#cfe8ff', G.logo.x - 10, -1, G.logo.w + 20, 2);
  for (const { x, y, t, r0 } of INTRO.rings) {
    const radius = r0 + 26 * t;
    ctx.globalAlpha = 0.5 * (1 - t / SECONDS.ring);
    ctx.beginPath();
    ctx.ellipse(x, y, radius, 0.28 * radius, 0, 0, TAU);
    strokePath('#dbeeff', 1.2);
  }
}

export function drawRisingLogo(): void {
  const { ctx, DW } = shell;
  ctx.save();
  ctx.beginPath();
  // Cuts off everything below the water line, which is what makes the logo seem to come out of the
  // sea. Spray and rings are drawn after the clip is lifted, and the lamp post last, in front of
  // them all.
  ctx.rect(0, 0, DW, G.water);
  ctx.clip();
  drawLogo(G.logo);
  drawRunOff(G.logo);
  ctx.restore();

  standAt(0, G.water);
  drawSpray();
  drawRipples();
  ctx.restore();
  introLampDraw();
}
