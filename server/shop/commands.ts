/*
 * Lets an operator steer the shop: bonus campaigns, the terms of the new players' offers, refunds
 * and purchase bans. Each command takes its words by position, refuses a bad one with an
 * `OperatorError`, and returns the line to print. What they write is read elsewhere: `offers.ts`
 * looks up campaigns and terms, and `purchase.ts` asks for campaigns and bans at each order.
 */
import { randomUUID } from 'node:crypto';
import { isKnownCar } from '../../src/rules/carTables';
import { FIRST_OFFER_MINUTES } from '../../src/rules/gems';
import { GEM_PACKS } from '../../src/rules/gems.data';
import { uidMeant } from '../accounts/records';
import { addGems, gemBalance } from '../coins/gems';
import { HOUR } from '../frame/clock';
import { wholeArgument } from '../frame/commands';
import { lockAccounts } from '../frame/database/transaction';
import type { Command } from '../frame/service';
import { OperatorError } from '../frame/settings';
import { setSwitch } from '../frame/switches';
import { addToList } from './holdings';
import { takeCarBack } from './refunds';

const PACKS: string[] = GEM_PACKS.map(({ id }) => id);
const MOST = { hours: 90 * 24, days: 3650, minutes: 24 * 60, gems: 1_000_000 };

/**
 * For arguments where 0 has a meaning: a refund of 0 gems can still take a car back.
 */
const wholeOrZero = (text: string, what: string, most: number): number =>
  text === '0' ? 0 : wholeArgument(text, what, most);

export const commands: Command[] = [
  {
    usage: `campaign <${PACKS.join('|')}|off> [percent] [hours] [keep]`,
    about: 'gives a bonus on one gem pack; with "keep", buying it does not use up the first-purchase discount',
    async run({ db, now }, [product, bonus, hours, keep]) {
      // Ended, not deleted: an order made while the campaign ran may be confirmed later, and
      // `deliverPack` then still looks for the row by the order's time.
      await db.updateTable('campaigns').set({ ends: now }).where('ends', '>', now).execute();
      if (product === 'off') return 'No campaign runs.';
      if (!PACKS.includes(product)) throw new OperatorError(`Name one of ${PACKS.join(', ')}.`);
      if (keep && keep !== 'keep') throw new OperatorError('The last word can only be "keep".');
      const percent = wholeArgument(bonus, 'The percentage', 100);
      const ends = now + wholeArgument(hours, 'The hours', MOST.hours) * HOUR;
      // With "keep", `deliverPack` records the order with `first` 0, so `firstOrders` does not
      // count it.
      await db
        .insertInto('campaigns')
        .values({ product, percent, begins: now, ends, keepsFirst: keep ? 1 : 0 })
        .execute();
      return `${product} gives ${percent} % more until ${new Date(ends).toISOString()}.`;
    },
  },
  {
    usage: 'offers <days> <no-ads-minutes> <first-purchase-minutes>',
    about: 'sets for how many days a player is new (0: nobody is), and how long his two offers run',
    async run({ db }, [days, noAdsMinutes, firstMinutes]) {
      // With 0 the test `age < 0` in `offersFor` fails for every existing account.
      const newDays = wholeOrZero(days, 'The days', MOST.days);
      const noads = wholeArgument(noAdsMinutes, 'The minutes of the no-ads offer', MOST.minutes);
      const first = wholeArgument(firstMinutes, 'The minutes of the first purchase', FIRST_OFFER_MINUTES);
      // A window that is already open keeps the end stored in its row; only those opened later get
      // the new minutes.
      await setSwitch(db, 'offers', { newDays, noads, first });
      return `Players are new for ${newDays} days; their offers run ${noads} and ${first} minutes.`;
    },
  },
  {
    usage: 'refund <account> <gems> [car]',
    about: 'after the store has paid money back: takes gems away, even below 0, and a car with all its parts',
    async run(work, [account, gems, car]) {
      const uid = await uidMeant(work.db, account);
      const amount = wholeOrZero(gems, 'The gems', MOST.gems);
      if (car && !isKnownCar(car)) throw new OperatorError(`No car has the key ${car}.`);
      // `takeCarBack` needs the lock, as it reads the save and writes it back whole.
      await lockAccounts(work.db, [uid]);
      if (amount) await addGems(work, { uid, cause: `refund:${randomUUID()}`, amount: -amount });
      if (car) await takeCarBack(work, uid, car);
      // The true balance, not `shownBalance`: 300 gems less a refund of 500 print as -200, while
      // the game is shown 0.
      return `${uid} has ${await gemBalance(work.db, uid)} gems${car ? `, and ${car} is taken back` : ''}.`;
    },
  },
  {
    usage: 'ban-purchases <account> [off]',
    about: 'keeps an account from buying with money, or lets it again',
    async run({ db }, [account, off]) {
      const uid = await uidMeant(db, account);
      if (off && off !== 'off') throw new OperatorError('The last word can only be "off".');
      // Both ways can be repeated: deleting a missing row does nothing, and `addToList` passes
      // over one that is there.
      if (off) await db.deleteFrom('purchaseBans').where('uid', '=', uid).execute();
      else await addToList(db, 'purchaseBans', uid);
      return `${uid} may ${off ? 'buy again' : 'not buy'}.`;
    },
  },
];
