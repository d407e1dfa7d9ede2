import { beforeEach, expect, test, vi } from 'vitest';
import { launchPlayer, relaunch, serverReplies, settle } from '../garage/launch.fixture';
import { SKIN } from '../garage/state';
import { getS } from '../shell/storage';
import { gemsFetch } from '../shop/gems';
import { gemBuySkin } from '../shop/gemsSkins';
import { BILL, CLOUD, GEMS } from './state';

beforeEach(() => launchPlayer(0, { zq_gems: 500 }));

test('a refresh takes only a sane balance, and only from the latest request of the same account', async () => {
  const requests = serverReplies(
    { ok: true, gems: 1 },
    { ok: true, gems: 1.5, yasak: 1 },
    { ok: true, gems: 2 },
    { ok: true, gems: 3 },
  );
  gemsFetch(false);
  gemsFetch(false);
  gemsFetch(true);
  await settle();
  expect([requests.length, GEMS.bal, BILL.yasak]).toEqual([2, 500, 1]);
  gemsFetch(true);
  CLOUD.uid = 'other';
  await settle();
  expect(GEMS.bal).toBe(500);
  gemsFetch(true);
  await settle();
  expect([getS('zq_gems'), BILL.yasak]).toEqual([3, 0]);
});

test("a skin is bought one request at a time, at the server's corrected price", async () => {
  const requests = serverReplies({ error: 'fiyat', need: 180 }, null, { ok: true, gems: 320, price: 180 });
  const done = vi.fn();
  for (let attempt = 0; attempt < 3; attempt++) {
    expect(SKIN.own).toEqual({});
    gemBuySkin('rx7', done);
    gemBuySkin('rx7', done);
    await settle();
  }
  expect(requests).toEqual([130, 180, 180].map((gem) => ({ skin: 'rx7', skinv: 2, gem })));
  expect(done.mock.calls).toEqual([
    [false, 'İşlem yapılamadı — tekrar dene.'],
    [false, 'Bağlantı hatası — tekrar dene.'],
    [true, '✓ CINDER SHADE alındı ve takıldı · −180 GEM'],
  ]);
  relaunch();
  expect([GEMS.bal, SKIN.eq]).toEqual([320, { rx7: 'rx7' }]);
});
