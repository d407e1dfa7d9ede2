/** What a push costs the frame in which it leaves, and the line. */

import { monoNow } from '../../src/core/clock';
import { gemGarKaydi } from '../../src/garage/record';
import { CARS_OWN } from '../../src/garage/state';
import { loadGame } from '../../src/load';
import { buildSave } from '../../src/online/cloud/record';
import { CARSHOP_ALL } from '../../src/rules/carTables';
import type { Figure } from './figure';

const CALLS = 200;

/**
 * The mean of 200 builds, with turning each into JSON counted in the time. The size is that of the
 * last text alone.
 */
function figuresOf(whose: string): Figure[] {
  let bytes = 0;
  const began = monoNow();
  for (let call = 0; call < CALLS; call++) bytes = JSON.stringify(buildSave()).length;
  return [
    { name: `building the save ${whose}`, value: (monoNow() - began) / CALLS, unit: 'ms' },
    { name: 'its size', value: bytes / 1000, unit: 'kB', reference: 'below 60 it may outlive the page' },
  ];
}

export function measure(): Figure[] {
  loadGame();
  // The figures of a new player have to be taken before the loop below: it marks every car as
  // owned in state that both measurements share, and nothing here takes that back.
  const beginner = figuresOf('of a new player');
  for (const car of CARSHOP_ALL) {
    CARS_OWN[car] = 1;
    gemGarKaydi(car);
  }
  return [...beginner, ...figuresOf('with every car')];
}
