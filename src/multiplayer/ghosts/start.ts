/** Drag races against a recorded run. */

import { playNetRequire } from '../../account/hooks';
import { nickName } from '../../account/name';
import { hasAccount } from '../../account/server';
import { AVA, CLOUD } from '../../account/state';
import { ghostAdGate } from '../../ads/ghostRaces';
import { isitEkle } from '../../carart/peers/warmUp';
import { MPL } from '../../drive/netRace';
import { GHOST, MP } from '../../drive/racers';
import { TONE } from '../../drive/tone';
import { nitroDailyCheck } from '../../garage/allowances';
import { NITROD } from '../../garage/state';
import { decimalText } from '../../i18n/figures';
import { _L } from '../../i18n/text';
import type { Ghost } from '../../rules/wire/rooms';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { showToast } from '../../shell/toast';
import { showMsg } from '../../vehicle/message';
import { S } from '../../vehicle/state';
import { mpRaceStart } from '../race/start';
import { GHLB } from './board';
import { GHOST_UID } from './replay';
import { fetchRecord, fetchRival, fetchRunOf } from './requests';

const GHOST_AVATAR = 5;
const LONGEST_NAME = 15;

const driverOf = ({ nick }: Ghost): string => nick || _L('HAYALET');

/**
 * Races a recorded run; without one the player drives alone, for the record. The distance is that of the run: another one
 * may have been chosen while it was fetched.
 */
export function mpGhostStart(ghost: Ghost | null, dist = GHOST.dist): void {
  if (!playNetRequire(() => mpGhostStart(ghost, dist))) return;
  Object.assign(GHOST, { data: ghost, on: true, dist });
  MP.you ||= CLOUD.uid || 'me';
  MPL.host = MP.you;
  MPL.players = [{ uid: MP.you, name: nickName(), av: AVA.i }];
  if (ghost) {
    const name = `👻${driverOf(ghost)}`.slice(0, LONGEST_NAME);
    MPL.players.push({ uid: GHOST_UID, name, bot: true, pd: ghost.zqr, av: GHOST_AVATAR });
  }
  ghostAdGate();
  mpRaceStart({ dist, mode: 'drag', seed: 0, rid: '' });
  nitroDailyCheck();
  S.nos = NITROD.left > 0 ? 1 : 0;
  if (!ghost) return;
  // It stands at the line from the first picture on.
  isitEkle(GHOST_UID, ghost.car, ghost.cfg, false, true);
  showMsg(`👻 ${driverOf(ghost)} — ${decimalText(ghost.time, 2)}${_L(' sn. GEÇ ONU!')}`, INK.purple, 3);
}

/** Races a run near the rating of the player's car. */
export async function mpGhostGo(): Promise<void> {
  if (GHOST.busy) return;
  if (!hasAccount()) {
    GHOST.err = _L('Sunucuya bağlanılamadı — interneti kontrol et.');
    return;
  }
  Object.assign(GHOST, { busy: true, err: '' });
  const { dist } = GHOST;
  const ghost = await fetchRival();
  GHOST.busy = false;
  if (ghost === undefined) {
    GHOST.err = _L('Hayalet alınamadı — internet?');
    return;
  }
  // The answer may find the player elsewhere.
  if (!GHOST.on && !onScreen('ghost')) return;
  mpGhostStart(ghost, dist);
  if (!ghost) showMsg(_L('Bu mesafede hayalet yok — İLK REKORU sen koy! 🏁'), TONE.info, 3);
}

/** Learns the record of the chosen distance, then hands it to `then`. */
export async function ghostTopFetch(then?: (record: Ghost | null, dist: number) => void): Promise<void> {
  if (GHOST.topBusy || !hasAccount()) return;
  const { dist } = GHOST;
  GHOST.topBusy = true;
  const record = await fetchRecord();
  GHOST.topBusy = false;
  GHOST.top[dist] = record;
  if (dist !== GHOST.dist && onScreen('ghost')) learnRecord();
  then?.(record ?? null, dist);
}

/** Fetches the record of the chosen distance unless it is known. */
export function learnRecord(): void {
  if (GHOST.top[GHOST.dist] === undefined) void ghostTopFetch();
}

/** Races the record of the chosen distance. */
export function raceRecord(): void {
  const known = GHOST.top[GHOST.dist];
  if (known) mpGhostStart(known);
  else void ghostTopFetch((record, dist) => record && onScreen('ghost') && mpGhostStart(record, dist));
}

/** Races a run of the board. */
export async function ghostLbRace(uid: string, car: string): Promise<void> {
  if (GHLB.raceBusy || !hasAccount()) return;
  GHLB.raceBusy = true;
  const { dist } = GHOST;
  const ghost = await fetchRunOf(uid, car);
  GHLB.raceBusy = false;
  if (ghost === undefined) showToast(_L('Bağlantı sorunu — tekrar dene.'), TONE.warn);
  else if (ghost && onScreen('ghost')) mpGhostStart(ghost, dist);
  else showToast(_L('Hayalet getirilemedi — tekrar dene.'), TONE.warn);
}
