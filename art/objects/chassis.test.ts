/*
 * Holds the chassis table against the car list and tries repaint on three pixels.
 */
import { expect, test } from 'vitest';
import { SND_PROF } from '../../src/audio/profiles/table';
import { CARS } from '../../src/vehicle/cars';
import { repaint } from './chassis';
import { CHASSIS } from './chassis.data';

test('every car has a chassis with its driven axles, and an intercooler where the garage sets that chip', () => {
  for (const [id, car] of Object.entries(CARS)) {
    const layout = CHASSIS[id]?.[0];
    expect(layout?.drive, id).toBe(car.drive);
    if (SND_PROF[id]?.turbo[0]) expect(layout.intercooler, id).toBeDefined();
  }
});

test('repainting turns the key green into the accent and leaves metal alone', () => {
  const metal = [120, 124, 131, 183, 168, 148];
  // Green 199 is about 0.58 in linear light, the key green itself, so the first pixel turns into
  // exactly the accent. In the metal, green is below the larger of its neighbours, and repaint
  // skips it.
  const pixels = Uint8Array.of(0, 199, 0, ...metal);
  repaint(pixels, '#c4161d');
  expect([...pixels]).toEqual([0xc4, 0x16, 0x1d, ...metal]);
});
