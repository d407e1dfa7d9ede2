/*
 * Checks which car becomes active at the start, what a change of car carries along, and when a
 * change of rating is announced in a room. The outer setup empties the storage and both tables of
 * cars, so a case fills in only what it needs. The room cases add fake timers and a cloud upload
 * that stands idle.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { CLOUD } from '../account/state';
import { MP } from '../drive/racers';
import { seat } from '../physics/testKit';
import { GAR_ALL } from '../vehicle/fitted';
import { S, UPG, vehicle } from '../vehicle/state';
import { restoreActiveCar, setCar } from './activeCar';
import { mpZqrBildir } from './ratingNotice';
import { CARS_OWN, garage, UOWN } from './state';

beforeEach(() => {
  localStorage.clear();
  seat('hatch');
  // Emptied key by key, because the tested modules hold these same objects and would not see a new
  // one.
  for (const table of [CARS_OWN, GAR_ALL]) for (const id of Object.keys(table)) delete table[id];
  Object.assign(garage, { GARCUR: 'hatch', GAR_LEGACY: false, CARS_ESKI_KAYIT: false });
});

// When evo8 is refused, hatch is tried before the other owned cars and so wins over golf, which is
// listed first. Without hatch the first owned catalogue car is taken, which skips "gone".
// "constructor" must not pass as a car through the object prototype.
it.each([
  ['', [], 'hatch'],
  ['supra', ['golf', 'supra'], 'supra'],
  ['evo8', ['golf', 'hatch'], 'hatch'],
  ['evo8', ['gone', 'golf'], 'golf'],
  ['constructor', ['golf'], 'golf'],
])('restores "%s" for the owner of %j as %s', (stored, owned, expected) => {
  localStorage.setItem('zq_car', stored);
  for (const id of owned) CARS_OWN[id] = 1;
  restoreActiveCar();
  expect([vehicle.CAR, garage.GARCUR]).toEqual([expected, expected]);
});

it('gives the player of a very old save their car, with its one set of parts', () => {
  Object.assign(garage, { GAR_LEGACY: true, CARS_ESKI_KAYIT: true });
  UPG.motor = UOWN.motor = 2;
  localStorage.setItem('zq_car', 'supra');
  restoreActiveCar();
  expect([vehicle.CAR, CARS_OWN.supra, UPG.motor, GAR_ALL.hatch]).toEqual(['supra', 1, 2, undefined]);
});

it('leaves parts and damage with the car that they belong to', () => {
  UPG.motor = UOWN.motor = 1;
  S.dmg = 0.3;
  setCar('m2');
  expect([UPG.motor, S.dmg, localStorage.getItem('zq_car')]).toEqual([0, 0, 'm2']);
  setCar('hatch');
  expect([UPG.motor, S.dmg]).toEqual([1, 0.3]);
});

describe('in a room', () => {
  const send = vi.spyOn(MP, 'send');

  beforeEach(() => {
    vi.useFakeTimers();
    send.mockClear();
    MP.active = true;
    Object.assign(CLOUD, { busy: false, dirty: false, after: null });
  });

  afterEach(() => {
    vi.useRealTimers();
    MP.active = false;
  });

  it('gathers quick changes of rating into one more notice', () => {
    mpZqrBildir(true);
    vi.advanceTimersByTime(300);
    mpZqrBildir();
    mpZqrBildir();
    vi.advanceTimersByTime(949);
    expect(send).toHaveBeenCalledTimes(1);
    vi.advanceTimersByTime(5000);
    expect(send).toHaveBeenCalledTimes(2);
  });

  // CLOUD.after holds a single callback, so the notice has to run the earlier one before it sends
  // its own message.
  it('waits for the upload behind whoever was waiting before', () => {
    const earlier = vi.fn();
    Object.assign(CLOUD, { busy: true, after: earlier });
    mpZqrBildir(true);
    expect(send).not.toHaveBeenCalled();
    CLOUD.busy = false;
    CLOUD.after?.();
    expect(earlier).toHaveBeenCalledBefore(send);
    expect(send).toHaveBeenCalledWith({ t: 'zqr' });
  });
});
