import { afterEach, expect, it } from 'vitest';
import { SKINS } from '../../rules/skins.data';
import { CARS } from '../../vehicle/cars';
import { beamOf } from './headlamps';
import { farC, loadLamps } from './lampViews';

afterEach(() => {
  delete SKINS.moved;
  CARS.c8z06.kitFar = undefined;
});

it("moves a car's lamps with its kit, unless a skin of its own covers the kit", () => {
  const C = CARS.c8z06;
  const lensPoly: [number, number][] = [0, 100, 200].map((x) => [C.ox + 1000 + x, C.oy + 200]);
  SKINS.moved = { car: 'c8z06', label: '', img: '', prev: '', lensPoly };
  C.kitFar = { 2: [20, 0, 0, 0] };
  loadLamps();

  const kitted = farC(C, 'hatch', 2);
  expect(kitted.light[0]).toBeCloseTo(C.light[0] + 2.3);
  expect(kitted.lensU?.[0][0]).toBeCloseTo((C.lensU?.[0][0] ?? 0) + 2.3);
  expect(kitted.tailP).toBe(C.tailP);
  expect(farC(C, null, 3)).toBe(C);
  expect(farC(C, 'moved', 2).light).toEqual([126.5, 23]);
  expect(farC(C, 'moved', 2).lensP.slice(0, 2)).toEqual([126.5, 23]);
});

it('lights the road less far ahead of the starter car than of others', () => {
  expect(beamOf(farC(CARS.hatch, null, 0))[0]).toBeLessThan(beamOf(farC(CARS.golf, null, 0))[0]);
});
