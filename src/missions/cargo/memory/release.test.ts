import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ES } from '../../../audio/samples/state';
import { KIT_DUZ_C } from '../../../carart/state';
import { IMG, img } from '../../../shell/images';
import { lsSet } from '../../../shell/storage';
import { preloadAgain } from '../../hooks';
import { KU, kuYeni } from '../state';
import { BKD, bkdBekle, bkdSprOlcek } from './release';

const fetched = vi.fn();
preloadAgain.define(fetched, { replace: true });

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal(
    'Image',
    class {
      removeAttribute() {}
    },
  );
});

afterEach(() => {
  kuYeni();
  IMG.clear();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const kits = (car: string, count: number) => Array.from({ length: count }, (_, i) => `${car}_kit_${i + 1}`);

test('a mission makes room a little at a time, and what it released comes back after it', () => {
  const others = [...kits('supra', 60), ...kits('c63', 60)];
  const kept = ['supra_base', ...kits('hatch', 2), 'grid_engine'];
  for (const name of [...others, ...kept]) img(name);
  KIT_DUZ_C.set('supra_kit_1', { width: 9, height: 9 } as HTMLCanvasElement);
  lsSet('zq_bkd', '1');
  const { TUT } = ES;

  KU.on = true;
  BKD.tik();
  expect([bkdBekle(), bkdSprOlcek() < 1, ES.TUT, KIT_DUZ_C.size]).toEqual([true, true, 0, 0]);
  expect(IMG.size).toBe(kept.length + 40);
  vi.advanceTimersByTime(30);
  expect([...IMG.keys()]).toEqual(kept);

  KU.on = false;
  BKD.tik();
  expect([bkdBekle(), fetched.mock.calls.length]).toEqual([false, 0]);
  vi.advanceTimersByTime(3000);
  expect(fetched).toHaveBeenCalledExactlyOnceWith(others, 2);

  lsSet('zq_bkd', '0');
  BKD.tik();
  expect([ES.TUT, bkdSprOlcek(), BKD.hata]).toEqual([TUT, 1, '']);
});
