/*
 * Moves a finger over the H gate and checks which gear results, with the assist and without, then
 * checks where the controls stand and what is remembered of their settings. A drag passes through
 * `leverDown`, `leverMove` and sometimes `leverTick` or `leverUp`, which share `S`, `HAS` and
 * `vehicle`. With the assist, neutral is first only pending, so the outcome depends on the faked
 * clock as well as on the path.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { relayout } from '../../shell/canvas';
import { shell } from '../../shell/state';
import { LEVER, YLO } from '../../vehicle/controlLayout';
import { gateGeom, gateMidX, gearPos } from '../../vehicle/gate';
import { hasEff } from '../../vehicle/gateAssist';
import { type Gear, HAS, S, UPG, vehicle } from '../../vehicle/state';
import { seat } from '../testKit';
import { leverDown, leverMove, leverTick, leverUp } from './lever';
import { loadControlSettings, setShiftMode, swapVFUygula } from './settings';

// Five speeds at a width of 900: columns at 586, 631 and 676; slots at 359 and 501, the rail at 430.
type Path = [x: number, y: number][];

/**
 * The gear must be set before the press, because `leverDown` takes the drag's origin and its
 * arming from it. Each further point is one move event, so leaving out the rail point makes a
 * flick.
 */
function drag(gear: Gear, [[x, y], ...moves]: Path): void {
  S.gear = gear;
  leverDown({ x, y });
  for (const [x, y] of moves) leverMove({ x, y });
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['performance'] });
  localStorage.clear();
  shell.DW = 900;
  loadControlSettings();
  seat('hatch');
  S.clutch = 1;
});

afterEach(() => {
  vi.useRealTimers();
});

describe('with the assist', () => {
  // The rail is at 430. After a stop on it, 57 beyond stays neutral and 62 takes the slot; a jump
  // from 501 straight to 373 needs only the 57. At x = 599 the finger is still nearest to 1st's
  // column, yet 3rd, the next gear up, wins.
  it.each<[string, Gear, Path, Gear]>([
    [
      'overshooting the rail stays neutral',
      '2',
      [
        [586, 501],
        [586, 430],
        [586, 373],
      ],
      'N',
    ],
    [
      'going deep takes the opposite slot',
      '2',
      [
        [586, 501],
        [586, 430],
        [586, 368],
      ],
      '1',
    ],
    [
      'a flick over the rail needs less depth',
      '2',
      [
        [586, 501],
        [586, 373],
      ],
      '1',
    ],
    [
      'a small move sideways heads for the next column',
      '2',
      [
        [586, 501],
        [586, 430],
        [599, 400],
      ],
      '3',
    ],
    ['a touch captures the diagonal slot', '2', [[631, 359]], '3'],
    ['also one step down', '3', [[586, 501]], '2'],
    ['but not three', '5', [[586, 501]], '5'],
    ['nor a slot of the same row', '2', [[631, 501]], '2'],
    ['nor reverse', '3', [[676, 501]], '3'],
    [
      'sliding along the row keeps the gear',
      '2',
      [
        [586, 501],
        [610, 501],
        [640, 501],
      ],
      '2',
    ],
  ])('%s', (_, from, path, to) => {
    drag(from, path);
    // `S.gear` wouldn't do here: the clock stands still, so a pending neutral leaves it at the old
    // gear.
    expect(hasEff()).toBe(to);
  });

  it('holds neutral back until the finger dwells, and forgets it when the finger returns', () => {
    drag('2', [
      [586, 501],
      [586, 430],
      [586, 501],
    ]);
    // Coming back to 2nd cancels the pending neutral before any gear change is made, hence no
    // message.
    expect([S.gear, S.msg, HAS.pend]).toEqual(['2', '', false]);
    leverMove({ x: 586, y: 430 });
    vi.advanceTimersByTime(449);
    leverTick();
    expect(S.gear).toBe('2');
    vi.advanceTimersByTime(1);
    leverTick();
    expect(S.gear).toBe('N');
  });

  it('grinds without the clutch, but not when the clutch comes up after neutral was reached', () => {
    drag('2', [
      [586, 501],
      [586, 430],
    ]);
    S.clutch = 0;
    leverTick();
    expect(S).toMatchObject({ gear: 'N', grindFlash: 0 });
    // The clutch is still up from the first half, so this time neutral is refused at the rail
    // instead of becoming pending.
    drag('2', [
      [586, 501],
      [586, 430],
    ]);
    expect(S).toMatchObject({ gear: '2', grindFlash: 1 });
  });

  it.each<[number, boolean, Gear]>([
    [41, true, '4'],
    [40, true, 'N'],
    [41, false, 'N'],
  ])('completes a half-made upshift at %i km/h, released: %s', (kmh, released, gear) => {
    S.speed = kmh / 3.6;
    drag('3', [
      [631, 359],
      [631, 430],
      [631, 480],
    ]);
    // The pending neutral is engaged first in either case, and 4th follows only on a real release
    // above 40 km/h. Without that the lever rests in N.
    leverUp(released);
    expect(S.gear).toBe(gear);
  });

  it('guides the finger in the narrow gate of six speeds', () => {
    UPG.gearbox = 1;
    const { cx, sp, ty, my } = gateGeom();
    // No gear lies behind this drag, so the side of the gate's middle decides: 2 to the right of
    // it is enough for 5th.
    drag('N', [
      [gateMidX(), my],
      [gateMidX() + 2, ty],
    ]);
    expect(S.gear).toBe('5');
    leverMove({ x: cx[3], y: ty });
    expect(S.gear, 'the empty slot beside 5th').toBe('5');

    const second = gearPos('2');
    drag('2', [
      [second.x, second.y],
      [cx[0], my],
      [cx[1] + 0.65 * sp, ty],
    ]);
    expect(S.gear, 'overshooting 3rd').toBe('3');
  });
});

// Pressing on 3rd's slot changes nothing while 2nd is seated. Touching the rail arms the lever and
// selects neutral at once, with no dwell, and only then is the other column open.
it('changes column only through neutral without the assist', () => {
  vehicle.H_ASSIST = false;
  drag('2', [[631, 359]]);
  expect(S.gear).toBe('2');
  leverMove({ x: 631, y: 430 });
  expect(S.gear).toBe('N');
  leverMove({ x: 631, y: 359 });
  expect(S.gear).toBe('3');
});

// From 1100 to 1600 each control moves by 250, half the added width. At 900 the row is packed
// closer: engine to brake is 221 instead of 336.
describe('the control row', () => {
  it.each([
    [900, [97, 237, 458, 556, 716]],
    [1100, [129, 269, 605, 703, 883]],
    [1600, [379, 519, 855, 953, 1133]],
  ])('is centred at a width of %i', (width, places) => {
    shell.DW = width;
    relayout();
    expect([YLO.clutch, YLO.eng, YLO.brake, YLO.lever, YLO.gas]).toEqual(places);
  });

  it('swaps brake and lever, lets go of the pedals, and remembers the choices', () => {
    shell.DW = 1100;
    S.brake = 1;
    // The second call asks for what already holds and returns false.
    expect([swapVFUygula(false), swapVFUygula(false)]).toEqual([true, false]);
    expect(S.brake).toBe(0);
    setShiftMode('seq');
    // Overwriting both choices in memory shows that loading brings them back from storage: the
    // lever stands left of the brake again, in its sequential form.
    Object.assign(vehicle, { SWAP_VF: true, SHIFT_MODE: 'h' });
    loadControlSettings();
    expect(YLO).toMatchObject({ lever: 605, brake: 785, gas: 883 });
    expect(LEVER).toMatchObject({ x: 615, w: 150 });
  });
});
