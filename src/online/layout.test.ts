import { expect, test, vi } from 'vitest';
import { drawHidden } from '../shell/keptPicture';
import { measured } from './layout';

test('a layout is kept, but not one from a hidden drawing, which may have left out widths', () => {
  const layOut = vi.fn(() => ({}));
  const layout = measured(layOut);
  drawHidden(layout, 20);
  expect([layout(), layout()]).toEqual([{}, {}]);
  expect(layOut).toHaveBeenCalledTimes(2);
});
