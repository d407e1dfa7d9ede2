/** The full moon (ay). */
import { clamp01, smoothstep } from '../../../core/math';
import { disc, radialGradient } from '../../../shell/draw/shapes';
import { ROAD_Y } from '../../../shell/raceLayout';
import { shell } from '../../../shell/state';
import { stillSprite } from '../../bake';
import { isikPisir, texel } from '../../lights/textures';
import { roughNoise, terrainNoise } from '../../scenery/noise';
import { AYG } from '../../state';

/**
 * Bakes the moon's face from noise and sets it on a wide halo, as one sprite drawn about its
 * centre. Drawing it records nothing: whoever places the moon reports its position through
 * `ayKonum`.
 */
export const MOON = { x: 408, y: ROAD_Y + 34, radius: 14, halo: 92 };
const FACE_PIXELS = 84;

/** Bright highlands and grey seas. */
function bakeFace(): HTMLCanvasElement {
  return isikPisir(FACE_PIXELS, FACE_PIXELS, (u, v) => {
    const out = Math.hypot(2 * u - 1, v);
    // The seas thin out towards the rim, where `out` is 1.
    const sea = smoothstep(2.6 * (roughNoise(u / 2, v / 4, 8, 4) + 0.25 - 0.3 * out * out));
    const shade = 0.8 * sea + 0.2 * Math.abs(terrainNoise(u, v / 2, 16));
    // The last 1/24 of the radius fades out, under two of its 42 pixels, which smooths the rim.
    return texel(252 - 62 * shade, 252 - 50 * shade, 250 - 24 * shade, clamp01((1 - out) * 24));
  });
}

/** Draws the full moon about a point. */
export const geceAyCiz = stillSprite(MOON.halo, () => {
  // The gradient starts at 12, inside the face's radius of 14, so the face drawn over it hides
  // where it begins.
  const halo = radialGradient(0, 0, 12, MOON.halo, [
    [0, 'rgba(222,234,255,0.62)'],
    [0.08, 'rgba(196,216,255,0.34)'],
    [0.28, 'rgba(190,206,240,0.13)'],
    [1, 'rgba(170,190,230,0)'],
  ]);
  disc(halo, 0, 0, MOON.halo);
  shell.ctx.drawImage(bakeFace(), -MOON.radius, -MOON.radius, 2 * MOON.radius, 2 * MOON.radius);
});

/** Records where (konum) the moon was drawn in this frame. */
export function ayKonum(x: number, y: number, radius: number): void {
  AYG.on = 1;
  AYG.x = x;
  AYG.y = y;
  AYG.r = radius;
}
