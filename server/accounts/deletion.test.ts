import { expect, test, vi } from 'vitest';
import { PORTION } from '../frame/database/portions';
import { allRecords, testServer } from '../testing/kit';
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

    const begin = database.transaction.bind(database);
    let transactions = 0;
    const power = vi.spyOn(database, 'transaction').mockImplementation(() => {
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
    const heir = await server.register({ anchor });
    expect(heir.uid).not.toBe(ada.uid);
    expect(await heir.post('presence', { nick: 'Ada1' })).not.toHaveProperty('nick_error');
    expect(await heir.post('gpg', { code: 'Ada.second' })).toMatchObject({ ok: 1, already: false });

    const traces = async () => (await allRecords(server, ['deleted'])).includes(ada.uid);
    expect(await traces()).toBe(true);
    if (how === 'when the player asks again') expect((await ada.ask('DELETE', 'me')).ok).toBe(1);
    else await server.restart().then(() => server.pass(60));
    expect(await traces()).toBe(false);
  },
);
