/** Who does nothing in a room for half a minute is shown a countdown, and then out. */

import { dragBeep } from '../../audio/sfx/chimes';
import { monoNow } from '../../core/clock';
import { MPL } from '../../drive/netRace';
import { _L } from '../../i18n/text';
import { ligEndActive } from '../../league/match/end';
import { lig3RoomAuto } from '../../multiplayer/matches';
import { mpRoomLeave } from '../../multiplayer/room/leave';
import { dialogBox, veil } from '../../shell/draw/panels';
import { label, write } from '../../shell/draw/text';
import { boldFont, font } from '../../shell/fonts';
import { onScreen } from '../../shell/navigation';
import { INK } from '../../shell/palette';
import { shell } from '../../shell/state';
import { autoStartRuns } from './autoStart';
import { inPrizeRoom, mpFixAdSuruyor, roomIsQuiet } from './quiet';

const LBI_IDLE = 30;
const LBI_CD = 10;
/** A touch that has ended the countdown does no more for so long. */
const SWALLOW_MS = 400;
const NEVER = Number.NEGATIVE_INFINITY;

const LBI = {
  /** The last input, monotonic ms; null while nobody counts. */
  t0: null as number | null,
  /** The input that ended a visible countdown. */
  yutT: NEVER,
  fired: false,
  lastN: 0,
};

/** Whether idleness counts now. */
const lbiKosul = (): boolean =>
  onScreen('mproom') &&
  roomIsQuiet() &&
  !inPrizeRoom() &&
  !ligEndActive() &&
  !lig3RoomAuto() &&
  !autoStartRuns() &&
  !mpFixAdSuruyor();

/** Sends the idle player out. */
function lbiCik(): void {
  Object.assign(LBI, { t0: null, lastN: 0 });
  mpRoomLeave();
  MPL.err = _L('Hareketsiz kaldığın için odadan çıkarıldın');
}

/** The seconds that are left, while they are shown; else 0. */
export function lbiTick(): number {
  if (!lbiKosul()) {
    Object.assign(LBI, { t0: null, fired: false, lastN: 0 });
    return 0;
  }
  if (LBI.t0 === null) Object.assign(LBI, { t0: monoNow(), fired: false });
  const idle = (monoNow() - (LBI.t0 ?? 0)) / 1000;
  if (idle < LBI_IDLE) return 0;
  const left = LBI_IDLE + LBI_CD - idle;
  if (left <= 0) {
    if (!LBI.fired) {
      LBI.fired = true;
      lbiCik();
    }
    return 0;
  }
  const seconds = Math.ceil(left);
  if (seconds !== LBI.lastN) {
    LBI.lastN = seconds;
    dragBeep();
  }
  return seconds;
}

const longIdle = (): boolean => LBI.t0 !== null && monoNow() - LBI.t0 >= LBI_IDLE * 1000;

/** Any input, anywhere. */
export function lbiDokun(): void {
  if (LBI.lastN > 0) LBI.yutT = monoNow();
  if (LBI.t0 !== null) LBI.t0 = monoNow();
  LBI.lastN = 0;
}

/** True when the present tap has only ended the countdown. */
export function lbiYut(): boolean {
  const swallowed = monoNow() - LBI.yutT < SWALLOW_MS;
  if (swallowed) LBI.yutT = NEVER;
  return swallowed;
}

export function drawLbi(): void {
  const seconds = lbiTick();
  if (!seconds) return;
  const { DW, DH } = shell;
  const w = Math.min(520, DW - 40);
  const box = { x: (DW - w) / 2, y: DH / 2 - 98, w, h: 196 };
  const middle = DW / 2;
  veil('rgba(6,8,13,0.78)');
  dialogBox(box, INK.orange);
  label(_L('⏳ HAREKETSİZSİN'), middle, box.y + 28, boldFont(18), INK.orange);
  label(String(seconds), middle, box.y + 86, boldFont(64), INK.gold);
  const warning = _L('{N} sn içinde odadan çıkarılacaksın').replace('{N}', String(seconds));
  write(warning, middle, box.y + 140, font(14), INK.white, 'center', w - 30);
  write(_L('Devam etmek için ekrana dokun'), middle, box.y + 168, boldFont(13), INK.teal, 'center', w - 30);
}

/** Listens before anybody else does, so that no control can hide an input. */
export function startIdleWatch(): void {
  for (const type of ['pointerdown', 'touchstart', 'keydown', 'wheel']) {
    document.addEventListener(type, lbiDokun, { capture: true, passive: true });
  }
  document.addEventListener('visibilitychange', () => {
    // Whoever returns sees the whole countdown.
    if (!document.hidden && longIdle()) LBI.t0 = monoNow() - LBI_IDLE * 1000;
  });
}
