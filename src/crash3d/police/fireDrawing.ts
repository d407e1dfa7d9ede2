/** Draws the wrecks' smoke, and over it what glows. */

import { nightRun } from '../../drive/weather/darkness';
import { drawLonePuff } from '../../render/fx/smoke/picture';
import { laneGroundY } from '../../render/lanes';
import { roadX } from '../../render/world/scene';
import type { Stops } from '../../shell/draw/shapes';
import { PXM } from '../../shell/raceLayout';
import { shell } from '../../shell/state';
import { drawFlame, drawFlameGlow } from '../flames';
import { drawSpark } from '../sparks';
import { fewEffects, inSight, puffSprite } from '../view';
import { type Fire, type FireKind, KU_PL } from './state';

/** Smoke gets lighter as it ages. */
const SOOT = {
  day: ['#141417', '#212125', '#323237', '#47484e', '#5d5e65'],
  night: ['#08080c', '#0d0e13', '#14151b', '#1c1d25', '#23252e'],
};
/** A flash of light, and the wave that an explosion sends out. */
const FLASH: Stops = [
  [0, 'rgba(255,244,206,1)'],
  [0.3, 'rgba(255,206,112,0.6)'],
  [1, 'rgba(255,140,50,0)'],
];
const WAVE: Stops = [
  [0.72, 'rgba(255,226,176,0)'],
  [0.9, 'rgba(255,232,196,0.7)'],
  [1, 'rgba(255,226,176,0)'],
];

/** How many tones the puffs of one moment differ by. */
const BILLOWS = 2;

/** An ember's streak shows this much of its flight, s. */
const EMBER_TRAIL = 0.06;
/** A puff's soft rim takes this much more room than what is seen of it. */
const PUFF_SIZE = 1.05;
/** Larger flames than this, in design units, are fainter: an explosion's many would add up to plain white. */
const SMALL_FLAME = 13;

function drawLight(stops: Stops, alpha: number, x: number, y: number, rx: number, ry: number): void {
  shell.ctx.globalAlpha = alpha;
  shell.ctx.drawImage(puffSprite(stops, 1), x - rx, y - ry, 2 * rx, 2 * ry);
}

const flameRadius = ({ r }: Fire, age: number): number =>
  r * (0.8 + 0.7 * Math.sin(Math.min(1, 1.6 * age) * 0.7 * Math.PI)) * (1 - 0.55 * age);

type Look = (fire: Fire, x: number, y: number, age: number) => void;

/** What lies behind the light. `age` is the share of its life that is gone. */
const BEHIND: Partial<Record<FireKind, Look>> = {
  smoke({ r, t, ph }, x, y, age) {
    if (!inSight(x, 150)) return;
    const radius = PUFF_SIZE * r * (1 + 2.3 * Math.sqrt(age));
    const alpha = Math.min(1, 3 * t) * (1 - age) * (1 - 0.4 * age);
    const colours = SOOT[nightRun() ? 'night' : 'day'];
    shell.ctx.globalAlpha = 0.4 * alpha;
    // Neighbours differ in tone, or they would run together into a flat haze.
    const tone = (colours.length - BILLOWS) * age + BILLOWS * ((7 * ph) % 1);
    drawLonePuff(x, y, radius, 10 * ph, colours[Math.floor(tone)]);
  },
  flame(fire, x, y, age) {
    if (fewEffects() || !inSight(x, 100)) return;
    shell.ctx.globalAlpha = 0.5 * (1 - age);
    drawFlameGlow(x, y, 1.5 * flameRadius(fire, age));
  },
};

/** What gives light. */
const BRIGHT: Partial<Record<FireKind, Look>> = {
  flame(fire, x, y, age) {
    if (!inSight(x, 100)) return;
    const flicker = 0.6 + 0.15 * Math.sin(41 * fire.t + fire.ph);
    shell.ctx.globalAlpha = (1 - age * age) * flicker * Math.min(1, (SMALL_FLAME / fire.r) ** 1.6);
    drawFlame(x, y, 1.8 * flameRadius(fire, age), age, fire.ph);
  },
  flash({ r }, x, y, age) {
    const radius = r * (0.55 + 0.9 * age);
    drawLight(FLASH, (1 - age) ** 1.4, x, y, 1.3 * radius, 0.9 * radius);
  },
  ring({ r }, x, y, age) {
    const radius = 1.1 * r * (0.2 + 0.9 * Math.sqrt(age));
    drawLight(WAVE, 0.6 * (1 - age) ** 2, x, y, radius, 0.55 * radius);
  },
  ember({ r, vx, vy }, x, y, age) {
    if (!inSight(x, 50)) return;
    shell.ctx.globalAlpha = 1 - age * age;
    drawSpark(x, y, x - EMBER_TRAIL * vx * PXM, y + EMBER_TRAIL * vy, age, 0.45 * r);
  },
};

const isOn = ({ on }: Fire): boolean => on;

function drawAll(looks: typeof BEHIND): void {
  for (const fire of KU_PL.F)
    if (fire.on) looks[fire.k]?.(fire, roadX(fire.x), laneGroundY(fire.ln) - fire.y, fire.t / fire.max);
}

export function kuPlAtesCiz(): void {
  const { ctx } = shell;
  if (!KU_PL.F.some(isOn)) return;
  ctx.save();
  drawAll(BEHIND);
  ctx.globalCompositeOperation = 'lighter';
  drawAll(BRIGHT);
  ctx.restore();
}
