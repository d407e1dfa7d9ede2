/*
 * Checks that the launches' running sums tell to the coin what the server lacks. The wallet counts
 * its changes into them, and `storeBalance` and `relaunch` carry them through storage into a new
 * launch. The tests begin with 1000 accepted coins, so nothing is lacking yet.
 */
import { beforeEach, expect, test } from 'vitest';
import { putS, removeS } from '../shell/storage';
import { garage } from './state';
import {
  coinsLackedBy,
  countChoice,
  countPaidTwice,
  distrustSums,
  loadSums,
  storeBalance,
  sumsAccepted,
  sumsForSave,
} from './sums';
import { buyWithGemWorth, cutBackTo, earnCoins, receiveCoins, setBalance, spendCoins } from './wallet';

/** The game starts again, from what is stored. */
function relaunch(balance = garage.MONEY): void {
  // The balance comes first: `loadSums` compares it with the one stored beside the sums.
  setBalance(balance);
  loadSums(false);
}

beforeEach(() => {
  localStorage.clear();
  relaunch(0);
  earnCoins(1000);
  storeBalance();
  sumsAccepted(sumsForSave());
});

test('the sums hold what the player has won and spent, and nothing that the server has added', () => {
  earnCoins(500);
  receiveCoins(70);
  spendCoins('parca', 30);
  // Gems pay 200 of the price.
  buyWithGemWorth('gem_neon', 200, () => spendCoins('neon', 250));
  buyWithGemWorth('gem_car', 200, () => {});
  cutBackTo(1490);
  // Counted are 500 − 30 + (200 − 250) + (200 − 200) = 420; the 70 received show only in the
  // balance.
  expect([garage.MONEY, coinsLackedBy([])]).toEqual([1490, 420]);
});

test('of a launch the server lacks what came after its count; of one that went back here, nothing', () => {
  earnCoins(5);
  storeBalance();
  relaunch();
  earnCoins(7);
  earnCoins(70);
  const [[former], [running, count, coins]] = sumsForSave().l;
  expect(coinsLackedBy([[running, count - 1, coins - 70]])).toBe(75);
  // A count of 99 is beyond the 2 known here, so that launch is settled at its own coins and
  // leaves the list.
  expect(coinsLackedBy([[former, 99, 12_345]])).toBe(70);
  expect(sumsForSave().l).toEqual([[running, count, coins]]);
});

test('however often the game is started without a network, they tell the coins', () => {
  earnCoins(5);
  for (let launch = 0; launch < 60; launch++) {
    storeBalance();
    relaunch();
    // Lists the launch without moving a coin, so it may be dropped beyond 40, unlike the one with
    // the 5 coins.
    countChoice();
  }
  earnCoins(7);
  expect([coinsLackedBy([]), sumsForSave().l.length]).toEqual([12, 40]);
});

test.each([0, 100])(
  'the server has what an unsent launch has bought, and won %i coins for, in any later save',
  (won) => {
    earnCoins(won);
    spendCoins('arac', 100, { kind: 'car', id: 'm2' });
    // These 41 launches push the buying one off the list of 40.
    for (let launch = 0; launch <= 40; launch++) {
      storeBalance();
      relaunch();
      earnCoins(1);
    }
    // Until a save is accepted the sums are incomplete, and `countPaidTwice` would return 0 for
    // that reason alone.
    sumsAccepted(sumsForSave());
    expect(countPaidTwice({ cars: { m2: 1 } })).toBe(0);
  },
);

test.each<[string, () => void]>([
  [
    'an older build has changed the balance',
    () => {
      setBalance(900);
      putS('zq_money', 900);
    },
  ],
  ['an older build has kept none', () => removeS('zq_sums')],
  ['the balance was guessed', () => [distrustSums(), storeBalance()]],
  [
    'more launches are unsent than a save may tell of',
    () => {
      // Each launch has an unsent coin, so none can be dropped as idle.
      for (let launch = 0; launch <= 40; launch++) {
        relaunch();
        earnCoins(1);
        storeBalance();
      }
    },
  ],
])('they cannot tell what the server lacks after %s, until a save is accepted', (_, spoil) => {
  spoil();
  relaunch();
  expect(coinsLackedBy([])).toBeNull();
  sumsAccepted(sumsForSave());
  earnCoins(3);
  expect(coinsLackedBy([])).toBe(3);
});
