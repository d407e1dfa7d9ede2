/** The game leaves out a missing layer without a word, so what it asks for is held against what is made here. */
import { expect, it } from 'vitest';
import { B3_SRC } from '../../src/maps/bosphorus3d/layers.data';
import { EU_SRC } from '../../src/maps/europe/pictures';
import { FJ3D_SRC } from '../../src/maps/fjord/layers.data';
import { JP_SRC } from '../../src/maps/japan/pictures';
import { US_SRC } from '../../src/maps/usa/pictures';
import { MAPS } from './maps';
import { picturesOf } from './table';

const ASKED_FOR: Record<string, unknown> = {
  fjord: FJ3D_SRC,
  bosphorus: B3_SRC,
  usa: US_SRC,
  europe: EU_SRC,
  japan: JP_SRC,
};

it.each(MAPS)('$name has just the pictures that the game asks for, as fine as it expects them', ({ name, regions }) => {
  const made = regions.flatMap(({ layers }) => layers.flatMap(picturesOf));
  expect(Object.fromEntries(made.map(({ key, density }) => [key, density]))).toEqual(ASKED_FOR[name]);
});
