import { clamp } from '../../core/math';
import { type Box, boxIn, forBox, mixInto, type Pixels } from './image';
import { countNearby } from './masks';

/** The outline that every cut-out car gets: its width as a share of the picture's and its bounds, colour and opacity. */
const OUTLINE = { share: 0.0028, thinnest: 1, widest: 6, r: 12, g: 14, b: 18, opacity: 0.96 };
const SOLID = 128;

function solidBounds({ data, width, height }: Pixels): Box | null {
  const box = { left: width, top: height, right: 0, bottom: 0 };
  for (let y = 0; y < height; y++) {
    const alphaAt = y * width * 4 + 3;
    let left = 0;
    while (left < width && data[alphaAt + left * 4] < SOLID) left++;
    if (left === width) continue;
    let right = width;
    while (data[alphaAt + (right - 1) * 4] < SOLID) right--;
    box.left = Math.min(box.left, left);
    box.right = Math.max(box.right, right);
    box.top = Math.min(box.top, y);
    box.bottom = y + 1;
  }
  return box.right > 0 ? box : null;
}

/**
 * Lays a dark outline behind the silhouette and returns how many pixels changed. It is drawn where enough of a wide
 * window is solid, so it runs smoothly past jags and specks.
 */
export function kenarStd(image: Pixels): number {
  const { data, width, height } = image;
  const bounds = width >= 16 && height >= 16 ? solidBounds(image) : null;
  if (!bounds) return 0;
  const thickness = clamp(OUTLINE.share * width, OUTLINE.thinnest, OUTLINE.widest);
  const reach = Math.round(3 * thickness) + 1;
  const side = 2 * reach + 1;
  const box = boxIn(
    image,
    bounds.left - reach - 1,
    bounds.top - reach - 1,
    bounds.right + reach + 1,
    bounds.bottom + reach + 1,
  );
  const boxWidth = box.right - box.left;

  const solid = new Uint8Array(boxWidth * (box.bottom - box.top));
  let local = 0;
  forBox(box, width, (index) => {
    solid[local++] = data[index * 4 + 3] >= SOLID ? 1 : 0;
  });
  const nearby = countNearby(solid, boxWidth, box.bottom - box.top, reach);

  let changed = 0;
  local = 0;
  forBox(box, width, (index) => {
    const ink = nearby[local++] / side - (reach - thickness + 0.5);
    const own = data[index * 4 + 3] / 255;
    if (ink <= 0 || own >= 0.996) return;
    const behind = Math.min(ink, 1) * OUTLINE.opacity * (1 - own);
    mixInto(data, index * 4, OUTLINE.r, OUTLINE.g, OUTLINE.b, behind / (own + behind));
    data[index * 4 + 3] = 255 * (own + behind);
    changed++;
  });
  return changed;
}
