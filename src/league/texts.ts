import { CLOUD } from '../account/state';
import { monoNow } from '../core/clock';
import { own } from '../core/json';
import { _L } from '../i18n/text';
import { distN } from '../i18n/units';
import { C_LABEL, CARS } from '../vehicle/cars';
import { MPLB } from './state';

/** The length of the league's races, m. */
export const LIG_UI = { dist: 2000 };

const LONGEST_RACE = 20_000;
const NOTICE_MS = 60_000;

/** Takes the length from a message of the server, if it names one. */
export function ligDistanceRead({ ligDist }: { ligDist?: unknown }): void {
  if (typeof ligDist === 'number' && Number.isInteger(ligDist) && ligDist >= 1 && ligDist <= LONGEST_RACE)
    LIG_UI.dist = ligDist;
}

/** A text translated, with a distance in place of "{km}" and "{m}". */
export const ligDistanceText = (source: string, dist = LIG_UI.dist): string =>
  _L(source)
    .replaceAll('{km}', distN(dist / 1000))
    .replaceAll('{m}', String(dist));

/** A car's name, or the notice that it is unknown. */
export const lig3CarName = (car: string | undefined): string =>
  own(CARS, car) && car ? C_LABEL(car) : _L('Araç bilgisi yok');

/** Remembers why a league race has brought no points. */
export function ligRaceNoticeSet(reason: string): void {
  MPLB.raceNotice = reason === 'pair_limit' ? { uid: CLOUD.uid, until: monoNow() + NOTICE_MS } : null;
}

/** That reason, for a minute; empty when there is none. */
export function ligRaceNotice(): string {
  const { raceNotice: notice } = MPLB;
  if (!notice || notice.uid !== CLOUD.uid || monoNow() >= notice.until) return '';
  return _L('Bugün bu rakiple lig sınırındasın — bu yarış puan getirmedi.');
}
