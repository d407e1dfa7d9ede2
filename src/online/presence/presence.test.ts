/*
 * Runs simulated devices against a test server and checks heartbeats, changes of name, the list of
 * online players and room invitations. Each test builds its own world with `servicesWorld`, so
 * they share no state. Tests move time with `world.pass`, in seconds; a pass of 0 lets pending
 * requests and their answers settle. `network.next` decides the fate of a request still to come,
 * so it has to precede the action that sends it. The assertions then compare the recorded requests
 * and the state of the game.
 */
import { describe, expect, test, vi } from 'vitest';
import { writeRoom } from '../../../server/rooms/record';
import { middleOf, type Rect } from '../../core/geometry';
import { servicesWorld } from '../services.fixture';

test('the cycle makes a heartbeat every 90 s, though the clock is set back by a day and the server restarts', async () => {
  const { server, world, network, player } = await servicesWorld();
  const began = world.now;
  const device = await player();
  const { game } = device;
  // This is one day in milliseconds, set after the start, so the clock jumps while the cycle is
  // already running.
  device.clockError = -86_400_000;
  await server.restart();
  // The beat at 180 s is still reached, because `began` was taken before the device started and
  // that time counts too.
  await world.pass(160);
  const beats = network.to('presence').map(({ at, body }) => [(at - began) / 1000, body]);
  expect(beats).toMatchObject([
    [4, { nick: 'Ada1', hb: 0, st: 'menu', plat: 'web' }],
    [90, { hb: 1 }],
    [180, { hb: 1 }],
  ]);
  const visit = network.requests.flatMap(({ path }) => /^\/api\/(.*)/.exec(path)?.[1] ?? []);
  // The second hello follows from the restart: a ping answered with `ok: false` clears `SV.hello`,
  // and the next `svPing` then says hello instead.
  expect(visit).toEqual(['hello', 'ping', 'hello', 'ping', 'ping']);
  expect([game.ONLINE.n, game.serverTimeTr()]).toEqual([1, new Date(world.now + 3 * 3_600_000).toJSON().slice(11, 16)]);
});

describe('a new name', () => {
  test('that is taken silently gets two digits', async () => {
    const { server, world, player } = await servicesWorld();
    await server.register({ nick: 'FourteenLetter' });
    const { game } = await player();
    game.commitNick('FourteenLetter');
    await world.pass(0);
    // The name already has 14 letters, so its last two give way to the digits and the length stays
    // at 14.
    expect([game.getS('zq_nick'), game.PRES.nickPending]).toMatchObject([
      { n: expect.stringMatching(/^FourteenLett\d\d$/) },
      false,
    ]);
  });

  test('that replaces a stored one, which somebody else has by now, is told at once', async () => {
    const { server, network, player } = await servicesWorld();
    await server.register({ nick: 'Bora' });
    const { game } = await player('Bora');
    expect(game.NICK.n).toMatch(/^Bora\d\d$/);
    // No time is passed here: the beat with the stored name and the one with its replacement both
    // belong to the start.
    expect(network.to('presence').map(({ body }) => body)).toMatchObject([{ nick: 'Bora' }, { nick: game.NICK.n }]);
  });

  test.each([
    ['taken six times is asked for again, with the last one tried', 'taken', 6, /^Bora\d\d$/],
    ['found offensive is asked for again at once, with a made-up one', 'bad', 1, /^PILOT\d{5}$/],
  ])('%s', async (_, verdict, refusals, proposal) => {
    const { world, network, player } = await servicesWorld();
    const { game } = await player('');
    const ask = vi.fn();
    game.askNameAgain.define(ask);
    // One refusal is prepared for each attempt, so the game runs through exactly as many as the
    // case names before it asks.
    for (let i = 0; i < refusals; i++) world.answer('presence', 200, { ok: 1, nick_error: verdict });
    game.commitNick('Bora');
    await world.pass(0);
    expect(ask.mock.calls).toEqual([[expect.stringMatching(proposal), expect.any(String)]]);
    // Neither memory nor storage may keep a proposal that was refused.
    expect([game.NICK.n, game.getS('zq_nick'), network.to('presence')]).toEqual(['', null, []]);
  });

  test('that is refused gives way to the one before', async () => {
    const { world, player } = await servicesWorld();
    const { game } = await player();
    game.commitNick('Torvessa1');
    await world.pass(0);
    expect([game.NICK.n, game.getS('zq_nick')]).toMatchObject(['Ada1', { n: 'Ada1' }]);
  });

  test('is not undone by the answer to a heartbeat that left before it', async () => {
    const { world, network, player, heartbeat } = await servicesWorld();
    const device = await player();
    // The hold is set before the heartbeat leaves, so its answer, which belongs to the old name,
    // arrives only after `commitNick`.
    network.next('presence', 'hold answer');
    await heartbeat(device);
    device.game.commitNick('Bora');
    await world.release();
    await world.pass(45);
    expect([device.game.NICK.n, network.to('presence').at(-1)?.answer]).toMatchObject(['Bora', { nick: 'Bora' }]);
  });
});

test('the panel pages through all who are online, once each, and tries a failed page again after 10 s', async () => {
  const { server, world, network, player } = await servicesWorld();
  const { game } = await player();
  // With the player himself that makes 35, which is more than the first page of 30.
  for (let i = 0; i < 34; i++) await server.register({ nick: `Guest${i}x` });
  game.go('mplb');
  game.onlOpen(true);
  const more = async (seconds: number) => {
    await world.pass(seconds);
    game.onlLoadPage();
    await world.pass(0);
    return game.ONLINE.who.length;
  };
  await world.pass(0);
  network.next('mp/online', 'lose answer');
  // The second page is lost, so the list stays at 30; after 9 s it is too early to retry, after 10
  // s the retry brings 35, and a further call adds nothing. That makes three requests in all.
  expect([await more(0), await more(9), await more(1), await more(0)]).toEqual([30, 30, 35, 35]);
  expect([game.onlAcik(), game.onlWho().length, network.to('mp/online').length]).toEqual([true, 34, 3]);
  expect(game.ONLINE.n, 'the count keeps up with the list').toBe(35);
  game.go('menu');
  expect(game.onlAcik()).toBe(false);
});

test.each([
  ['menu', true],
  ['game', false],
] as const)('an invitation reaches a player on "%s" (as a pop-up: %s), whatever his clock', async (screen, pops) => {
  const { server, world, player, heartbeat } = await servicesWorld();
  const host = await player('Host1');
  // A clock that is three minutes fast.
  world.devices = 180_000 / 17;
  const guest = await player('Guest1');
  guest.game.go(screen);
  const invitee = { u: guest.game.CLOUD.uid, n: 'Guest1', av: 0, c: 0, st: 'menu' } as const;
  const invite = async (code: string) => {
    host.game.MP.code = code;
    host.game.pinvSend(invitee);
    await world.pass(0);
    return [host.game.ONLINE.msg, host.game.onlCool(invitee)];
  };
  await writeRoom(server.inside.live, 'ROOM', { members: [host.game.CLOUD.uid], pw: 'secret' }, 60_000);
  // No room was written under this code, so the invitation fails and starts no waiting time. The
  // successful one below starts 20 s.
  expect(await invite('GONE')).toEqual(['Davet artık geçerli değil — yeni bir davet iste.', 0]);
  expect(await invite('ROOM')).toEqual(['Guest1 davet edildi', 20]);

  await heartbeat(guest);
  // The guest goes to the menu after the heartbeat, so the "game" case also shows that an
  // invitation does not pop up belatedly.
  guest.game.go('menu');
  const { NOTE } = guest.game;
  expect([NOTE.list, NOTE.pop !== null]).toMatchObject([[{ room: 'ROOM', pw: 'secret', frm: 'Host1' }], pops]);
  await world.pass(16);
  expect([NOTE.list.length, NOTE.pop]).toEqual([1, null]);
  // By now 16 + 105 = 121 s have gone by, and the invitation has left the list as well.
  await world.pass(105);
  expect(NOTE.list).toEqual([]);
});

test('of many strangers who invite, one pops up a minute, and none who was refused; an early tap does not join him', async () => {
  const { world, player } = await servicesWorld();
  const { game } = await player();
  const { NOTE, roomInvitationWindow: popUp, PINV_JOIN, PINV_NO } = game;
  /** What pops up when somebody invites after so many seconds. */
  const invited = async (frm: string, after = 0) => {
    await world.pass(after);
    // The id grows with the set of known invitations, so that each counts as new.
    game.noteAl([{ id: 1000 + NOTE.known.size, ts: world.now, room: 'abcd', pw: '', frm, until: world.now + 60_000 }]);
    return NOTE.pop?.frm;
  };
  const tap = (button: Rect) => {
    popUp.step?.(0);
    popUp.tap?.(middleOf(button));
    return NOTE.pop?.frm;
  };
  expect([await invited('Rogue'), tap(PINV_JOIN), tap(PINV_NO)]).toEqual(['Rogue', 'Rogue', 'Rogue']);
  await world.pass(0.5);
  expect(tap(PINV_NO)).toBeUndefined();
  // Other comes at 55.5 s, within a minute of the first pop-up. Rogue comes at 60.5 s, but was
  // refused. Other, at the same moment, is let through.
  expect([await invited('Other', 55), await invited('Rogue', 5), await invited('Other')]).toEqual([
    ...[undefined, undefined, 'Other'],
  ]);
  // He has let that one pass, which is no refusal.
  expect([await invited('Other', 60), await invited('Rogue', 480)]).toEqual(['Other', 'Rogue']);
});
