/*
 * Records where `drawColumns` puts each block of a landscape and checks, in screen pixels, that
 * neighbours meet at many scroll offsets and zooms. The mocked `keptBlock` answers with nothing
 * but the width asked for, which is enough to work out a span. A second check runs `heldBetween`
 * on plain numbers, without drawing.
 */
import { expect, it, vi } from 'vitest';
import { shell } from '../../shell/state';
import { drawColumns, setGrid, view } from './draw';
import { heldBetween } from './outline';
import { sheetOf } from './sheet';

/** Copies tell the pixels that they cover. */
vi.mock('./keptBlocks', () => ({ keptBlock: (_block: unknown, _sheet: unknown, { w }: { w: number }) => ({ w }) }));

const sheet = {
  ...sheetOf({ width: 300, height: 100 } as HTMLCanvasElement),
  outline: [
    [101, 20, 100, 0, 0],
    [203, 40, 90, 0, 0],
    [300, 10, 100, 0, 0],
  ] as const,
};

it('copies blocks that meet without a gap, wherever the land has scrolled to and however the camera zooms', () => {
  const spans: [number, number][] = [];
  const drawImage = ({ w }: { w?: number }, ...place: number[]) => {
    // A copy is placed in pixels already and has a `w`; a stretched picture has none, so its place
    // in units is multiplied by `scale`.
    const [left, end] = w ? [place[0], place[0] + w] : [place[4], place[4] + place[6]].map((x) => scale * x);
    spans.push([left, end]);
  };
  let scale = 1;
  shell.ctx = Object.assign(Object.create(null), { drawImage, resetTransform() {}, setTransform() {} });
  Object.assign(view, { vL: -40, vR: 1000 });
  for (scale of [0.83, 1.653, 2]) {
    for (let x = 0; x < 3; x += 0.13) {
      spans.length = 0;
      setGrid(scale, 0, 0);
      const snapped = (at: number) => Math.round(at * scale) / scale;
      drawColumns(sheet, x, 0, snapped(x), snapped(x + 300));
      expect(spans).toHaveLength(3);
      expect(spans[1][0]).toBeCloseTo(spans[0][1]);
      expect(spans[2][0]).toBeCloseTo(spans[1][1]);
      // The last block may reach past the picture's right edge but not fall short of it.
      expect(spans[2][1]).toBeGreaterThan(snapped(x + 300) * scale - 0.01);
    }
  }
});

it('finds the rectangle that holds a tree in its cell of a sheet', () => {
  const trees = [
    [10, 0, 0, 0, 0],
    [40, 30, 100, 0, 0],
    [60, 0, 0, 0, 0],
    [90, 5, 95, 0, 0],
    [150, 0, 0, 0, 0],
  ] as const;
  // Blocks start where the one before ends, so the tree spans 10 to 40. Compare at once: the next
  // call overwrites the same object.
  expect(heldBetween(trees, 0, 50)).toEqual({ left: 10, top: 30, right: 40, bottom: 100 });
  expect(heldBetween(trees, 50, 100)).toEqual({ left: 60, top: 5, right: 90, bottom: 95 });
  expect(heldBetween(trees, 100, 150)).toBeNull();
});
