/** Paints land from its heights: column by column from front to back, lit from the upper left and fading into the haze. */
import type { Rgb } from '../../core/color';
import { clamp01 } from '../../core/math';
import { freePixels } from '../../shell/surface';
import { type Air, litChannel } from './air';

/** One point of the land. The painter fills in where it lies; the land gives it its colour and its haze. */
export class Spot {
  x = 0;
  /** 0 at the front, 1 at the back. */
  z = 0;
  height = 0;
  /** Rise over run, in the steepest direction. */
  slope = 0;
  fog = 0;
  readonly colour = new Float32Array(3);

  /** Lays a colour over what it has, at an opacity that is cut to 0..1. */
  cover(colour: Rgb, opacity = 1): void {
    const share = clamp01(opacity);
    for (let i = 0; i < 3; i++) this.colour[i] += (colour[i] - this.colour[i]) * share;
  }

  brighten(factor: number): void {
    for (let i = 0; i < 3; i++) this.colour[i] *= factor;
  }
}

export interface Land {
  /** From front to back, in design units. */
  depth: number;
  /** Above the base line. */
  heightAt(x: number, z: number): number;
  dress(spot: Spot, air: Air): void;
}

/** Towards the light: to the left, up, and to the viewer. */
const LIGHT = { left: 0.8, up: 0.56, front: 0.2 };
/** Points along a column for each of its pixels. */
const SAMPLING = 1.2;

/** Fills the whole of a surface with the land from `left` on, `scale` pixels to the unit; its lower edge is the base line. */
export function paintRelief(c: CanvasRenderingContext2D, land: Land, air: Air, left: number, scale: number): void {
  const { width, height } = c.canvas;
  const image = c.createImageData(width, height);
  const { data } = image;
  const steps = Math.ceil(SAMPLING * height);
  const beside = Float32Array.from({ length: steps + 1 }, (_, step) => land.heightAt(left - 1 / scale, step / steps));
  const sums = new Float32Array(3 * height);
  const spot = new Spot();

  for (let column = 0; column < width; column++) {
    spot.x = left + column / scale;
    sums.fill(0);
    let covered = 0;
    let before = 0;
    for (let step = 0; step <= steps; step++) {
      const here = land.heightAt(spot.x, step / steps);
      const riseX = (here - beside[step]) * scale;
      const riseZ = step === 0 ? 0 : ((here - before) * steps) / land.depth;
      beside[step] = before = here;
      const top = Math.min(height, here * scale);
      if (top <= covered) continue;

      const steepness = riseX * riseX + riseZ * riseZ;
      const light = clamp01((LIGHT.left * riseX + LIGHT.up + LIGHT.front * riseZ) / Math.sqrt(1 + steepness));
      spot.z = step / steps;
      spot.height = here;
      spot.slope = Math.sqrt(steepness);
      land.dress(spot, air);
      for (let channel = 0; channel < 3; channel++) {
        const value = litChannel(air, channel, spot.colour[channel], light, spot.fog);
        for (let row = Math.floor(covered); row < top; row++) {
          sums[3 * row + channel] += value * (Math.min(top, row + 1) - Math.max(covered, row));
        }
      }
      covered = top;
    }

    for (let row = 0; row < covered; row++) {
      const coverage = Math.min(1, covered - row);
      const pixel = 4 * ((height - 1 - row) * width + column);
      for (let channel = 0; channel < 3; channel++) data[pixel + channel] = sums[3 * row + channel] / coverage;
      data[pixel + 3] = 255 * coverage;
    }
  }
  c.putImageData(image, 0, 0);
  freePixels(image);
}
