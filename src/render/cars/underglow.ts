import { hexA } from '../../core/color';
import { clamp01 } from '../../core/math';
import { NEON_SPR } from '../../garage/state';
import { shell } from '../../shell/state';
import { newSurface } from '../../shell/surface';
import { GFX_NEON } from '../../shell/tiers.data';

const SPRITE_SIZE = 128;

/** A round pool of light in one colour, baked once and only stretched afterwards. */
export function neonPool(colour: string): HTMLCanvasElement {
  let sprite = NEON_SPR.get(colour);
  if (!sprite) {
    const surface = newSurface(SPRITE_SIZE, SPRITE_SIZE);
    const middle = SPRITE_SIZE / 2;
    const light = surface.createRadialGradient(middle, middle, 0, middle, middle, middle);
    light.addColorStop(0, hexA(colour, 1));
    light.addColorStop(0.42, hexA(colour, 0.55));
    light.addColorStop(1, hexA(colour, 0));
    surface.fillStyle = light;
    surface.fillRect(0, 0, SPRITE_SIZE, SPRITE_SIZE);
    sprite = surface.canvas;
    NEON_SPR.set(colour, sprite);
  }
  return sprite;
}

/**
 * Draws a car's underglow, with the origin at the car's art origin. Wheels are in art pixels, `scale` turns those
 * into drawing units, in which `groundY` and `sillY` are. `fullQuality` draws every layer whatever the effects level.
 */
export function drawUnderglow(
  ctx: CanvasRenderingContext2D,
  colour: string,
  art: { ox: number; wr: number },
  wheels: readonly { cx: number; rT?: number }[],
  scale: number,
  groundY: number,
  night: boolean,
  time: number,
  sillY = groundY - 9,
  fullQuality = false,
): void {
  if (wheels.length < 2) return;
  let rear = wheels[0];
  let front = rear;
  for (const wheel of wheels) {
    if (wheel.cx < rear.cx) rear = wheel;
    if (wheel.cx > front.cx) front = wheel;
  }
  // The light reaches into the inner half of each tyre.
  const left = (rear.cx - art.ox + 0.55 * (rear.rT || art.wr)) * scale;
  const right = (front.cx - art.ox - 0.55 * (front.rT || art.wr)) * scale;
  const width = right - left;
  if (width <= 0) return;

  const flicker = 0.96 + 0.03 * Math.sin(2.7 * time) + 0.01 * Math.sin(17.3 * time);
  const strength = (night ? 0.66 : 0.24) * flicker;
  const layers = fullQuality ? 3 : GFX_NEON[shell.EQN];
  const sprite = neonPool(colour);

  ctx.save();
  ctx.globalCompositeOperation = 'screen';
  ctx.beginPath();
  ctx.rect(left - 0.15 * width, groundY - 30, 1.3 * width, 62);
  ctx.clip();
  if (layers >= 2) drawPool(ctx, sprite, left, width, groundY + 3, night ? 22 : 15, 0.35 * strength);
  drawPool(ctx, sprite, left, width, groundY + 2, night ? 13 : 9, strength);
  if (layers >= 3) drawPool(ctx, sprite, left, width, sillY, 4.5, 0.4 * strength);
  ctx.restore();
}

function drawPool(
  ctx: CanvasRenderingContext2D,
  sprite: HTMLCanvasElement,
  left: number,
  width: number,
  y: number,
  halfHeight: number,
  opacity: number,
): void {
  ctx.globalAlpha = clamp01(opacity);
  ctx.drawImage(sprite, left, y - halfHeight, width, 2 * halfHeight);
}
