import { beforeAll, describe, expect, it, vi } from 'vitest';
import { KFX_L } from '../audio/sfx/state';
import { loadGame } from '../load';
import * as skinEffects from '../render/fx/skins/effects';
import { kfxTavan } from '../render/fx/skins/lift';
import { SKIDS } from '../render/fx/state';
import { shell } from '../shell/state';
import { S } from '../vehicle/state';
import { cruise, drive, seat } from './testKit';

beforeAll(loadGame);

/** The largest value that a field takes during a drive. */
function peakOf(field: 'fxL' | 'trq', seconds: number): number {
  let peak = 0;
  drive(seconds, () => {
    peak = Math.max(peak, S[field]);
  });
  return peak;
}

describe('the front lift of a skin', () => {
  function launch(effect: boolean): number {
    vi.spyOn(skinEffects, 'kfxOn').mockReturnValue(effect);
    seat('charger70', { tires: 3 });
    cruise('1', 10);
    S.gas = 1;
    return peakOf('fxL', 1.8);
  }

  it('rises until the bumper meets the road and no further, and only when switched on', () => {
    expect(launch(false)).toBe(0);
    const share = launch(true) / kfxTavan();
    expect(share).toBeGreaterThan(KFX_L.esik);
    expect(share).toBeLessThanOrEqual(1);
  });

  it.each([
    ['stays up through a gear change', { clutch: 1, gas: 0 }, 0.7, 1],
    ['drops when the driver lifts', { gas: 0 }, 0, 0.02],
  ])('%s', (_, pedals, least, most) => {
    launch(true);
    Object.assign(S, pedals);
    drive(1);
    expect(S.fxL / kfxTavan()).toBeGreaterThanOrEqual(least);
    expect(S.fxL / kfxTavan()).toBeLessThan(most);
    drive(5);
    expect(S.fxL).toBe(0);
  });
});

it('a blip rocks the body of a big engine only, and it settles again', () => {
  const blip = (id: string) => {
    seat(id);
    drive(1);
    S.gas = 1;
    const peak = peakOf('trq', 0.5);
    S.gas = 0;
    drive(2);
    expect(S.trq).toBeCloseTo(0, 3);
    return peak;
  };
  expect(blip('hatch')).toBe(0);
  expect(blip('charger70')).toBeGreaterThan(0.5);
});

it('the car pulls ahead of the camera under power, stays there at a steady speed and falls back under braking', () => {
  const heldAt = (pedals: Partial<typeof S>, seconds: number) => {
    drive(seconds, () => {
      cruise('3', 80);
      Object.assign(S, pedals, { waterT: 85, brakeT: 20 });
    });
    return S.wOff;
  };
  seat('m2');
  const ahead = (shell.DW / 2 - 225) * 0.85;
  expect(heldAt({ gas: 1 }, 1)).toBeLessThanOrEqual(60);
  expect(heldAt({ gas: 1 }, 10)).toBeCloseTo(ahead, 0);
  expect(heldAt({ gas: 0.12 }, 5)).toBeCloseTo(ahead, 0);
  expect(heldAt({ gas: 0, brake: 0.6 }, 10)).toBeCloseTo(-25, 0);
});

it.each([
  [0, 16],
  [1, 28],
  [2, 40],
])('effects level %i keeps %i skid marks, and none that lies over 110 m behind', (level, most) => {
  shell.EQN = level;
  seat('hatch');
  SKIDS.length = 0;
  let steps = 0;
  drive(2, () => {
    Object.assign(S, { speed: 10, brake: steps++ % 2 });
  });
  expect(SKIDS).toHaveLength(most);
  Object.assign(S, { brake: 0, dist: SKIDS[most - 2].b + 110 });
  drive(1 / 60);
  expect(SKIDS).toHaveLength(1);
});
