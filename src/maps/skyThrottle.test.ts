/*
 * Runs a throttled sky painter on a mocked clock and records when it repaints. Each case starts
 * from the same weak phone and changes at most one condition: the map `b3` keeps the 50 ms period,
 * and the other changes bring it down to 25 ms.
 */
import { expect, it, vi } from 'vitest';
import { maps } from '../drive/maps/state';
import type { StormSky } from '../render/state';
import { GOK2 } from '../render/world/sky/storm/ceiling';
import { shell } from '../shell/state';
import { MODULE_BY_ID } from './modules';
import { registerMap } from './registry';
import { HHF, throttledSky } from './skyThrottle';
import type { ModuleId } from './state';

/**
 * Vitest lifts `vi.mock` above the imports, so the object that its factories read has to be
 * hoisted too.
 */
const device = vi.hoisted(() => ({ now: 0, lowMemory: 1 }));
vi.mock('../core/clock', async (real) => ({ ...(await real<object>()), monoNow: () => device.now }));
vi.mock('../shell/device', async (real) => ({ ...(await real<object>()), gq4Ram: () => device.lowMemory }));

const WEAK_PHONE = { map: 'us' as ModuleId, tier: 1, effects: 1, lowMemory: 1, stored: '' };

it.each<[Partial<typeof WEAK_PHONE>, number]>([
  [{}, 50],
  [{ map: 'b3' }, 50],
  [{ map: 'fj' }, 25],
  [{ tier: 2 }, 25],
  [{ effects: 2 }, 25],
  [{ lowMemory: -1 }, 25],
  [{ stored: '0' }, 25],
])('with %j the clouds stand for %d ms', (change, period) => {
  const { map, tier, effects, lowMemory, stored } = { ...WEAK_PHONE, ...change };
  registerMap(map);
  maps.CUR_MAP = maps[MODULE_BY_ID[map].index];
  Object.assign(shell, { GQN: tier });
  Object.assign(GOK2, { yc: {}, yt: -100 });
  device.lowMemory = lowMemory;
  localStorage.setItem('zq_hhf', stored);
  HHF.ls = null;

  const repaints: number[] = [];
  // The painter has a 25 ms gate of its own, so 25 ms is the shortest period to be seen even if
  // the throttle passes every call. With `yt` at -100 the call at 0 gets through.
  const drawSky = throttledSky(() => {
    if (device.now - GOK2.yt < 25) return;
    GOK2.yt = device.now;
    repaints.push(device.now);
  });
  // Each case sets the clock back, which must not stall the clouds.
  for (device.now = 0; device.now <= 2 * period; device.now += 5) drawSky({ q: effects } as StormSky);
  expect(repaints).toEqual([0, period, 2 * period]);
});
