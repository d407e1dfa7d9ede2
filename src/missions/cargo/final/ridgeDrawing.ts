/** The mountain at the end of a virtual corridor, and the one that the final flight goes over. */

import { rgbOf } from '../../../core/color';
import { lerp, smoothstep } from '../../../core/math';
import { inSight, kuGorusX } from '../../../crash3d/view';
import { hash } from '../../../render/hash';
import { roadX } from '../../../render/world/scene';
import { guardDrawing } from '../../../shell/draw/guardDrawing';
import { box, fillPath, polygon, strokePath, verticalGradient } from '../../../shell/draw/shapes';
import { shell } from '../../../shell/state';
import { kuRidgeGeo, VIRTUAL_RIDGE } from '../flight/final/ridge';
import { kuRidgeUzakA } from '../flight/final/tracks';
import { KU } from '../state';
import type { Ridge } from '../types';
import { kuEuIm, kuZcFlas, kuZcHava, kuZcRenk, kuZcTema } from './ridge';
import type { RidgeTheme, RidgeWeather } from './ridge.data';
import { drawRocks, drawTrees } from './ridgeGrowth';
import { crest, FOOT, fillRidge, readCrest, traceCrest, traceRidge } from './ridgeOutline';

/** So far beyond the view it is still drawn, for the far ridge that it stands before. */
const MARGIN = { before: 1400, after: 700 };

/** The far ridge reaches beyond the near one by so much, m, and is higher. */
const FAR = { beyond: 130, higher: 1.28, above: 14, step: 6, alpha: 0.85, least: 0.004 };
const STEP = 5;

const farRidge: Ridge = { x0: 0, W: 0, H: 0 };

function drawFar({ x0, W, H }: Ridge, fade: number, theme: RidgeTheme, look: RidgeWeather | null): void {
  if (fade < FAR.least) return;
  farRidge.x0 = x0 - FAR.beyond;
  farRidge.W = W + 2 * FAR.beyond;
  farRidge.H = H * FAR.higher + FAR.above;
  readCrest(farRidge, FAR.step);
  const colour = rgbOf(look?.uzak ?? theme.uzak).join(',');
  shell.ctx.globalAlpha = FAR.alpha * fade;
  // It rises out of the haze: the land before it stays in sight.
  fillRidge(
    verticalGradient(crest.top, crest.groundY, [
      [0, `rgb(${colour})`],
      [0.45, `rgba(${colour},0.9)`],
      [0.85, `rgba(${colour},0)`],
    ]),
  );
  traceCrest();
  strokePath(look?.kenar ?? 'rgba(255,244,220,0.4)', 1.5);
  shell.ctx.globalAlpha = 1;
}

/** The part of the map's picture of rock and meadows that covers the ridge. */
const ROCK = { picture: 'alpU1', left: 0.04, right: 0.66, top: 0.26, bottom: 0.92 };

/** Lays the Alps' rock over the ridge, in its light or in the weather's. */
export function kuRidgeDoku(look: RidgeWeather | null): void {
  const sheet = kuEuIm(ROCK.picture);
  if (!sheet) return;
  const { ctx } = shell;
  const { top, bottom } = crest;
  const [left, right] = [crest.left - FOOT.beyond, crest.right + FOOT.beyond];
  const [from, to] = [ROCK.left * sheet.width, ROCK.right * sheet.width];
  const unit = (right - left) / (to - from);
  ctx.save();
  traceRidge();
  ctx.clip();
  ctx.globalAlpha = 0.95;
  for (const [x0, picture, x1, origin] of sheet._p) {
    const [a, b] = [Math.max(from, x0), Math.min(to, x1)];
    if (a >= b) continue;
    const [sy, sh] = [ROCK.top * sheet.height, (ROCK.bottom - ROCK.top) * sheet.height];
    ctx.drawImage(picture, a - origin, sy, b - a, sh, left + (a - from) * unit, top, (b - a) * unit, bottom - top);
  }
  ctx.globalAlpha = 1;
  const shade = verticalGradient(top, bottom, [
    [0, 'rgba(255,236,200,0.10)'],
    [1, 'rgba(10,18,10,0.35)'],
  ]);
  box(shade, left, top, right - left, bottom - top);
  if (look) box(look.ort, left, top, right - left, bottom - top);
  ctx.restore();
}

/** The snow line as a share of the ridge's height from the top, its ripple, and how thick the snow lies at most. */
const SNOW = { line: 0.22, ripple: 6, most: 40 };

export function kuZcKar(look: RidgeWeather | null): void {
  const { ctx } = shell;
  const snowLine = crest.top + SNOW.line * (crest.groundY - crest.top);
  traceCrest();
  for (let i = crest.count - 1; i >= 0; i--) {
    const { x, y, m } = crest.points[i];
    ctx.lineTo(x, Math.min(y + SNOW.most, Math.max(y, snowLine + SNOW.ripple * Math.sin(0.21 * m))));
  }
  ctx.globalAlpha = 0.85;
  fillPath(kuZcRenk('#e8eef2', look));
  ctx.globalAlpha = 1;
}

function drawFlash(look: RidgeWeather | null): void {
  const flash = kuZcFlas(look);
  if (flash <= 0.02) return;
  const { ctx } = shell;
  ctx.globalCompositeOperation = 'lighter';
  traceCrest();
  ctx.globalAlpha = Math.min(0.55, 0.4 * flash);
  strokePath('rgb(200,212,255)', 3);
  ctx.globalAlpha = Math.min(0.35, 0.22 * flash);
  fillRidge('rgb(120,132,176)');
  ctx.globalAlpha = 1;
  ctx.globalCompositeOperation = 'source-over';
}

function drawBody({ g }: RidgeTheme, look: RidgeWeather | null): void {
  fillRidge(
    verticalGradient(crest.top, crest.bottom, [
      [0, kuZcRenk(g[0], look)],
      [0.5, kuZcRenk(g[1], look)],
      [1, kuZcRenk(g[2], look)],
    ]),
  );
}

/** Spurs run down from every so many points of the crest, lit on one side. */
const SPURS = { every: 2, width: 170 };

/** Gives a ridge without a picture of its rock some depth. */
function drawSpurs(): void {
  const { points, count, bottom } = crest;
  for (let i = SPURS.every; i < count - SPURS.every; i += SPURS.every) {
    const { x, y, m } = points[i];
    if (!inSight(x, 2 * SPURS.width)) continue;
    const lean = (hash(Math.floor(m)) - 0.5) * SPURS.width;
    const reach = SPURS.width * (0.7 + 0.6 * hash(Math.floor(m) + 1));
    const foot = y + (bottom - y) * (0.75 + 0.25 * hash(Math.floor(m) + 2));
    polygon('rgba(255,238,205,0.05)', [x, y, x + lean, foot, x + lean - reach, foot]);
    polygon('rgba(8,14,16,0.11)', [x, y, x + lean, foot, x + lean + reach, foot]);
  }
}

function drawRidge(ridge: Ridge, farFade: number): void {
  const { l, r } = kuGorusX();
  const [theme, look] = [kuZcTema(), kuZcHava()];
  // Asked for from afar, the rock has come before the ridge is in sight.
  if (theme.doku) kuEuIm(ROCK.picture);
  if (roadX(ridge.x0 + ridge.W) < l - MARGIN.after || roadX(ridge.x0) > r + MARGIN.before) return;
  drawFar(ridge, farFade, theme, look);
  readCrest(ridge, STEP);
  drawBody(theme, look);
  if (theme.doku) guardDrawing(() => kuRidgeDoku(look));
  else drawSpurs();
  if (theme.kar) kuZcKar(look);
  traceCrest();
  strokePath(look?.kenar ?? 'rgba(255,226,170,0.55)', 2);
  drawTrees(theme, look);
  drawRocks(theme, look, ridge);
  drawFlash(look);
  if (look && !theme.doku) {
    shell.ctx.globalAlpha = 0.6;
    fillRidge(look.ort);
    shell.ctx.globalAlpha = 1;
  }
}

/** The corridor's ridge under the final camera, and the seconds in which it grows into the final flight's. */
const corridors: Ridge = { x0: 0, ...VIRTUAL_RIDGE };
const GROWS = 2;

/** The ridge at the end of the road. */
export function kuRidgeCiz(): void {
  const { zc, kor } = KU;
  const ridge = kuRidgeGeo();
  if (!ridge) return;
  // The final flight's ridge takes the place of the corridor's, or stands farther on while that is still in sight.
  if (zc && kor?.sanal && kor.E <= zc.x0) {
    const takesItsPlace = kor.E === zc.x0;
    corridors.x0 = kor.E;
    corridors.H = takesItsPlace ? lerp(VIRTUAL_RIDGE.H, zc.H, smoothstep(zc.t / GROWS)) : VIRTUAL_RIDGE.H;
    drawRidge(corridors, takesItsPlace ? kuRidgeUzakA() : 1);
    if (takesItsPlace) return;
  }
  drawRidge(ridge, kuRidgeUzakA());
}
