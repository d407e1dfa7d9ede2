/** Draws the wrecks' smoke, and over it what glows. */

import { TAU } from '../../core/math';
import { laneGroundY } from '../../render/lanes';
import { roadX } from '../../render/world/scene';
import { type Stops, strokePath } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { drawSpark } from '../sparks';
import { fewEffects, inSight, puffSprite } from '../view';
import { type Fire, type FireKind, KU_PL } from './state';

/** A flame's core, body and edge; old smoke and fresh. */
// biome-ignore format: a table
const KU_PL_SPR = {
  cek: [[0, 'rgba(255,252,232,1)'], [0.35, 'rgba(255,226,128,0.85)'], [1, 'rgba(255,170,60,0)']],
  tur: [[0, 'rgba(255,178,70,0.95)'], [0.5, 'rgba(255,112,28,0.6)'], [1, 'rgba(230,70,15,0)']],
  kir: [[0, 'rgba(210,52,18,0.75)'], [0.55, 'rgba(150,26,10,0.4)'], [1, 'rgba(90,12,6,0)']],
  dumanA: [[0, 'rgba(118,120,126,0.7)'], [0.45, 'rgba(104,106,112,0.38)'], [0.8, 'rgba(96,98,104,0.1)'], [1, 'rgba(90,92,98,0)']],
  duman: [[0, 'rgba(30,30,34,0.8)'], [0.45, 'rgba(26,26,30,0.42)'], [0.8, 'rgba(22,22,26,0.1)'], [1, 'rgba(20,20,24,0)']],
} satisfies Record<string, Stops>;

/** An ember's streak shows this much of its flight, s. */
const EMBER_TRAIL = 0.06;

export const kuPlSpr = (name: keyof typeof KU_PL_SPR): HTMLCanvasElement => puffSprite(KU_PL_SPR[name], 1);

/** Draws a sprite about a point, by half its width and height. */
function puff(name: keyof typeof KU_PL_SPR, alpha: number, x: number, y: number, rx: number, ry = rx): void {
  if (alpha <= 0) return;
  shell.ctx.globalAlpha = alpha;
  shell.ctx.drawImage(kuPlSpr(name), x - rx, y - ry, 2 * rx, 2 * ry);
}

/** `age` is the share of its life that is gone. */
const LOOKS: Record<FireKind, (fire: Fire, x: number, y: number, age: number) => void> = {
  smoke({ r, t }, x, y, age) {
    if (!inSight(x, 150)) return;
    const radius = r * (1 + 2.3 * Math.sqrt(age));
    const alpha = 0.5 * Math.min(1, 3 * t) * (1 - age) * (1 - 0.4 * age);
    puff('duman', alpha * (1 - 1.5 * age), x, y, radius);
    puff('dumanA', alpha * Math.min(1, (age - 0.2) * 1.6), x, y, radius);
  },
  flame({ r, t, ph }, x, y, age) {
    if (!inSight(x, 100)) return;
    const radius = r * (0.8 + 0.7 * Math.sin(Math.min(1, 1.6 * age) * 0.7 * Math.PI)) * (1 - 0.55 * age);
    const flicker = 0.8 + 0.2 * Math.sin(41 * t + ph);
    if (!fewEffects()) puff('kir', 0.42 * (1 - age) * flicker, x, y - 0.2 * radius, 1.5 * radius, 1.7 * radius);
    puff('tur', 0.7 * (1 - 0.8 * age) * flicker, x, y - 0.1 * radius, radius, 1.15 * radius);
    puff('cek', 0.95 * (1 - 1.5 * age) * flicker, x, y, 0.5 * radius, 0.55 * radius);
  },
  flash({ r }, x, y, age) {
    const radius = r * (0.55 + 0.9 * age);
    const alpha = (1 - age) ** 1.4;
    puff('tur', 0.9 * alpha, x, y, 1.3 * radius, 0.9 * radius);
    puff('cek', alpha, x, y, 0.7 * radius, 0.5 * radius);
  },
  ring({ r }, x, y, age) {
    const { ctx } = shell;
    const radius = r * (0.2 + 0.9 * Math.sqrt(age));
    ctx.globalAlpha = 0.5 * (1 - age) ** 2;
    ctx.beginPath();
    ctx.ellipse(x, y, radius, 0.55 * radius, 0, 0, TAU);
    strokePath('#ffe2b0', Math.max(1.5, 7 * (1 - age)));
  },
  ember({ r, vx, vy }, x, y, age) {
    if (!inSight(x, 50)) return;
    shell.ctx.globalAlpha = 1 - age * age;
    drawSpark(x, y, x - EMBER_TRAIL * vx * PXM, y + EMBER_TRAIL * vy, age, 0.45 * r);
  },
};

const isOn = ({ on }: Fire): boolean => on;

function drawAll(smoke: boolean): void {
  for (const fire of KU_PL.F) {
    if (!fire.on || (fire.k === 'smoke') !== smoke) continue;
    LOOKS[fire.k](fire, roadX(fire.x), laneGroundY(fire.ln) - fire.y, fire.t / fire.max);
  }
}

export function kuPlAtesCiz(): void {
  const { ctx } = shell;
  if (!KU_PL.F.some(isOn)) return;
  ctx.save();
  drawAll(true);
  ctx.globalCompositeOperation = 'lighter';
  drawAll(false);
  ctx.restore();
}
