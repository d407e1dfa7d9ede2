/** Before a restart, an unsent save gets its chance to reach the server. */

import { monoNow, wallNow } from '../core/clock';
import { guard } from '../core/guard';
import { _L } from '../i18n/text';
import { framed, framedDisc, veil } from '../shell/draw/panels';
import { writeFitted } from '../shell/draw/text';
import { INK } from '../shell/palette';
import { restartLocked } from '../shell/restart';
import { always, type Window } from '../shell/screen';
import { shell } from '../shell/state';
import { lsSet } from '../shell/storage';
import { cloudPush } from './hooks';
import { CLOUD } from './state';

/** "Wait for the save" before a restart: `kilit` while it runs, `on` while its card shows, since `t0` (wall time). */
export const KAYIT_BEKLE = { on: false, kilit: false, t0: 0 };

/** The longest wait. */
export const KAYIT_BEKLE_MS = 10_000;
const MOST_FOLLOW_UPS = 2;
/** The cloud save calls back before it applies a reply. */
const REPLY_APPLIED_MS = 280;
const SETTLE_MS = 120;

const CARD = { w: 260, h: 64 };
const SPINNER = { radius: 11, radiansPerSecond: 5.5, sweep: 1.3 * Math.PI };

function endWait(then?: () => void): void {
  if (CLOUD.dirty || CLOUD.busy) lsSet('zq_cloud_kirli', '1');
  if (then) KAYIT_BEKLE.on = KAYIT_BEKLE.kilit = false;
  setTimeout(() => guard(then ?? restartLocked), SETTLE_MS);
}

function afterReply(next: () => void): void {
  const earlier = CLOUD.after;
  CLOUD.after = () => {
    setTimeout(next, REPLY_APPLIED_MS);
    earlier?.();
  };
}

/** "Cloud, then load": waits for an unsent save, then goes on, or restarts the game. */
export function cloudSonraYukle(then?: () => void): void {
  if (KAYIT_BEKLE.kilit) return;
  KAYIT_BEKLE.kilit = true;
  const began = wallNow();
  let followUps = 0;
  let finished = false;

  function finish(): void {
    if (finished) return;
    finished = true;
    endWait(then);
  }

  function recheck(): void {
    if (finished) return;
    const inTime = wallNow() - began < KAYIT_BEKLE_MS;
    if (inTime && CLOUD.dirty && !CLOUD.busy && followUps++ < MOST_FOLLOW_UPS) guard(cloudPush);
    if (inTime && CLOUD.busy) afterReply(recheck);
    else finish();
  }

  if (CLOUD.dirty && !CLOUD.busy) guard(cloudPush);
  if (CLOUD.busy) {
    KAYIT_BEKLE.on = true;
    KAYIT_BEKLE.t0 = began;
    afterReply(recheck);
    setTimeout(finish, KAYIT_BEKLE_MS);
  } else finish();
}

/** The card shown while a restart waits for the save. */
export function drawKayitBekle(): void {
  if (!KAYIT_BEKLE.on) return;
  const { ctx, DW, DH } = shell;
  const x = (DW - CARD.w) / 2;
  const middle = DH / 2;
  const angle = (SPINNER.radiansPerSecond * monoNow()) / 1000;
  ctx.save();
  veil('rgba(4,7,12,0.62)');
  framed({ x, y: middle - CARD.h / 2, ...CARD }, 14, 'rgba(13,18,27,0.97)', INK.teal, 1.5);
  framedDisc(x + 34, middle, SPINNER.radius, '', 'rgba(255,255,255,0.14)', 3);
  ctx.beginPath();
  ctx.arc(x + 34, middle, SPINNER.radius, angle, angle + SPINNER.sweep);
  ctx.strokeStyle = INK.teal;
  ctx.stroke();
  writeFitted(_L('Kaydediliyor…'), x + 58, middle, 15, INK.white, 'left', 190);
  ctx.restore();
}

/** While the game is locked for the restart, nothing reaches it, even before the card shows. */
export const saveWaitWindow: Window = {
  open: () => KAYIT_BEKLE.on || KAYIT_BEKLE.kilit,
  draw: drawKayitBekle,
  tap: always,
  key: () => KAYIT_BEKLE.kilit,
  back: () => KAYIT_BEKLE.kilit,
  covers: always,
  barrier: true,
};
