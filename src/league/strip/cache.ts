/** What the menu's strip shows: kept on the device, so that it is there at once and without a connection. */

import { wallNow } from '../../core/clock';
import { fieldsOf, finite, isRecord, listOf, textOf, wholeFrom } from '../../core/json';
import { _T } from '../../i18n/text';
import { getS, putS } from '../../shell/storage';
import type { Week } from '../boards/replies';
import { lig2ServerNow } from '../clock';

const PLACES = 3;
const LONGEST_NAME = 16;

/** A name and its points. */
interface Place {
  n: string;
  p: number;
}

interface LeagueTop {
  /** Wall time of the writing; the server's time then; the week's beginning and end by the server. */
  ts: number;
  srvNow: number;
  starts: number;
  ends: number;
  week: string;
  top: Place[];
  me: { rank: number; p: number } | null;
}

export const LIGT = {
  d: null as LeagueTop | null,
  /** The name that has just taken a place, and when (wall time). */
  flash: '',
  flashT: 0,
};

const placeFrom = (value: unknown): Place => ({ n: textOf(fieldsOf(value).n), p: wholeFrom(fieldsOf(value).p) });

export function loadLeagueTop(): void {
  const stored = getS('zq_ligtop');
  if (!isRecord(stored) || !stored.ends || !Array.isArray(stored.top)) return;
  const { ts, srvNow, starts, ends, week, top, me } = stored;
  LIGT.d = {
    ts: finite(ts),
    srvNow: finite(srvNow),
    starts: finite(starts),
    ends: finite(ends),
    week: textOf(week),
    top: listOf(top).slice(0, PLACES).map(placeFrom),
    me: isRecord(me) ? { rank: wholeFrom(me.rank), p: wholeFrom(me.p) } : null,
  };
}

/** For whoever has no name. Kept in Turkish, shown in the player's language. */
export const NAMELESS = _T('Oyuncu');

/** Keeps the top of a week that has just come. A name that is new in it flashes. */
export function ligTopKaydet({ top, you, period, serverNow, week }: Week): void {
  const places = top
    .slice(0, PLACES)
    .map(({ nick, pts }) => ({ n: (nick || NAMELESS).slice(0, LONGEST_NAME), p: pts }));
  const before = LIGT.d;
  const climber = before?.week === week && places.find(({ n }, place) => n !== before.top[place]?.n);
  if (climber) Object.assign(LIGT, { flash: climber.n, flashT: wallNow() });
  LIGT.d = {
    ts: wallNow(),
    srvNow: serverNow,
    starts: period.starts,
    ends: period.ends,
    week,
    top: places,
    me: you?.rank ? { rank: you.rank, p: you.pts } : null,
  };
  putS('zq_ligtop', LIGT.d);
}

/** The league's time as well as it is known. */
export function ligSeritNow(): number {
  const now = lig2ServerNow();
  if (now !== null) return now;
  const { d } = LIGT;
  return d?.srvNow ? d.srvNow + wallNow() - d.ts : wallNow();
}

/** Whether there is something to show: the top of a week that is not over. */
export const ligSeritGoster = (): boolean => LIGT.d !== null && LIGT.d.top.length > 0 && LIGT.d.ends > ligSeritNow();
