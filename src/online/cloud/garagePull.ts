/** An old build forgot the parts of eight cars. Where one of them shows nothing bought, the server's garage is asked. */

import { ev } from '../../account/events';
import { garCekErtele } from '../../account/hooks';
import { askServer, hasAccount } from '../../account/server';
import { CLOUD } from '../../account/state';
import { wallNow } from '../../core/clock';
import { attempt, guard } from '../../core/guard';
import { fieldsOf } from '../../core/json';
import { garHwKontrol } from '../../garage/highWater';
import { ownsCar } from '../../garage/keys';
import { garEkUygula, garSahiplikIsle, garSahipsiz } from '../../garage/reconcile';
import { garage, UOWN } from '../../garage/state';
import { isKnownCar } from '../../rules/carTables';
import { lsGet, lsRemove, lsSet } from '../../shell/storage';
import { BODY, GAR_ALL } from '../../vehicle/fitted';
import { profileLocked } from './flight';
import { inMission } from './moments';

/** The cars ("araç") in question. */
const GAR_CEK_ARAC = ['w124', 'scirocco', 's2000', 'passat', 'e60', 'leon', 'fabiars', 'i20n'];
const MOST_REQUESTS = 3;

const pull = {
  /** The account that the rest belongs to. */
  GARCEK_UID: '',
  /** The pull ("çek") is decided for this launch. */
  GARCEK: false,
  /** Requests sent ("deneme": try). */
  GARCEK_DENEME: 0,
  /** A garage that waits ("bekleyen") for a quiet moment, and the stamp that says it has been looked at today. */
  GARCEK_BEK: null as { uid: string; gar: unknown; stamp: string } | null,
};

function candidates(): string[] {
  const recordOf = (car: string) => (car === garage.GARCUR ? { o: UOWN, b: BODY } : GAR_ALL[car]);
  return GAR_CEK_ARAC.filter((car) => ownsCar(car) && isKnownCar(car) && garSahipsiz(recordOf(car))).sort();
}

/** Applies ("uygula") the garage that waits, if the moment allows. */
function garCekUygula(): void {
  const waiting = pull.GARCEK_BEK;
  if (!waiting) return;
  if (waiting.uid !== CLOUD.uid || profileLocked()) {
    Object.assign(pull, { GARCEK_BEK: null, GARCEK: false });
    return;
  }
  if (garCekErtele()) return;
  pull.GARCEK_BEK = null;
  const changes = attempt(() => garSahiplikIsle(waiting.gar, { yalnizSahiplik: true, air: true }), null);
  if (changes) {
    // A second loss on the same day is then pulled again.
    lsRemove('zq_garcek');
    ev('garcek_ok');
  } else lsSet('zq_garcek', waiting.stamp);
  if (changes === null) ev('garcek_bozuk');
}

async function fetchGarage(uid: string, stamp: string): Promise<void> {
  pull.GARCEK_DENEME++;
  const { ok, body } = await askServer('/load');
  const { gar } = fieldsOf(body?.save);
  if (!ok || !body) ev('garcek_ag');
  if (uid !== CLOUD.uid) return;
  if (!ok || !body || profileLocked()) pull.GARCEK = false;
  else if (gar) {
    pull.GARCEK_BEK = { uid, gar, stamp };
    garCekUygula();
  } else {
    lsSet('zq_garcek', stamp);
    ev('garcek_bos');
  }
}

function decide(): void {
  if (pull.GARCEK || pull.GARCEK_DENEME >= MOST_REQUESTS) return;
  if (!hasAccount() || profileLocked() || inMission()) return;
  pull.GARCEK = true;
  const cars = guard(candidates);
  if (!cars) ev('garcek_hata');
  if (!cars?.length) return;
  const stamp = `${CLOUD.uid}|${new Date(wallNow()).toISOString().slice(0, 10)}|${cars.join(',')}`;
  if (lsGet('zq_garcek') !== stamp) void fetchGarage(CLOUD.uid, stamp);
}

/** The garage's share of the service cycle: additions that wait, the mark of ownership, and the pull. */
export function garSahiplikCek(): void {
  guard(garEkUygula);
  guard(garHwKontrol, false);
  if (pull.GARCEK_UID !== CLOUD.uid) {
    Object.assign(pull, { GARCEK_UID: CLOUD.uid, GARCEK: false, GARCEK_DENEME: 0, GARCEK_BEK: null });
  }
  if (pull.GARCEK_BEK) garCekUygula();
  else decide();
}
