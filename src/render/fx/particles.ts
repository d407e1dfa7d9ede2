/** Steps and draws the shared list of short-lived particles. */

import { smoothstep } from '../../core/math';
import { cache, cached } from '../../shell/cache';
import { box, disc, line } from '../../shell/draw/shapes';
import { shell } from '../../shell/state';
import { bake } from '../bake';
import { isikPisir, texel } from '../lights/textures';
import { roughNoise } from '../scenery/noise';
import type { RoadPass } from './emit';
import { inPass } from './emit';
import { nfxDraw } from './exhaust/nitroFlames';
import { egzFlCiz } from './exhaust/tongues';
import { smkUpdate } from './smoke/smoke';
import type { Particle } from './state';
import { fx, particles, SU_PARCA } from './state';

/** The steady upward pull on every particle, units/s². */
const BUOYANCY = 12;
/** A spark's streak is the way it has flown in this time, s. */
const STREAK_SECONDS = 0.035;
/** Five shares of 0.6 must add up to three whole ones. */
const ROUNDING = 1e-9;

/** The frame's one step of all particles and smoke. */
export function updateParticles(): void {
  const dt = shell.FDT;
  smkUpdate(dt);
  let kept = 0;
  SU_PARCA.n = 0;
  for (const p of particles) {
    p.life += dt;
    if (p.life > p.max) continue;
    p.x += p.vx * dt;
    p.y += p.vy * dt;
    p.vy -= BUOYANCY * dt;
    if (p.wt) SU_PARCA.n++;
    particles[kept++] = p;
  }
  particles.length = kept;
}

/** Whether the budget admits one more drop of spray. */
export function suParcaIzin(): boolean {
  if (SU_PARCA.n >= SU_PARCA.tavan[shell.EQN]) return false;
  const share = SU_PARCA.seyrek[shell.EQN];
  if (share < 1) {
    SU_PARCA.acc += share;
    if (SU_PARCA.acc < 1 - ROUNDING) return false;
    SU_PARCA.acc -= 1;
  }
  SU_PARCA.n++;
  return true;
}

const MOST_COLOURS = 256;
const colours = new Map<string, string>();

function cssColour(channels: string): string {
  let colour = colours.get(channels);
  if (!colour) {
    if (colours.size >= MOST_COLOURS) colours.clear();
    colour = `rgb(${channels})`;
    colours.set(channels, colour);
  }
  return colour;
}

const WISP_PIXELS = 40;
const MOST_WISPS = 24;
const wisps = cache<string, HTMLCanvasElement>({ scope: 'lasting', limit: MOST_WISPS });

/** A ragged, soft dab, which takes the colour of what flies up. */
export const wispShape = cached('lasting', () =>
  isikPisir(WISP_PIXELS, WISP_PIXELS, (u, v) => {
    const body = smoothstep(1 - Math.hypot(2 * u - 1, v));
    return texel(255, 255, 255, body * (1 + 0.7 * roughNoise(u, v / 2, 4, 3)));
  }),
);

const dyedWisp = (channels: string): HTMLCanvasElement =>
  bake(WISP_PIXELS, WISP_PIXELS, 1, (c) => {
    c.drawImage(wispShape(), 0, 0);
    c.globalCompositeOperation = 'source-in';
    box(cssColour(channels), 0, 0, WISP_PIXELS, WISP_PIXELS);
  });

const wispOf = (channels: string): HTMLCanvasElement => wisps.get(channels) ?? wisps.keep(channels, dyedWisp(channels));

/** What is fainter changes no pixel that anybody sees, and the faintest wisps are the largest. */
const FAINTEST_WISP = 0.015;
/** The transform in which the particles are drawn, and whether it is set: wisps are drawn in pixels, one after the other. */
const camera = { a: 1, b: 0, c: 0, d: 1, e: 0, f: 0, isSet: true };

function useCamera(wanted: boolean): void {
  if (camera.isSet === wanted) return;
  const { a, b, c, d, e, f } = camera;
  camera.isSet = wanted;
  if (wanted) shell.ctx.setTransform(a, b, c, d, e, f);
  else shell.ctx.resetTransform();
}

/** Spray is drawn out by the wind into a thin veil. */
function drawWisp(p: Particle, age: number, opacity: number): void {
  const { ctx } = shell;
  const strength = opacity * (p.wt ? 0.42 : 0.7) * (1 - age);
  if (strength < FAINTEST_WISP) return;
  const halfHeight = 1.6 * p.r * (0.6 + age);
  const halfWidth = p.wt ? halfHeight * (1.6 + 1.6 * age) : halfHeight;
  const { a, b, c, d, e, f } = camera;
  // On a slope it stays level: a slanted copy costs several times as much, and shows no difference.
  const scale = Math.hypot(a, b);
  useCamera(false);
  ctx.globalAlpha = strength;
  ctx.drawImage(
    wispOf(p.col),
    a * p.x + c * p.y + e - scale * halfWidth,
    b * p.x + d * p.y + f - scale * halfHeight,
    2 * scale * halfWidth,
    2 * scale * halfHeight,
  );
}

function drawParticle(p: Particle, opacity: number): void {
  const { ctx } = shell;
  const age = p.life / p.max;
  if (!p.fl && !p.str && p.sec === 'road' && shell.EQN > 0) {
    drawWisp(p, age, opacity);
    return;
  }
  useCamera(true);
  if (p.fl) {
    ctx.globalAlpha = opacity;
    ctx.imageSmoothingEnabled = true;
    egzFlCiz(p);
    ctx.imageSmoothingEnabled = false;
  } else if (p.str) {
    ctx.globalAlpha = opacity * (1 - age);
    line(cssColour(p.col), Math.max(1, 0.7 * p.r), p.x, p.y, p.x - STREAK_SECONDS * p.vx, p.y - STREAK_SECONDS * p.vy);
  } else {
    ctx.globalAlpha = opacity * 0.55 * (1 - age);
    disc(cssColour(p.col), p.x, p.y, p.r * (0.6 + age));
  }
}

function takeRoadPass(layer?: 0): RoadPass {
  if (layer === 0) return 'back';
  const pass = fx.PAR_BK ? 'front' : 'all';
  fx.PAR_BK = false;
  return pass;
}

/** Draws a section's particles; layer 0 only those of the road behind the own car. */
export function drawParticlesSec(section: 'road' | 'eng', layer?: 0): void {
  const { ctx } = shell;
  const pass = section === 'road' ? takeRoadPass(layer) : 'all';
  if (section === 'road') nfxDraw(pass);
  if (particles.length === 0) return;
  const opacity = ctx.globalAlpha;
  ctx.save();
  ctx.lineCap = 'round';
  // A wisp is too soft to need a filter.
  ctx.imageSmoothingEnabled = false;
  const { a, b, c, d, e, f } = ctx.getTransform();
  Object.assign(camera, { a, b, c, d, e, f, isSet: true });
  for (const p of particles) if (p.sec === section && inPass(p, pass)) drawParticle(p, opacity);
  ctx.restore();
}
