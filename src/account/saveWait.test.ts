import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { i18n } from '../i18n/state';
import { langSet, spdUnitSet } from '../profile/settings/language';
import { lsGet } from '../shell/storage';
import { cloudPush } from './hooks';
import { cloudSonraYukle, KAYIT_BEKLE } from './saveWait';
import { CLOUD } from './state';
import './saveWait';

const reload = vi.fn();
const push = vi.fn(() => {
  Object.assign(CLOUD, { busy: true, dirty: false });
});
cloudPush.define(push, { replace: true });

function serverAnswers(dirtyAgain: boolean): void {
  const { after } = CLOUD;
  Object.assign(CLOUD, { busy: false, after: null, dirty: dirtyAgain });
  after?.();
  vi.advanceTimersByTime(280);
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  vi.stubGlobal('location', { reload });
  vi.stubGlobal('ZQUPD', undefined);
  localStorage.clear();
  Object.assign(i18n, { LANG: 'tr', SPD_MPH: false });
  Object.assign(KAYIT_BEKLE, { on: false, kilit: false });
  Object.assign(CLOUD, { dirty: false, busy: false, after: null });
});
afterEach(() => vi.clearAllTimers());

test('only a real change restarts, and nothing is stored while it waits', () => {
  langSet('xx');
  expect(lsGet('zq_lang')).toBeNull();
  langSet('tr');
  expect([lsGet('zq_lang'), spdUnitSet(false), KAYIT_BEKLE.kilit]).toEqual(['tr', false, false]);

  langSet('en');
  langSet('de');
  expect(spdUnitSet(true)).toBe(false);
  vi.advanceTimersByTime(120);
  expect(reload).toHaveBeenCalledOnce();
  expect((['zq_lang', 'zq_spdu', 'zq_cloud_kirli'] as const).map(lsGet)).toEqual(['en', null, null]);
  expect([KAYIT_BEKLE.on, lsGet('zq_logo_atla') !== null]).toEqual([false, true]);
});

test('a restart that the native shell drops ends in a reload after five seconds', () => {
  const restart = vi.fn();
  vi.stubGlobal('ZQUPD', { restart });
  spdUnitSet(true);
  vi.advanceTimersByTime(120 + 4999);
  expect([restart.mock.calls.length, reload.mock.calls.length, lsGet('zq_spdu')]).toEqual([1, 0, 'mph']);
  vi.advanceTimersByTime(1);
  expect(reload).toHaveBeenCalledOnce();
});

test.each([
  { name: 'is answered', replies: [false], pushes: 1, waited: 120, mark: null },
  { name: 'stays dirty', replies: [true, true, true], pushes: 3, waited: 120, mark: '1' },
  { name: 'is never answered', replies: [], pushes: 1, waited: 10_120, mark: '1' },
])('the wait for a save that $name goes on exactly once', ({ replies, pushes, waited, mark }) => {
  const then = vi.fn();
  CLOUD.dirty = true;
  cloudSonraYukle(then);
  expect(KAYIT_BEKLE.on).toBe(true);
  for (const dirtyAgain of replies) serverAnswers(dirtyAgain);
  vi.advanceTimersByTime(waited - 1);
  expect(then).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(then).toHaveBeenCalledOnce();
  vi.runAllTimers();
  expect(then).toHaveBeenCalledOnce();
  expect([push.mock.calls.length, lsGet('zq_cloud_kirli'), KAYIT_BEKLE.kilit]).toEqual([pushes, mark, false]);
});
