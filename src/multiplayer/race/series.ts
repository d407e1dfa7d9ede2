/** Best of three, and the tournament of three legs. */

import { MPL } from '../../drive/netRace';
import { mpName } from '../../drive/racerName';
import { MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { _L } from '../../i18n/text';
import { SERIES_WINS, TOUR_PTS } from '../../rules/netRaces';
import { INK } from '../../shell/palette';
import { showMsg } from '../../vehicle/message';
import { MPS, MPT } from '../state';
import { TOUR_LEGS } from './modes.data';
import { mpRaceWinner, mpRanking } from './ranking';

/**
 * A racer without an entry reads as undefined, so each reader puts 0 in its place.
 */
type Scores = Readonly<Record<string, number | undefined>>;

/**
 * The order comes from the room's seats, not from the scores. With ann in the first seat and wins
 * of { ann: 1 }, a room of two gives "1-0"; the score of somebody no longer in the room is left
 * out.
 */
const inRoomOrder = (scores: Scores): string => MPL.players.map(({ uid }) => scores[uid] ?? 0).join('-');

/** The series' wins, in room order. */
export const mpSeriesStr = (): string => inRoomOrder(MPS.wins);

/** The tournament's points, in room order. */
export const mpTourStr = (): string => inRoomOrder(MPT.pts);

/** Forgets the room's series. */
export function mpSeriesReset(): void {
  Object.assign(MPS, { on: false, done: false, wins: {}, room: '' });
  Object.assign(MPT, { on: false, done: false, leg: 0, pts: {} });
}

/** Who has most; of equals, who first had any. */
export function leaderOf(scores: Scores): string | null {
  let leader: string | null = null;
  for (const [uid, score = 0] of Object.entries(scores)) {
    // The comparison is strict and starts from 0, so a score of 0 never leads and a later equal
    // does not take over: { a: 10, b: 14, c: 14 } gives b. Empty scores give null.
    if (score > (leader === null ? 0 : (scores[leader] ?? 0))) leader = uid;
  }
  return leader;
}

/** Counts the race just finished. */
export function mpSeriesScore(): void {
  const winner = mpRaceWinner();
  // Without a finisher or an eliminated racer there is no winner, and the race adds no win to
  // anybody.
  if (!winner) return;
  const mine = winner === MP.you;
  const wins = (MPS.wins[winner] ?? 0) + 1;
  // Stored before the message is built, since mpSeriesStr reads the wins back from MPS.
  MPS.wins[winner] = wins;
  if (wins >= SERIES_WINS) {
    MPS.done = true;
    const announced = mine ? _L('🏆 SERİYİ KAZANDIN! (') : `🏆 ${mpName(winner)}${_L(' SERİYİ KAZANDI (')}`;
    showMsg(`${announced}${mpSeriesStr()})`, TONE.info, 4);
  } else {
    const announced = mine ? _L('Maç sende!') : `${_L('Maçı ')}${mpName(winner)}${_L(' aldı.')}`;
    showMsg(`${announced}${_L(' SERİ ')}${mpSeriesStr()}`, TONE.success, 3);
  }
}

/** Counts the leg just finished. */
export function mpTourScore(): void {
  for (const [place, { uid }] of mpRanking().entries()) {
    // Places count from 0, and a place beyond the table still earns 1 point. Whoever left without
    // finishing or being eliminated is not in the ranking and gets nothing.
    MPT.pts[uid] = (MPT.pts[uid] ?? 0) + (TOUR_PTS[place] ?? 1);
  }
  // From here on the number is both the legs done and the index of the next one: after the first
  // leg it is 1, which shows as 1/3 and picks TOUR_LEGS[1].
  MPT.leg++;
  if (MPT.leg < TOUR_LEGS.length) {
    const next = _L(TOUR_LEGS[MPT.leg].label);
    showMsg(`${_L('AYAK ')}${MPT.leg}${_L('/3 tamam — sıradaki: ')}${next}${_L(' · P ')}${mpTourStr()}`, INK.purple, 3);
    return;
  }
  MPT.done = true;
  const champion = leaderOf(MPT.pts);
  if (!champion) return;
  const announced =
    champion === MP.you ? _L('🏆 TURNUVA ŞAMPİYONU SENSİN! (') : `${_L('🏆 ŞAMPİYON: ')}${mpName(champion)} (`;
  showMsg(`${announced}${MPT.pts[champion]}${_L(' P)')}`, TONE.info, 4);
}
