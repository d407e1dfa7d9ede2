/*
 * Runs two uploads through `GlObjects` on a fake context that records each texture source and
 * reports an error after a bitmap.
 */
import { expect, test, vi } from 'vitest';
import type { Gl } from './context';
import { GlObjects } from './objects';

vi.mock('../../shell/decoded', () => ({ drawable: () => 'bitmap' }));
vi.mock('../../shell/images', () => ({ img: () => 'image', imgOk: () => true }));

test('where a decoded bitmap is refused as a texture, images are taken, and nothing more is asked', () => {
  const given: unknown[] = [];
  const texImage2D = (...args: unknown[]) => given.push(args.at(-1));
  const getError = vi.fn(() => (given.at(-1) === 'bitmap' ? 1281 : 0));
  const objects = new GlObjects({ NO_ERROR: 0, bindTexture: () => {}, texImage2D, getError } as unknown as Gl);
  expect([objects.upload({}, 'plane'), objects.upload({}, 'car')]).toEqual([true, true]);
  // The plane's bitmap fails and its image follows; the car starts with its image, because the
  // refusal is kept in a module variable, which outlasts this test.
  expect(given).toEqual(['bitmap', 'image', 'image']);
  expect(getError).toHaveBeenCalledOnce();
});
