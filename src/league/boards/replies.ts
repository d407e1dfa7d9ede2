/** Reads the boards as the server sends them. */

import { fieldsOf, finite, isRecord, listOf, textOf, type Unchecked, wholeFrom } from '../../core/json';
import type { Refused } from '../../rules/wire/common';
import type {
  CareerBoardReply,
  CareerRow,
  GarageBoardReply,
  GarageRow,
  LeaguePeriod,
  OwnWeek,
  WeekAward,
  WeekReply,
  WeekRow,
} from '../../rules/wire/leagues';

/** The version of the league's rules that this game knows. */
const LEAGUE_RULES = 2;

/**
 * Goes by truthiness, so a missing field gives 0, but the text "0" would give 1.
 */
const flag = (value: unknown): 0 | 1 => (value ? 1 : 0);
/**
 * Each entry yields one row in the order received; a malformed one is read field by field and not
 * dropped, so positions do not shift.
 */
const rowsOf = <T>(rows: unknown, read: (row: Unchecked<T>) => T): T[] =>
  listOf(rows).map((row) => read(fieldsOf<T>(row)));
/** The player's own row, if he has one. */
const ownRow = <T>(you: unknown, read: (row: Unchecked<T>) => T): T | null => (isRecord<T>(you) ? read(you) : null);

/**
 * An empty `commonCar` becomes undefined here, while `ownWeek` keeps it as an empty text: test for
 * falsiness, not for one of the two.
 */
const weekRow = ({ uid, nick, rank, pts, car, commonCar, staff, err }: Unchecked<WeekRow>): WeekRow => ({
  uid: textOf(uid),
  nick: textOf(nick),
  rank: wholeFrom(rank),
  pts: wholeFrom(pts),
  car: textOf(car),
  commonCar: textOf(commonCar) || undefined,
  staff: flag(staff),
  err: flag(err),
});

/**
 * Rank 0 becomes null, meaning no place yet. A `winRate` of 0 stays 0, because null is kept for a
 * value that is not a number.
 */
const ownWeek = ({ uid, nick, rank, winRate, car, commonCar, staff, err, ...counts }: Unchecked<OwnWeek>): OwnWeek => ({
  uid: textOf(uid),
  nick: textOf(nick),
  rank: wholeFrom(rank) || null,
  pts: wholeFrom(counts.pts),
  wins: wholeFrom(counts.wins),
  losses: wholeFrom(counts.losses),
  draws: wholeFrom(counts.draws),
  dnf: wholeFrom(counts.dnf),
  winRate: typeof winRate === 'number' ? winRate : null,
  car: textOf(car),
  commonCar: textOf(commonCar),
  staff: flag(staff),
  err: flag(err),
});

/**
 * An unknown status is read as "paid". `taken` must be exactly 0 or 1: true or "1" gives
 * undefined, so that an unclear answer is not mistaken for either.
 */
const award = ({ status, amount, taken }: Unchecked<WeekAward>): WeekAward => ({
  status: status === 'held' || status === 'pending' ? status : 'paid',
  amount: wholeFrom(amount),
  taken: taken === 0 || taken === 1 ? taken : undefined,
});

/** Null for times that make no week. */
function periodFrom(value: unknown): LeaguePeriod | null {
  const { starts, ends, phase } = fieldsOf<LeaguePeriod>(value);
  // Written as a negated comparison so that NaN is refused too, along with a week of no length,
  // such as 1000 to 1000.
  if (typeof starts !== 'number' || typeof ends !== 'number' || !(ends > starts)) return null;
  // Any phase but "upcoming" counts as open.
  return { starts, ends, phase: phase === 'upcoming' ? phase : 'open' };
}

/**
 * `rulev` is checked by `weekFrom` and then dropped, as nothing after that needs it.
 */
export type Week = Omit<WeekReply, 'rulev'>;

/** The league's week; null for an answer that cannot be shown. */
export function weekFrom(reply: Unchecked<WeekReply | Refused>): Week | null {
  const period = periodFrom(reply.period);
  const { serverNow, macCoin } = reply;
  // The week is refused as a whole, since its rows mean little under other rules, and without
  // `serverNow` the countdown would have no base. The version must be the number 2; the text "2"
  // is refused.
  if (reply.error || reply.rulev !== LEAGUE_RULES || !period || typeof serverNow !== 'number') return null;
  // Each field is picked by name because `takeWeek` copies nearly all of them straight onto
  // `MPLB`: a field added or renamed here is one added or renamed in that state. In `prizes`, an
  // entry that is no number becomes null and keeps its index, so the later prizes stay at their
  // places.
  return {
    period,
    serverNow,
    week: textOf(reply.week),
    prizes: listOf(reply.prizes).map((coins) => (typeof coins === 'number' ? coins : null)),
    lossPts: wholeFrom(reply.lossPts),
    macCoin: isRecord<NonNullable<WeekReply['macCoin']>>(macCoin)
      ? { WIN: finite(macCoin.WIN), LOSS: finite(macCoin.LOSS) }
      : null,
    top: rowsOf(reply.top, weekRow),
    you: ownRow(reply.you, ownWeek),
    awards: rowsOf(reply.awards, award),
    settling: Boolean(reply.settling),
    paymentPaused: Boolean(reply.paymentPaused),
  };
}

/**
 * Only the player's own row carries this, as he may stand outside the listed top.
 */
interface Rank {
  rank: number;
}

/**
 * Reads listed rows and the player's own alike; `careerBoardFrom` adds the rank to the latter.
 */
const careerRow = ({ uid, nick, av, wins, races, pts }: Unchecked<CareerRow>): CareerRow => ({
  uid: textOf(uid),
  nick: textOf(nick),
  av: wholeFrom(av),
  wins: wholeFrom(wins),
  races: wholeFrom(races),
  pts: wholeFrom(pts),
});

/** All time, as fields of `MPLB`. */
export const careerBoardFrom = ({ top, you, total }: Unchecked<CareerBoardReply>) => ({
  gRows: rowsOf(top, careerRow),
  gYou: ownRow<CareerRow & Rank>(you, (row) => ({ ...careerRow(row), rank: wholeFrom(row.rank) })),
  gTotal: wholeFrom(total),
});

/**
 * The tier is taken as any text and not checked against known tiers, so whoever shows it must cope
 * with an unknown one.
 */
const garageRow = ({ uid, nick, av, car, tier, zqr }: Unchecked<GarageRow>): GarageRow => ({
  uid: textOf(uid),
  nick: textOf(nick),
  av: wholeFrom(av),
  car: textOf(car),
  tier: textOf(tier),
  zqr: wholeFrom(zqr),
});

/** The strongest garages, as fields of `MPLB`. */
export const garageBoardFrom = ({ top, you, total }: Unchecked<GarageBoardReply>) => ({
  cRows: rowsOf(top, garageRow),
  cYou: ownRow<GarageRow & Rank>(you, (row) => ({ ...garageRow(row), rank: wholeFrom(row.rank) })),
  cTotal: wholeFrom(total),
});
