/*
 * Lays out two texts through measured() on a stubbed canvas, first in a rehearsal and then for
 * real. Each letter is 10 wide, so "one" must give 30 and "three" 50.
 */
import { expect, test } from 'vitest';
import { widthOf } from '../shell/draw/text';
import { rehearseOnce } from '../shell/rehearse';
import { shell } from '../shell/state';
import { measured } from './layout';

test('a layout is kept, but not one from a rehearsal that had no time to measure all of its texts', () => {
  const measureText = (text: string) => ({ width: 10 * text.length });
  const context = { canvas: shell.cv, save() {}, restore() {}, measureText };
  shell.ctx = context as unknown as CanvasRenderingContext2D;
  const layout = measured(() => ({ widths: ['one', 'three'].map((text) => widthOf(text, '11px font')) }));
  rehearseOnce(layout, -1);
  const { widths } = layout();
  expect(widths).toEqual([30, 50]);
  // The very same array, which shows that the second call did not lay out again.
  expect(layout().widths).toBe(widths);
});
