/** The usual kinds of layer, for short tables. Far and middle layers keep their night pictures at half size. */
import type { Layer } from './table';

/** Tiles called `<name>1`, `<name>2` and so on. */
export function band(
  name: string,
  tiles: number,
  height: number,
  factor: number,
  base: number,
  rest?: Partial<Layer>,
): Layer {
  const keys = Array.from({ length: tiles }, (_, i) => `${name}${i + 1}`);
  return { name, keys, height, tiled: 'ring', night: 1, lights: true, place: { factor, base }, ...rest };
}

/** One picture that stands free before the layers behind it. */
export function landmark(
  name: string,
  width: number,
  height: number,
  factor: number,
  base: number,
  anchor: number,
): Layer {
  return { name, width, height, night: 1, lights: true, free: 0, place: { factor, base, anchor } };
}

/** What is built across the road; see `kit/passage.py`. */
export const passage = (name: string, width: number, height: number): Layer => ({
  name,
  width,
  height,
  night: 2,
  winter: 2,
  lights: true,
  towering: true,
});

/** Things for the roadside, one in each cell. They stand beside signs that the game letters, and must be as sharp. */
export function sheet(name: string, cells: number, cell: number): Layer {
  return { name, width: cells * cell, height: 180, cell, night: 2, winter: 2, lights: true };
}
