import type { Rect } from '../core/geometry';
import type { Unchecked } from '../core/json';
import type { FriendRequestRow, Invitation, InvitesReply, PlayerCard } from '../rules/wire/friends';
import type {
  CareerBoardReply,
  CareerRow,
  FoundMatch,
  GarageBoardReply,
  GarageRow,
  LeaguePeriod,
  OwnWeek,
  QueueStatReply,
  RatingWindow,
  WeekAward,
  WeekReply,
  WeekRow,
} from '../rules/wire/leagues';
import type { PrizeInfoReply } from '../rules/wire/prizes';
import type { ScreenName } from '../shell/state';

/** What the server is still to decide is "race", what it has not verified "invalid", what was cut off first "pending". */
export type LeagueOutcome = 'race' | 'win' | 'draw' | 'loss' | 'invalid' | 'pending';

export const LEAGUE_MODES = ['drag', 'roll'] as const;
export type LeagueMode = (typeof LEAGUE_MODES)[number];

/** The end of a league race. Race times are seconds with the penalty, moments are monotonic ms. */
export interface LeagueEnd {
  uid: string;
  other: string;
  code: string;
  rid: string;
  dist: number;
  mode: LeagueMode;
  /** League points are at stake ("puanlı"), or why not. */
  puanli: boolean;
  reason: string;
  /** Until when the server accepts results. */
  deadline: number;
  kind: LeagueOutcome;
  localTime: number | null;
  otherTime: number | null;
  /** A win that can still be lost: the race clock is behind the own time, or the opponent's time is on its way. */
  winPend: boolean;
  /** The opponent says that he has finished. */
  oppFin: boolean;
  /** The server has the own result; has judged both; has judged for now. */
  accepted: boolean;
  confirmed: boolean;
  provisional: boolean;
  points: number;
  /** The server has the player as beaten before the line. */
  cut: boolean;
  /** When a loss was entered, and when any other outcome. */
  lossAt: number | null;
  winAt: number | null;
  lastPoll: number;
  nextPoll: number;
  pollBusy: boolean;
  netError: boolean;
  /** The pay is known, and how much it is. */
  payoutDone: boolean;
  money: number;
  leaving: boolean;
  closed: boolean;
}

/** With whom and what the player was when he was asked whether he wants to race with a damaged engine. */
export interface DamageQuestion {
  car: string;
  uid: string;
  token: string;
  screen: ScreenName;
  damage: number;
}

export const league = {
  LIGE: null as LeagueEnd | null,
  /** The open warning about a damaged engine. */
  LIG_DAMAGE: null as DamageQuestion | null,
};

/** A league match without a lobby ("maç"), from its acceptance until its race is left; why it brings no points. */
export const LIG5_MAC = { on: false, reason: '' };

/** The search for an opponent. Times are monotonic ms, 0 for none. */
export const LIG3Q = {
  on: false,
  /** It runs in the background. */
  bg: false,
  /** Raised by every end of a search: what was asked for before is dropped. */
  seq: 0,
  start: 0,
  /** It has failed; it was cancelled, and the queue is being left. */
  stopped: 0,
  stopping: 0,
  /** The queue has taken the player in. */
  confirmed: false,
  /** Waiting players by rating: unknown until the first answer. A question is in flight; when the next may go. */
  rows: null as QueueStatReply | null,
  busy: false,
  next: 0,
  page: 0,
  err: '',
  /** The player and his car as they were at the start. */
  self: null as SearchingPlayer | null,
  /** The class of his rating, the ratings that can be met, and his own rating, all by the server and unchecked. */
  sinif: null as Unchecked<RatingClass> | null,
  pencere: null as Unchecked<RatingWindow> | null,
  pd: null as number | null,
};

/** An older server's: it begins at the rating `taban`, and is `adim` wide; the lowest one is `ilk`. */
export interface RatingClass {
  taban: number;
  adim: number;
  ilk: number;
}

interface SearchingPlayer {
  name: string;
  av: number;
  car: string;
  zqr: number;
  /** Horsepower, km/h, seconds. */
  stats: { hp: number | null; vmax: number | null; t100: number | null } | null;
}

/** The league's second version: a search in the background, and a call at the league hour. */
export const LIG_V2_ON = false as boolean;

/** What a prize race costs and what it brings, coins. */
export const PRIZE_FEE = 2500;
export const PRIZE_WIN = 5000;

/** Who wants to enter a prize race, and with which car; void once any of it, or `syncGen`, has changed. */
interface Entrant {
  uid: string;
  token: string;
  vehicle: string;
  gen: number;
}

/** Waits until wall time `deadline` for a confirmed save with at least this number. */
export interface SaveTicket extends Entrant {
  minSeq: number;
  /** That save has brought coins, and has been followed by another. */
  again: boolean;
  deadline: number;
  timer: ReturnType<typeof setTimeout>;
}

/** A request for an entry, which may come too late. */
export interface EntryTicket extends Entrant {
  scope: number;
  expired: boolean;
}

/** Where there are none, `err` tells why. */
export type PrizeTerms = Partial<Unchecked<PrizeInfoReply>> & { err?: string };

/** Prize races. Times are seconds. */
export const PRIZE = {
  /** The day's terms by the server, unchecked; the game time of the question, and its number. */
  info: null as PrizeTerms | null,
  infoT: -99,
  infoReq: 0,
  /** An entry is being made: the save that proves the car, then the request. Every cancelled one raises `syncGen`. */
  busy: false,
  sync: null as SaveTicket | null,
  syncGen: 0,
  enterPending: null as EntryTicket | null,
  /** The car for which the save was last pushed ahead. */
  proactiveSig: '',
  /** The paid entry: its id, the key of its queue, and the rating band. */
  id: null as string | null,
  k: null as string | null,
  scope: -1,
  /** A paid search, room or race is under way. */
  active: false,
  err: '',
  msg: '',
  /** In which a second press forfeits. */
  confirmT: 0,
  /** Until the room starts by itself, and for which it has waited without an opponent. */
  autoT: 10,
  aloneT: 0,
};

export type PrizeOutcome = 'win' | 'loss' | 'draw' | 'refund' | 'pending' | 'invalid';

/** The end of a prize race before anything is known of it. Race times are seconds with the penalty. */
export const newPrizeEnd = () => ({
  /** The race that it belongs to: account, room, id, and until when results count (server ms). */
  uid: '',
  code: '',
  rid: '',
  deadline: 0,
  /** The panel is up and the car stands still, since this monotonic time. */
  on: false,
  at: null as number | null,
  kind: null as PrizeOutcome | null,
  /** A win that waits for the race clock. */
  pendingKind: null as PrizeOutcome | null,
  leaving: false,
  /** The server has spoken its last word. */
  final: false,
  /** The opponent says that he has finished; his time, the own one and the winner's as the server has them. */
  oppFin: false,
  oppT: null as number | null,
  myTime: null as number | null,
  winnerTime: null as number | null,
  winnerFoul: false,
  /** The question for the race's state that is in flight, and when it was sent: monotonic ms. */
  poll: null as object | null,
  lastPoll: Number.NEGATIVE_INFINITY,
});

/** The end of the prize race in progress. */
export const PRIZE_END = newPrizeEnd();

export type BoardScope = 'week' | 'global' | 'zqr';

/** The leaderboards. Times are monotonic ms. */
export const MPLB = {
  scope: 'week' as BoardScope,
  /** The number of the last opening: answers to an earlier one are dropped. */
  seq: 0,
  busy: false,
  err: '',

  /** The league's week: its label and times, and the server's time at `monoBase`. */
  week: '',
  period: null as LeaguePeriod | null,
  serverBase: 0,
  monoBase: 0,
  /** When it is fetched again, and when next once it is over. */
  nextRefresh: 0,
  boundaryRetry: 0,
  rows: null as WeekRow[] | null,
  you: null as OwnWeek | null,
  prizes: [] as WeekReply['prizes'],
  lossPts: 0,
  macCoin: null as WeekReply['macCoin'],
  awards: [] as WeekAward[],
  settling: false,
  paymentPaused: false,
  rulesOpen: false,
  rulesPage: 0,
  /** The nitro in the drawn tube, which follows the stock. */
  nosDisp: null as number | null,
  /** Says until when, and to whom, that a race has brought no points. */
  raceNotice: null as { uid: string; until: number } | null,

  /** All time. */
  gRows: null as CareerRow[] | null,
  gYou: null as CareerBoardReply['you'],
  gTotal: 0,
  /** The strongest garages. */
  cRows: null as GarageRow[] | null,
  cYou: null as GarageBoardReply['you'],
  cTotal: 0,
};

/** A row of the friends' list: a friend, who asks to be one (`req`, at the time `rts`), or who is asked (`pend`). */
export interface ListedFriend extends FriendRequestRow {
  req: boolean;
  pend: boolean;
}

/** Friends, and the card of another player. */
export const FRND = {
  /** The player's own friend code. */
  code: '',
  /** Null has the list loaded again by whoever returns to it. `now`: the server's time of that list. */
  list: null as ListedFriend[] | null,
  busy: false,
  now: 0,
  page: 0,
  /** The lines for errors and for all else, on both screens. */
  err: '',
  msg: '',
  /** An invitation is being sent. */
  invBusy: false,
  /** The card on show. `cardSeq` is raised by every opening: answers to an earlier one are dropped. */
  card: null as PlayerCard | null,
  cardBusy: false,
  cardErr: '',
  cardFrom: 'friends' as CardOrigin,
  cardSeq: 0,
  /** A second tap ends the friendship. */
  unfConfirm: false,
};

/** From where a card was opened. */
export type CardOrigin = 'friends' | 'online' | 'lig' | 'mproom';

/** Invitations to a friend's room, the first of which is on show, and the poll that brings them. */
export const INV = {
  list: [] as Invitation[],
  /** Those that the player has answered: a poll that was on its way still brings them. */
  answered: new Set<string>(),
  /** The last poll's monotonic time; whether it is in flight; how many have failed in a row; its number. */
  t: Number.NEGATIVE_INFINITY,
  busy: false,
  fail: 0,
  seq: 0,
  /** Whose they are. */
  owner: '',
  ownerToken: '',
};

/** Friend requests that wait for the `owner`'s answer; one is in flight, with the number `seq`. */
export const FREQ = { list: [] as InvitesReply['freqs'], owner: '', busy: false, seq: 0 };

/** The question whether to accept a match, asked at the monotonic time `t0`. `kabulEtti`: the player has accepted it. */
export const LIG_ONAY = { on: false, d: {} as Partial<Unchecked<FoundMatch>>, t0: 0, kabulEtti: false };

export type CrewPlace = 'menu' | 'lobby' | 'room' | 'garage';

/** What the street crew is saying. */
export const CREW = {
  on: false,
  where: 'menu' as CrewPlace,
  title: '',
  lines: [] as readonly string[],
  /** Seconds since it began, and for which it lasts; 0 is until a tap. */
  t: 0,
  dur: 0,
  /** What a tap leads to. */
  cb: null as (() => void) | null,
  /** It shows a cross to close it ("kapat"). */
  kapat: false,
  /** Makes every speech's gestures different. */
  seed: 0,
  /** Where it was drawn: the bubble, and the three men. */
  bubble: null as Rect | null,
  box: null as Rect | null,
};
