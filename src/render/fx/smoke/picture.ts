/** Draws the tyre smoke. */

import { lerp } from '../../../core/math';
import { shell } from '../../../shell/state';
import { kfxF, kfxOn } from '../skins/effects';
import { smokeStyle, TS3, TS4 } from './puffs';
import { PUFF_KINDS, TS3_CFG } from './smoke.data';
import { kfxT3, puffsOf, ts3Bake } from './textures';
import { smokeTone } from './version';

const THINNEST_BANK = 0.02;
const FAINTEST = 0.015;

function drawBank(c: CanvasRenderingContext2D, textures: HTMLCanvasElement[], first: number, pass: 0 | 1): void {
  const { hx, hy, hs } = TS4;
  const w = 300 * hs;
  const h = 120 * hs;
  c.globalAlpha *= TS4.hz * (pass === 0 ? 0.55 : 0.28);
  c.drawImage(textures[first + 2], hx - 0.75 * w, hy - 0.8 * h, w, h);
  c.drawImage(textures[first + 4], hx - 0.3 * w, hy - 0.62 * h, 0.7 * w, 0.7 * h);
  if (pass === 0) c.drawImage(textures[first + 1], hx - 1.2 * w, hy - 0.7 * h, 0.8 * w, 0.75 * h);
}

/** A puff shows at once, and thins away. `age` is the share of its life that is gone. */
export const puffOpacity = (age: number): number => Math.min(1, 12 * age) * (1 - age) ** 1.35;

/** Pass 0 lies behind the cars, pass 1 in front; at the lowest effects level all is in front. */
export function ts3Draw(c: CanvasRenderingContext2D, pass: 0 | 1): void {
  const onePass = shell.EQN === 0;
  if ((TS3.n === 0 && TS4.hz <= THINNEST_BANK) || (onePass && pass === 0)) return;
  const colours = kfxOn('duman') && kfxF()?.duman;
  const textures = colours ? kfxT3(colours) : ts3Bake();
  const first = smokeTone() * TS3_CFG.variants;
  const largest = (TS3_CFG.maxPx[shell.EQN] * smokeStyle().room) / Math.max(1, shell.RS);
  const opacity = c.globalAlpha;
  if (TS4.hz > THINNEST_BANK) drawBank(c, textures, first, pass);

  for (let i = 0; i < TS3.n; i++) {
    const p = TS3.pool[i];
    if (p.layer !== pass && !onePass) continue;
    const age = p.age / p.life;
    const alpha = p.a0 * puffOpacity(age);
    if (alpha < FAINTEST) continue;
    const w = Math.min(2 * lerp(p.r0, p.r1, 1 - (1 - age) ** 2), largest * PUFF_KINDS[p.kind].room);
    const h = w * lerp(p.flat, 1, 0.4 * age);
    c.save();
    c.translate(p.x, p.y);
    c.rotate(p.rot);
    c.globalAlpha = opacity * alpha;
    c.drawImage(textures[first + p.tex], -w / 2, -h / 2, w, h);
    c.restore();
  }
  c.globalAlpha = opacity;
}

/**
 * Draws a puff that a scene moves by itself: tyre smoke in the light of the drive, or dust or soot of a `colour`. Any
 * number chooses its `shape`.
 */
export function drawLonePuff(x: number, y: number, radius: number, shape: number, colour?: string): void {
  const puffs = puffsOf(colour ?? smokeTone());
  if (puffs)
    shell.ctx.drawImage(puffs[Math.floor(shape) % puffs.length], x - radius, y - radius, 2 * radius, 2 * radius);
}
