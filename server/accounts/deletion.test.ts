/*
 * Breaks an account deletion midway and checks what the player, an heir and the notes file then
 * see. The faults are a mocked `database.transaction` and a directory in the file's place; once
 * they are lifted, a repeated request or a scheduled job ends the deletion.
 */
import { mkdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { PORTION } from '../frame/database/portions';
import { allRecords, testServer } from '../testing/kit';
import { notedAsDeleted } from './deletion';
import { lockedPlayer } from './login';

const anchor = 'phone-of-ada';

test.each(['after the next start', 'when the player asks again'])(
  'a deletion that was cut off lets nobody in, and is ended %s',
  async (how) => {
    const server = await testServer({ env: { STAND_INS: '1' } });
    const { database } = server.inside;
    const ada = await server.register({ nick: 'Ada1', anchor });
    await ada.save();
    await ada.post('gpg', { code: 'Ada.first' });
    const { code } = await ada.post('linkcode');
    const gems = Array.from({ length: 3 * PORTION }, (_, n) => ({
      uid: ada.uid,
      cause: `${n}`,
      amount: 1,
      created: 0,
    }));
    await database.insertInto('gems').values(gems).execute();

    // Bound before the spy replaces the method, or the mock would call itself.
    const begin = database.transaction.bind(database);
    let transactions = 0;
    const power = vi.spyOn(database, 'transaction').mockImplementation(() => {
      // `close` takes the first transaction and `eraseSome` one for each round, so two rounds
      // commit and the third fails: the account is closed, but some of its records are left.
      if (++transactions > 3) throw new Error('The power is cut.');
      return begin();
    });
    expect((await ada.ask('DELETE', 'me')).status).toBe(500);
    power.mockRestore();

    expect(await ada.save()).toEqual({ status: 401, error: 'gone' });
    // Nor can a request go on that had proved itself before.
    await expect(lockedPlayer(database, ada.uid)).rejects.toMatchObject({ status: 401 });
    expect((await server.ask('POST', 'recover', { anchor })).status).toBe(404);
    expect((await server.ask('POST', 'link', { code })).status).toBe(404);
    // `register` answers with the owner of a known anchor, so a new id shows that `close` has
    // freed it.
    const heir = await server.register({ anchor });
    expect(heir.uid).not.toBe(ada.uid);
    expect(await heir.post('presence', { nick: 'Ada1' })).toMatchObject({ status: 200, nick: 'Ada1' });
    expect(await heir.post('gpg', { code: 'Ada.second' })).toMatchObject({ ok: 1, already: false });

    // The `deleted` table still holds the id after a finished deletion, so it is left out.
    const traces = async () => (await allRecords(server, ['deleted'])).includes(ada.uid);
    expect(await traces()).toBe(true);
    // A repeated request finds the id in `deleted` and goes straight to `finishDeletion`. After a
    // restart `repeatDeletions` cannot help, as the file does not name the id yet; the job does,
    // which `close` has set for a `MINUTE` later.
    if (how === 'when the player asks again') expect((await ada.ask('DELETE', 'me')).ok).toBe(1);
    else await server.restart().then(() => server.pass(60));
    expect([await traces(), await notedAsDeleted(server.inside)]).toEqual([false, [ada.uid]]);
  },
);

test('a deletion that the full disk refuses does not come later, and none is confirmed before a backup cannot undo it', async () => {
  const server = await testServer();
  const ada = await server.register();
  const deletion = () => ada.ask('DELETE', 'me');
  const disk = vi.spyOn(server.inside.database, 'transaction').mockImplementation(() => {
    throw new Error('The disk is full.');
  });
  expect((await deletion()).status).toBe(500);
  disk.mockRestore();
  await server.restart();
  expect((await ada.save()).status).toBe(200);

  const notes = join(server.stores.env.DATA_DIR, 'deleted-accounts');
  rmSync(notes);
  // Nothing can be written there.
  mkdirSync(notes);
  // The failed note also undoes the removal of the account's row. Otherwise the second request
  // would find no row, skip the note and answer ok.
  for (let times = 0; times < 2; times++) expect((await deletion()).status).toBe(500);
  expect(await ada.save()).toEqual({ status: 401, error: 'gone' });
  rmSync(notes, { recursive: true });
  expect((await deletion()).ok).toBe(1);
  expect(await notedAsDeleted(server.inside)).toEqual([ada.uid]);
});
