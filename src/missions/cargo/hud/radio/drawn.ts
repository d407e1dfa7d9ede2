/** The speakers' faces drawn in code, for as long as their pictures are missing. Their square is 100 units wide. */

import { cache } from '../../../../shell/cache';
import { roundRect } from '../../../../shell/canvas';
import {
  arc,
  box,
  disc,
  fillPath,
  type Ink,
  line,
  oval,
  polygon,
  radialGradient,
  type Stops,
  strokePath,
  verticalGradient,
  withStops,
} from '../../../../shell/draw/shapes';
import { shell } from '../../../../shell/state';
import { newSurface, withContext } from '../../../../shell/surface';
import type { Speaker } from '../../radio/script.data';

export const UNITS = 100;
/** Twice the size at which the card shows it. */
const PIXELS = 128;

/** Light, middle and shade of the skin. */
export const KU_TEN: Record<Speaker, readonly [string, string, string]> = {
  drv: ['#d9a07a', '#b9825f', '#7d4f38'],
  plt: ['#efc7a9', '#d9a888', '#a77659'],
};
export const EYES = [43, 57];
const TEAL = '#4ecdc4';
const DARK = '#14181e';

/** Fills or strokes a path of the canvas's own notation. */
const shape = (paint: Ink, path: string): void => {
  shell.ctx.fillStyle = paint;
  shell.ctx.fill(new Path2D(path));
};
const stroke = (paint: Ink, width: number, path: string): void => {
  shell.ctx.strokeStyle = paint;
  shell.ctx.lineWidth = width;
  shell.ctx.stroke(new Path2D(path));
};
const shade = (top: number, bottom: number, from: string, to: string): CanvasGradient =>
  verticalGradient(top, bottom, [
    [0, from],
    [1, to],
  ]);

function drawCar(): void {
  box(shade(0, 100, '#2c3947', '#0d1218'), 0, 0, 100, 100);
  polygon('rgba(150,190,225,0.16)', [62, 0, 100, 0, 100, 70, 78, 70]);
  polygon('#0a0e13', [0, 0, 22, 0, 10, 100, 0, 100]);
  arc('#11161c', 8, 50, 128, 46, 1.15 * Math.PI, 1.85 * Math.PI);
  arc('rgba(160,180,200,0.25)', 0.8, 50, 128, 49.5, 1.15 * Math.PI, 1.85 * Math.PI);
}

const SKY: Stops = [
  [0, '#5e9fd6'],
  [0.51, '#c7dfee'],
  [0.511, '#1a232e'],
  [1, '#0b1016'],
];

function drawCockpit(): void {
  box(verticalGradient(0, 100, SKY), 0, 0, 100, 100);
  polygon('#121921', [0, 0, 16, 0, 4, 70, 0, 70]);
  polygon('#121921', [100, 0, 84, 0, 96, 70, 100, 70]);
  box('#161e27', 0, 0, 100, 9);
  box('#10161d', 0, 62, 100, 38);
  for (let i = 0; i < 9; i++) disc(TEAL, 8 + 10 * i, 4.5, 0.8);
  for (let i = 0; i < 6; i++) disc(i % 2 ? '#9fd0ff' : TEAL, 8 + 8 * i, 88, 0.9);
}

const TORSO = 'M6 101C10 88 24 82 36 79L42 74.5H58L64 79C76 82 90 88 94 101Z';

function drawDriversClothes(): void {
  shape(shade(74, 101, '#2b3f63', '#141d30'), TORSO);
  stroke('rgba(170,200,240,0.35)', 0.9, 'M8 97C12 88 24 83 35 80');
  stroke('#0d1118', 5, 'M28 80L70 102');
  polygon('#dfe5ec', [42, 75, 50, 86, 58, 75, 60, 78, 50, 91, 40, 78]);
  polygon('#1b2740', [40, 74, 50, 90, 46, 93, 35, 79]);
  polygon('#1b2740', [60, 74, 50, 90, 54, 93, 65, 79]);
}

function drawPilotsClothes(): void {
  shape(shade(74, 101, '#6f7f92', '#3b4756'), TORSO);
  stroke('rgba(230,240,250,0.35)', 0.9, 'M8 97C12 88 24 83 35 80');
  polygon('#d5dbe2', [42, 74, 50, 86, 58, 74, 61, 79, 50, 91, 39, 79]);
  polygon('#1c242e', [47.6, 84, 52.4, 84, 53.4, 101, 46.6, 101]);
  const { ctx } = shell;
  for (const [x, turn] of [
    [18, -0.5],
    [82, 0.5],
  ]) {
    ctx.save();
    ctx.translate(x, 86);
    ctx.rotate(turn);
    box('#18202a', -7, -2.6, 14, 5.2);
    for (const stripe of [-3, 1]) box('#cfd6de', stripe, -2.6, 1.5, 5.2);
    ctx.restore();
  }
}

const HEAD = 'M32.5 40C32 27 39 19 50 19S68 27 67.5 40C67.5 52 62 64 55.5 67.4Q50 70 44.5 67.4C38 64 32.5 52 32.5 40Z';
const HAIR: Record<Speaker, [colour: string, path: string]> = {
  drv: [
    '#15120f',
    'M31.8 40C30 24 38 15.5 50 15.5S70 24 68.2 40C67 34 66 30 62 27.5Q50 25.5 38 27.5C34 30 33 34 31.8 40Z',
  ],
  plt: ['#5d4330', 'M31.8 42C29 25 38 15 50 15S71 25 68.2 42C67.4 35 66 31 61 29Q48 31 40 27C35 30 33 35 31.8 42Z'],
};

function drawHead(who: Speaker): void {
  const [light, middle, dark] = KU_TEN[who];
  roundRect(43.5, 62, 13, 15, 4);
  fillPath(shade(62, 77, dark, middle));
  for (const x of [32.4, 67.6]) oval(middle, x, 45, 3.2, 5.2);
  const skin = withStops(shell.ctx.createRadialGradient(45, 38, 2, 48, 45, 27), [
    [0, light],
    [0.62, middle],
    [1, dark],
  ]);
  shape(skin, HEAD);
  oval('rgba(60,30,20,0.14)', 61, 52, 6, 11, 0.2);
  if (who === 'drv') stroke('rgba(40,28,22,0.22)', 5, 'M36.5 55C39 64 45 67 50 67S61 64 63.5 55');
  const [hair, path] = HAIR[who];
  shape(hair, path);
  stroke('rgba(255,255,255,0.16)', 1.2, 'M38 22Q46 17.5 55 18.5');
  if (who === 'plt') for (const x of [33.4, 66.6]) oval('#a5a19b', x, 37, 1.2, 4.2);
  for (const x of EYES) {
    const out = Math.sign(x - 50);
    stroke(hair, 1.7, `M${x - 5 * out} 38.6Q${x} 36.6 ${x + 5.2 * out} 39`);
  }
  stroke('rgba(90,50,35,0.4)', 0.9, 'M51.6 44Q53 50 52.4 53.4');
  for (const x of [48.2, 51.8]) oval('rgba(80,40,30,0.6)', x, 54.6, 0.9, 0.5);
  oval('rgba(255,240,225,0.3)', 49.4, 50, 1, 3);
}

function drawOpenEyes(): void {
  for (const x of EYES) {
    oval('#f3efe9', x, 43.4, 3.7, 2.2);
    disc('#5b3a22', x, 43.4, 1.95);
    disc('#0c0a09', x, 43.4, 0.95);
    disc('#ffffff', x - 0.7, 42.7, 0.5);
    stroke('#2a1a12', 0.9, `M${x - 3.9} 43Q${x} 39.9 ${x + 3.9} 43`);
  }
}

function drawSunglasses(): void {
  for (const x of [42.6, 57.4]) {
    const out = Math.sign(x - 50);
    const lens = `M${x - 7.2 * out} 40.2Q${x} 38.6 ${x + 7.4 * out} 40.4Q${x + 7.4 * out} 49.4 ${x + 0.6 * out} 49.6Q${x - 6.4 * out} 48.4 ${x - 7.2 * out} 40.2Z`;
    shape(shade(39, 50, '#3b4c60', '#0a0d12'), lens);
    stroke('#0b0d10', 0.9, lens);
    stroke('rgba(255,255,255,0.45)', 0.8, `M${x - 3.4} 41.6L${x - 5} 45`);
    line('#0b0d10', 1.1, x + 7.2 * out, 41, x + 10.4 * out, 42);
  }
  stroke('#0b0d10', 1.1, 'M49.4 41.2Q50 40 50.6 41.2');
}

/** The pilot's headset keeps more noise out, and is larger. */
function kuKulaklik(who: Speaker): void {
  const size = who === 'plt' ? 1.12 : 1;
  const [from, to] = [1.02 * Math.PI, 1.98 * Math.PI];
  arc(DARK, 3.4 * size, 50, 44, 22.6, from, to);
  arc('rgba(200,215,230,0.35)', 0.7, 50, 44, 21.6, from, to);
  arc('#05070a', 0.6, 50, 44, 24.4, from, to);
  const [w, h] = [8.2 * size, 19 * size];
  for (const x of [26.2, 73.8]) {
    const out = Math.sign(x - 50);
    const [left, top] = [x + 0.5 * out - w / 2, 46 - h / 2];
    const metal = withStops(shell.ctx.createLinearGradient(x + (out * w) / 2, 0, x - (out * w) / 2, 0), [
      [0, out < 0 ? '#8794a3' : '#5f6b79'],
      [1, '#1a2027'],
    ]);
    roundRect(left, top, w, h, 3.2);
    fillPath(metal);
    roundRect(left + 1.4, top + 1.8, w - 2.8, h - 3.6, 2.2);
    strokePath('rgba(10,14,18,0.7)', 0.7);
    disc('#0a0d11', x, 49, 1.3);
    disc(TEAL, x, top + 3.4, 0.8);
    roundRect(x - (out * w) / 2 - 1.1, top + 1.5, 2.2, h - 3, 1.1);
    fillPath('#0f1318');
  }
  stroke(DARK, 1.5, 'M24.5 52Q26 66 42 62.2');
  stroke('rgba(200,215,230,0.4)', 0.4, 'M24.9 52.4Q26.6 65.4 41 62');
  oval(DARK, 43.6, 62, 3.2, 2.1, -0.2);
  oval('rgba(220,230,240,0.4)', 42.8, 61.2, 1.5, 0.5, -0.2);
}

function kuPortreStatik(who: Speaker): void {
  if (who === 'drv') {
    drawCar();
    drawDriversClothes();
  } else {
    drawCockpit();
    drawPilotsClothes();
  }
  drawHead(who);
  if (who === 'drv') drawOpenEyes();
  else drawSunglasses();
  kuKulaklik(who);
  const corners = radialGradient(50, 48, 38, 74, [
    [0, 'rgba(0,0,0,0)'],
    [1, 'rgba(0,0,0,0.55)'],
  ]);
  box(corners, 0, 0, UNITS, UNITS);
}

const KU_PORTRE = cache<Speaker, HTMLCanvasElement>({ scope: 'drive' });

export function drawnPortrait(who: Speaker): HTMLCanvasElement {
  const baked = KU_PORTRE.get(who);
  if (baked) return baked;
  const surface = newSurface(PIXELS, PIXELS);
  surface.scale(PIXELS / UNITS, PIXELS / UNITS);
  withContext(surface, () => kuPortreStatik(who));
  return KU_PORTRE.keep(who, surface.canvas);
}
