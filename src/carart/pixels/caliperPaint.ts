import { type Rgb, rgbOf } from '../../core/color';
import { clamp01 } from '../../core/math';
import { luma, saturation } from './image';

/** The grey of a caliper's picture that becomes exactly the chosen colour. */
const NEUTRAL = 212;
/** Black would lose all shading. */
const NEARLY_BLACK: Rgb = [42, 42, 46];

/** Recolours the light greys of a caliper's picture in place; bolts, lettering and shadows keep their colour. */
export function kaliperPiksel(data: Uint8ClampedArray, hex: string): Uint8ClampedArray {
  const asked = rgbOf(hex);
  const colour = asked[0] + asked[1] + asked[2] < 120 ? NEARLY_BLACK : asked;
  const contrast = 0.45 * (1 - luma(...colour) / 255);
  for (let at = 0; at < data.length; at += 4) {
    const light = luma(data[at], data[at + 1], data[at + 2]);
    const share = clamp01((light - 120) / 30) * clamp01(1 - (saturation(data, at) - 18) / 12);
    if (data[at + 3] === 0 || share === 0) continue;
    const gloss = Math.max(0, ((light - 228) / 27) * 0.55);
    for (let c = 0; c < 3; c++) {
      const shaded = (colour[c] * light) / NEUTRAL + (light - NEUTRAL) * contrast;
      data[at + c] += (shaded + (255 - shaded) * gloss - data[at + c]) * share;
    }
  }
  return data;
}
