/*
 * Counts how many blocks of a view `keptBlock` can copy, first in a rehearsal and then in frames
 * on show. Surfaces are mocked, so nothing is painted and only the bookkeeping of kept blocks
 * counts.
 */
import { expect, it, vi } from 'vitest';
import { rehearseOnce } from '../../shell/rehearse';
import { shell } from '../../shell/state';
import { beginBlocks, keptBlock } from './keptBlocks';
import type { Block } from './outline';
import { sheetOf } from './sheet';

vi.mock('../../shell/surface', async (load) => ({
  ...(await load<object>()),
  anySurface: () => ({ canvas: {}, save() {}, restore() {}, setTransform() {}, drawImage() {} }),
  withContext: (_surface: unknown, paint: () => void) => paint(),
}));

const sheet = sheetOf({ width: 300, height: 100 } as HTMLCanvasElement);
/**
 * The numbers are equal but each array is its own, and a block is kept under its own array.
 */
const viewOf = (blocks: number) => Array.from({ length: blocks }, (): Block => [100, 0, 100, 0, 0]);

/** How many blocks of a view are copied. The others are stretched, which takes ten times as long. */
function copied(view: readonly Block[]): number {
  beginBlocks();
  return view.filter((block) => keptBlock(block, sheet, { x: 0, y: 0, w: 100, h: 100 }, 1)).length;
}

it('keeps all blocks of the first view behind the loading screen, and one more in each frame on show', () => {
  Object.assign(shell, { ctx: { canvas: shell.cv } });
  const first = viewOf(20);
  expect(rehearseOnce(() => copied(first), 1000)).toBe(true);
  expect(copied(first)).toBe(20);
  const next = viewOf(3);
  // Kept blocks use up none of a frame's allowance of one, so the second frame finds one and makes
  // another: 2.
  expect([copied(next), copied(next), copied(next)]).toEqual([1, 2, 3]);
});
