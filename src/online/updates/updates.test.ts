/*
 * Plays the update flow against a scripted server and a clock that the tests move on by hand. The
 * game fetches the manifest by itself, a tap then acts on what was found, and the outcome is read
 * from the game's state, the bridge mock and the saves sent.
 */
import { expect, test } from 'vitest';
import { appOfBuild, MANIFEST, servicesWorld } from '../services.fixture';

test('a browser page that the server has outgrown says so after 45 s, and saves before it reloads', async () => {
  const { world, network, player } = await servicesWorld();
  const device = await player();
  device.launch();
  // The first request is the probe's.
  for (let i = 0; i < 2; i++) world.answer(MANIFEST, 200, { vc: 548, sha256: 'a'.repeat(64), apkmin: 250_000 });
  await world.pass(45);
  // At 45 s the manifest's 250,000 hasn't replaced the 100,000 held before; one second later the
  // notice is up.
  expect([device.game.updDurum(), device.game.UPDN.apkmin]).toEqual(['', 100_000]);
  await world.pass(1);
  expect(device.game.updDurum()).toBe('bekliyor');
  device.earn(7);
  device.game.updNagTap();
  await world.pass(1);
  expect([device.restarts, network.to('save').at(-1)?.answer]).toMatchObject([1, { money: 10_007 }]);
});

test('a downloaded update is applied once, and only if the player is still idle', async () => {
  const { world, player } = await servicesWorld();
  const ZQUPD = appOfBuild(431);
  const { game } = await player('Ada1', { bridges: { ZQUPD } });
  ZQUPD.state.mockReturnValue('{"p":"ready"}');
  // The refused round comes first because the mock's calls add up over both: 0 after it, then 1
  // although two more taps were made.
  for (const searching of [true, false]) {
    game.MP.searching = searching;
    expect([game.updNagTap(), game.updNagTap()]).toEqual([true, true]);
    await world.pass(2);
    expect(ZQUPD.apply).toHaveBeenCalledTimes(searching ? 0 : 1);
  }
});

test.each([
  [396, 'magaza', true],
  [397, '', false],
])('an app of build %i has the banner "%s", and is kept from online play: %s', async (build, banner, refused) => {
  const { player } = await servicesWorld();
  const { game } = await player('Ada1', { bridges: { ZQUPD: appOfBuild(build) } });
  expect([game.updDurum(), game.mpApkKilitMesaj(), game.aabNoteOn()]).toEqual([banner, refused, false]);
});
