import { beforeEach, expect, test, vi } from 'vitest';
import { navReset } from '../../shell/navigation';
import { lsRemove } from '../../shell/storage';
import { CREW } from '../state';
import { ligCagriTick } from './call';
import { crewDismiss } from './speech';

const league = vi.hoisted(() => ({ on: true }));
vi.mock('../state', async (original) => ({
  ...(await original<typeof import('../state')>()),
  get LIG_V2_ON() {
    return league.on;
  },
}));

/** In Istanbul. */
function callAt(time: string): boolean {
  vi.setSystemTime(`2026-09-25T${time}+03:00`);
  crewDismiss();
  ligCagriTick();
  return CREW.on;
}

beforeEach(() => {
  vi.useFakeTimers();
  lsRemove('zq_ligcagri');
  navReset('menu');
});

test('the crew calls to the league once in each of the evening’s two hours', () => {
  const times = ['19:59:59', '20:00:00', '20:59:00', '21:00:00', '22:00:00'];
  expect(times.map(callAt)).toEqual([false, true, false, true, false]);
});

test('as long as the league hour is switched off, nobody calls', () => {
  league.on = false;
  expect(callAt('20:30:00')).toBe(false);
});
