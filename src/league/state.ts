import type { Rect } from '../core/geometry';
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
} from '../rules/wire/leagues';

/** The end of a league match. */
interface LeagueEnd {
  leaving: boolean;
  closed: boolean;
  localTime: number;
}

export const league = {
  LIGE: null as LeagueEnd | null,
  /** The open warning about a damaged engine. */
  LIG_DAMAGE: null as object | null,
};

/** The search for an opponent. */
export const LIG3Q = {
  on: false,
  /** It runs in the background. */
  bg: false,
  /** The queue has taken the player in; the monotonic time of its last sign of life. */
  confirmed: false,
  sonPing: 0,
  /** Waiting players by rating band, the ratings that can be met, and the player's own, all by the server. */
  sinif: null as Record<string, unknown> | null,
  pencere: null as Record<string, unknown> | null,
  pd: 0,
};

/** The league's second version: a search in the background, and a call at the league hour. */
export const LIG_V2_ON = false as boolean;

/** What a prize race costs and what it brings, coins. */
export const PRIZE_FEE = 2500;
export const PRIZE_WIN = 5000;

/** Prize races. Times are seconds. */
export const PRIZE = {
  /** The day's terms by the server, unchecked; the game time of the question, and its number. */
  info: null as Record<string, unknown> | null,
  infoT: -99,
  infoReq: 0,
  /** An entry is being made: the save that proves the car, then the request. Every cancelled one raises `syncGen`. */
  busy: false,
  sync: null as object | null,
  syncGen: 0,
  enterPending: null as object | null,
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
  /** The room has had its race. */
  raced: false,
};

/** The end of a prize race: its panel is up; the account, room and race, and until when results count (server ms). */
export const PRIZE_END = { on: false, uid: '', code: '', rid: '', deadline: 0, lastPoll: 0 };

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

/** Friends; `code` is the player's own friend code, `err` and `msg` are the screen's lines. */
export const FRND = { code: '', err: '', msg: '', unfConfirm: null as string | null };

/** Invitations to a match. */
export const INV = { list: [] as { id: string }[] };

/** Friend requests that wait for the `owner`'s answer; one is in flight, with the number `seq`. */
export const FREQ = { list: [] as { uid: string; ts: number }[], owner: '', busy: false, seq: 0 };

/** The question whether to accept a match. */
export const LIG_ONAY = { on: false };

/** What cannot be entered yet: league matches, and prize races. Whoever opens them takes out their line. */
export const LEAGUE_TO_COME = new Set<'match' | 'prize'>(['match', 'prize']);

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
