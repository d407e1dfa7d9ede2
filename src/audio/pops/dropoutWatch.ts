// Learns the protection level: during races, dropouts that come in clusters raise it one step.

import { ev } from '../../account/events';
import { cihazBellekDusuk } from '../../shell/device';
import { shell } from '../../shell/state';
import { audibleContext } from '../buses';
import { inBackground } from '../context';
import { type DropoutCount, dropoutsWithin, playoutCount, remember } from '../dropouts';
import { tskGozle } from '../echo';
import { tsfOn } from '../echo/state';
import { ogSesBildir, ogSesYuksel } from '../hooks';
import { sesHafifL3, sesHafifOtoKaydet } from '../lightProfile';
import { POPK } from '../state';
import { popkCikis, popkKaydet, popkSeviye } from './protection';
import { popyAcik, popyOku } from './soundLag';

const LONGEST_GAP_MS = 1500;
/** Starting up always costs a few dropouts; they are not held against the device. */
const SETTLING_MS = 3000;
const SUMMARY_AFTER_MS = 240000;

const watch = POPK.gz;

function takeBase(w: number, count: DropoutCount): void {
  watch.w = watch.t0 = w;
  watch.n = count.n;
  watch.dur = count.d;
  watch.liste.length = 0;
}

/** Once in a launch: the level, and how many of the pops it refused. */
function reportSummary(): void {
  if (watch.ozet || watch.oyun < SUMMARY_AFTER_MS) return;
  watch.ozet = true;
  const refused = POPK.d.red / Math.max(1, POPK.d.den);
  ev(`ac_pk${POPK.lvl}_${refused === 0 ? 0 : refused < 0.1 ? 1 : refused < 0.3 ? 2 : 3}`);
}

function clustered(w: number): boolean {
  if (watch.oyun < watch.bekle) return false;
  if (POPK.lvl < 2) return dropoutsWithin(watch.liste, w, 10000, 3, 0.1);
  return watch.oyun >= 30000 && dropoutsWithin(watch.liste, w, 20000, cihazBellekDusuk() ? 2 : 3, 0.2);
}

/** A raise that rests on an estimate holds for this launch only. */
function raise(measured: boolean): void {
  POPK.lvl++;
  POPK.uyar = true;
  watch.liste.length = 0;
  watch.bekle = watch.oyun + (POPK.lvl === 1 ? 10000 : 30000);
  popkCikis();
  ev(`${measured ? 'ac_koru' : 'ac_kory'}${POPK.lvl}`);
  if (!measured) return;
  popkKaydet();
  if (POPK.lvl >= 2) sesHafifOtoKaydet();
  ogSesYuksel(POPK.lvl);
}

function judge(w: number, events: number, seconds: number, measured: boolean): void {
  if (POPK.lvl === 3) {
    if (measured) sesHafifL3(w, events, seconds);
    if (measured && tsfOn()) tskGozle(w, events, seconds);
    return;
  }
  remember(watch.liste, w, events, seconds);
  if (measured) tskGozle(w, events, seconds);
  if (clustered(w)) raise(measured);
}

/** One observation (gözle), at the monotonic time `w` in ms. */
export function popkGozle(w: number): void {
  popkSeviye();
  const ac = audibleContext();
  const racing = ac?.state === 'running' && shell.SCREEN === 'game' && !inBackground();
  const measured = ac && playoutCount(ac);
  const count = measured ?? (popyAcik() ? popyOku(w) : null);
  if (!racing || !count) {
    watch.w = -1;
    return;
  }
  if (watch.w < 0 || w - watch.w > LONGEST_GAP_MS || count.n < watch.n) {
    takeBase(w, count);
    return;
  }

  const events = count.n - watch.n;
  const seconds = events > 0 && count.d >= watch.dur ? count.d - watch.dur : 0;
  watch.oyun += w - watch.w;
  watch.w = w;
  watch.n = count.n;
  watch.dur = count.d;
  if (measured && events > 0) ogSesBildir(w, events, seconds);
  reportSummary();
  if (!POPK.zorla0 && w - watch.t0 >= SETTLING_MS) judge(w, events, seconds, measured !== null);
}
