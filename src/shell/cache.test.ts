/*
 * Checks how entries leave a cache, by lack of room, replacement, release of a scope or loss of
 * all pictures, and whether `free` is called for them. Each test builds its own small caches.
 */
import { expect, test, vi } from 'vitest';
import { Cache, cache, cached, forgetPictures, onPicturesLost, onRelease, releaseScopes, releaseSpare } from './cache';

test('a full cache frees the entry unused for longest, and one that is replaced', () => {
  const freed: string[] = [];
  const two = cache<number, string>({ scope: 'lasting', limit: 2, free: (value) => freed.push(value) });
  two.set(1, 'a').set(2, 'b').use(1);
  // Using 1 left 2 as the oldest, so 3 pushes out b. Setting the same c again frees nothing, while
  // d in place of a frees a.
  two.set(3, 'c').set(3, 'c').set(1, 'd');
  expect([[...two.values()].sort(), freed]).toEqual([
    ['c', 'd'],
    ['b', 'a'],
  ]);
});

test('an entry is made from its old one, or from that which makes room, and neither is freed', () => {
  const free = vi.fn();
  class Remade extends Cache<string, { of: string }> {
    make = (key: string) => this.keep(key, Object.assign(this.take(key) ?? {}, { of: key }));
  }
  const two = new Remade({ scope: 'lasting', limit: 2, free });
  const [a, b] = [two.make('a'), two.make('b')];
  // Remaking a also makes b the oldest, so c is then built from b's object.
  expect(two.make('a')).toBe(a);
  expect(two.make('c')).toBe(b);
  expect([[...two.keys()], free.mock.calls]).toEqual([['a', 'c'], []]);
});

test('a release empties its own scope, whoever fails in it; a race gives up only what it can spare', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Registered first, so that its failure would stop the releases after it if it weren't caught.
  onRelease('menus', () => {
    throw new Error('stuck');
  });
  const menus = cache<number, number>({ scope: 'menus' }).set(1, 1);
  const drive = cache<number, number>({ scope: 'drive', spare: (age) => age > 5 });
  drive.set(1, 1).set(2, 9);
  const single = cached('menus', () => ({}));
  const first = single();
  expect(single()).toBe(first);

  // Only the value 9 is above 5 and can be spared.
  expect([releaseSpare(), [...drive.keys()], menus.size]).toEqual([1, [1], 1]);
  // The two released are the entry in `menus` and the single value.
  expect([releaseScopes('menus'), drive.size, menus.size]).toEqual([2, 1, 0]);
  expect(single()).not.toBe(first);
});

test('a loss of all pictures leaves what the graphics chip never had, as the sounds of a mission under way', () => {
  const pictures = cache<number, string>({ scope: 'lasting' }).set(1, 'car');
  const sounds = cache<number, string>({ scope: 'offChip' }).set(1, 'siren');
  const forget = vi.fn();
  onPicturesLost(forget);
  forgetPictures();
  expect([pictures.size, sounds.size, forget.mock.calls.length]).toEqual([0, 1, 1]);
});
