/*
 * Plays the life of an account against a running test server: it is registered and saved, found
 * again by anchor, cookie, transfer code or sign-in, and at last deleted. Every test starts its
 * own server, and moves that server's clock with pass() instead of waiting. Requests go through
 * TestPlayer when they come from a known account, and through ask() or askFrom() when the sender's
 * address, origin or cookies matter. Beside the answers, several tests search all stored records
 * and logs for things that must not be there, so the secrets and names they use are chosen to be
 * easy to find.
 */
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { fieldsOf } from '../../src/core/json';
import type { TestServer } from '../../tests/bench/server';
import { urlOf } from '../frame/routes';
import { writeRoom } from '../rooms/record';
import { allRecords, idIn, testServer } from '../testing/kit';
import { ask, TestPlayer } from '../testing/players';
import { probe } from '../testing/probe';
import { openSocket } from '../testing/sockets';

const anchor = 'phone-of-ada';

test('an anchor has one account, which comes back whole once it has saved', async () => {
  const server = await testServer();
  // All five are sent at once: a server that looked for the anchor first and created the account
  // later could make several.
  const all = await Promise.all(Array.from({ length: 5 }, () => server.register({ anchor })));
  const [ada] = all;
  expect(new Set(all.map(({ uid }) => uid)).size).toBe(1);
  expect((await server.register()).uid).not.toBe(ada.uid);
  // The anchor is known by now, but nothing has been saved, so there is nothing to bring back.
  expect((await server.ask('POST', 'recover', { anchor })).status).toBe(404);

  // The name set here must win over the 'Wished' that the save carries.
  await ada.post('presence', { nick: 'Ada1' });
  await ada.save({ car: 'hatch', nick: 'Wished' }, { money: 700 });
  // After a restart the profile has to come from what was stored, not from memory.
  await server.restart();
  const profile = await server.ask('POST', 'recover', { anchor });
  expect(profile).toMatchObject({ uid: ada.uid, money: 700, rev: 1, gpg: 0, save: { car: 'hatch', nick: 'Ada1' } });
  // Recovering must not shut out the five devices that registered earlier.
  for (const device of [...all, new TestPlayer(server.direct, profile)])
    expect(await device.get('purchases')).toMatchObject({ ok: 1, rev: 1 });
  expect((await server.ask('POST', 'recover', { anchor: 'another-phone' })).status).toBe(404);

  const everything = (await allRecords(server)) + server.logs.join('');
  for (const secret of [anchor, ada.token]) expect(everything).not.toContain(secret);
});

/** Asks as a page of that address, with the cookies that it has been given. */
async function askFrom({ direct }: TestServer, origin: string, path: string, body: object, more = {}, given = ['']) {
  // Like a browser, it sends back the name and value of each cookie and drops the attributes after
  // the first semicolon.
  const headers = { origin, cookie: given.map((cookie) => cookie.split(';')[0]).join('; '), ...more };
  const method = path === 'me' ? 'DELETE' : 'POST';
  const answer = await direct(urlOf(path), { method, headers, body: JSON.stringify(body) });
  const cache = answer.headers.get('cache-control');
  // The body is spread first, so a field of the same name in it cannot hide the real status, cache
  // header or cookies.
  return { ...fieldsOf(await answer.json()), status: answer.status, cache, given: answer.headers.getSetCookie() };
}

test('a cookie leads an emptied browser back to the account that last saved there, until that is deleted', async () => {
  const server = await testServer();
  const page = 'http://192.168.1.5:5180';
  const [ada, bob] = [await server.register({ nick: 'Ada1' }), await server.register()];
  const save = ({ headers }: TestPlayer, money: number) => askFrom(server, page, 'save', { money, save: {} }, headers);
  const recover = (given: string[], from = page) => askFrom(server, from, 'recover', {}, {}, given);

  const adas = await save(ada, 700);
  // 34560000 seconds are 400 days.
  const rules = 'Path=/; Max-Age=34560000; SameSite=Lax';
  // The key is HttpOnly, out of reach of the page's scripts; the second cookie, which they can
  // read, holds no more than a 1. The port is part of both names because browsers do not keep
  // cookies apart by port.
  const given = [`zq_key5180=${ada.uid}.${ada.token}; HttpOnly; ${rules}`, `zq_kept5180=1; ${rules}`];
  expect(adas).toMatchObject({ given, cache: 'no-store' });
  // One account's uid with another's token is refused, and a refused save must not hand out a
  // cookie.
  expect((await save(new TestPlayer(server.direct, { uid: ada.uid, token: bob.token }), 1)).given).toEqual([]);
  const backup = join(server.stores.env.DATA_DIR, 'backup');
  // The backup is taken while both accounts exist, so that restoring it later could bring the
  // deleted one back.
  await server.operate('backup', backup);
  const bobs = await save(bob, 300);
  expect(await recover(bobs.given)).toMatchObject({ uid: bob.uid, money: 300 });

  const { given: dropped } = await askFrom(server, page, 'me', {}, bob.headers);
  // Max-Age=0 makes the browser forget a cookie; both have to go.
  expect(dropped.map((cookie) => /^(.*?)=.*Max-Age=0;/.exec(cookie)?.[1])).toEqual(['zq_key5180', 'zq_kept5180']);
  // The same must hold after the restore: the deleted account stays gone, and its neighbour still
  // opens with the older cookie.
  for (const restore of [false, true]) {
    if (restore) await server.operate('restore', backup);
    expect((await recover(bobs.given)).status).toBe(404);
    expect(await recover(adas.given)).toMatchObject({ uid: ada.uid, money: 700, save: { nick: 'Ada1' } });
  }
  // Another server on the same host is sent the cookies too.
  expect((await recover(adas.given, 'http://192.168.1.5:5181')).status).toBe(404);
  expect(server.logs.join('')).not.toContain(ada.token);
});

// Browsers accept the __Host- prefix only together with Secure, Path=/ and no Domain, which ties
// the cookie to one host. A page from a file, or one whose origin is 'null', must get none.
test.each([
  ['https://game.example', [/^__Host-zq_key=.*; HttpOnly; Path=\/; .*; Secure$/, /^zq_kept=1; .*; Secure$/]],
  ['file://', []],
  ['null', []],
])('only a page with an address gets cookies, and encrypted only for its own host: %s', async (origin, expected) => {
  const server = await testServer();
  const { headers } = await server.register();
  const { given } = await askFrom(server, origin, 'save', { money: 1, save: {} }, headers);
  // The lengths are compared too, so an empty list means that no cookie at all was set.
  expect(given).toEqual(expected.map((text) => expect.stringMatching(text)));
});

test('a town behind one address may ask for its accounts in the same minute', async () => {
  const server = await testServer();
  const question = () => ask(server.fetchFrom('10.9.9.9'), 'POST', 'recover', { anchor });
  // No account has this anchor, so 404 shows that a question was let through. A thousand pass, and
  // the next one meets the limit.
  const answers = await Promise.all(Array.from({ length: 1000 }, question));
  expect(new Set(answers.map(({ status }) => status))).toEqual(new Set([404]));
  expect((await question()).status).toBe(429);
});

test('a transfer code works once, for ten minutes, and only the newest; the new phone then belongs to the account', async () => {
  const server = await testServer();
  const ada = await server.register();
  const newCode = async () => String((await ada.post('linkcode')).code);
  const redeem = (code: string) => server.ask('POST', 'link', { code });
  // Before its first save an account gets no code.
  expect((await ada.post('linkcode')).status).toBe(409);
  await ada.save({ car: 'hatch' });

  const late = await newCode();
  // At exactly 600 seconds the code is already dead; below, one of 599 seconds still works.
  await server.pass(600);
  expect((await redeem(late)).error).toBe('expired');
  const [replaced, code] = [await newCode(), await newCode()];
  // Eight characters, without those that are easily misread: 0, 1, i, l and o.
  expect(code).toMatch(/^[^01ilo]{8}$/);
  expect(await allRecords(server)).not.toContain(code);
  expect((await redeem(replaced)).error).toBe('expired');

  await server.pass(599);
  // Sent together, so that a code which is checked first and used up later would let in more than
  // one.
  const answers = await Promise.all([redeem(code), redeem(code), redeem(code)]);
  const profiles = answers.filter(({ status }) => status === 200);
  // An array must match in length as well, so exactly one of the three got the profile.
  expect(profiles).toMatchObject([{ uid: ada.uid, money: 25_000, rev: 1, gpg: 0, ents: { gems: 0 } }]);

  // Another account claims the anchor by a save first. The linked phone saves with it afterwards,
  // and from then on recovery leads to the account of that later save.
  await (await server.register({ anchor })).save({}, { anchor });
  await new TestPlayer(server.direct, profiles[0]).save({}, { anchor });
  expect((await server.ask('POST', 'recover', { anchor })).uid).toBe(ada.uid);
});

test('the right code as the eleventh try of a minute is refused, from a whole IPv6 network', async () => {
  const server = await testServer();
  const ada = await server.register();
  await ada.save();
  const { code } = await ada.post('linkcode');
  const from = (host: number, tried: unknown) =>
    ask(server.fetchFrom(`2001:db8::${host}`), 'POST', 'link', { code: tried });
  // Ten wrong tries, each from a different host of one network, must count together.
  for (let host = 1; host <= 10; host++) await from(host, 'aaaaaaaa');
  await server.pass(20);
  // 20 of the 60 seconds have passed, hence 40 to wait. The refusal must come although the code is
  // right, or guessing could go on past the limit.
  expect(await from(11, code)).toEqual({ status: 429, error: 'rate', retry: 40 });
  await server.pass(40);
  // The refused try did not use the code up.
  expect((await from(12, code)).uid).toBe(ada.uid);
});

test('a sign-in links one account, and leads other devices to it', async () => {
  const server = await testServer({ env: { STAND_INS: '1' } });
  const [ada, second, thief] = [
    await server.register({ nick: 'Ada1' }),
    await server.register(),
    await server.register(),
  ];
  // What stands before the dot decides who signs in: the same name again is `already`, and a
  // different one is refused.
  expect(await ada.post('gpg', { code: 'Ada.first' })).toMatchObject({ ok: 1, already: false, name: 'Ada' });
  expect(await ada.post('gpg', { code: 'Ada.again' })).toMatchObject({ ok: 1, already: true });
  expect((await ada.post('gpg', { code: 'Eve.first' })).error).toBe('other');
  expect((await ada.save({}, { money: 900 })).gpg).toBe(1);

  const code = 'Ada.second';
  // Without `take` the answer merely shows which account is linked, and the device keeps its own.
  expect(await second.post('gpg', { code })).toEqual({ status: 200, linked: true, nick: 'Ada1', money: 900 });
  // The code now belongs to the device that showed it first; another that got hold of it cannot
  // take the account, nor spoil it for the first.
  expect((await thief.post('gpg', { code, take: 1 })).error).toBe('verify');
  expect(await second.post('gpg', { code, take: 1 })).toMatchObject({ uid: ada.uid, money: 900, gpg: 1 });
  await server.pass(600);
  expect((await second.post('gpg', { code, take: 1 })).error).toBe('verify');

  // This server was started without the setting, so it offers no sign-in.
  const elsewhere = await (await testServer()).register();
  expect((await elsewhere.post('gpg', { code })).error).toBe('disabled');
});

test('a deleted account leaves nothing, not even after an older backup is restored', async () => {
  const server = await testServer({ services: [probe] });
  const bob = await server.register({ nick: 'Bob1' });
  // Registering with the other player's invitation code ties the two accounts, so traces may also
  // lie in records that outlive this one.
  const ada = await server.register({ nick: 'Adalet', anchor, ref: String((await bob.get('mp/refinfo')).code) });
  // From here on the account leaves something in as many places as it can: save, gift, daily
  // claim, code, feedback, events, room, invitation and an open socket.
  await ada.save({ done: { sehir: [0] }, fav: 'her-secret', sprClaims: [{ id: 'a', key: 'sehir', idx: 0, mul: 1 }] });
  await ada.post('giftclaim', { id: idIn(await server.operate('gift', 'Adalet', '5', 'Selam')) });
  await Promise.all([ada.post('dailyclaim', {}), ada.post('linkcode'), ada.post('feedback', { txt: 'her-words' })]);
  // An event report names the uid without proving it. Sent again after the deletion, it must not
  // write that uid anew.
  const report = () => server.ask('POST', 'ev', { sid: 's', uid: ada.uid, vc: 1, taps: 0, sec: 0, evs: [] });
  await report();
  await writeRoom(server.inside.live, 'ab12', { members: [ada.uid], pw: '' }, 60_000);
  await ada.post('mp/pinvite', { to: bob.uid, room: 'ab12' });
  const socket = await openSocket(server.origin, 'mp/ws/probe', ada);
  const backup = join(server.stores.env.DATA_DIR, 'backup');
  await server.operate('backup', backup);

  // Neither uid and anchor without a token, nor the uid with another player's token, may delete
  // the account; the load that follows shows it is still there.
  await server.ask('POST', '/api/delete', { uid: ada.uid, anchor });
  expect((await new TestPlayer(server.direct, { uid: ada.uid, token: bob.token }).ask('DELETE', 'me')).status).toBe(
    401,
  );
  expect((await ada.get('load')).updated_at).toBe(1);
  expect((await ada.ask('DELETE', 'me')).ok).toBe(1);
  // Deleting has to close the open socket; otherwise this would wait until the test times out.
  await socket.closed;

  for (const restore of [false, true]) {
    if (restore) await server.operate('restore', backup);
    // Deleting twice is no error, also when the restore has brought the old records back.
    expect((await ada.ask('DELETE', 'me')).ok).toBe(1);
    expect(await ada.save()).toEqual({ status: 401, error: 'gone' });
    await report();
    // The other player must see nothing of it either: one player online, and the invitation gone
    // from the messages.
    const seenByBob = [await bob.post('presence', { nick: 'Bob1' }), await bob.get('mp/online'), await bob.save()];
    expect(seenByBob[0]).toMatchObject({ on: 1, msg: [] });
    const traces = (await allRecords(server, ['deleted'])) + server.logs.join('') + JSON.stringify(seenByBob);
    // Case is ignored, as a name may be stored in lower case, and ^ matches at every line, so a
    // line that begins with "anchors" counts as a trace too.
    expect(traces).not.toMatch(new RegExp(`${ada.uid}|adalet|her-|^anchors`, 'im'));
    // In the backup this player had not saved yet, so the revision starts from 0 again before the
    // next round.
    bob.rev = 0;
  }
  // Anchor and name are free again: the same phone gets a fresh account, and may use the old name.
  const heir = await server.register({ anchor });
  expect(heir.uid).not.toBe(ada.uid);
  expect(await heir.post('presence', { nick: 'Adalet' })).not.toHaveProperty('nick_error');
});
