// The clouds of the cargo flight's clear sky: banks along the horizon, and thin ones high up.
import sharp, { type Sharp } from 'sharp';
import { KU_BULUT_VERI } from '../../src/missions/cargo/sky/clouds/pictures.data';
import { KU_HAVA } from '../../src/missions/cargo/sky/weathers.data';
import type { Job } from '../lib/job';
import { picture } from '../lib/paths';
import { savePicture } from '../lib/webp';
import { cumulus, type Heap, type Shaded } from './cumulus';
import { type HighCloud, highCloud } from './high';

const BANK = { w: 640, h: 168 };
const HIGH = { w: 640, h: 300 };

/**
 * On the 640 by 168 canvas the first heap is centred on x 128, spans 192 pixels and has a height
 * of 84. Its spheres are diced from seed plus heap index, so the seeds of two banks must lie at
 * least a bank's heap count apart, or heaps would share their dice.
 */
const BANKS: readonly { heaps: readonly Heap[]; seed: number }[] = [
  {
    heaps: [
      [0.2, 0.3, 0.5],
      [0.52, 0.34, 0.78],
      [0.8, 0.26, 0.42],
    ],
    seed: 3,
  },
  {
    heaps: [
      [0.16, 0.24, 0.26],
      [0.38, 0.3, 0.46],
      [0.64, 0.22, 0.34],
      [0.84, 0.2, 0.22],
    ],
    seed: 21,
  },
  {
    heaps: [
      [0.3, 0.34, 0.66],
      [0.56, 0.2, 0.36],
      [0.78, 0.3, 0.54],
    ],
    seed: 42,
  },
];
const HIGHS: readonly [HighCloud, number][] = [
  ['flock', 3],
  ['feathers', 5],
  ['flock', 8],
];

/** In the colours of the game's own clouds. */
function paint({ w, h, shade, alpha }: Shaded): Sharp {
  const { taban, mid, lit } = KU_HAVA.acik.pal;
  const data = Buffer.alloc(4 * w * h);
  for (let i = 0; i < w * h; i++) {
    // Two straight blends that meet at `mid`: shade 0.25 lies halfway from `taban` to `mid`, and
    // 0.75 halfway from `mid` to `lit`.
    const [dark, light, share] = shade[i] < 0.5 ? [taban, mid, 2 * shade[i]] : [mid, lit, 2 * shade[i] - 1];
    for (let c = 0; c < 3; c++) data[4 * i + c] = Math.round(dark[c] + (light[c] - dark[c]) * share);
    // The colours above are not multiplied by opacity, which is how sharp takes raw RGBA by
    // default.
    data[4 * i + 3] = Math.round(255 * alpha[i]);
  }
  return sharp(data, { raw: { width: w, height: h, channels: 4 } });
}

export function jobs(): Job[] {
  // Names pair with `BANKS` and `HIGHS` by position, so reordering either side swaps pictures.
  const { b = [], s = [] } = KU_BULUT_VERI.acik ?? {};
  const job = (name: string, draw: () => Shaded): Job => ({
    name,
    sources: ['art/clouds'],
    data: KU_HAVA.acik.pal,
    outputs: [picture(name)],
    // `draw` is called only here, so listing the jobs computes no pixels.
    make: (run) => savePicture(paint(draw()), name, run, 80),
  });
  return [
    ...BANKS.map(({ heaps, seed }, i) => job(b[i], () => cumulus(BANK, heaps, seed))),
    ...HIGHS.map(([kind, seed], i) => job(s[i], () => highCloud(HIGH, kind, seed))),
  ];
}
