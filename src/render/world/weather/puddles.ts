/** Eight puddles that drift along the wet road. */
import { clamp01, mod, smoothstep } from '../../../core/math';
import { HORIZON } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { fovVL, fovVW } from '../../camera';
import { hash } from '../../hash';
import { drawKeptLight, LIGHT_IDS, type Light } from '../../lights/keptLight';
import { isikPisir, texel } from '../../lights/textures';
import { roughNoise } from '../../scenery/noise';
import { bakedProp } from '../../scenery/props';
import { scene } from '../../state';

/** The share of the road's scrolling that they follow, and how far their round reaches beyond either edge of the screen. */
const PARALLAX = 0.6;
const OVERHANG = 200;
/** A puddle's ragged shore reaches this multiple of its radii. */
const SHORE = 1.35;

/** Its water mirrors the sky in streaks, brightest along the far shore. */
function puddle(i: number) {
  const rx = SHORE * (40 + 70 * hash(i + 500));
  const ry = SHORE * (2.2 + 2 * hash(i + 600));
  const opacity = 0.05 + 0.04 * hash(i + 400);
  const draw = bakedProp([-rx, -ry, rx, ry], (c) => {
    const picture = isikPisir(c.canvas.width, c.canvas.height, (across, v) => {
      const out = SHORE * Math.hypot(2 * across - 1, v);
      const ragged = 0.42 * roughNoise(across, 0.12 * v + 0.37 * i, 8, 3);
      const depth = Math.min(1.08 - out + ragged, SHORE - out);
      const gleam = 1.25 - 0.7 * v + 0.9 * roughNoise(across, 1.1 * v + i, 4, 3);
      return texel(190, 210, 240, clamp01(opacity * gleam * smoothstep(depth / 0.16)));
    });
    c.resetTransform();
    c.drawImage(picture, 0, 0);
  });
  const gleaming: Light = {
    id: () => LIGHT_IDS.puddles + i,
    extent: () => ({ x: -rx, y: -ry, w: 2 * rx, h: 2 * ry }),
    paint: () => draw(0, 0),
  };
  return { along: hash(i + 200), y: HORIZON + 26 + 60 * hash(i + 300), rx, gleaming };
}

const PUDDLES = Array.from({ length: 8 }, (_, i) => puddle(i));

/** Each of them, by itself: they come into view one after the other. */
export const eachPuddle = PUDDLES.map(
  ({ gleaming }) =>
    (x: number, y: number) =>
      drawKeptLight(gleaming, x, y),
);

/** Draws them at the current opacity, in the screen's frame before the car's slide. */
export function drawPuddles(): void {
  const span = shell.DW + 2 * OVERHANG;
  const left = fovVL();
  const right = left + fovVW();
  for (const { along, y, rx, gleaming } of PUDDLES) {
    const middle = mod(along * span - PARALLAX * scene.px, span) - OVERHANG;
    for (let x = middle - span; x - rx < right; x += span) if (x + rx > left) drawKeptLight(gleaming, x, y);
  }
}
