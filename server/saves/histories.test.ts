/*
 * Plays random histories of wins, losses, gifts and saves against a test server whose network
 * fails at random, and checks that no coin is lost or counted twice. The model device notes its
 * balance under the sid of each save it sends, and takes from an answer only the difference to
 * that receipt. Once the network passes everything again, device and server must agree on the
 * exact sum.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { faultsInTurn, paidCredits } from '../../tests/bench/histories';
import { idIn, testServer } from '../testing/kit';
import { onSeveralMachines } from '../testing/stores';

const steps = fc.array(
  fc.oneof(
    fc.record({ earn: fc.integer({ min: -900, max: 900 }) }),
    fc.record({ gift: fc.integer({ min: 1, max: 900 }) }),
    fc.constantFrom('push' as const, 'push' as const, 'release' as const),
  ),
  { maxLength: 25, size: 'max' },
);

test('a device that keeps receipts ends with its exact balance, whatever the network does to its saves', async () => {
  const server = await testServer();
  const { network } = server;
  const history = fc.asyncProperty(steps, faultsInTurn(0.5), async (actions, fates) => {
    const player = await server.register();
    const device = { money: player.money, rev: 0, receipts: new Map<unknown, number>() };
    let [exact, gifts] = [player.money, 0];

    async function push(): Promise<void> {
      const sid = device.receipts.size.toString(16).padStart(16, '0');
      device.receipts.set(sid, device.money);
      const body = JSON.stringify({ money: device.money, rev: device.rev, sid, save: {} });
      const answer = await (
        await server.fetch('/torvessa/api/save', { method: 'POST', headers: player.headers, body })
      ).json();
      // An error without a `rev` compares as false and ends here too, as does an answer overtaken
      // by a newer one.
      if (!(answer.rev > device.rev)) return;
      // Coins earned since that save left stay on top: 100 sent, 120 now and 150 answered make
      // 170. A conflict names the sid of the stored save, so that one's receipt is subtracted.
      device.money += answer.money - Number(device.receipts.get(answer.sid ?? sid));
      device.rev = answer.rev;
    }

    network.fate = fates();
    for (const action of actions) {
      // Not awaited, so that saves can overlap; one that the network loses may reject unheard.
      if (action === 'push') push().catch(() => {});
      else if (action === 'release') await network.release(0);
      else if ('earn' in action) [device.money, exact] = [device.money + action.earn, exact + action.earn];
      else {
        await player.post('giftclaim', {
          id: idIn(await server.operate('gift', player.uid, String(action.gift), 'x')),
        });
        gifts += action.gift;
      }
      await network.idle();
    }
    network.fate = () => 'pass';
    await network.release();
    // The first may only meet a conflict and catch up; the second then stores the balance.
    for (let times = 0; times < 2; times++) await push();
    expect([device.money, (await player.get('purchases')).money]).toEqual([exact + gifts, exact + gifts]);
    expect(await paidCredits(server, player.uid)).toBe(gifts);
  });
  await fc.assert(history, { numRuns: onSeveralMachines() ? 25 : 100, seed: 1 });
});
