// The wheel arches of the unpainted pictures are grey. These two passes make them dark.
import { TAU } from '../../core/math';
import { type Box, boxIn, brightness, forBox, mixInto, type Pixels, saturation, type Xy } from './image';

interface Arch {
  hub: Xy;
  /** The nominal wheel radius, the tyre's radius, and the radius clear of the body. */
  wr: number;
  tyre: number;
  clear: number;
  /** A light arch that needs the stronger pass. */
  hard?: boolean;
}

const COLOURED = 30;

/** Darkens the greys in a ring around the tyre. Beyond the arch and below the hub it takes only dark ones. */
export function archDarken(image: Pixels, { hub: [cx, cy], wr, tyre, clear, hard }: Arch): void {
  const { data } = image;
  const archRadius = clear + 3;
  const outer = hard ? wr + 20 : Math.min(wr + 4, archRadius + 3);
  const inner = Math.max(0, tyre - 5);
  const lightest = hard ? { inArch: 196, elsewhere: 190 } : { inArch: 178, elsewhere: 140 };
  forBox(boxIn(image, cx - outer, cy - outer, cx + outer + 1, cy + outer + 1), image.width, (index, x, y) => {
    const at = index * 4;
    const squared = (x - cx) * (x - cx) + (y - cy) * (y - cy);
    if (squared < inner * inner || squared > outer * outer) return;
    if (data[at + 3] < 8 || saturation(data, at) > COLOURED) return;
    const distance = Math.sqrt(squared);
    const light = brightness(data, at);
    if (light < 58 || light > (distance > archRadius || y > cy ? lightest.elsewhere : lightest.inArch)) return;
    mixInto(data, at, 24, 26, 31, distance > outer - 3 ? 0.6 : 1);
  });
}

/** From one radius to another. */
type Band = [inner: number, outer: number];

/** The arch is searched over the upper half and this far below it on both sides, rad. */
const OVERHANG = 0.18;
const SMOOTHING = 12;
/** A dark stretch longer than this is the arch's frame, not a line across it. */
const LONGEST_GAP = 3;

const isGreyOrDark = (data: Uint8ClampedArray, at: number): boolean =>
  saturation(data, at) <= COLOURED && brightness(data, at) <= 200;

/** Fills the grey band between the tyre and the arch's dark frame line ("derin": deep) near black. */
export function archDerin(image: Pixels, arch: Arch): void {
  const [cx, cy] = arch.hub;
  const reach = arch.wr + 22;
  const box = boxIn(image, cx - reach, cy - reach, cx + reach + 1, cy + 0.2 * reach + 1);
  const step = 0.6 / reach;
  const directions = Math.ceil((Math.PI + 2 * OVERHANG) / step) + 1;
  const found = Array.from({ length: directions }, (_, i) => findBand(image, box, arch, reach, i * step - OVERHANG));
  if (!found.some(Boolean)) return;
  const bands = found.map((_, i) => medianBand(found.slice(Math.max(0, i - SMOOTHING), i + SMOOTHING + 1)));
  if (!bands.some(Boolean)) return;

  const holds = (direction: number, radius: number) => {
    const band = bands[direction];
    return band && radius >= band[0] && radius <= band[1];
  };
  forBox(box, image.width, (index, x, y) => {
    const radius = Math.sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy));
    if (radius < arch.tyre - 3 || radius > reach + 1 || !isGreyOrDark(image.data, index * 4)) return;
    const angle = Math.atan2(cy - y, x - cx);
    const direction = Math.round(((angle < -Math.PI / 2 ? angle + TAU : angle) + OVERHANG) / step);
    const inBand = holds(direction - 1, radius) || holds(direction, radius) || holds(direction + 1, radius);
    if (inBand) mixInto(image.data, index * 4, 17, 18, 22, 1);
  });
}

/** Walks outwards from the tyre. Grey that meets the body without a dark line between is body, not arch. */
function findBand(
  { data, width }: Pixels,
  box: Box,
  { hub, tyre, wr }: Arch,
  reach: number,
  angle: number,
): Band | null {
  let start: number | null = null;
  let openGap: number | null = null;
  let closedGap: number | null = null;
  const upTo = (end: number | null): Band | null => (start === null || end === null ? null : [start - 0.8, end + 0.8]);

  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  for (let radius = tyre - 2; radius <= reach; radius += 0.7) {
    const x = Math.round(hub[0] + cos * radius);
    const y = Math.round(hub[1] - sin * radius);
    if (x < box.left || y < box.top || x >= box.right || y >= box.bottom) break;
    const at = (y * width + x) * 4;
    if (brightness(data, at) < 50) {
      if (start === null) continue;
      openGap ??= radius;
      if (radius - openGap > LONGEST_GAP) break;
    } else if (!isGreyOrDark(data, at) || (start === null && radius > wr)) {
      return upTo(openGap ?? closedGap);
    } else {
      closedGap = openGap ?? closedGap;
      openGap = null;
      start ??= radius;
    }
  }
  return upTo(openGap);
}

function medianBand(nearby: (Band | null)[]): Band | null {
  const bands = nearby.filter((band) => band !== null);
  const median = (side: 0 | 1) => bands.map((band) => band[side]).sort((a, b) => a - b)[bands.length >> 1];
  return bands.length > nearby.length / 2 ? [median(0), median(1)] : null;
}
