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

/** The search for an opponent; `bg` while it runs in the background. */
export const LIG3Q = { on: false, bg: false };

/** Prize races: `confirmT` counts the seconds in which a second press forfeits. */
export const PRIZE = { active: false, confirmT: 0, proactiveSig: '' };
export const PRIZE_END = { on: false };

/** The leaderboards. */
export const MPLB = { rulesOpen: false, scope: 'week' };

/** Friends; `code` is the player's own friend code, `err` and `msg` are the screen's lines. */
export const FRND = { code: '', err: '', msg: '', unfConfirm: null as string | null };

/** Invitations to a match. */
export const INV = { list: [] as { id: string }[] };

/** Friend requests that wait for the `owner`'s answer; one is in flight, with the number `seq`. */
export const FREQ = { list: [] as { uid: string; ts: number }[], owner: '', busy: false, seq: 0 };

/** The question whether to accept a match. */
export const LIG_ONAY = { on: false };
