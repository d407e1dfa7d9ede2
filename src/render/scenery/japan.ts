/** Mount Fuji and the thatched farmhouses. */
import { keptGradient } from '../bake';
import { _nite } from '../darkness';
import { box, disc, fillPath, polygon, radialGradient, standAt, strokePath } from '../paint';

// biome-ignore format: outlines as x, y pairs
const OUTLINES = {
  snow: [-22, -104, 22, -104, 31, -90, 42, -76, 30, -83, 22, -74, 12, -85, 1, -75, -10, -85, -21, -74, -30, -83, -42, -76, -31, -90],
  crater: [-10, -104, 10, -104, 4, -100.5, -5, -100.5],
  gable: [-27, -31, 0, -65, 27, -31],
  thatch: [-35, -31, 0, -72, 35, -31, 27, -29, 0, -63, -27, -29],
  thatchShade: [0, -72, 35, -31, 27, -29, 0, -63],
};
const WINDOW_LIGHT = '#ffd27a';

const windowGlow = keptGradient('houseGlow', () =>
  radialGradient(-15, -24, 1, 14, [
    [0, 'rgba(255,206,120,0.65)'],
    [1, 'rgba(255,206,120,0)'],
  ]),
);

export function drawFuji(x: number, baseY: number, s: number): void {
  const ctx = standAt(x, baseY, s);
  ctx.beginPath();
  ctx.moveTo(-120, 0);
  ctx.quadraticCurveTo(-62, -44, -22, -104);
  ctx.lineTo(22, -104);
  ctx.quadraticCurveTo(62, -44, 120, 0);
  fillPath('#93a6c4');
  polygon('#f6f9fd', OUTLINES.snow);
  polygon('#c5d1e3', OUTLINES.crater);
  ctx.beginPath();
  ctx.moveTo(22, -104);
  ctx.quadraticCurveTo(62, -44, 120, 0);
  ctx.lineTo(44, 0);
  ctx.quadraticCurveTo(20, -50, 12, -104);
  fillPath('rgba(58,76,120,0.13)');
  ctx.restore();
}

/** A farmhouse; `v` in [0, 1) varies its wood, plaster and thatch. */
export function drawJapanHouse(x: number, baseY: number, s: number, v: number): void {
  const ctx = standAt(x, baseY, s);
  const wood = v > 0.5 ? '#54402c' : '#41301f';
  box(v > 0.4 ? '#ece3cf' : '#d9ceb6', -24, -33, 48, 33);
  for (let post = -24; post <= 21; post += 22.5) box(wood, post, -33, 3, 33);
  box(wood, -24, -33, 48, 2.5);
  box(wood, -24, -17, 48, 2);

  polygon(wood, OUTLINES.gable);
  polygon(v > 0.6 ? '#86703f' : '#a18850', OUTLINES.thatch);
  polygon('rgba(30,20,8,0.22)', OUTLINES.thatchShade);
  ctx.beginPath();
  for (let eave = -27; eave <= 27; eave += 9) {
    ctx.moveTo(0, -68);
    ctx.lineTo(eave, -31);
  }
  strokePath('rgba(214,190,130,0.3)', 0.7);
  box('#33281a', -3, -76, 6, 9);
  box('#241b12', -7, -19, 14, 19);

  const night = _nite();
  if (night) {
    disc(windowGlow(), -15, -24, 14);
    box(WINDOW_LIGHT, -6, -17, 12, 8);
  }
  box(night ? WINDOW_LIGHT : '#f7f2e2', -20, -29, 10, 9);
  ctx.strokeStyle = wood;
  ctx.lineWidth = 1;
  ctx.strokeRect(-20, -29, 10, 9);
  ctx.restore();
}
