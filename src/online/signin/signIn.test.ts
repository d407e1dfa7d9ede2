/*
 * Plays sign-ins through against a simulated server, with players who each stand for a device. The
 * first test links one device, then has a second one present a code of the same profile, once to
 * be asked and once to agree. The other runs failing sign-ins and checks that the gate can be used
 * again.
 */
import { expect, test, vi } from 'vitest';
import { servicesWorld } from '../services.fixture';

/**
 * The mocked signIn never calls back, so the tests hand their codes to gpgSend themselves.
 */
const SHELL = { bridges: { ZQPGS: { ready: () => true, signIn: vi.fn() } } };

test('signing in lifts the gate and gives a name; on another device it brings the account, if the player agrees', async () => {
  const { world, player } = await servicesWorld({ STAND_INS: '1' });
  const first = await player('', SHELL);
  expect(first.game.glGateOn()).toBe(true);
  await first.game.gpgSend('Sukru.aaaa', false);
  first.earn(500);
  await first.push();
  expect([first.game.glGateOn(), first.game.NICK.n, first.game.PRES.nickPending]).toEqual([false, 'Sukru', false]);

  const second = await player('Bora', SHELL);
  // Without take nothing is switched: the question is filled in and the restart count stays 0.
  await second.game.gpgSend('Sukru.bbbb', false);
  expect([second.game.GPG.conf, second.restarts]).toEqual([{ code: 'Sukru.bbbb', nick: 'Sukru', money: 10_500 }, 0]);
  await second.game.gpgSend('Sukru.bbbb', true);
  await world.pass(5);
  const { CLOUD, glGateOn } = second.game;
  expect([second.restarts, CLOUD.uid, second.money, glGateOn()]).toEqual([1, first.game.CLOUD.uid, 10_500, false]);
});

test.each([
  [{}, 'pass', 'Google bağlama henüz açık değil.'],
  [{ STAND_INS: '1' }, 'pass', 'Google doğrulaması başarısız — tekrar dene.'],
  [{ STAND_INS: '1' }, 'lose answer', 'Bağlanamadı — internet?'],
] as const)('a sign-in that fails leaves the gate ready for another (%j, %s)', async (env, fate, toast) => {
  const { network, player } = await servicesWorld(env);
  const { game } = await player('Ada1', SHELL);
  network.next('gpg', fate);
  // Leaves busy set, which the failing gpgSend then has to clear.
  game.gpgLink();
  await game.gpgSend('forged', false);
  expect([game.TOAST.note, game.GPG.busy, game.glGateOn()]).toEqual([toast, false, true]);
});
