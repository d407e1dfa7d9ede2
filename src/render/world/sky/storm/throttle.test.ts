import { expect, it, vi } from 'vitest';
import { maps } from '../../../../drive/maps/state';
import { MODULE_BY_ID } from '../../../../maps/modules';
import { registerMap } from '../../../../maps/registry';
import type { ModuleId } from '../../../../maps/state';
import { shell } from '../../../../shell/state';
import { HHF, isThrottled, throttledPaintTime } from './throttle';

const device = vi.hoisted(() => ({ now: 0, lowMemory: 1 }));
vi.mock('../../../../core/clock', async (real) => ({ ...(await real<object>()), monoNow: () => device.now }));
vi.mock('../../../../shell/device', async (real) => ({ ...(await real<object>()), gq4Ram: () => device.lowMemory }));

const WEAK_PHONE = { map: 'us' as ModuleId, tier: 1, lowMemory: 1, stored: '' };

it.each<[Partial<typeof WEAK_PHONE>, number]>([
  [{}, 50],
  [{ map: 'b3' }, 50],
  [{ map: 'fj' }, 25],
  [{ tier: 2 }, 25],
  [{ lowMemory: -1 }, 25],
  [{ stored: '0' }, 25],
])('with %j the clouds stand for %d ms', (change, period) => {
  const { map, tier, lowMemory, stored } = { ...WEAK_PHONE, ...change };
  registerMap(map);
  maps.CUR_MAP = maps[MODULE_BY_ID[map].index];
  Object.assign(shell, { GQN: tier });
  device.lowMemory = lowMemory;
  localStorage.setItem('zq_hhf', stored);
  HHF.ls = null;

  const repaints: number[] = [];
  let paintedAt = -100;
  // Each case sets the clock back, which must not stall the clouds.
  for (device.now = 0; device.now <= 2 * period; device.now += 5) {
    if (isThrottled()) paintedAt = throttledPaintTime();
    if (device.now - paintedAt < 25) continue;
    paintedAt = device.now;
    repaints.push(device.now);
  }
  expect(repaints).toEqual([0, period, 2 * period]);
});
