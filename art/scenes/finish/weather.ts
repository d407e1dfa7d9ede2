/*
 * Draws white streaks or soft dots on a transparent canvas, then uses only its alpha as a mask for
 * adding light to the picture. The fixed seed makes the pattern repeat, so the order of the
 * `random` calls matters.
 */
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { blur, clamp, type Plane, seededRandom } from './plane';

/** Three depths of drops or flakes; 1 is the nearest. */
const DEPTHS = [0.35, 0.6, 1];

function drop(ctx: SKRSContext2D, x: number, y: number, length: number, width: number, alpha: number): void {
  ctx.strokeStyle = `rgba(255,255,255,${alpha})`;
  ctx.lineWidth = width;
  ctx.beginPath();
  ctx.moveTo(x, y);
  ctx.lineTo(x - length * 0.2, y + length);
  ctx.stroke();
}

function flake(ctx: SKRSContext2D, x: number, y: number, radius: number, alpha: number): void {
  const fade = ctx.createRadialGradient(x, y, 0, x, y, radius * 1.7);
  fade.addColorStop(0, `rgba(255,255,255,${alpha * 1.5})`);
  fade.addColorStop(1, 'rgba(255,255,255,0)');
  ctx.fillStyle = fade;
  // The square reaches 2 radii out, past the 1.7 where the gradient has faded, so no edge shows.
  ctx.fillRect(x - radius * 2, y - radius * 2, radius * 4, radius * 4);
}

/** Lets rain or snow fall over a graded picture. It shows most where there is light behind it. */
export function precipitate(plane: Plane, kind: 'rain' | 'snow', amount: number, unit: number): void {
  const { w, h, rgb } = plane;
  const random = seededRandom(5);
  const ctx = createCanvas(w, h).getContext('2d');
  ctx.lineCap = 'round';
  for (const near of DEPTHS) {
    // Farther layers are denser: rain of amount 1 has 520 drops at depth 1 and 1486 at 0.35.
    for (let i = 0; i < ((kind === 'rain' ? 520 : 420) * amount) / near; i++) {
      const x = random() * w * 1.1;
      const y = random() * h * 1.1;
      const alpha = (0.25 + 0.75 * random()) * (near < 1 ? 0.5 : 0.42);
      if (kind === 'rain') drop(ctx, x, y, (26 + 34 * random()) * near * unit, (0.7 + near * 0.9) * unit, alpha);
      else flake(ctx, x, y, (0.8 + 2.4 * near * near * (0.5 + random())) * unit, alpha);
    }
  }
  const { data } = ctx.getImageData(0, 0, w, h);
  // Taken before the loop changes `rgb`. Under full alpha, black gains 0.08 and a surrounding
  // light of 1 gains 0.93.
  const light = blur(plane, 14 * unit);
  for (let i = 0; i < rgb.length; i++) {
    rgb[i] = clamp(rgb[i] + (data[Math.floor(i / 3) * 4 + 3] / 255) * (0.08 + light[i] * 0.85));
  }
}
