/*
 * Reduces a picture one new row at a time: the source rows under it are summed into one buffer per
 * column, which is then averaged across. Colours are carried multiplied by alpha until the end, so
 * transparent pixels cannot tint an edge.
 */
import type { Job } from '../../core/job';
import { blank, findCarRows, type Pixels } from './image';

/** A cut-out car at a smaller width. Each new pixel is the mean of the area that it covers, so thin lines stay whole. */
export function* shrink(image: Pixels, width: number): Job<Pixels> {
  const small = blank(width, Math.max(1, Math.round((image.height * width) / image.width)));
  const rowsEach = image.height / small.height;
  const { top, bottom } = yield* findCarRows(image);
  // Colours weighted by their alpha, and the alpha, summed down each column.
  const sums = new Float32Array((image.width + 1) * 4);
  // Starts at the new row that holds the car's top and stops at its bottom; rows outside stay as
  // `blank` made them.
  for (let y = Math.floor(top / rowsEach); y < small.height && y * rowsEach < bottom; y++) {
    yield;
    sums.fill(0);
    const [from, to] = [y * rowsEach, Math.min(image.height, (y + 1) * rowsEach)];
    for (let row = Math.floor(from); row < to; row++)
      addRow(image, row, (Math.min(to, row + 1) - Math.max(from, row)) / rowsEach, sums);
    writeRow(small, y, sums, image.width / width);
  }
  return small;
}

function addRow({ data, width }: Pixels, row: number, share: number, sums: Float32Array): void {
  for (let i = 0, at = row * width * 4; i < width * 4; i += 4, at += 4) {
    if (data[at + 3] === 0) continue;
    const alpha = data[at + 3] * share;
    sums[i] += data[at] * alpha;
    sums[i + 1] += data[at + 1] * alpha;
    sums[i + 2] += data[at + 2] * alpha;
    sums[i + 3] += alpha;
  }
}

function writeRow({ data, width }: Pixels, y: number, sums: Float32Array, columnsEach: number): void {
  for (let x = 0, at = y * width * 4; x < width; x++, at += 4) {
    const from = x * columnsEach;
    const to = from + columnsEach;
    let r = 0;
    let g = 0;
    let b = 0;
    let alpha = 0;
    for (let column = Math.floor(from); column < to; column++) {
      const i = column * 4;
      // Rounding can carry `to` just past the picture; the spare last column, always zero, is then
      // skipped here.
      if (sums[i + 3] === 0) continue;
      const share = (to < column + 1 ? to : column + 1) - (from > column ? from : column);
      r += sums[i] * share;
      g += sums[i + 1] * share;
      b += sums[i + 2] * share;
      alpha += sums[i + 3] * share;
    }
    if (alpha === 0) continue;
    data[at] = r / alpha;
    data[at + 1] = g / alpha;
    data[at + 2] = b / alpha;
    // Divided by the full width, empty columns included, so a partly covered pixel turns
    // translucent.
    data[at + 3] = alpha / columnsEach;
  }
}
