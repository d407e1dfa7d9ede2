/*
 * Tests what makbuzTahsilFarki pays when a settled push is reported again. Each case starts with
 * 1000 coins and a receipt settled at S 800, revision 5; answers are fed in turn, and the wallet,
 * the sum paid and the mark must agree.
 */
import { beforeEach, expect, it } from 'vitest';
import { CLOUD } from '../../account/state';
import { garage } from '../../garage/state';
import { setBalance } from '../../garage/wallet';
import { makbuzTahsilFarki } from './guess';

const SID = 'ab12-push';

beforeEach(() => {
  setBalance(1000);
  CLOUD.makbuzCozuldu = new Map([[SID, { S: 800, rev: 5 }]]);
  Object.assign(CLOUD, { tabanRev: 0, makbuzIsaret: { sid: SID, merged: 1000, S: 800, r: 5 } });
});

/** The server has collected credits on top of a push that was already settled; its answers come again, in any order. */
it.each<[string, [money: number | null, rev: number, collected?: number][], number]>([
  ['pays the growth', [[950, 6]], 1150],
  [
    'pays once for the same answer',
    [
      [950, 6],
      [950, 6],
    ],
    1150,
  ],
  [
    'pays nothing for an older answer',
    [
      [1100, 7],
      [950, 6],
    ],
    1300,
  ],
  ['pays what was collected, whatever else has changed the balance', [[700, 6, 150]], 1150],
  [
    'without revisions pays growth alone',
    [
      [950, 0],
      [900, 0],
      [960, 0],
    ],
    1160,
  ],
  ['stops at the largest balance', [[99_999_999, 6]], 9_999_999],
  ['pays nothing without a balance', [[null, 6]], 1000],
])('%s', (_, answers, balance) => {
  let paid = 0;
  // An answer of 950 at revision 6 pays 950 − 800 = 150. Without revisions only a new maximum
  // pays: 950, 900, 960 give 150, 0 and 10.
  for (const [money, rev, collected] of answers) paid += makbuzTahsilFarki(SID, money, 'c409_makbuz', rev, collected);
  expect([garage.MONEY, paid]).toEqual([balance, balance - 1000]);
  // A settlement that is repeated after a restart starts from here.
  expect(CLOUD.makbuzIsaret?.merged).toBe(balance);
});

it('pays nothing that a newer conflict has brought already, and nothing for a stranger', () => {
  CLOUD.tabanRev = 6;
  expect([makbuzTahsilFarki(SID, 950, 'c409_makbuz', 6), makbuzTahsilFarki('other', 950, 'c409_makbuz', 9)]).toEqual([
    0, 0,
  ]);
  // The answer at revision 6 paid nothing but still raised S to 950, so this one pays 980 − 950 =
  // 30, not 180.
  expect(makbuzTahsilFarki(SID, 980, 'c409_makbuz', 7)).toBe(30);
});
