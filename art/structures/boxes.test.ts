import sharp from 'sharp';
import { expect, test } from 'vitest';
import { STRIP_LAYOUT } from '../../src/crash3d/collapse/strips';
import { boxesOf } from './boxes';

const { columns, scale } = STRIP_LAYOUT;

test('a frame is boxed by what it shows, and by what differs from the frame before', async () => {
  const [fw, fh] = [10, 8];
  const mark = (frame: number, x: number, y: number, w: number, h: number, background: string) => ({
    input: { create: { width: w * scale, height: h * scale, channels: 4 as const, background } },
    left: ((frame % columns) * fw + x) * scale,
    top: (Math.floor(frame / columns) * fh + y) * scale,
  });
  const shop = [0, 1, 3].map((frame) => mark(frame, 1, 2, 4, 3, '#888'));
  const sheet = { width: columns * fw * scale, height: 2 * fh * scale, channels: 4 as const, background: '#0000' };
  const image = sharp({ create: sheet }).composite([...shop, mark(1, 7, 6, 2, 1, '#f00'), mark(3, 2, 2, 1, 1, '#fff')]);

  const nothing = [0, 0, 0, 0];
  expect(await boxesOf(await image.png().toBuffer(), 4, fw, fh)).toEqual({
    kutu: [[1, 2, 4, 3], [1, 2, 8, 5], nothing, [1, 2, 4, 3]],
    fark: [[7, 6, 2, 1], nothing, [1, 2, 4, 3]],
  });
});
