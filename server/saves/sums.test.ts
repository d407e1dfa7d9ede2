/*
 * Checks what the server remembers of each device's launches: how often a launch was counted and
 * how many coins it brought. The sums go in with a save and come back through `purchases` or a
 * conflict.
 */
import { expect, test } from 'vitest';
import type { LaunchSum } from '../../src/rules/wire/saves';
import { testServer } from '../testing/kit';

const id = (n: number): string => n.toString(16).padStart(12, '0');
const [PHONE, TABLET, LAUNCH] = [id(1), id(2), id(3)];

test('a device hears how much of its launches the balance holds, even if its storage has gone back', async () => {
  const server = await testServer();
  const ada = await server.register();
  const save = (d: string, l: LaunchSum[], more = {}) => ada.save({}, { sums: { d, l }, ...more });
  const known = async (device: string) => (await ada.get(`purchases?dev=${device}`)).sums;
  await save(PHONE, [[LAUNCH, 3, -500]]);
  // A lower count than the stored 3 means storage that has gone back, so the entry with -500
  // stays.
  await save(PHONE, [[LAUNCH, 2, 70]]);
  // A game that tells of no sums changes none.
  await ada.save();
  // The tablet gets an empty list, not undefined, because every device that saved so far is still
  // on record.
  expect([await known(PHONE), await known(TABLET)]).toEqual([[[LAUNCH, 3, -500]], []]);
  expect(await ada.get('purchases')).not.toHaveProperty('sums');

  // Revision 1 is behind by now, so the 9 launches sent with it are answered but not stored.
  const conflict = { rev: 1, money: 1 };
  expect(await save(PHONE, [[LAUNCH, 9, 9]], conflict)).toMatchObject({ status: 409, sums: [[LAUNCH, 3, -500]] });
  expect(await save(TABLET, [], conflict)).toMatchObject({ status: 409, sums: [] });
  expect(await ada.save({}, conflict)).not.toHaveProperty('sums');
  expect((await save(PHONE, [['x', 1, 1]])).status).toBe(400);
});

test('of an account it remembers the last 50 launches of each device, and the last 8 devices', async () => {
  const server = await testServer();
  const ada = await server.register();
  const save = (d: number, l: LaunchSum[]) => ada.save({}, { sums: { d: id(d), l } });
  const launches = async (device: number) => Object((await ada.get(`purchases?dev=${id(device)}`)).sums).length;
  for (let n = 0; n < 60; n += 20) {
    await save(
      0,
      Array.from({ length: 20 }, (_, i): LaunchSum => [id(n + i), 1, 5]),
    );
  }
  expect(await launches(0)).toBe(50);
  for (let device = 1; device < 8; device++) await save(device, [[LAUNCH, 1, 5]]);
  // Naming no launches keeps the fifty and makes device 0 the latest to save. The ninth device
  // therefore pushes out device 1, whose sums become undefined and so have no length.
  await save(0, []);
  await save(8, []);
  expect([await launches(0), await launches(1), await launches(2)]).toEqual([50, undefined, 1]);
});
