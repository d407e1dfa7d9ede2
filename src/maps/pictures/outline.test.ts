import { statSync } from 'node:fs';
import { beforeEach, expect, it } from 'vitest';
import bosphorus from '../bosphorus3d/outlines.json';
import europe from '../europe/outlines.json';
import fjord from '../fjord/outlines.json';
import japan from '../japan/outlines.json';
import usa from '../usa/outlines.json';
import { drawColumns, expectPiece, setGrid } from './draw';
import { forgetCovers, outlineOf } from './outline';
import { type Sheet, sheetOf } from './sheet';

/** A picture of 300 × 100 units at two pixels to the unit, with blocks given in pixels. */
const traced = (blocks: string): Sheet => ({
  ...sheetOf({ width: 600, height: 200 } as HTMLCanvasElement, 300, 100),
  outline: outlineOf(`7 ${blocks}`, 7, 2),
});

/** Peaks from y 10, a gap, and hills from y 40. */
const far = traced('200 20 200 0 0 400 0 0 0 0 600 80 200 0 0');
/** Houses that are opaque from y 60 down, and then a viaduct that is open below its deck. */
const near = traced('300 100 200 120 200 600 100 200 120 140');

/** The left, top, right and bottom of each part that is drawn. */
function drawn(sheet: Sheet, lean = 0): number[][] {
  const parts: number[][] = [];
  const drawImage = (_: unknown, ...place: number[]) => {
    const [x, y, w, h] = place.slice(4);
    expect(place.slice(0, 4)).toEqual([2 * x, 2 * y, 2 * w, 2 * h]);
    parts.push([x, y, x + w, y + h]);
  };
  const members: object = { drawImage };
  setGrid(1, lean, 0);
  drawColumns(sheet, 0, 0, 20, 280, members as CanvasRenderingContext2D);
  return parts;
}

beforeEach(forgetCovers);

it('draws only what a picture holds, but a leaning one in one piece', () => {
  expect(drawn(far).flat()).toEqual([20, 10, 100, 100, 200, 40, 280, 100]);
  expect(drawn(far, 0.1)).toEqual([[20, 0, 280, 100]]);
});

it('leaves out what a nearer picture will hide, until that has been drawn', () => {
  const bottoms = (sheet: Sheet) => drawn(sheet).map((part) => part[3]);
  expectPiece(near, 0, 100, 0, 300);
  expect([bottoms(far), bottoms(near), bottoms(far)].flat()).toEqual([60, 60, 100, 100, 100, 100, 100]);
  forgetCovers();
  expectPiece(near, 0, 100, 0, 300);
  expect(drawn(far).flat()).toEqual([20, 10, 100, 60, 200, 40, 280, 60, 200, 70, 280, 100]);
});

it('is not hidden where a nearer picture is cut off', () => {
  expectPiece(near, 0, 100, 50, 300);
  expect(drawn(far)[0]).toEqual([20, 10, 100, 100]);
});

it.each(Object.entries({ bosphorus, europe, fjord, japan, usa }))(
  'has traced the pictures of %s as they are now (npm run outlines)',
  (folder, table) => {
    const bytes = (key: string) => statSync(`public/assets/harita/${folder}/${key}.webp`).size;
    const stale = Object.entries(table).filter(([key, row]) => !outlineOf(row, bytes(key), 1));
    expect(stale.map(([key]) => key)).toEqual([]);
  },
);
