/** When to push between two rounds of the service cycle: soon after a change, and at once on leaving. */

import { ev } from '../../account/events';
import { cloudHizli, cloudPush } from '../../account/hooks';
import { yenilemeKilitli } from '../../account/restart';
import { hasAccount } from '../../account/server';
import { CHZ, CLOUD } from '../../account/state';
import { evFlush } from '../../account/telemetry';
import { markUnsaved } from '../../account/unsaved';
import { monoNow } from '../../core/clock';
import { guard } from '../../core/guard';
import { lsSet } from '../../shell/storage';
import { GENC } from '../youngPage';
import { cloudHizliMesgul } from './moments';

const MINUTE = 60_000;
/** A quick push waits, ms: for more changes; for the page's age; in a busy moment; behind a request; after a push. */
const WAIT = { gather: 2500, uptime: 20_000, busy: 8000, inFlight: 3000, apart: 15_000 };
/** The pushes of the last minute at which there is no quick one, none on hiding, and none on closing. */
const PER_MINUTE = { quick: 4, hiding: 6, closing: 10 };
const TIMES_KEPT = 12;

/** Notes ("kaydet") that a push of any kind begins. */
export function cloudSendKaydet(): void {
  CHZ.son = monoNow();
  CHZ.sendT = [...CHZ.sendT, CHZ.son].slice(-TIMES_KEPT);
}

/** The pushes of the last minute ("son dakika"). */
const cloudSonDakika = (): number => CHZ.sendT.filter((time) => monoNow() - time <= MINUTE).length;

/** How long the pace makes a quick push wait ("bekle"), ms. */
function cloudHizliBekle(): number {
  const now = monoNow();
  const spacing = CHZ.son + WAIT.apart - now;
  const full = cloudSonDakika() >= PER_MINUTE.quick;
  const untilRoom = full ? CHZ.sendT[CHZ.sendT.length - PER_MINUTE.quick] + MINUTE + 50 - now : 0;
  return Math.max(0, spacing, untilRoom);
}

function waitNeeded(): number {
  if (monoNow() < WAIT.uptime) return WAIT.uptime - monoNow() + 200;
  if (cloudHizliMesgul()) return WAIT.busy;
  return CLOUD.busy ? WAIT.inFlight : cloudHizliBekle();
}

const hasUnsent = (): boolean => CLOUD.dirty && !CLOUD.kilit && hasAccount();

/** Fires ("at") the quick push, or plans it anew. */
function cloudHizliAt(): void {
  CHZ.t = undefined;
  if (!hasUnsent()) return;
  const wait = waitNeeded();
  if (wait > 0) CHZ.t = setTimeout(cloudHizliAt, wait);
  else cloudPush();
}

cloudHizli.define(() => {
  markUnsaved();
  CHZ.t ??= setTimeout(cloudHizliAt, WAIT.gather);
});

/** A young page that nobody has touched may hold a state that the server never accepted: it closes without a push. */
const gencKapanisAtla = (): boolean => GENC.n === 0 && !CLOUD.saveProof && monoNow() < GENC.ms;

/**
 * The game is hidden ("gizlendi") or closed: pushes an unsent save at once. No later round follows a closing, and another
 * device may play next, which is to have all coins: so only the most that a server takes can stop that push.
 */
export function cloudGizlendi(leaving: 'hiding' | 'closing' = 'hiding'): void {
  if (yenilemeKilitli()) return;
  clearTimeout(CHZ.t);
  CHZ.t = undefined;
  if (!hasUnsent() || CLOUD.busy || cloudSonDakika() >= PER_MINUTE[leaving]) return;
  if (gencKapanisAtla()) {
    lsSet('zq_cloud_kirli', '1');
    ev('kapanis_atla');
    evFlush(true);
    return;
  }
  CHZ.ka = true;
  guard(cloudPush);
  CHZ.ka = false;
}
