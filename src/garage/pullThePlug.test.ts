/*
 * Plays the garage and its shop as a player would, breaks off at some point, starts the game again
 * from storage and compares all belongings before and after. The break comes between two events,
 * between two writes of one purchase, or with storage that takes nothing more. Random play comes
 * from a seeded generator, so a failing run can be repeated from its seed.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { middleOf } from '../core/geometry';
import { ygNeonRects, ygPaintSw } from '../screens/garage/layout';
import { paintTap } from '../screens/garage/paintTab';
import { airkBuyAsk } from '../shop/buy/air';
import { bodyAct, equipUpgrade, removeUpgrade, upgAct } from '../shop/buy/parts';
import { BODY, GAR_ALL, GT } from '../vehicle/fitted';
import { forwardGears } from '../vehicle/gears';
import { UPG, vehicle } from '../vehicle/state';
import { setCar } from './activeCar';
import { airkOwned } from './air/ownership';
import { LEVEL_KEYS, SLOT_KEYS } from './keys';
import { answer, launchPlayer, relaunch } from './launch.fixture';
import { bodyPart, mechList, upgradePart } from './levels';
import { storedLevels } from './record';
import { CARS_OWN, garage, NEON, UOWN, VIEW } from './state';
import { gearAdjust } from './tuning';
import { setBalance } from './wallet';

/** `npm run plug` plays a thousand sequences. */
const SEQUENCES = process.env.npm_lifecycle_event === 'plug' ? 1000 : 25;
const ACTIONS = 30;

afterEach(() => vi.restoreAllMocks());

/**
 * Math.imul keeps the low 32 bits of the product and the shift makes the sum unsigned, so the
 * state stays below 2 ** 32 and the result lies between 0 and count - 1. The same seed gives the
 * same sequence of events.
 */
function seeded(seed: number): (count: number) => number {
  let state = seed * 2_654_435_761;
  return (count) => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * count);
  };
}

/** One event of the player's; opening a dialog and answering it are two. */
function act(roll: (count: number) => number): void {
  const pick = <T>(options: readonly T[]): T => options[roll(options.length)];
  const upgrade = pick(mechList());
  const slot = bodyPart(pick(['kit', 'wheels']))!;
  const fitSomething = (): void => {
    VIEW[slot.key] = roll(4);
    bodyAct(slot);
  };
  // An open dialog is answered with coins three times in four. Otherwise play goes on with the
  // dialog still open, as it may for a real player.
  if (garage.BUY_CONF && roll(4) > 0) {
    answer('coin');
    return;
  }
  // Stages and body parts are listed twice and so come up twice as often as the rest. Only the
  // action that is picked runs and draws further numbers.
  pick([
    () => upgAct(upgrade),
    () => upgAct(upgrade),
    () => removeUpgrade(upgrade),
    () => equipUpgrade(upgrade),
    fitSomething,
    fitSomething,
    () => paintTap(ygPaintSw(roll(17))),
    () => paintTap(middleOf(ygNeonRects().act)),
    () => gearAdjust(pick(forwardGears()), pick([-1, 1])),
    () => setCar(pick(['hatch', 'm2', 'r34'])),
    airkBuyAsk,
  ])();
}

/** All that the player has, with the loaded car as the working sets hold it. */
function belongings(): unknown {
  // The other cars are read from their stored records. A slot without an entry counts as stock, so
  // a record that gains explicit stock entries on loading still compares as equal.
  const others = Object.keys(CARS_OWN)
    .filter((car) => car !== vehicle.CAR)
    .map((car) => [
      airkOwned(car),
      LEVEL_KEYS.map((key) => storedLevels(GAR_ALL[car], key)),
      SLOT_KEYS.map((key) => GAR_ALL[car]?.b[key] ?? { eq: 0, own: [0] }),
    ]);
  return structuredClone([garage.MONEY, vehicle.CAR, UPG, UOWN, BODY, airkOwned(), NEON, GT, others]);
}

test('cut off between any two events, the game comes back as the last one left it', { timeout: 1_800_000 }, () => {
  for (let seed = 1; seed <= SEQUENCES; seed++) {
    const roll = seeded(seed);
    launchPlayer(roll(60_000));
    for (let i = 0; i < ACTIONS; i++) {
      act(roll);
      // About one event in four is followed by a relaunch, and the last one in each sequence
      // always is.
      if (roll(4) > 0 && i < ACTIONS - 1) continue;
      const before = belongings();
      relaunch();
      expect(belongings(), `seed ${seed}, event ${i}`).toEqual(before);
    }
  }
});

test.each<[string, () => void]>([
  ['a stage', () => upgAct(upgradePart('motor')!)],
  ['air suspension', airkBuyAsk],
  ['underglow', () => paintTap(middleOf(ygNeonRects().act))],
])('cut off between any two writes, the game has %s and its price, or neither', (_, ask) => {
  function buy(writes: number): unknown {
    launchPlayer(20_000);
    // Both kinds of write draw on one count. Once it is used up they do nothing and throw nothing,
    // so the code runs on while storage stays as if the page had died there.
    const alive = () => writes-- > 0;
    // Bound before the spies replace them; otherwise the mocks would call themselves. The launch
    // above is not counted, and the spies are gone before the relaunch, whose loading writes too.
    const [setItem, removeItem] = [localStorage.setItem.bind(localStorage), localStorage.removeItem.bind(localStorage)];
    vi.spyOn(localStorage, 'setItem').mockImplementation((key, text) => void (alive() && setItem(key, text)));
    vi.spyOn(localStorage, 'removeItem').mockImplementation((key) => void (alive() && removeItem(key)));
    ask();
    answer('coin');
    vi.restoreAllMocks();
    relaunch();
    return belongings();
  }
  const [before, after] = [buy(0), buy(100)];
  // Without this, a purchase that never happened would pass the loop below.
  expect(after).not.toEqual(before);
  // Already the first write must carry both the thing and its price, since a cut after it has to
  // end in the same state as a cut after 100.
  for (let writes = 1; writes < 12; writes++) expect(buy(writes), `after ${writes} writes`).toEqual(after);
});

test('with storage full the game goes on, and what was stored before stays', () => {
  launchPlayer(50_000);
  const stored = belongings();
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  const roll = seeded(1);
  for (let i = 0; i < 100; i++) act(roll);
  // Proves that purchases did go through in memory, so the comparison after the relaunch means
  // something.
  expect(garage.MONEY).toBeLessThan(50_000);
  full.mockRestore();
  relaunch();
  expect(belongings()).toEqual(stored);
});

test('where others fill the storage to the last character, what is bought stays, and stays paid', () => {
  launchPlayer(50_000);
  const keys = () => Array.from({ length: localStorage.length }, (_, place) => localStorage.key(place) ?? '');
  const size = () => keys().reduce((sum, key) => sum + `${key}${localStorage.getItem(key)}`.length, 0);
  const setItem = localStorage.setItem.bind(localStorage);
  let room = 0;
  vi.spyOn(localStorage, 'setItem').mockImplementation((key, text) => {
    const old = localStorage.getItem(key);
    setItem(key, text);
    // The write is made first and measured after. If the total is over the limit, a new key is
    // removed or the old text put back, so a failed write leaves storage as it was.
    if (size() <= room) return;
    if (old === null) localStorage.removeItem(key);
    else setItem(key, old);
    throw new Error('full');
  });
  const roll = seeded(1);
  for (const coins of [50_000, 40_000]) {
    setBalance(coins);
    // The limit is what is stored right now, so there is not one character to spare. The second
    // round starts from a garage that has already been played in.
    room = size();
    for (let i = 0; i < 100; i++) act(roll);
    const before = belongings();
    expect(garage.MONEY).toBeLessThan(coins);
    relaunch();
    expect(belongings()).toEqual(before);
  }
});
