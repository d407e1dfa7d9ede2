import { clamp } from '../../core/math';
import { brightness, type Pixels, saturation } from './image';

/** The hub, which is never punched, as a share of the rim's radius. */
const HUB = 0.3;
/** A pixel is all gap up to the first brightness and all spoke from the second. Darker levels serve darker rims. */
const GAP_LEVELS = [
  [50, 72],
  [32, 46],
  [24, 34],
];
/** Thin light spokes leave more gap than any level takes: they get a last try at the first. */
const MOST_BETWEEN_THIN_SPOKES = 0.8;
const COLOURED = 26;
/** The share of a good rim that is gap. */
const GAPS = { least: 0.04, most: 0.62 };
const BANDS = 24;
/** The brake disc's radius as a share of the rim's. */
const DISC = { unmeasured: 0.86, least: 0.6, most: 0.96, steps: 50 };

/** A disc ratio within its bounds and on one of the steps that are baked. */
export function kaliperDr(ratio: number): number {
  const bounded = Number.isFinite(ratio) ? clamp(ratio, DISC.least, DISC.most) : DISC.unmeasured;
  return Math.round(bounded * DISC.steps) / DISC.steps;
}

interface RingPixel {
  at: number;
  band: number;
}

function ringOf({ width, height }: Pixels, radius: number): RingPixel[] {
  const hub = HUB * radius;
  const ring: RingPixel[] = [];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const distance = Math.sqrt((x + 0.5 - width / 2) ** 2 + (y + 0.5 - height / 2) ** 2);
      if (distance < hub || distance > radius) continue;
      ring.push({
        at: (y * width + x) * 4,
        band: Math.min(BANDS - 1, Math.floor(((distance - hub) / (radius - hub)) * BANDS)),
      });
    }
  }
  return ring;
}

/**
 * Makes the gaps between the spokes of a centred rim transparent, in place. Returns how large the brake disc behind it
 * may be, as a share of `radius`; or null, with nothing changed, for a rim without gaps or one that is dark all over.
 */
export function punchRim(image: Pixels, radius: number): number | null {
  const { data } = image;
  const ring = ringOf(image, radius);
  const tries = [...GAP_LEVELS.map((level) => [...level, GAPS.most]), [...GAP_LEVELS[0], MOST_BETWEEN_THIN_SPOKES]];
  for (const [gap, spoke, most] of tries) {
    const solid = ring.map(({ at }) =>
      saturation(data, at) > COLOURED ? 1 : clamp((brightness(data, at) - gap) / (spoke - gap), 0, 1),
    );
    const gaps = solid.reduce((sum, share) => sum + 1 - share, 0) / (ring.length || 1);
    if (gaps > most) continue;
    if (gaps < GAPS.least) return null;

    const surplus = new Float32Array(BANDS).fill(Number.NaN);
    ring.forEach(({ at, band }, i) => {
      // A band is open where a tenth of it is.
      surplus[band] = (surplus[band] || 0) + (data[at + 3] > 0 ? 1 - solid[i] : 0) - 0.1;
      // Squared, for sharp spokes.
      data[at + 3] *= solid[i] ** 2;
    });
    const outermost = surplus.findLastIndex((value) => value >= 0);
    return kaliperDr(outermost < 0 ? DISC.unmeasured : HUB + ((outermost + 0.5) / BANDS) * (1 - HUB));
  }
  return null;
}
