import { beforeAll, beforeEach, describe, expect, it, test, vi } from 'vitest';
import { middleOf, type Point } from '../../../core/geometry';
import { mulberry32 } from '../../../core/random';
import { modeHas } from '../../../drive/mode';
import { retryBtnOn } from '../../../firstrun/training/shortcuts';
import { loadGame } from '../../../load';
import { GEAR_BOX } from '../../../render/hud/speedometer';
import { relayout } from '../../../shell/canvas';
import { shell } from '../../../shell/state';
import { loadMissionCode } from '../../code';
import { kuFailText } from '../failText';
import { kuUcakYeni } from '../flight/plane';
import { kuLeave } from '../leave';
import { KU } from '../state';
import { startDailyCargo } from '../testKit';
import type { Phase, Plane } from '../types';
import { kuBtn } from './cockpit/layout';
import { stepLever } from './cockpit/levers';
import { COCKPIT } from './cockpit/places';
import { warningOf } from './cockpit/warning';
import { kuMzRect } from './mountain';
import { kuMove, kuRelease, kuTap } from './touches';

beforeAll(async () => {
  loadGame();
  await loadMissionCode();
});

/** In the air, with the player at the controls. */
function fly(changes: Partial<Plane> = {}): Plane {
  const plane = Object.assign(kuUcakYeni(0, 60, 66), changes);
  Object.assign(KU, { P: plane, oto: true, ph: 'inis' satisfies Phase });
  return plane;
}

beforeEach(() => {
  const { random } = Math;
  Math.random = mulberry32(7);
  vi.stubGlobal(
    'Image',
    class {
      addEventListener() {}
    },
  );
  Object.assign(shell, { DW: 960, scale: 1, cv: { getBoundingClientRect: () => ({ left: 0, top: 0 }) } });
  relayout();
  startDailyCargo(0);
  fly();
  return () => {
    kuLeave();
    Math.random = random;
  };
});

const down = (at: Point, finger = 1) => kuTap(at, finger);
const drag = ({ x, y }: Point, pointerId = 1) => kuMove({ pointerId, clientX: x, clientY: y });
const lift = (pointerId = 1) => kuRelease({ pointerId });

test.each([900, 960, 1100, 1600])(
  'on a screen of %i the choice of the mountain hides neither speed nor gear',
  (width) => {
    shell.DW = width;
    relayout();
    const [left, right] = [kuMzRect(0), kuMzRect(1)];
    const beside = right.x + right.w <= GEAR_BOX.x;
    expect([beside || left.y >= GEAR_BOX.y + GEAR_BOX.h, right.x + right.w < width]).toEqual([true, true]);
  },
);

test('throttle, stick, levers and dials stand where a hand expects them', () => {
  expect(kuBtn('gaz')).toEqual({ x: 8, y: 328, w: 132, h: 204 });
  expect(kuBtn('pitch')).toEqual({ x: 830, y: 328, w: 122, h: 204 });
  expect((['kapak', 'takim', 'flap'] as const).map((id) => kuBtn(id).x)).toEqual([546, 638, 730]);
  const { altitude, horizon, speed } = COCKPIT;
  expect([altitude, horizon, speed].map(({ x }) => x)).toEqual([213, 343, 473]);
  const radiusAt = (width: number) => {
    shell.DW = width;
    relayout();
    return [COCKPIT.speed.r, COCKPIT.gauges[0].r];
  };
  expect([900, 960, 1032, 1600].map(radiusAt)).toEqual([
    [50, 11],
    [52, expect.closeTo(13.7, 1)],
    [52, 17],
    [52, 17],
  ]);
});

describe('a finger', () => {
  it('sets the throttle by its height, and a second one pulls the stick meanwhile', () => {
    const throttleAt = (y: number) => {
      drag({ x: 70, y });
      return KU.thrCmd;
    };
    expect(down({ x: 70, y: 443 })).toBe(true);
    expect([368, 443, 518].map(throttleAt)).toEqual([1, 0.5, 0]);
    down({ x: 890, y: 400 }, 2);
    expect(KU.joy).toBe(0);
    drag({ x: 890, y: 420 }, 2);
    expect(KU.joy).toBe(0.5);
    drag({ x: 890, y: 300 }, 2);
    throttleAt(368);
    lift(2);
    expect([KU.joy, KU.thrCmd]).toEqual([0, 1]);
    lift();
    expect([KU.thrCmd, drag({ x: 70, y: 518 })]).toEqual([1, false]);
  });

  it('flips a lever by a tap, and sets it by the way in which it is dragged', () => {
    const gear = middleOf(kuBtn('takim'));
    const plane = fly({ gear: 0, gearPos: 0 });
    const drop = (by: number) => drag({ x: gear.x, y: gear.y + by });
    down(gear);
    expect([plane.gear, KU.tikN]).toEqual([1, 1]);
    drop(16);
    drop(40);
    expect([plane.gear, KU.tikN]).toEqual([1, 1]);
    drop(-40);
    expect([plane.gear, KU.tikN]).toEqual([0, 2]);
    expect([down(middleOf(kuBtn('kapak')), 2), plane.rampCmd, KU.tikN]).toEqual([true, 0, 2]);
  });

  it('clicks the flaps through their notches', () => {
    const { x, y, h } = kuBtn('flap');
    const plane = fly();
    down({ x: x + 20, y: y + 20 });
    for (const share of [0.5, 0.52, 0.9]) drag({ x: x + 20, y: y + share * h });
    expect([plane.flap, KU.tikN]).toEqual([2, 2]);
  });

  it.each<[Phase, Point, boolean]>([
    ['inis', { x: 343, y: 420 }, true],
    ['inis', { x: 480, y: 200 }, false],
    ['cakilma', { x: 70, y: 368 }, true],
  ])('in "%s" at %o: taken %s, and nothing moves', (phase, at, taken) => {
    KU.ph = phase;
    const before = KU.thrCmd;
    expect([down(at), KU.thrCmd, KU.ptr.size]).toEqual([taken, before, 0]);
  });

  it('reaches the car as long as the player drives', () => {
    KU.oto = false;
    expect(down({ x: 70, y: 443 })).toBe(false);
  });
});

test.each<[string, Partial<Plane>, Phase]>([
  ['KUYRUK SÜRTÜYOR!', { tail: true, stall: true }, 'kalkis'],
  ['HIZ KAYBI!', { alpha: 8.1, aS: 10 }, 'inis'],
  ['', { alpha: 8.1, aS: 10, gnd: true }, 'inis'],
  ['Hız yetersiz — kalkış eşiği 197 km/h', { gnd: true, uyari: 'hiz', flap: 1 }, 'kalkis'],
  ['RAMPA AÇIK — sürükleme!', { ramp: 0.5, gearPos: 0.5 }, 'kalkis'],
  ['TAKIM TOPLANIYOR', { gear: 0, gearPos: 0.5, h: 10 }, 'inis'],
  ['TAKIM KAPALI!', { gear: 0, gearPos: 0, h: 10 }, 'inis'],
])('the panel warns "%s"', (text, changes, phase) => {
  const plane = fly(changes);
  KU.ph = phase;
  expect(warningOf(plane).replace('⚠ ', '')).toBe(text);
});

it('snaps a lever past its notch and back, also when it is turned round on the way', () => {
  shell.FDT = 0.011;
  expect(stepLever('takim', 0)).toBe(0);
  const way = Array.from({ length: 10 }, () => stepLever('takim', 1));
  expect([Math.max(...way), way.at(-1)]).toEqual([expect.closeTo(1.07, 2), 1]);
  stepLever('takim', 0);
  const before = stepLever('takim', 0);
  expect(Math.abs(stepLever('takim', 1) - before)).toBeLessThan(0.35);
});

test.each([
  ['govde', 'Gövde üstüne iniş — takım kapalıydı'],
  ['vazgec', 'Görev başarısız'],
  ['toString', 'Görev başarısız'],
  [undefined, 'Görev başarısız'],
])('a run lost by "%s" is called "%s"', (why, text) => expect(kuFailText(why)).toBe(text));

it('offers no second try of the day, but one of a career level', () => {
  KU.gorev = 1;
  expect([modeHas('noRetry'), retryBtnOn()]).toEqual([true, false]);
  KU.gorev = 0;
  expect(retryBtnOn()).toBe(true);
});
